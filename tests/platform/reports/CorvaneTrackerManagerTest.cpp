/*
 * Fake plugins write down each call that the tracker manager makes, so the tests can compare exact
 * lists of reports. The fixture loads two small tables that give steps their names, installs the
 * plugins and starts the manager. A test then triggers events and uses Take to fetch what has been
 * reported since the last time. The rules checked are that a step counts once per player, that
 * play counts only for a known player, and that a server can switch everything off. The timer and
 * the JSON helper are tested on their own at the end.
 */
#include "core/events/GameEventHandler.h"
#include "data/LocalStore.h"
#include "data/tables/CLIENT_APPSFLYER_INFO.h"
#include "data/tables/CLIENT_FUNNEL_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Log.h"
#include "engine/Plugin.h"
#include "model/User.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_USER.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/CorvaneTrackerTimer.h"
#include "platform/sdk/JsonHelper.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "story/followups/FollowUps.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Records what reaches the three services, one line for each call.
struct Tracker : LocalStore {
    std::vector<std::string> told;

    Tracker() {
        // Steps not listed here aren't reported. Row 4500 is the step that goes with the start of
        // play, so the tests see it as "play".
        LoadSample<CLIENT_FUNNEL_INFO>("[TABLE]\nstep_id step_name\n4500 play\n100016 castle2\n");
        LoadSample<CLIENT_APPSFLYER_INFO>("[TABLE]\nstep_id step_name\n10000 Level_{0}\n");
        // Makes a plugin method that records its name and, if the argument at index shown is a
        // string, that text too. A missing argument or one of another type leaves the bare name.
        const auto note = [this](std::string name, std::size_t shown) {
            return [this, name, shown](const engine::PluginArguments& arguments) {
                const auto* const text =
                    shown < arguments.size() ? std::get_if<std::string>(&arguments[shown]) : nullptr;
                told.push_back(name + (text ? " " + *text : ""));
                return engine::PluginValue();
            };
        };
        std::map<std::string, engine::PluginMethod, std::less<>> methods;
        for (const char* const name : {"initialize", "setTrackerID", "setGameBulidVersion", "trackerEventFunnelKpi",
                                       "trackerEventChangeUserInfo", "trackerEventGamePlayStart",
                                       "trackerEventGamePlayEnd", "trackerEventLogout"}) {
            methods.emplace(name, note(name, 1));
        }
        // The method names are put together from the step names, as in "trackerEventFunnel" and
        // "DownloadStart", so a step added to kFunnel is recorded without a change here.
        for (const auto& step : CorvaneTracker::kFunnel) {
            const std::string name = "trackerEventFunnel" + std::string(step.name);
            methods.emplace(name, note(name, 1));
        }
        engine::setPlugin("CorvaneTrackerPlugin", methods);
        engine::setPlugin("AttributionPlugin", {{"SendEvent", note("sent", 1)}});
        // The manager is made anew after the plugins are in place, so that its calls reach them.
        // What it reports on starting is then dropped.
        CorvaneTrackerManager::DestroyInstance();
        CorvaneTrackerManager::Init();
        told.clear();
    }
    ~Tracker() override {
        // The recorded methods hold a pointer to this fixture, so they must be gone before it is.
        for (const char* const plugin : {"CorvaneTrackerPlugin", "AttributionPlugin"}) engine::setPlugin(plugin, {});
        CorvaneTrackerManager::DestroyInstance();
        CLIENT_FUNNEL_INFO::DestroyInstance();
        CLIENT_APPSFLYER_INFO::DestroyInstance();
        User::DestroyInstance();
    }
    using Told = std::vector<std::string>;
    // Returns the list and leaves it empty, so each check covers just the calls since the one
    // before.
    Told Take() { return std::exchange(told, {}); }
};

TEST_F(Tracker, HearsOfAStepOnceFromEachPlayer) {
    CorvaneTrackerManager::TrackerEventFunnelKpi(1);  // the table has no such row
    CorvaneTrackerManager::TrackerEventFunnelKpi(100016);
    CorvaneTrackerManager::TrackerEventFunnelKpi(100016);
    EXPECT_EQ(Take(), (Told{"trackerEventFunnelKpi castle2"}));
    const auto bytes = ToBytes(answer::INFO_USER{.UserID = 8});
    // With another user's data the same step counts again, as steps are remembered per player.
    User::UserBaseData().SetData(*Open<proto::INFO_USER>(bytes));
    CorvaneTrackerManager::TrackerEventFunnelKpi(100016);
    EXPECT_EQ(Take(), (Told{"trackerEventFunnelKpi castle2"}));
}

