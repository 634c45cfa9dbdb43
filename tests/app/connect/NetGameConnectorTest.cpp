/*
 * Takes a guest's client all the way into the game, against test servers that fail on demand, and
 * checks where the player ends up. The fixture logs him in with the platform; Enter then connects
 * and boils the state of the client down to one short text. Some tests plant a fault and compare
 * that text, others enter first and then break the connection. Session, login data and stages are
 * shared by the whole program, so the fixture resets them at both ends and Forget does so between
 * the cases of one test. Faults must be planted after Forget, which clears them.
 */
#include "app/Stage.h"
#include "app/StageManager.h"
#include "app/connect/NetGameConnector.h"
#include "core/PlayerMessage.h"
#include "core/time/RealTimer.h"
#include "core/time/RealtimeTimerManager.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/battles/UserRankContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/troops/AutoSquads.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_UNIT.h"
#include "platform/login/LoginCommands.h"
#include "platform/login/LoginFixture.h"
#include "platform/login/LoginMarks.h"
#include "requests/Session.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/title/GUI_EmergencyNoticePopup.h"

namespace game {
namespace {
using Request = peer::GameServer::Request;

struct Entering : Stage {
    Entering() : Stage({.IsSupportedReconnection = true}) {}
};
// Unlike Entering, this stage counts as being in the game. Several tests change to it after Enter,
// so that the loss of the connection meets a player in the middle of playing.
struct Playing : Stage {
    Playing() : Stage({.IsInGame = true, .IsSupportedReconnection = true}) {}
};

// A guest's phone, and all the servers that it needs to get into the game.
struct Connector : LoginFixture {
    // The one session of the program, which outlives the fixture; hence the resets in both
    // constructor and destructor.
    NetGame& session = NetGame::Instance();

    Connector() {
        // Gives only these three errors a level. The destructor drops the table again, so that
        // other tests don't find it.
        CLIENT_ERROR_CODE_INFO::Instance().LoadText(
            "[FIELDNAMES]\nKIND\tErrorCodeLevel\n[TABLE]\nE_AUTH_NO_JSONSTYLE\t3\nE_AUTH_DUPLICATION\t3\nE_USER_"
            "KICK\t3",
            "");
        session.Reset(true);
        session.Regist();
        RuntimeData::ResetLoginVariables();
        RuntimeData::NetDataStateInfo.Reset();
        RuntimeData::TriedLoginForDormant = RuntimeData::TriedLoginForCharacter = 0;
        RuntimeData::PreviousNoNextUserError = false;
        NetGameConnector::CreateInstance();
        StageManager::ChangeStage<Entering>();
        FindServer();
        CorvaneLoginManager::Execute<Corvane_Login>(Corvane::Auth::GUEST);
        // The login takes many frames, and what follows builds on its result.
        EXPECT_TRUE(Until([] { return RuntimeData::AuthServerLogined; }));
    }
    ~Connector() override {
        session.Reset(true);
        RuntimeData::NetDataStateInfo.Reset();
        RuntimeData::ResetLoginVariables();
        NetErrorHelper::ResetLastError();
        GameEventHandler::Instance().Updater().skipUpdate = false;  // it is true while the player's data loads
        CLIENT_ERROR_CODE_INFO::DestroyInstance();
    }

    bool Until(const std::function<bool()>& ready, double frameSeconds = 0.005) {
        const auto pass = [&] {
            // Timers and session aren't moved by the frames of this fixture alone. They come
            // before the question, so that ready already sees what this frame brought.
            RealtimeTimerManager::Instance().Update();
            session.Update();
            return ready();
        };
        return waitUntil(pass, frameSeconds);
    }
    static bool IsPlaying() { return RuntimeData::NetDataStateInfo.GameStarted; }
    static bool Reboots() {
        // A reboot is first planned and then becomes the current stage; asking for both keeps it
        // from being missed in between.
        return StageManager::NextStage() == StageType::StageCleanup ||
               StageManager::IsCurrentStage(StageType::StageCleanup);
    }

