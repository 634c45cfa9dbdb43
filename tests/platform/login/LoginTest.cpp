/*
 * Logins are taken through the whole chain: the window or a background start, the platform's SDK,
 * then the login server that checks the token. The tests make steps fail by adding faults to the
 * fixture's web server, where "=2" at the end of a fault makes it strike twice and no number means
 * once. Installing the plugins anew imitates a restart of the game: the SDK forgets its login, but
 * LocalData keeps what was saved. Since the work goes on over frames, results are awaited with
 * waitUntil.
 */
#include "LoginFixture.h"
#include "app/StartCoWorker.h"
#include "app/connect/NetGameConnector.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "engine/Device.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/ConsentCommands.h"
#include "platform/login/LoginCommands.h"
#include "platform/login/LoginMarks.h"
#include "platform/login/NetAuthLoginJob.h"
#include "platform/sdk/Message.h"
#include "platform/sdk/User.h"
#include "ui/title/GUI_TitleAnotherAccount.h"

namespace game {
namespace {
using Corvane::Auth;

struct PlatformLogin : LoginFixture {
    PlatformLogin() {
        // The base class has destroyed the manager, so this sets up a new one for each test.
        CorvaneLoginManager::Instance().Init();
        FindServer();
    }
    // Waits for the SDK and for the saved login type as well, because tests read LastLoginType
    // right afterwards.
    bool LoggedIn() {
        return waitUntil([] { return Auth::IsLoggedIn() && LocalData::LastLoginType != 0; });
    }
    // Expects a phone without a remembered login, as otherwise no window opens. A failed ASSERT
    // here leaves just this helper, and the test goes on.
    void LogInAsGuest() {
        CorvaneLoginManager::OnPlatformLogin(false);
        const auto window = Opened<GUI_TitleAnotherAccount>();
        ASSERT_TRUE(window);
        EXPECT_TRUE(tap(*window->Btn_Login));
        ASSERT_TRUE(LoggedIn());
    }
    bool IsToldAgain() {  // within some minutes, in which a login that failed quietly would be repeated
        // Old boxes are removed first, so a box found after 200 seconds of game time must be new.
        MessageBox::RemoveAll();
        const double later = frame().time + 200;
        EXPECT_TRUE(waitUntil([&] { return frame().time > later; }, 1));
        return MessageBox::Exists();
    }
};

TEST_F(PlatformLogin, AsksOnAFreshPhoneAndIsRemembered) {
    LogInAsGuest();
    EXPECT_FALSE(Opened<GUI_TitleAnotherAccount>());
    EXPECT_EQ(LocalData::LastLoginType, Auth::GUEST);
    EXPECT_EQ(Corvane::User::LocalUser()->UserKey, 1001);
    EXPECT_TRUE(CorvaneLoginManager::GetExistUser());
    EXPECT_TRUE(CorvaneLoginManager::AgreesToAdverts());

    phone::InstallPlugins(server.Url("/platform/"));  // as after a new start of the game
    EXPECT_FALSE(Auth::IsLoggedIn());
    CorvaneLoginManager::OnPlatformLogin(false);
    ASSERT_TRUE(LoggedIn());
    // The remembered login is renewed without asking, and for the same user.
    EXPECT_FALSE(Opened<GUI_TitleAnotherAccount>());
    EXPECT_EQ(Corvane::User::LocalUser()->UserKey, 1001);

    // Neither the access token nor the account's data may appear in the log.
    const std::string token = Auth::GetAccessToken();
    for (const std::string& line : takeLog()) {
        for (const std::string_view secret : {std::string_view(token), std::string_view("join_date")})
            EXPECT_EQ(line.find(secret), line.npos) << line;
    }
}

TEST_F(PlatformLogin, KnowsWhetherThePlayerWantsAdverts) {
    LogInAsGuest();
    for (const bool wants : {false, true}) {
        SCOPED_TRACE(wants);
        CorvaneLoginManager::Execute<Corvane_UpdateAdPushStatus>(wants);
        EXPECT_TRUE(waitUntil([&] { return CorvaneLoginManager::AgreesToAdverts() == wants; }));
        // The local value is made wrong on purpose, so that it can become right again only through
        // the server's answer.
        CorvaneLoginManager::SetAgreesToAdverts(!wants);
        CorvaneLoginManager::Execute<Corvane_RequestPushStatus>();  // as at each login
        EXPECT_TRUE(waitUntil([&] { return CorvaneLoginManager::AgreesToAdverts() == wants; }));
    }
    // A failed answer doesn't turn a refusal into consent.
    CorvaneLoginManager::SetAgreesToAdverts(false);
    // The fault strikes twice: once for the manager's request and once for the test's own below,
    // whose callback shows when the answers are in. The server still holds true from the last
    // round, so a successful answer would have changed the false set here.
    ASSERT_TRUE(server.Faults().Add("platform-error:RequestPushStatus:-1=2"));
    CorvaneLoginManager::Execute<Corvane_RequestPushStatus>();
    bool isAnswered = false;
    Corvane::Message::RequestPushStatus([&](auto&, auto) { isAnswered = true; });
    EXPECT_TRUE(waitUntil([&] { return isAnswered; }));
    EXPECT_FALSE(CorvaneLoginManager::AgreesToAdverts());
}

TEST_F(PlatformLogin, LetsAPlayerThinkAgain) {
    CorvaneLoginManager::Execute<Corvane_LoginByUI>();
    CorvaneLoginManager::Execute<Corvane_LoginByUI>();  // ignored while the login window is open
    // One alert for two commands shows that the second was ignored.
    ASSERT_EQ(device().alerts.size(), 1);
    EXPECT_TRUE(clickAlert("Cancel"));
    step();
    EXPECT_EQ(Box(), "COMMON_CONNECT_LOGIN_CANCEL");
    // Cancelling isn't the end: the player gets back to the login window and can choose another
    // way to log in there.
    Press("COMMON_CONNECT_LOGIN_RETURN_LOGIN");
    step();
    ASSERT_TRUE(Opened<GUI_TitleAnotherAccount>());
    EXPECT_TRUE(tap(*Opened<GUI_TitleAnotherAccount>()->Btn_ChangeLogin));
    EXPECT_TRUE(clickAlert("Google"));
    ASSERT_TRUE(LoggedIn());
    EXPECT_EQ(LocalData::LastLoginType, Auth::GOOGLE);
}

TEST_F(PlatformLogin, CanBeTriedAgainAfterAFailure) {
    // Strikes once, so the same command succeeds the second time.
    ASSERT_TRUE(server.Faults().Add("platform-error:LoginWithType:-104"));
    CorvaneLoginManager::Execute<Corvane_Login>(Auth::GUEST);
    ASSERT_TRUE(waitUntil([&] { return Box() == "CONNECT_WITHDRAW_INQUIRY"; }));
    CorvaneLoginManager::Execute<Corvane_Login>(Auth::GUEST);
    ASSERT_TRUE(LoggedIn());
    EXPECT_TRUE(CorvaneLoginManager::Instance().EndProcess());  // no login is left that others would wait for
}

TEST_F(PlatformLogin, HoldsUpNobodyWhenItIsMadeAnewInSight) {
    LogInAsGuest();
    CorvaneLoginManager::OnPlatformLogin(true);
    CorvaneLoginManager::Instance().ClearBlock();  // as when the game server has refused the old key
    // The login in sight comes while the one in the background is still running. The background
    // work must nevertheless be reported as finished, or those who wait for it would be stuck.
    CorvaneLoginManager::OnPlatformLogin(false);
    using enum StartCoWorker::eWork_Type;
    EXPECT_TRUE(StartCoWorker::IsWorking(EventBackgroundCorvaneLogin));
    EXPECT_TRUE(waitUntil([] { return !StartCoWorker::IsWorking(EventBackgroundCorvaneLogin); }));
}

TEST_F(PlatformLogin, IsMadeAnewWhenTheLoginServerRefusesIt) {
    LogInAsGuest();
    ASSERT_TRUE(waitUntil([] { return RuntimeData::AuthServerLogined; }));
    // The background login is awaited before the fault is added, so that the refusal meets the
    // connection below and not this login.
    CorvaneLoginManager::OnPlatformLogin(true);  // as when a known player starts the game
    ASSERT_TRUE(
        waitUntil([] { return !StartCoWorker::IsWorking(StartCoWorker::eWork_Type::EventBackgroundCorvaneLogin); }));
    ASSERT_TRUE(server.Faults().Add("auth-result::924"));
    NetGameConnector::ConnectToAuth("1001", "a token of last week");
    // The flag falls at once when connecting, so the wait that follows can't be satisfied by the
    // earlier login. It rises again after the one refusal, because the client gets itself a new
    // login.
    EXPECT_FALSE(RuntimeData::AuthServerLogined);
    EXPECT_TRUE(waitUntil([] { return RuntimeData::AuthServerLogined; }));
}

TEST_F(PlatformLogin, IsNotMadeAnewForEver) {
    LogInAsGuest();
    ASSERT_TRUE(waitUntil([] { return RuntimeData::AuthServerLogined; }));
    // Nine refusals are more than the client puts up with, so it stops logging in anew and shows
    // the error with its code.
    ASSERT_TRUE(server.Faults().Add("auth-result::924=9"));
    NetGameConnector::ConnectToAuth("1001", "a token of last week");
    EXPECT_TRUE(waitUntil([&] { return Box() == "E_AUTH_CORVANE_FAILE (0:924)"; }));
}

TEST_F(PlatformLogin, FailsQuietlyInTheBackgroundUnlessTheTokenIsRefused) {
    const struct {
        const char* fault;
        // The error -1 is a passing failure: the key is kept and the player hears nothing. With -3
        // the token is refused, so the saved key is emptied and a box appears.
        bool isTold;
    } cases[] = {{"platform-error:LoginWithType:-1", false}, {"platform-error:LoginWithType:-3", true}};
    LogInAsGuest();
    ASSERT_TRUE(waitUntil([] { return RuntimeData::AuthServerLogined; }));
    for (const auto& c : cases) {
        SCOPED_TRACE(c.fault);
        ASSERT_TRUE(server.Faults().Add(c.fault));
        CorvaneLoginManager::OnPlatformLogin(true);  // as after each longer pause
        // The mark is cleared on success and failure alike, so it shows that the attempt is over
        // but not how it ended.
        EXPECT_TRUE(waitUntil([] { return !LoginMarks::IsSet(LoginMark::Background); }));
        EXPECT_EQ(LocalData::AuthEncryptKey.Value().empty(), c.isTold);
        EXPECT_EQ(MessageBox::Exists(), c.isTold) << Box();
    }
    // The quiet failure of the first round had a repetition due. If that still ran, it would meet
    // this fault and open a box.
    ASSERT_TRUE(server.Faults().Add("platform-error:LoginWithType:-3=9"));
    EXPECT_FALSE(IsToldAgain()) << "the repetition of the first login isn't wanted any more";
}

// Without it, payments stay without their goods.
TEST_F(PlatformLogin, IsRepeatedAfterAQuietFailure) {
    LogInAsGuest();
    phone::InstallPlugins(server.Url("/platform/"));  // as after a new start of the game
    // Both the login and its first repetition fail, so a repetition that fails must lead to
    // another.
    ASSERT_TRUE(server.Faults().Add("platform-error:LoginWithType:-1=2"));
    CorvaneLoginManager::OnPlatformLogin(true);
    const double begin = frame().time;
    EXPECT_TRUE(waitUntil([] { return Auth::IsLoggedIn(); }, 1));
    // IsToldAgain waits just as long, so its silence means that no repetition was left.
    EXPECT_LT(frame().time - begin, 200);
}

TEST_F(PlatformLogin, IsNotRepeatedOnceTheTokenIsRefused) {
    LogInAsGuest();
    phone::InstallPlugins(server.Url("/platform/"));  // as after a new start of the game
    // The first attempt fails quietly and its repetition is refused, which tells the player. The
    // remaining refusals would show up as a new box if the repetitions went on.
    ASSERT_TRUE(server.Faults().AddEach("platform-error:LoginWithType:-1\nplatform-error:LoginWithType:-3=9"));
    CorvaneLoginManager::OnPlatformLogin(true);
    EXPECT_TRUE(waitUntil([] { return MessageBox::Exists(); }, 1));
    EXPECT_FALSE(IsToldAgain()) << "the player is already logging in anew";
}

TEST_F(PlatformLogin, IsLeftAlsoWhileItRuns) {
    LogInAsGuest();
    phone::InstallPlugins(server.Url("/platform/"));  // as after a new start of the game
    CorvaneLoginManager::OnPlatformLogin(true);
    // Logs out before the login has had a frame to finish; its late result mustn't bring the token
    // back.
    CorvaneLoginManager::OnPlatformLogout();
    EXPECT_TRUE(waitUntil([] { return !Auth::HasAccessToken(); })) << "he would be logged in again";
}

TEST_F(PlatformLogin, IsCheckedByTheLoginServer) {
    using enum proto::Error;
    // The flag is static and may be left over from an earlier test, which would make the wait
    // below pass too soon.
    RuntimeData::AuthServerLogined = false;
    LogInAsGuest();
    ASSERT_TRUE(waitUntil([] { return RuntimeData::AuthServerLogined; }));  // the client connects to it by itself
    const std::string token = Auth::GetAccessToken();
    // Three tries are made in all. With two faults the third try succeeds, and with three the last
    // error is reported: a server that can't be reached or read gives one error, and an answer
    // that lacks something usable, such as port 0 or 65536, gives another.
    const struct {
        const char* fault;
        proto::Error result;
        int tries;
    } cases[] = {
        {"delay:/auth:0", E_SUCCCEED, 1},
        {"status:/auth:500=2", E_SUCCCEED, 3},  // the last try counts like any other
        {"status:/auth:500=3", E_CLIENT_FAIL_CONNECT_AUTH, 3},
        {"auth-text=3", E_CLIENT_FAIL_CONNECT_AUTH, 3},
        {"auth-bare=3", E_AUTH_NO_JSONSTYLE, 3},
        {"auth-status::0=3", E_AUTH_NO_JSONSTYLE, 3},
        {"auth-port::0=3", E_AUTH_NO_JSONSTYLE, 3},
        {"auth-port::65536=3", E_AUTH_NO_JSONSTYLE, 3},
        {"auth-nowhere=3", E_AUTH_NO_JSONSTYLE, 3},
        {"pad:/auth:2=3", E_CLIENT_FAIL_CONNECT_AUTH, 3},
        {"auth-result::905", E_SUCCCEED, 2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.fault);
        // Removes what the previous case may have left, so that the number of tries fits this
        // case.
        server.Faults().Clear();
        ASSERT_TRUE(server.Faults().Add(c.fault));
        std::optional<proto::Error> result;
        Json data;
        const double begin = frame().realTime;
        NetAuthLoginJob::Connect(Util::GetAuthURL(), "1001", token, NetAuthLoginJob::DEFAULT_RETRY_LIMIT_COUNT,
                                 [&](proto::Error error, const Json& answer) {
                                     result = error;
                                     data = answer;
                                 });
        ASSERT_TRUE(waitUntil([&] { return result.has_value(); }));
        EXPECT_EQ(*result, c.result);
        // There is at least half a second between tries, so three tries take 0.5 * (3 - 1) = 1
        // second or more. This is a lower bound and doesn't fail on a slow machine.
        EXPECT_GE(frame().realTime - begin, 0.5 * (c.tries - 1));
        if (c.result == E_SUCCCEED) {
            // The key in the answer must be one that the accounts know, as the game server uses
            // the same ones.
            EXPECT_TRUE(keys.Find(data.At("encryptKey").As<std::string>()));
        }
    }
    std::optional<proto::Error> result;
    // An empty token is refused before anything is sent, so the callback has run when Connect
    // returns and no wait is needed.
    NetAuthLoginJob::Connect(Util::GetAuthURL(), "1001", "", 1, [&](auto error, auto&) { result = error; });
    EXPECT_EQ(result, E_CLIENT_FAIL_CONNECT_AUTH) << "there is nothing to log in with";
    for (const std::string& line : takeLog()) EXPECT_EQ(line.find(token), line.npos) << line;
}

}  // namespace
}  // namespace game
