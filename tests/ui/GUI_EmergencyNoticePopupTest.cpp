/*
 * Tests the notice that counts down to a restart and meanwhile tries to log in. The fixture sets
 * the wall clock and RealTimer to the same instant, and Pass moves the game on second by second.
 * The first test compares the time shown with the given times and waits for the restart; the
 * second watches the login key to see when the popup makes an attempt.
 */
#include "MessageFixture.h"
#include "app/StageManager.h"
#include "core/jobs/SingleJobManager.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Clock.h"
#include "engine/HttpServer.h"
#include "events/ClientEvents.h"
#include "platform/login/NetAuthLoginJob.h"
#include "ui/title/GUI_EmergencyNoticePopup.h"

namespace game {
namespace {

constexpr std::int64_t kNow = 1'800'000'000, kHour = 3600;

struct EmergencyNotice : MessageFixture {
    EmergencyNotice() {
        setWallClock(kNow * 1000);
        RealTimer::Instance().Set(kNow * 1000);
    }
    ~EmergencyNotice() override { LocalData::Reset(); }
    void Pass(int seconds) {
        for (; seconds > 0; --seconds) {
            step(1);
            RealTimer::Instance().Update();
        }
    }
    // Accepts both the requested and the completed change of stage, as Pass may run beyond the
    // request.
    static bool Reboots() {
        return StageManager::NextStage() == StageType::StageCleanup ||
               StageManager::IsCurrentStage(StageType::StageCleanup);
    }
};

TEST_F(EmergencyNotice, CountsDownToTheEndOrOneWholeLength) {
    // Under way, the time left is end minus now: 1800 s, or 30:00. Otherwise it is end minus
    // begin: 2 hours for the one that is over, 605 - 5 = 600 s for the one to come. Without times
    // it is one minute.
    const struct {
        const char* name;
        std::int64_t begin, end;
        const char* left;
    } cases[] = {
        {"under way", kNow - kHour, kNow + 1800, "30:00"},
        {"over", kNow - 3 * kHour, kNow - kHour, "02:00:00"},
        {"to come", kNow + 5, kNow + 605, "10:00"},
        {"without times", 0, 0, "01:00"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        auto* const popup = game::Open<GUI_EmergencyNoticePopup>(  // lets no frame pass, so the time is still whole
            {.title = c.name, .contents = "Back soon", .beginTime = c.begin, .endTime = c.end});
        ASSERT_TRUE(popup);
        EXPECT_EQ(popup->lbl_title->text, c.name);
        EXPECT_EQ(popup->lbl_currentTime->text, c.left);
        EXPECT_FALSE(popup->btn_gotoCommunity->active());
    }
    Pass(58);
    EXPECT_FALSE(Reboots());
    // Opening it again must not start the minute anew: 58 + 3 = 61 seconds in all are enough for
    // the restart.
    game::Open<GUI_EmergencyNoticePopup>({.endTime = 0});  // a refused login brings the same notice
    Pass(3);
    EXPECT_TRUE(Reboots());
}

TEST_F(EmergencyNotice, TriesToLogInWhileItIsOpen) {
    auto* const popup = Open<GUI_EmergencyNoticePopup>({.url = "https://example.com", .endTime = kNow + kHour});
    ASSERT_TRUE(popup);
    EXPECT_TRUE(popup->btn_gotoCommunity->active());
    // Plants a key and tells whether it is gone after the given seconds, since an attempt to log
    // in empties it. Each call plants it again, so only attempts within that call count.
    const auto triesIn = [&](int seconds) {
        LocalData::AuthEncryptKey = std::string_view("key");
        Pass(seconds);
        return LocalData::AuthEncryptKey.Value().empty();
    };
    setTimeScale(0);  // a battle below it is paused
    EXPECT_FALSE(triesIn(9));
    EXPECT_TRUE(triesIn(2));
    // Eleven seconds from an hour leave 59:49, and the frame that Open lets pass takes it to
    // 59:48.
    EXPECT_EQ(popup->lbl_currentTime->text, "59:48") << "the clock goes on, too";
    Escape();
    ASSERT_TRUE(Opened<GUI_EmergencyNoticePopup>()) << "nothing else tries to log in";

    // The server stalls, so the login job started below keeps running while the popup is watched.
    HttpServer busy([](auto&) { return HttpServer::Answer{200, "{}"}; });
    ASSERT_TRUE(busy.Faults().Add("stall"));
    bool& isTester = NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
    isTester = true;  // needs no platform
    NetAuthLoginJob::Connect(busy.url("/auth"), "1001", "secret", 1, [](auto, auto&) {});
    EXPECT_FALSE(triesIn(20)) << "it would break off the login that runs";
    isTester = false;
    SingleJobManager::Instance().StopJob<NetAuthLoginJob>();
    EXPECT_TRUE(triesIn(11));
    popup->Close();
    // Thirty seconds would hold several attempts if the closed popup still made them.
    EXPECT_FALSE(triesIn(30));
}

}  // namespace
}  // namespace game