    // Connects, and returns how that ends: "game", "reboot", or the text that the player sees.
    std::string Enter(double frameSeconds = 0.005) {
        // Otherwise GameStarted from an earlier entry would end the wait at once with "game".
        RuntimeData::NetDataStateInfo.Reset();
        NetGameConnector::ConnectToAuthGame(true);
        std::string end;
        const auto ended = [&] {
            const auto notice = Opened<GUI_EmergencyNoticePopup>();
            const auto box = Opened<MessageBoxDisplay>();
            const auto toast = Opened<GUI_ToastMessageGadget>();
            // The order matters when several are true: a reboot counts even if a box is still
            // open, and a toast counts only if nothing else is there.
            end = Reboots()     ? "reboot"
                  : IsPlaying() ? "game"
                  : notice      ? notice->lbl_title->text
                  : box         ? box->lblContent->text
                  : toast       ? toast->m_contentText->text
                                : "";
            // An empty text means that nothing has been decided, and the wait goes on.
            return !end.empty();
        };
        EXPECT_TRUE(Until(ended, frameSeconds));
        return end;
    }
    // Leaves the client as it is after a new start of the program.
    void Forget() {
        StageManager::ChangeStage<Entering>();
        server.Faults().Clear();
        game.Faults().Clear();
        session.Reset(true);
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        scene->DestroyAllDisplays(true);
        // Without the cached key the next Enter has to ask the login server again, where the
        // faults of many cases lie.
        LocalData::ResetCachedAuthKey();
        RuntimeData::ServerMaintenance = false;
        // The change of the stage needs a frame to come about, so it mustn't reach into the next
        // case.
        step();
        step();
    }
};

TEST_F(Connector, EndsWhereTheRefusalWants) {
    const struct {
        // The number after "=" tells how often the fault strikes. Two failures are made good by
        // the third try; three use up all the tries and the player sees the error.
        const char* fault;
        const char* end;
    } cases[] = {
        {"status:/auth:500=2", "game"},
        {"status:/auth:500=3", "E_CLIENT_FAIL_CONNECT_AUTH"},
        {"auth-bare", "E_AUTH_NO_JSONSTYLE (0:903)"},
        {"auth-result::904", "reboot"},
        {"auth-result::909", "E_AUTH_NO_SERVERINFO (id:1001)"},
        {"auth-result::911", "E_AUTH_CLOSESERVER"},
        {"auth-result::912", "E_AUTH_DUPLICATION"},
        {"auth-result::999=3", "E_SUCCCEED (0:999)"},  // the client doesn't know this result
        {"auth-result::914", "Maintenance"},
        {"auth-result::917", "reboot"},
        {"auth-result::924", "game"},  // after a new login with the platform
        {"auth-result::925", "LOGIN_ERROR_CLIENT_SERVER_VERSION_CHECK"},
        {"auth-result::5008", "COMMON_CONNECT_WITHDRAW_CANCEL_DESC_01"},
        {"auth-status::5", "COMMON_SERVER_INVASION_MOVING_ACCOUNT\n\nCOMMON_UI_RESTART_CONFIRM...(10)"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.fault);
        Forget();
        // A fault that isn't accepted must stop the test, or a case that ends in "game" would pass
        // without any fault.
        ASSERT_TRUE(server.Faults().Add(c.fault));
        EXPECT_EQ(Enter(), c.end);
    }
}

TEST_F(Connector, OutlivesTheGameServersFaults) {
    const struct {
        const char* fault;
        // In "(101:5)" the second number is the error from the fault, and the first depends on the
        // answer that brought it: 101 for the login, 111 for the start of the game.
        const char* end;
    } cases[] = {
        {"refuse=2", "game"},
        {"refuse=3", "E_CLIENT_FAIL_CONNECT_GAME"},
        {"close-before:GS_LOGIN_REQ", "game"},
        {"close-after:GS_LOGIN_REQ", "game"},
        {"close-before:GS_BASE_INFOEX_REQ", "game"},
        {"error:GS_LOGIN_REQ:1005", "game"},  // after a login with a new key
        {"error:GS_LOGIN_REQ:1006", "reboot"},
        {"error:GS_LOGIN_REQ:1010", "E_LOGIN_BANNED_USER"},
        {"error:GS_LOGIN_REQ:5", "E_SERVER_LOGIC (101:5)"},
        {"error:GS_BASE_GAMESTART_REQ:5", "E_SERVER_LOGIC (111:5)"},
        {"restarted", "reboot"},
        {"refresh:GS_LOGIN_REQ", "game"},
        {"group-twice:4", "game"},
        {"gzip-broken", "UI_ERROR_SYSTEM_FAILED_LOAD_SERVER_DATA (group Building)"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.fault);
        Forget();
        ASSERT_TRUE(game.Faults().Add(c.fault));
        EXPECT_EQ(Enter(), c.end);
    }
}

// Tries every error at every step of the login.
TEST_F(Connector, LeavesAPlayerWhoIsRefusedAWayOn) {
    using enum ePACKET_ID;
    // A toast isn't enough here: it vanishes and leaves the player nothing to press.
    const auto isLedOn = [&] {
        const bool makesCharacter = RuntimeData::ShouldCreateCharacter;  // the start of the game then makes a character
        return Reboots() || IsPlaying() || makesCharacter || Opened<GUI_EmergencyNoticePopup>() ||
               MessageBox::Count() > 0;
    };
    auto reasons = EnumValues<proto::Error>();
    // Adds a number beyond the listed errors, as a server could send one that this client doesn't
    // know.
    reasons.push_back(proto::Error(99'999));
    for (const proto::Error reason : reasons) {
        if (reason == proto::Error::E_SUCCCEED) continue;
        for (const ePACKET_ID answer :  // ID_HTTP stands for the login server
             {ID_HTTP, GS_LOGIN_ACK, GS_ACCOUNT_CREATE_ACK, GS_LOGIN_CREATE_ACK, GS_BASE_GAMESTART_ACK}) {
            SCOPED_TRACE(EnumText(reason) + " to " + EnumText(answer));
            Forget();
            // Forget leaves these alone, and a character still to be made or a game already
            // started would satisfy isLedOn at once.
            RuntimeData::ResetLoginVariables();
            RuntimeData::NetDataStateInfo.Reset();
            const IPACKET_ERROR refusal{static_cast<std::int64_t>(answer), static_cast<std::int32_t>(reason), ""};
            if (answer == ID_HTTP) {
                // The errors of the login server don't come as a message of the game, so there is
                // no handler to find for them.
                NetErrorHelper::ShowLoginError(reason, Json::Object{{"result", refusal.code}});
            } else {
                // Hands the refusal straight to the client's handler, so each pair can be tried
                // whether or not the test server would ever send it.
                OnRecvHandle::Find(answer)(nullptr, &refusal);
            }
            ASSERT_TRUE(Until(isLedOn));
        }
    }
}

TEST_F(Connector, ConnectsAnewWhenTheServerFallsSilent) {
    // In each case the client waits for something that never comes in a usable form: no answer, a
    // damaged one, one cut short, or a missing part of the data.
    for (const char* const fault : {"silent:GS_LOGIN_REQ", "broken:GS_LOGIN_REQ", "short:GS_LOGIN_REQ:3",
                                    "group-missing:3", "silent:GS_BASE_GAMESTART_REQ"}) {
        SCOPED_TRACE(fault);
        Forget();
        ASSERT_TRUE(game.Faults().Add(fault));
        const double begin = frame().realTime;
        // Long frames keep the wait short: a minute takes 120 frames of 0.5 seconds, but would
        // take 12,000 of the usual ones.
        EXPECT_EQ(Enter(0.5), "game");
        // More than a minute must pass, which shows that the client noticed the silence by its own
        // time limit and wasn't told by the server.
        EXPECT_GT(frame().realTime - begin, 60);
    }
}

TEST_F(Connector, RestoresALostConnection) {
    EXPECT_EQ(Enter(), "game");
    StageManager::ChangeStage<Playing>();
    // Drops the requests of the first login, so the count at the end covers only the restored
    // connection.
    game.TakeRequests();
    ASSERT_TRUE(game.Faults().Add("close-after:GS_USER_PING_REQ"));
    User::HeroContainer().canRecruit = false;  // as while a new hero and a draw are requested
    // These marks and the lock below wait for answers that died with the connection. If they
    // stayed, the player could no longer use what they block.
    CutSceneManager::bWillCutscene = RuntimeData::RequestedServerInvade = true;
    RuntimeData::LockInventoryPacket();
    // The server knows nothing of this mission, so it has to be gone once the client is back. The
    // rank after it, by contrast, has to survive.
    Receive(answer::GS_UNIT_MISSION_ACK{
        .UnitMissions = {{.MissionObjID = ObjID(EnumCategory::UnitMission, 3, 1), .KIND = 3, .State = 2}}});
    Receive(
        answer::GS_RANK_RANKUSER_NFY{.RankUserInfos = {{.RankKIND = 1104, .UserObjID = User::UserID(), .Rank = 3}}});
    SendHandle::SendGS_USER_PING_REQ();
    // Waits for the loss first; without that, the next line would be content with the old
    // connection.
    EXPECT_TRUE(Until([] { return !IsPlaying(); }));
    EXPECT_TRUE(Until(&IsPlaying));
    EXPECT_TRUE(User::HeroContainer().canRecruit) << "the answers are lost";
    EXPECT_FALSE(CutSceneManager::bWillCutscene || RuntimeData::RequestedServerInvade);
    EXPECT_FALSE(RuntimeData::IsInventoryLocked()) << "the next item can be used at once";
    EXPECT_FALSE(User::UnitMissionContainer().GetUnitMissionByKind(3)) << "the server has ended it meanwhile";
    EXPECT_EQ(User::UserRankContainer().MyRank(1104), 3);
    // The client comes back with exactly one relogin.
    EXPECT_EQ(std::ranges::count(game.TakeRequests(), ePACKET_ID::GS_LOGIN_RELOGIN_REQ, &Request::protocol), 1);
}

// The old connection is given up before it is closed.
TEST_F(Connector, ConnectsAnewWhenTheServerFallsSilentAfterALostNetwork) {
    EXPECT_EQ(Enter(), "game");
    StageManager::ChangeStage<Playing>();
    // Lies in wait for the relogin that follows the return of the network, so the first attempt to
    // come back gets no answer.
    ASSERT_TRUE(game.Faults().Add("silent:GS_LOGIN_RELOGIN_REQ"));
    device().reachability = Reachability::None;
    EXPECT_TRUE(Until([] { return !RuntimeData::GameServerLogined; }, 0.5));
    device().reachability = Reachability::Carrier;
    EXPECT_TRUE(Until([] { return RuntimeData::GameServerLogined && IsPlaying(); }, 0.5));
}

// The box lies above the screen that blocks touches while the client connects.
TEST_F(Connector, LetsThePlayerTryAgainWhenTheServerIsGone) {
    EXPECT_EQ(Enter(), "game");
    StageManager::ChangeStage<Playing>();
    // The first fault cuts the connection and the second refuses the three tries to restore it, so
    // the client has to ask the player.
    for (const char* const fault : {"close-after:GS_USER_PING_REQ", "refuse=3"}) {
        ASSERT_TRUE(game.Faults().Add(fault));
    }
    // Two boxes are open before the loss, the later one on top. Both must still be there
    // afterwards, in the same order.
    PlayerMessage::Ask("", "Leave the battle?", "yes", "no", [](bool) {});
    MessageBox::ShowConfirmMsg("You can't write for a day.", {});
    SendHandle::SendGS_USER_PING_REQ();
    EXPECT_TRUE(Until([&] { return Box() == "E_CLIENT_FAIL_CONNECT_GAME"; }));
    Press("COMMON_FAIL_CONNECT_AUTH_RECONENCT");
    EXPECT_TRUE(Until([&] { return IsPlaying() && session.IsOpen(); }));
    EXPECT_EQ(Box(), "You can't write for a day.");
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_EQ(Box(), "Leave the battle?") << "without an answer, the battle would stand still";
}

TEST_F(Connector, KeepsAConnectionThatHasComeBackByItself) {
    EXPECT_EQ(Enter(), "game");
    StageManager::ChangeStage<Playing>();
    for (const char* const fault : {"close-after:GS_USER_PING_REQ", "refuse=3"}) {
        ASSERT_TRUE(game.Faults().Add(fault));
    }
    SendHandle::SendGS_USER_PING_REQ();
    EXPECT_TRUE(Until([&] { return Box() == "E_CLIENT_FAIL_CONNECT_GAME"; }));
    pauseApplication();  // he turns the network on
    pauseApplication(false);
    EXPECT_TRUE(Until([&] { return IsPlaying() && session.IsOpen(); }));
    // The box of the failure is still open although the connection is back. Its button must not
    // tear that connection down to build another.
    Press("COMMON_FAIL_CONNECT_AUTH_RECONENCT");
    EXPECT_TRUE(session.IsOpen());
}

TEST_F(Connector, ForgetsEarlierErrorsOnceThePlayerIsIn) {
    // The client gives up at the third error in a row, so four rounds get through only if each
    // entry wipes out the count.
    for (int returns = 0; returns < 4; ++returns) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_SERVER_LOGIC);  // such as a full rally
        ToastMessage::RemoveAll();
        MessageBox::RemoveAll();
        step();
        EXPECT_EQ(Enter(), "game");
        EXPECT_EQ(MessageBox::Count(), 0);
    }
}

// The server accepts the login but then asks for a new character, again and again.
TEST_F(Connector, LeavesAServerWithoutHisDataMoreTimeEachTry) {
    // The least seconds for the first, second and third try. Forget keeps the count of tries, and
    // so the wait grows from one turn to the next.
    for (const double seconds : {0, 2, 4}) {
        Forget();
        ASSERT_TRUE(game.Faults().Add("error:GS_BASE_INFOEX_REQ:1001"));
        const double begin = frame().realTime;
        EXPECT_EQ(Enter(0.05), "reboot");
        EXPECT_GE(frame().realTime - begin, seconds);
    }
    Forget();
    EXPECT_EQ(Enter(), "game");
    // One entry that succeeds sets the count back, and with it the wait.
    EXPECT_EQ(RuntimeData::TriedLoginForCharacter, 0);
}

TEST_F(Connector, StartsAnewWhenTheAccountOrItsCharacterIsGone) {
    // First the whole account is gone, which the login server confirms with its status; then only
    // the character, which the game server alone reports.
    for (const bool isWhole : {true, false}) {
        SCOPED_TRACE(isWhole);
        Forget();
        EXPECT_EQ(Enter(), "game");
        StageManager::ChangeStage<Playing>();
        // The stage changes only in a later frame, and the connection must break while the player
        // counts as in the game.
        EXPECT_TRUE(Until(&StageManager::IsInGame));
        ASSERT_TRUE(game.Faults().Add(isWhole ? "error:GS_LOGIN_RELOGIN_REQ:1005" : "error:GS_LOGIN_RELOGIN_REQ:1001"));
        if (isWhole) ASSERT_TRUE(server.Faults().Add("auth-status::2"));
        // Planted last, because its ping sets off the relogin that meets the faults above.
        ASSERT_TRUE(game.Faults().Add("close-after:GS_USER_PING_REQ"));
        SendHandle::SendGS_USER_PING_REQ();
        EXPECT_TRUE(Until(&Reboots));
        // The status that the login server reported mustn't outlast the reboot, or it would burden
        // the next login.
        EXPECT_EQ(LocalData::AuthStatus, EnumAuthStatus::Ok);
    }
}

TEST_F(Connector, DropsALoginWithoutAnAddress) {
    // A port of 0 makes the stored address useless. The client must drop its key as well, so that
    // it doesn't start again with half a login.
    LocalData::SetGameServerPort(S3URL::GetAuthServerType(), 0);
    EXPECT_EQ(Enter(), "reboot");
    EXPECT_TRUE(LocalData::AuthEncryptKey.Value().empty());
}

TEST_F(Connector, AsksThePlayerToLogInOnceThePlatformRefusesHisToken) {
    Forget();
    ASSERT_TRUE(server.Faults().Add("platform-error:LoginWithType:-3"));
    // The last number is the error of the platform itself, -3 as in the fault.
    EXPECT_EQ(Enter(), "E_AUTH_CORVANE_NOT_EXISTS_ACCESS_TOKEN (0:920:-3)");
    Forget();
    // Not through Enter, which would wait for an end while the platform's question stands
    // unanswered.
    NetGameConnector::ConnectToAuthGame(true);
    EXPECT_TRUE(Until([] { return device().alerts.size() == 1; }));
    EXPECT_TRUE(clickAlert("Guest"));
    EXPECT_TRUE(Until(&IsPlaying));
}

TEST_F(Connector, StaysAwayWhenThePlayerLoggedInElsewhere) {
    EXPECT_EQ(Enter(), "game");
    // The client first hears that the account is used elsewhere and only then loses the
    // connection, so it knows that it mustn't come back.
    for (const char* const fault : {"system:GS_USER_PING_REQ:912", "close-after:GS_USER_PING_REQ"}) {
        ASSERT_TRUE(game.Faults().Add(fault));
    }
    SendHandle::SendGS_USER_PING_REQ();
    EXPECT_TRUE(Until([&] { return !session.IsOpen() && Box() == "E_AUTH_DUPLICATION"; }));
    int frames = 0;
    // Merely lets 50 frames pass, in which an unwanted new connection would show itself.
    EXPECT_TRUE(Until([&] { return ++frames == 50; }));
    EXPECT_EQ(session.State(), engine::SocketState::Unknown) << "it doesn't throw the other phone out";
    EXPECT_FALSE(LocalData::ShouldRelogin);
}

TEST_F(Connector, ConnectsAnewAfterALongPause) {
    const struct {
        const char* name;
        // The limit is three minutes and still belongs to the short pauses: 180,000 milliseconds
        // keep the connection, one more gives it up.
        std::int64_t awayMS;
        bool stays;
    } cases[] = {{"just short enough", 180'000, true}, {"too long", 180'001, false}};
    EXPECT_EQ(Enter(), "game");
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        pauseApplication();
        setWallClock(0);  // how long it was doesn't depend on the phone's calendar
        passClocks(static_cast<double>(c.awayMS) / 1000);
        // Set during the pause, to show that the return clears it in both cases.
        Util::AutoSquadsAsked = RealTimer::UtcNow();
        pauseApplication(false);
        EXPECT_EQ(session.IsOpen(), c.stays);
        EXPECT_EQ(Util::AutoSquadsAsked, DateTime());
    }
    EXPECT_TRUE(Until(&IsPlaying));
}

TEST_F(Connector, NeedsNoPlatformForAPlayerWhoIsInTheGame) {
    EXPECT_EQ(Enter(), "game");
    StageManager::ChangeStage<Playing>();
    EXPECT_TRUE(Until(&StageManager::IsInGame));
    phone::InstallPlugins(server.Url("/platform/"));  // nobody is logged in there
    // Fails far more often than the client tries, so no login with the platform can succeed in
    // this test.
    ASSERT_TRUE(server.Faults().Add("platform-error:LoginWithType:-1=99"));
    pauseApplication();
    // Longer than the 180 seconds that a connection outlasts, so the client has to connect anew.
    passClocks(200);
    pauseApplication(false);
    EXPECT_FALSE(session.IsOpen()) << "the old connection may be dead";
    // The mark goes once the client is in again, though the platform has refused all along.
    EXPECT_TRUE(Until([&] { return session.IsOpen() && !LoginMarks::IsSet(LoginMark::Background); }));
    LoginMarks::Set(LoginMark::Background);  // the platform is asked again
    LocalData::ResetCachedAuthKey();         // the game server has refused the old key
    EXPECT_EQ(Enter(), "game");
    // The mark belongs to the whole program and would otherwise reach the next test.
    LoginMarks::Remove(LoginMark::Background);
}

TEST_F(Connector, GivesUpWhenThreeTriesInARowFoundAnError) {
    // Two errors pass without a word while the client goes on trying; the third in a row brings
    // the box.
    for (const std::string_view box : {"", "", "E_SERVER_LOGIC (0:5)"}) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_SERVER_LOGIC);
        NetGameConnector::ConnectToAuthGame(true);
        EXPECT_EQ(Box(), box);
    }
}
TEST_F(Connector, TriesOnThroughMaintenance) {
    // One try more than the three that other errors allow, as maintenance mustn't count among
    // them.
    for (int tries = 0; tries < 4; ++tries) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_AUTH_MAINTENANCE);
        NetGameConnector::ConnectToAuthGame(true);
        EXPECT_EQ(Box(), "") << "a window of its own tells of it";
    }
}

