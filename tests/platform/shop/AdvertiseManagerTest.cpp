/*
 * Checks when a rewarded advert pays the player, against a simulated phone that shows adverts as
 * alerts with buttons. The usual course is Begin(), which starts the service and loads an advert,
 * then Show(), then Watch() with the button the player taps. Two counters tell the outcome:
 * rewards for an advert that paid, none for one that couldn't be shown. The manager is one
 * instance for the whole program, so the fixture destroys it before and after each test.
 */
#include "core/events/GameEventHandler.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"
#include "net/SessionFixture.h"
#include "net/answer/INFO_CONTENTSTATE.h"
#include "net/proto/INFO_CONTENTSTATE.h"
#include "platform/shop/AdvertiseManager.h"
#include "terminal/phone/PhonePlugins.h"

namespace game {
namespace {

struct Adverts : SessionFixture {
    // Counts the calls of the complete callback, and those of the callback ShowAD() takes for an
    // advert that can't be shown.
    int rewards = 0, none = 0;

    Adverts() {
        phone::InstallPlugins("");
        AdvertiseManager::DestroyInstance();
        Connect();
        EnterGame();
        AdvertiseManager::SetGameCharacter(true);
    }
    // The callbacks given in Show() hold this, so the manager must be gone before the fixture is.
    ~Adverts() override {
        AdvertiseManager::DestroyInstance();
        Global::DestroyInstance();
    }
    // Packs the state as the server would send it and files it with the ContentStateManager
    // directly, so no message has to travel.
    static void SwitchOn(EnumContentState state) {
        const auto bytes = ToBytes(answer::INFO_CONTENTSTATE{.ContentStateID = static_cast<std::uint32_t>(state)});
        Global::ContentStateManager().Upsert(*Open<proto::INFO_CONTENTSTATE>(bytes));
    }
    // Loading has to wait until Init() is done, and both take some frames.
    void Begin() {
        AdvertiseManager::Init({});
        EXPECT_TRUE(Until([] { return AdvertiseManager::IsInit(); }));
        AdvertiseManager::LoadAdMobRV();
        EXPECT_TRUE(Until([] { return AdvertiseManager::IsLoaded(); }));
    }
    void Show() {
        AdvertiseManager::SetCompleteCallback([this] { ++rewards; });
        AdvertiseManager::ShowAD([this] { ++none; });
    }
    // Waits for the alert, taps the button and gives the outcome two frames to arrive. A failed
    // ASSERT leaves just this helper; the test itself goes on.
    void Watch(const char* button) {
        ASSERT_TRUE(Until([] { return !device().alerts.empty(); }));
        EXPECT_TRUE(clickAlert(button));
        step();
        step();
    }
};

TEST_F(Adverts, RewardWhoWatchesThemByEitherService) {
    for (const bool isAdmob : {false, true}) {
        SCOPED_TRACE(isAdmob);
        // The second pass goes on with the same manager, so the counts begin again.
        rewards = none = 0;
        if (isAdmob) SwitchOn(EnumContentState::ENABLE_ADMOB);
        Begin();
        Show();
        // Closing the advert early pays nothing, yet the next one must load by itself.
        Watch("Close");
        EXPECT_EQ(rewards, 0);
        EXPECT_TRUE(Until([] { return AdvertiseManager::IsLoaded(); })) << "the next one";
        Show();
        Watch("Watch");
        EXPECT_EQ(rewards, 1);
        EXPECT_TRUE(Until([] { return AdvertiseManager::IsLoaded(); }));

        Show();
        // The application is paused while the advert ends, so the reward is held back. The first
        // call after the return pays it, from 1 to 2, and the second finds nothing left to pay.
        pauseApplication();
        Watch("Watch");
        EXPECT_EQ(rewards, 1) << "the game's server may be gone when the player comes back";
        pauseApplication(false);
        AdvertiseManager::ExecuteReconnectPostProcess();
        AdvertiseManager::ExecuteReconnectPostProcess();
        EXPECT_EQ(rewards, 2);
        EXPECT_EQ(none, 0);

        EXPECT_TRUE(Until([] { return AdvertiseManager::IsLoaded(); }));
        Show();
        pauseApplication();
        Watch("Watch");
        pauseApplication(false);
        // Drops a reward that is still held back, so the call after it leaves the count at 2.
        AdvertiseManager::ForgetPlayer();
        AdvertiseManager::ExecuteReconnectPostProcess();
        EXPECT_EQ(rewards, 2) << "that was another player's";
    }
}

// The answers to both orders come before the advert ends.
TEST_F(Adverts, RewardThePlayerAlsoIfHeHasTappedTwice) {
    Begin();
    Show();
    // The second order comes while the first advert is up. It may neither cost the first its
    // reward nor report that there is no advert.
    AdvertiseManager::ShowAD([this] { ++none; });
    Watch("Watch");
    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(none, 0);
}

TEST_F(Adverts, RewardThePlayerOnceHeHasLoggedInAgain) {
    Begin();
    Show();
    RuntimeData::GameServerLogined = false;  // the connection was lost meanwhile
    Watch("Watch");
    // Without a login the reward can't be claimed, so this call must keep it for the next one and
    // not use it up.
    AdvertiseManager::ExecuteReconnectPostProcess();  // the phone has slept, too
    EXPECT_EQ(rewards, 0);
    RuntimeData::GameServerLogined = true;
    AdvertiseManager::ExecuteReconnectPostProcess();
    EXPECT_EQ(rewards, 1);
}

TEST_F(Adverts, LoadAtOnceInTheOtherVariant) {
    // No LoadAdMobRV() is needed here: this way of starting loads the first advert itself.
    AdvertiseManager::InitADX();
    EXPECT_TRUE(Until([] { return AdvertiseManager::IsLoaded(); }));
    Show();
    Watch("Watch");
    EXPECT_EQ(rewards, 1);
}

TEST_F(Adverts, ThatCannotBeShownEndInTheCallersOtherWay) {
    // Nothing has been started or loaded yet, so the other callback comes at once.
    Show();
    EXPECT_EQ(none, 1);
    Begin();
    // An advert is loaded by now, but with this state on it is refused before an alert appears.
    SwitchOn(EnumContentState::BANNER_ADVERTISE);
    Show();
    EXPECT_EQ(none, 2);
    EXPECT_TRUE(device().alerts.empty());
    // If a refused order had left its complete callback behind, this event could still pay it out.
    AdvertiseManager::OnForceFirstKillEvent();
    EXPECT_EQ(rewards, 0) << "what was refused leaves nothing behind";
}

TEST_F(Adverts, ThatFailFreeTheirButtonsForTheNext) {
    int freed = 0;
    const auto listen = [&](std::string_view, const EventParam&) { ++freed; };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE});
    SwitchOn(EnumContentState::ENABLE_ADMOB);
    Begin();
    // Taken away after loading, so the advert counts as ready and fails just when it is to be
    // shown. The event must come once even so, or the buttons would stay locked.
    engine::setPlugin("AdmobPlugin", {});  // the plugin can't show any
    Show();
    EXPECT_TRUE(Until([&] { return freed == 1; }));
    EXPECT_EQ(rewards, 0);
}

