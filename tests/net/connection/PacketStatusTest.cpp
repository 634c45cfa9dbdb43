/*
 * Measures the time between a request and its answer and checks which delays are reported, and how
 * often.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "net/connection/PacketStatus.h"

namespace game {
namespace {
using enum ePACKET_ID;

TEST(PacketStatus, ReportsSlowAnswersButNotAllOfThem) {
    std::string reports;
    PacketStatus status(10'000, [&](std::int64_t delayMS, ePACKET_ID request) {
        EXPECT_EQ(request, GS_GUILD_CHANGE_NAME_REQ);
        reports += std::to_string(delayMS) + " ";
    });
    const auto answer = [&](double seconds, ePACKET_ID with = GS_GUILD_CHANGE_NAME_ACK) {
        status.Begin(GS_GUILD_CHANGE_NAME_REQ);
        engine::step(seconds);
        // An answer to something else must not end the measurement.
        status.End(GS_USER_PING_ACK);
        status.End(with);
        return std::exchange(reports, "");
    };
    EXPECT_EQ(answer(10.5), "");  // counts as 10 seconds
    EXPECT_EQ(answer(11), "11000 ");
    EXPECT_EQ(answer(12, GS_GUILD_CHANGE_NAME_NFY), "12000 ");
    EXPECT_EQ(answer(13), "13000 ");
    // Three reports are allowed in quick succession, so the fourth is dropped. With the next
    // answer 14 + 16 = 30 seconds have passed since the third, and reporting resumes.
    EXPECT_EQ(answer(14), "");
    EXPECT_EQ(answer(16), "16000 ") << "half a minute after the third";

    status.Begin(GS_GUILD_CHANGE_NAME_REQ);
    engine::step(20);
    // A cleared request is forgotten, so its late answer counts for nothing.
    status.Clear();
    status.End(GS_GUILD_CHANGE_NAME_ACK);
    EXPECT_EQ(reports, "");
}

}  // namespace
}  // namespace game