TEST_F(Connector, AsksThePlayerWhileNoServerIsToBeFound) {
    RuntimeData::ResetRefreshConfigServerInfo();
    // Two empty records bring the box twice, one for each turn of the loop below; the third
    // request finds the server.
    ASSERT_TRUE(server.Faults().Add("record-empty=2"));
    bool found = false;
    // Runs as a routine beside the test, since the call doesn't return until a server is found,
    // and the test has to press the button meanwhile.
    scene->run([&]() -> Routine {
        co_await NetGameConnector::RefreshTargetServerInfo(false);
        found = true;
    });
    for (int tries = 0; tries < 2; ++tries) {
        EXPECT_TRUE(Until([&] { return Box() == "ERROR_SYSTEM_NETWORK_CONNECTION(False)"; }));
        EXPECT_FALSE(found);
        Press("UI_COMMON_CONFIRM_CHECK");
    }
    EXPECT_TRUE(Until([&] { return found; }));
    EXPECT_EQ(Box(), "") << "nothing is left of the failure";
    EXPECT_FALSE(RuntimeData::ShouldRefreshConfigServerInfo());
}

TEST_F(Connector, ServesTestersWithoutThePlatform) {
    EXPECT_EQ(Enter(), "game");
    // A reference into settings that all tests share, so the change has to be undone at the end.
    bool& isTester = NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
    isTester = true;
    // The platform denies that anyone is logged in, which is how it is for a tester; the client
    // has to connect anew after the pause all the same.
    setPlugin("AuthPlugin", {{"IsLoggedIn", [](auto&) -> engine::PluginValue { return false; }}});
    pauseApplication();
    passClocks(200);
    pauseApplication(false);
    EXPECT_FALSE(session.IsOpen()) << "it connects anew";
    Forget();
    LocalData::AccountID = std::string("1001");
    LocalData::AccountPW = std::string("secret");
    ASSERT_TRUE(server.Faults().Add("auth-result::911"));  // the login server here knows no testers
    EXPECT_EQ(Enter(), "E_AUTH_CLOSESERVER");
    isTester = false;
}

}  // namespace
}  // namespace game
