/*
 * Runs the account, referral and tracking commands against a platform faked in the fixture. A
 * command calls a plugin method; the fake notes the method's name and at once answers through the
 * "CorvanePluginObject" callback with what the test put into results, and the test then compares
 * the names and the state left behind. The leave and link requests are checked at the game server
 * instead, and the play records at a small web server. The answers must be set before the command
 * that uses them is executed.
 */
#include <mutex>

#include "data/local/PlayerPrefsX.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Plugin.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ACCOUNT.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ACCOUNT.h"
#include "peer/web/WebServer.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/CorvaneReferralManager.h"
#include "platform/sdk/CorvaneTrackerEtcHelper.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

// A platform whose answers the test sets beforehand.
struct AccountCommands : GameFixture {
    std::map<std::string, std::string, std::less<>> results;  // by method; a method without one succeeds
    std::string asked;
    BS_Corvane& settings = NBuildSettings::Instance().GetApplier<BS_Corvane>();

    AccountCommands() {
        // Starts from a manager that has no state of an earlier test, before the plugins it will
        // call are put in place.
        CorvaneLoginManager::DestroyInstance();
        Install("PlayGamePlugin", {"SignIn", "SignOut", "ShowAchievementsByUI"});
        Install("AuthPlugin", {"ShowProfileByUI", "Logout"});
        Install("ReferralPlugin", {"RequestUserInfo", "ShowKRUserCertificationUI", "ShowExchangePaycoPointUI"});
    }
    ~AccountCommands() override {
        // The installed methods hold a pointer to this fixture, so they have to be taken out
        // before it is gone.
        for (const char* const plugin : {"PlayGamePlugin", "AuthPlugin", "ReferralPlugin"}) setPlugin(plugin, {});
        settings.developerLogin = false;
        settings.trackerURL.clear();
        CorvaneReferralManager::DestroyInstance();
        CorvaneLoginManager::DestroyInstance();
    }
    void Install(const std::string& plugin, const std::vector<std::string>& names) {
        std::map<std::string, PluginMethod, std::less<>> methods;
        for (const std::string& name : names) {
            methods[name] = [this, name](const PluginArguments& arguments) {
                asked += name + " ";
                const auto result = results.find(name);
                // Failure is read off the answer's own text: a result containing "error" is sent
                // with status 0, and anything else, or no result at all, with status 1.
                const bool fails = result != results.end() && result->second.find("error") != std::string::npos;
                // The first argument is the callback ID, which goes back unchanged so that the
                // answer finds its command. Without a result the reply ends in "status": 1,
                // "result": {}}.
                answerObject("CorvanePluginObject", "onComplete",
                             R"({"callback_id": ")" + std::get<std::string>(arguments.at(0)) + R"(", "status": )" +
                                 (fails ? "0" : "1") + R"(, "result": {)" +
                                 (result == results.end() ? "" : result->second) + "}}");
                return PluginValue();
            };
        }
        setPlugin(plugin, methods);
    }
    // Lets a tenth of a second pass so that commands can get through their steps, then returns the
    // names asked so far, in order and each followed by a space, and empties the list for the next
    // check.
    std::string Take() {
        pass(0.1);
        return std::exchange(asked, "");
    }
};

TEST_F(AccountCommands, RememberWhoHasLeftTheGameService) {
    const auto denial = [] { return PlayerPrefsX::GetString("PGSSignIn_Denial"); };
    results["ShowAchievementsByUI"] = R"("error": {"error_code": -1, "error_message": ""})";
    CorvaneLoginManager::Execute<Corvane_PGS_SignInAndShowAchievements>();
    EXPECT_EQ(Take(), "SignIn ShowAchievementsByUI ");
    EXPECT_EQ(denial(), "none");
    // Error -1 left the player signed in and the mark at "none"; -520 is the code that also brings
    // a SignOut and changes the mark.
    results["ShowAchievementsByUI"] = R"("error": {"error_code": -520, "error_message": ""})";
    CorvaneLoginManager::Execute<Corvane_PGS_ShowAchievementsUI>();
    EXPECT_EQ(Take(), "ShowAchievementsByUI SignOut ");
    EXPECT_EQ(denial(), "yse");
    // Choosing to sign in again resets the mark. Take is called here for the time it lets pass,
    // and its names are dropped.
    CorvaneLoginManager::Execute<Corvane_PGS_SignInOption>();
    Take();
    EXPECT_EQ(denial(), "none");
}

TEST_F(AccountCommands, LeaveNoLoginThatOthersWaitFor) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    for (int logins = 0; logins < 2; ++logins) {  // two at once, each with a sign-in to the phone's game service
        manager.StartProcess();
        CorvaneLoginManager::Execute<Corvane_PGS_SignIn>();
    }
    // Two commands were executed, yet the platform is asked to sign in once.
    EXPECT_EQ(Take(), "SignIn ");
    manager.StartProcess();
    // One new start is closed by one end, which holds only if the two earlier starts are no longer
    // pending.
    EXPECT_TRUE(manager.EndProcess());
}

