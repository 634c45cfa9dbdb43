/*
 * Checks the requests that log in, start the game and report funnel steps. The constructor logs
 * in, but the login request is left for each test to take, as one of them reads it.
 */
#include "core/text/ByteText.h"
#include "engine/Device.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_LOG.h"
#include "net/proto/GS_LOGIN.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "requests/Session.h"

namespace game {
namespace {

struct SessionRequests : SessionFixture {
    const std::string key = LocalData::AuthEncryptKey;  // kept here, as the login brings another one

    SessionRequests() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
    }
};

TEST_F(SessionRequests, LogInWithTheStoredKeyAndStartTheGame) {
    const auto* const login = Asked<proto::GS_LOGIN_REQ>();
    ASSERT_TRUE(login);
    EXPECT_EQ(login->AccountNo(), 1);
    EXPECT_EQ(Util::GetString(login->AuthKey()), key);
    EXPECT_EQ(Util::GetString(login->DeviceID()), engine::device().identifier);

    // The last character is a letter O, so no number can be read from it.
    ZQCorvaneSettings::MCC = "45O";
    RuntimeData::IntroPlayingDuration = 12.9f;
    // The 12.9 seconds are cut to 12, and sending them clears the duration, so the second start
    // reports 0.
    for (const int playTime : {12, 0}) {
        SendHandle::SendGS_BASE_GAMESTART_REQ();
        const auto* const start = Asked<proto::GS_BASE_GAMESTART_REQ>();
        ASSERT_TRUE(start);
        EXPECT_EQ(start->PlayTime(), playTime);
        EXPECT_EQ(start->Mcc(), 0) << "that was no number";
    }
    // The setting is static and would otherwise stay unreadable for later tests.
    ZQCorvaneSettings::MCC = "450";
}

TEST_F(SessionRequests, TellAReasonOnce) {
    ASSERT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    // Lies above the low 32 bits, so kHigh + 3 and 3 have the same low half.
    constexpr std::int64_t kHigh = std::int64_t{1} << 40;
    SendHandle::SendGS_LOG_FUNNEL_REQ(5, kHigh + 3, {8, 9}, {"abc"});
    const auto* log = Asked<proto::GS_LOG_FUNNEL_REQ>();
    ASSERT_TRUE(log);
    EXPECT_EQ(log->FunnelVersion(), kHigh + 3);
    EXPECT_EQ(log->P()[1], 9);
    // The text goes as UTF-16, low byte first, with a zero at the end: eight bytes for three
    // letters.
    const std::vector<std::uint8_t> text{'a', 0, 'b', 0, 'c', 0, 0, 0};
    EXPECT_TRUE(std::ranges::equal(log->C()[0].C(), text));

    SendHandle::SendGS_LOG_FUNNEL_REQ(5, 3);  // not sent: the client remembers only the version's low half
    SendHandle::SendGS_LOG_FUNNEL_REQ(6, 3);
    log = Asked<proto::GS_LOG_FUNNEL_REQ>();
    ASSERT_TRUE(log);
    EXPECT_EQ(log->ReasonID(), 6);
    EXPECT_TRUE(log->P() && log->P().empty());
}

}  // namespace
}  // namespace game