TEST_F(Adverts, AreAskedForFourTimesAtMost) {
    int asked = 0;
    engine::setPlugin("IAAPlugin",
                      {{"SetTestMode", [](auto&) { return engine::PluginValue(); }},
                       {"Init",
                        [](const engine::PluginArguments& arguments) {
                            engine::answerObject("CorvanePluginObject", "onComplete",
                                                 R"({"callback_id": ")" + std::get<std::string>(arguments[0]) +
                                                     R"(", "status": 1, "result": {}})");
                            return engine::PluginValue();
                        }},
                       {"LoadRewardedAd", [&](const engine::PluginArguments& arguments) {
                            ++asked;
                            // Each load fails at once, inside the call, which sets off the next
                            // try without a wait for a server.
                            engine::answerObject("CorvanePluginObject", "onComplete",
                                                 R"({"callback_id": ")" + std::get<std::string>(arguments[0]) +
                                                     R"(", "status": 0, "result": {}})");
                            return engine::PluginValue();
                        }}});
    AdvertiseManager::Init({});
    EXPECT_TRUE(Until([] { return AdvertiseManager::IsInit(); }));
    // One order makes four tries and gives up. The next order gets four of its own, so the total
    // goes from 4 to 8.
    for (const int all : {4, 8}) {
        AdvertiseManager::LoadAdMobRV();
        // Many more frames than four tries need, so that a fifth would show.
        for (int i = 0; i < 20; ++i) step();
        EXPECT_EQ(asked, all);
    }
}

}  // namespace
}  // namespace game
