/*
 * Feeds errors from the server to NetErrorHelper and checks whether the player sees a box, a
 * toast, a countdown or a reboot. The level in the error table picks between box and toast, while
 * some codes have a treatment of their own that also reads the data sent along. A reboot is seen
 * by the stage changing to StageCleanup. Login counters and LocalData are shared by the whole
 * program, so the fixture resets them around each test.
 */
#include "app/StageManager.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "events/ClientEvents.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {
using enum proto::Error;

struct NetErrors : MessageFixture {
    NetErrors() { RuntimeData::TriedLoginForDormant = 0; }
    ~NetErrors() override {
        CLIENT_ERROR_CODE_INFO::DestroyInstance();
        LocalData::Reset();
    }

    static bool Reboots() { return StageManager::IsCurrentStage(StageType::StageCleanup); }
    // Also destroys the windows, so a box or toast of one case can't be taken for that of the
    // next.
    void Clear() {
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        scene->DestroyAllDisplays(true);
        step();
    }
    // A box hides a toast here: the toast is only asked for when no box is open.
    std::string Shown() {
        const std::string box = Box();
        return box.empty() ? Toast() : box;
    }
};

TEST_F(NetErrors, AreAsLoudAsTheirLevel) {
    // Levels 1, 3 and 4 open a box and level 2 a toast; a code without a row gets a toast too.
    CLIENT_ERROR_CODE_INFO::Instance().LoadText(
        "[FIELDNAMES]\nKIND\tErrorCodeLevel\n[TABLE]\nE_SERVER_CRITICAL\t3\nE_SERVER_LOGIC\t1\nE_BUILDING_LOCKED\t2\n"
        "E_LOGIN_CHARACTER_CREATION\t4",
        "");
    // The brackets hold packet and code, as in "203:3005", but at level 1 only the code, as in
    // "(5)".
    const struct {
        proto::Error error;
        const char *box, *toast;
    } cases[] = {
        {E_FAILED, "", "E_FAILED"},                                     // in no table
        {static_cast<proto::Error>(18'034), "", "E_SUCCCEED (18034)"},  // without a name
        {E_SERVER_LOGIC, "E_SERVER_LOGIC (5)", ""},
        {E_BUILDING_LOCKED, "", "E_BUILDING_LOCKED (203:3005)"},
        {E_SERVER_CRITICAL, "E_SERVER_CRITICAL (203:1)", ""},
        {E_LOGIN_CHARACTER_CREATION, "E_LOGIN_CHARACTER_CREATION (203:1001)", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.error));
        Clear();
        const IPACKET_ERROR refused{.id = 203, .code = static_cast<std::int32_t>(c.error), .desc = ""};
        EXPECT_TRUE(NetErrorHelper::ShowErrorMsg(&refused));
        EXPECT_EQ(Box(), c.box);
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(NetErrorHelper::LastError(), c.error);
    }
    // Code 0 is no error: nothing is reported and LastError keeps the one from the last case.
    const IPACKET_ERROR success{};
    EXPECT_FALSE(NetErrorHelper::ShowErrorMsg(&success));
    EXPECT_FALSE(NetErrorHelper::ShowErrorMsg(nullptr));
    EXPECT_EQ(NetErrorHelper::LastError(), E_LOGIN_CHARACTER_CREATION);
}

TEST_F(NetErrors, MayNeedWhatCameWithThem) {
    const Json notice = Json::Object{{"msg", "5"}};
    const struct {
        proto::Error error;
        Json data;
        const char* shown;
    } cases[] = {
        {E_AUTH_NO_SERVERINFO, {}, "E_AUTH_NO_SERVERINFO"},
        {E_AUTH_CORVANE_HTTP_FAILE, Json::Object{{"errorCode", -7}}, "E_AUTH_CORVANE_HTTP_FAILE (0:921:-7)"},
        {E_AUTH_CORVANE_FAILE, Json::Object{{"errorCode", -5}}, "E_AUTH_CORVANE_FAILE"},
        {E_USER_LEAVEGAME, Json::Object{{"acct_no", 77}}, "E_USER_LEAVEGAME"},
        {E_USER_LEAVEGAME, Json::Object{{"acct_no", 77}, {"Count", 3}}, "COMMON_CONNECT_WITHDRAW_DENY_NOTICE"},
        {E_SIEGEWAR_RESERVE_COOLTIME, notice, "E_SIEGEWAR_RESERVE_COOLTIME"},
        {E_SERVER_PROTOCOL_BLOCK, {}, ""},
        {E_USER_ACCOUNTID_BLOCK, {}, "E_USER_ACCOUNTID_BLOCK"},                  // until the player's data tells why
        {E_GUILD_RAID_PERSONAL_COOLTIME, {}, "E_GUILD_RAID_PERSONAL_COOLTIME"},  // without a guild
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.shown);
        Clear();
        EXPECT_TRUE(NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, c.error, c.data));
        EXPECT_EQ(Shown(), c.shown);
    }
    // Taken from the acct_no in the data.
    EXPECT_EQ(LocalData::AccountNo, 77);
}

TEST_F(NetErrors, ANewLoginIsTriedOnce) {
    LocalData::AuthEncryptKey = std::string_view("key");
    // With a try already counted the error is only shown. At 0 the game reboots and drops the key,
    // so the next login starts without it.
    RuntimeData::TriedLoginForDormant = 1;
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, E_INVALID_USER);
    EXPECT_EQ(Shown(), "E_INVALID_USER");
    EXPECT_FALSE(Reboots());

    RuntimeData::TriedLoginForDormant = 0;
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, E_USER_INVASION);
    EXPECT_TRUE(Reboots());
    EXPECT_EQ(LocalData::AuthEncryptKey.Value(), "");
}

TEST_F(NetErrors, CountDownWhileTheAccountMoves) {
    LocalData::LoginOrder = 4;
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, E_SERVER_INVASION_MOVE_PROCESSING_QUEUE);
    EXPECT_EQ(Box(), "COMMON_SERVER_CHANGE_MOVING_ACCOUNT\n\nWaiting: 4 (CONNECT_RETRY...20)");
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, E_ACCOUNT_BATTLE_COPYING_RETURN);
    const std::string text = "COMMON_SERVER_INVASION_RETURN_ACCOUNT\n\nWaiting: 4\n\nCOMMON_UI_RESTART_CONFIRM...";
    EXPECT_EQ(Box(), text + "(10)");
    // After 8.5 of 10 seconds 1.5 are left, which are shown rounded up as 2.
    pass(8.5);
    EXPECT_EQ(Box(), text + "(2)");
    int frames = 0;
    // The limit keeps the test from hanging if no reboot comes. At 60 frames a second the last 1.5
    // seconds take about 90.
    while (!Reboots() && frames < 200) {
        step();
        ++frames;
    }
    EXPECT_NEAR(frames, 1.5 * 60, 5);
}
TEST_F(NetErrors, ACountdownEndsWithItsBox) {
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, E_ACCOUNT_TRANSLATE_PROCESSING);
    MessageBox::RemoveAll();  // as a reboot does
    // Well past the 20 and 10 seconds of the countdowns above.
    pass(40);
    EXPECT_FALSE(Reboots());
}

}  // namespace
}  // namespace game