TEST_F(AccountCommands, TellTheServerOfAnotherAccountAndOfTheEnd) {
    const auto duplicate = [this](const char* userKey) {
        // The profile data is JSON kept as a string within JSON, hence the escaped quotes. The
        // fake pastes it into the answer's result as it is.
        results["ShowProfileByUI"] =
            std::string(R"("data": {"profile_ui_state": 1, "profile_ui_data": "{\"userkey\": \")") + userKey +
            R"(\", \"account_id\": \"5\"}"})";
        CorvaneLoginManager::Execute<Corvane_ShowProfileByUI>();
        EXPECT_EQ(Take(), "ShowProfileByUI ");
    };
    RuntimeData::GameServerLogined = true;
    // With an empty userkey there is no other account to link, so the server is not asked. With
    // "77" that key goes into the request, while the account_id "5" stays behind in LinkAccountID.
    duplicate("");
    EXPECT_TRUE(HasAskedNothing());
    duplicate("77");
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_ACCOUNT_LINK_INFO_REQ>()->AccountID()), "77");
    EXPECT_EQ(CorvaneLoginManager::Instance().LinkAccountID, "5");

    Answer(answer::GS_ACCOUNT_LINK_INFO_ACK{});

    session.Close(TNetFB::EnumClose::Silently);  // while the platform logs the player out
    CorvaneLoginManager::Execute<Corvane_Withdraw>();
    EXPECT_EQ(Take(), "Logout ");
    // The wish to leave has to outlive lost connections: both times the session closes before an
    // acknowledgement, and the request must come again on the next connection, though not until
    // GameServerLogined is true.
    for (int connections = 0; connections < 2; ++connections) {
        RuntimeData::GameServerLogined = false;
        Connect();
        pass(1);
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_ACCOUNT_LEAVE_REQ), 0) << "the server doesn't know him yet";
        RuntimeData::GameServerLogined = true;
        EXPECT_TRUE(Asked<proto::GS_ACCOUNT_LEAVE_REQ>());
        session.Close(TNetFB::EnumClose::Silently);  // before the answer
    }
    Connect();
    RuntimeData::GameServerLogined = true;
    EXPECT_TRUE(Asked<proto::GS_ACCOUNT_LEAVE_REQ>());
    // The acknowledgement ends the repeating; a further second brings no request.
    Answer(answer::GS_ACCOUNT_LEAVE_ACK{});
    pass(1);
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(AccountCommands, CertifyAPlayerBeforeHisCreditIsPaid) {
    int done = 0;
    CorvaneReferralManager& referral = CorvaneReferralManager::Instance();
    referral.ShowExchangePaycoPointUI([&] { ++done; });
    EXPECT_EQ(Take(), "") << "the platform's login does without";
    settings.developerLogin = true;
    // The platform's answer counts only if its userkey equals this ID: 1002 is turned down
    // although is_valid is true, and 1001 goes on to the certification.
    LocalData::AccountID = std::string("1001");
    results["RequestUserInfo"] = R"("data": {"is_valid": true, "userkey": "1002"})";
    referral.UserInfo([&] { ++done; });
    EXPECT_EQ(Take(), "RequestUserInfo ");
    EXPECT_FALSE(referral.isValid) << "that is another one";
    // Here is_valid comes as the string "Y" instead of a boolean, and must be understood too.
    results["RequestUserInfo"] = R"("data": {"is_valid": "Y", "userkey": "1001"})";
    referral.UserInfo([&] { ++done; });
    EXPECT_EQ(Take(), "RequestUserInfo ShowKRUserCertificationUI ");
    EXPECT_TRUE(referral.isValid);
    referral.ShowExchangePaycoPointUI([&] { ++done; });
    EXPECT_EQ(Take(), "ShowExchangePaycoPointUI ");
    // Four calls were given a callback, and together they have run two of them.
    EXPECT_EQ(done, 2);
}

TEST_F(AccountCommands, CountPlayWhereThePublisherHasNoPlugin) {
    std::mutex mutex;
    std::vector<Json> records;
    peer::WebServer web({{"/collect/v2/logs", [&](const peer::WebServer::Request& request, auto&) {
                              const std::lock_guard lock(mutex);
                              records.push_back(*Json::Parse(request.body));
                              return peer::WebServer::Answer{};
                          }}});
    settings.trackerURL = web.Url("");
    // Waits until the number of records is exactly count, then returns the first log entry of the
    // newest one.
    const auto last = [&](std::size_t count) {
        EXPECT_TRUE(waitUntil([&] {
            const std::lock_guard lock(mutex);
            return records.size() == count;
        }));
        return records.back().At("logs").At(std::size_t(0));
    };
    auto& tracker = CorvaneTrackerEtcHelper::Instance();
    tracker.Initialize({.gameID = 10});
    // No user is known yet, so the step is reported with a null account.
    tracker.TrackerEventFunnel(CorvaneTracker::AuthEnd);
    const Json step = last(1);
    EXPECT_EQ(step.At("step_id").As<std::string>(), "4000");
    EXPECT_TRUE(step.At("tracker_account_id").IsNull());
    tracker.TrackerEventChangeUserInfo({.worldID = 1, .gameSubUserKey = "null"});
    tracker.TrackerEventGamePlayStart();
    // The record at the start of play counts no seconds; the one at logout carries the time
    // between, here 100 with a tolerance of 2.
    EXPECT_EQ(last(2).At("play_seconds").As<int>(), 0);
    pass(100);
    tracker.TrackerEventLogout();
    const Json play = last(3);
    EXPECT_NEAR(play.At("play_seconds").As<int>(), 100, 2);
    EXPECT_EQ(play.At("world_id").As<std::string>(), "1");
    EXPECT_TRUE(play.At("game_sub_user_name").IsNull());
    // The tracker's object goes while the web server it reports to still exists.
    destroyNow(tracker.object());
}

}  // namespace
}  // namespace game