TEST_F(Tracker, CountsPlayOnceItKnowsThePlayer) {
    LocalData::ServerID = 1;
    LocalData::AccountNo = 1001;
    LocalData::UserID = 7;
    LocalData::AccountID = std::string("1001");
    // The saved ids alone aren't enough: until the user info has been reported, a start of play is
    // ignored.
    CorvaneTrackerManager::TrackerEventGamePlayStart();
    EXPECT_EQ(Take(), Told());
    CorvaneTrackerManager::TrackerEventChangeUserInfo();
    CorvaneTrackerManager::TrackerEventGamePlayStart();
    // The repeated start adds nothing, since play is already running.
    CorvaneTrackerManager::TrackerEventGamePlayStart();
    EXPECT_EQ(Take(),
              (Told{"trackerEventChangeUserInfo 1", "trackerEventGamePlayStart", "trackerEventFunnelKpi play"}));
    // After the pause a new start is reported without "play", because this player has already
    // reached that step.
    CorvaneTrackerManager::PauseBegin();
    CorvaneTrackerManager::TrackerEventGamePlayStart();
    EXPECT_EQ(Take(), (Told{"trackerEventGamePlayStart"})) << "a pause ends the play, not the login";
    // The ids come from LocalData, and numbers are sent as text: 9.9 becomes "9.9".
    CorvaneTrackerManager::TrackerEventPay("boats", "USD", 9.9, "order");
    EXPECT_EQ(Take(), (Told{R"(sent {"user_key":"1001","userid":"7","af_level":"1","af_currency":"USD",)"
                            R"("af_revenue":"9.9","product_id":"boats","order_id":"order"})"}));
}

TEST_F(Tracker, CountsPlayFromTheFirstTutorialsEnd) {
    // Makes tutorial 3 the one that counts, so finishing tutorial 1 below reports nothing.
    LoadSample<COMMON_TUTORIAL_INFO>("[CONST]\nFIRST_TUTORIAL_KIND  3");
    LocalData::ServerID = 1;
    LocalData::AccountNo = 1001;
    LocalData::UserID = 7;
    LocalData::AccountID = std::string("1001");
    CorvaneTrackerManager::TrackerEventChangeUserInfo();
    // FollowUps turns the finished tutorial into a start of play. It is created anew here and
    // destroyed at the end, so it doesn't react to events of other tests.
    FollowUps::DestroyInstance();
    FollowUps::CreateInstance();
    // Drops the report about the user info, which isn't the subject here.
    Take();
    const auto complete = [](std::uint64_t tutorial) {
        DATA_BASE_INFO_TUTORIAL changed;
        changed.upsertedDic[tutorial] = true;
        GameEventHandler::Instance().InvokeDispatchedEvent(changed);
    };
    complete(1);
    EXPECT_EQ(Take(), Told());
    complete(3);
    EXPECT_EQ(Take(), (Told{"trackerEventGamePlayStart", "trackerEventFunnelKpi play"}));
    FollowUps::DestroyInstance();
}

TEST_F(Tracker, HearsOfADownloadsEndOnlyAfterItsBeginning) {
    // An end without a beginning is ignored. Otherwise each of the two steps goes to the
    // attribution service first, with empty data, and then to the tracker.
    CorvaneTrackerManager::TrackerEventFunnelDownloadEnd();
    EXPECT_EQ(Take(), Told());
    CorvaneTrackerManager::TrackerEventFunnelDownloadStart();
    CorvaneTrackerManager::TrackerEventFunnelDownloadEnd();
    EXPECT_EQ(Take(), (Told{"sent {}", "trackerEventFunnelDownloadStart", "sent {}", "trackerEventFunnelDownloadEnd"}));
}

TEST_F(Tracker, HearsNothingWhenTheServerDoesNotWantIt) {
    VersionCheckInfo server;
    // All three services are switched off. The manager takes this over in SettingEnable, so the
    // server must be set before that call.
    server.IsCorvaneTracker = server.IsAppflyer = server.IsFaceBook = 0;
    S3URL::CurrentServer = std::make_shared<const VersionCheckInfo>(server);
    CorvaneTrackerManager::SettingEnable();
    CorvaneTrackerManager::TrackerEventFunnelInstallGame();
    CorvaneTrackerManager::TrackerEventFunnelKpi(100016);
    CorvaneTrackerManager::TrackerAppsflyerLevel(3);
    CorvaneTrackerManager::TrackerEventLogout();
    EXPECT_EQ(Take(), Told());
    // The current server is static and would keep the services switched off in later tests.
    S3URL::CurrentServer = nullptr;
}

TEST(CorvaneTrackerTimer, StopsAtItsLimit) {
    CorvaneTrackerTimer timer(2);
    timer.Update(1.5f);
    EXPECT_FALSE(timer.IsTimeout());
    // The sum would be 1.5 + 1.5 = 3, but the elapsed time is held at the limit of 2.
    timer.Update(1.5f);
    EXPECT_TRUE(timer.IsTimeout());
    EXPECT_EQ(timer.ElapsedTime(), 2);
}

TEST(JsonHelper, WrapsRecordsAndUnwrapsThem) {
    // Records are wrapped in an object under "logs", and an empty list still gives a valid object.
    // FromJson takes the wrapping off again, so 3 and 4 come back in order.
    EXPECT_EQ(JsonHelper::ToJson(std::vector<int>()), R"({"logs":[]})");
    EXPECT_EQ(JsonHelper::FromJson<int>(JsonHelper::ToJson(std::vector{3, 4}, true)), (std::vector{3, 4}));
}

}  // namespace
}  // namespace game
