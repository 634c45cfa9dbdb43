/*
 * Checks how notices from the game start message are sorted and filtered by time, and which line
 * they give for the chat. The fixture sets the clock to 1000 seconds, and the records begin or end
 * around that moment. Receive replaces the whole list, which lets the cases reuse NoticeID 1.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "model/player/SystemNoticeContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_BASE.h"

namespace game {
namespace {

struct SystemNotices : testing::Test {
    static constexpr int kRolling = 1, kChatting = 2;

    SystemNotices() { RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(1000)); }
    void Receive(std::vector<answer::INFO_NOTICEINFO> records) {
        const auto bytes = ToBytes(answer::GS_BASE_GAMESTART_ACK{.NoticeInfos = std::move(records)});
        notices->Set(static_cast<const proto::GS_BASE_GAMESTART_ACK*>(Root(bytes))->NoticeInfos());
    }

    Ptr<SystemNoticeContainer> notices = SystemNoticeContainer::New();
};

TEST_F(SystemNotices, AreListedByKindAndTime) {
    Receive({{.NoticeID = 1, .Type = kRolling, .BeginTime = 100, .EndTime = 2000},
             {.NoticeID = 2, .Type = kRolling, .BeginTime = 50, .EndTime = 2000},
             {.NoticeID = 3, .Type = kRolling, .BeginTime = 10, .EndTime = 999},
             {.NoticeID = 4, .Type = kRolling, .BeginTime = 1001, .EndTime = 2000},
             {.NoticeID = 5, .Type = kChatting, .BeginTime = 1, .EndTime = 2000}});
    const auto idsOf = [](const auto& list) {
        std::vector<std::uint64_t> ids;
        for (const auto& notice : list) ids.push_back(notice->MyObjID);
        return ids;
    };
    using IDs = std::vector<std::uint64_t>;
    // The order follows BeginTime (10, 50, 100, 1001), not arrival. Notice 3 ended at 999 and 4
    // starts at 1001, so at 1000 only 2 and 1 are shown.
    EXPECT_EQ(idsOf(notices->GetNoticeList(NOTICE_TYPE::ROLLING)), (IDs{3, 2, 1, 4}));
    EXPECT_EQ(idsOf(notices->GetShownNoticeList(NOTICE_TYPE::ROLLING)), (IDs{2, 1}));
    Receive({});
    EXPECT_TRUE(notices->GetNoticeList(NOTICE_TYPE::ROLLING).empty());
}

TEST_F(SystemNotices, SayInTheChatWhenTheServerRests) {
    using namespace std::chrono;
    struct Case {
        const char* name;
        local_seconds begin, end;
        const char* period;
    };
    // The date is written once if both ends fall on the same day, and the year only if it changes
    // in between. 125 minutes after midnight is 02:05 and 270 is 04:30.
    const Case cases[] = {
        {"one day", local_days(2026y / 3 / 7) + 125min, local_days(2026y / 3 / 7) + 270min, "3/7 02:05 - 04:30"},
        {"over night", local_days(2026y / 3 / 7) + 23h, local_days(2026y / 3 / 8) + 1h, "3/7 23:00 - 3/8 01:00"},
        {"new year", local_days(2026y / 12 / 31) + 23h, local_days(2027y / 1 / 1) + 1h,
         "2026 12/31 23:00 - 2027 1/1 01:00"},
    };
    // Finds the machine's offset by reading the time as UTC and converting it to local, then takes
    // the offset away: two hours ahead of UTC, 02:05 becomes 00:05.
    const auto utc = [](local_seconds time) {  // the machine may be in any time zone
        const DateTime asUTC(time.time_since_epoch());
        return Util::ConvertDateTimeToUTCSeconds(asUTC -
                                                 (ToLocalTime(asUTC).time_since_epoch() - asUTC.time_since_epoch()));
    };
    for (const Case& c : cases) {
        Receive({{.NoticeID = 1,
                  .Type = kChatting,
                  .MaintenanceBeginTime = utc(c.begin),
                  .MaintenanceEndTime = utc(c.end),
                  .IsMaintenance = 1,
                  .Message = "Pausé"}});
        const std::string line = notices->GetChattingNotice(1);
        EXPECT_NE(line.find(c.period), line.npos) << c.name << ": " << line;
        EXPECT_TRUE(line.ends_with(" Pausé")) << line;
    }
    // Without maintenance the line has no period, just the space and the message. Notice 2 starts
    // a second after the clock and 3 was not sent, so both give an empty line.
    Receive({{.NoticeID = 1, .Message = "now"}, {.NoticeID = 2, .BeginTime = 1001, .Message = "later"}});
    EXPECT_EQ(notices->GetChattingNotice(1), " now");
    EXPECT_EQ(notices->GetChattingNotice(2), "");
    EXPECT_EQ(notices->GetChattingNotice(3), "");
}

}  // namespace
}  // namespace game
