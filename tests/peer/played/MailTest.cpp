// Tests mails, played with the whole client.
#include <chrono>
#include <thread>

#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/mail/MailContainer.h"
#include "requests/Base.h"
#include "requests/Mail.h"
#include "requests/Shop.h"

namespace game {
namespace {

// Plays mails and the events and rewards that go with them. Times of mails and events have to stay
// the same after he comes back, and a letter or an answer has to reach the screen.
struct SmallWorldOfMail : SmallWorld {};

TEST_F(SmallWorldOfMail, KeepsTheTimesOfMailsAndEvents) {
    // Asks for the notices and gives the time of one whose number is 1'000 or more, leaving out
    // those below. It returns a value, so the check inside is an EXPECT, as an ASSERT would need a
    // function that returns nothing.
    const auto mailTime = [this] {
        std::int64_t time = 0;
        SendHandle::SendGS_MAIL_INFO_REQ(0, EnumMailCategory::Notice, 10);
        EXPECT_TRUE(Until([&] {
            for (const auto& [id, mail] : User::MailContainer().Repository()) {
                if (id >= 1'000) time = mail->BeginTime;
            }
            return time != 0;
        })) << seen;
        return time;
    };
    // Gives 0 while there is no event, so the comparison with the mail's time below fails and
    // nothing is read from an empty container.
    const auto eventEnd = [] {
        const auto& events = User::MissionUserScheduleContainer().Repository();
        return events.empty() ? 0 : events.begin()->second->EndTime;
    };
    SendHandle::SendPurchaseReq({.productID = "week.crates", .isCoin = true, .count = 1});
    // These run from left to right. The wait in mailTime() is over before the event's end is read.
    const std::int64_t sent = mailTime(), end = eventEnd();
    EXPECT_GT(end, sent);
    // A time that was set anew on coming back would now be at least one second later and so be
    // noticed.
    std::this_thread::sleep_for(std::chrono::milliseconds(1'100));  // these times count seconds
    ComeBack();
    EXPECT_EQ(mailTime(), sent);
    EXPECT_EQ(eventEnd(), end);
}

TEST_F(SmallWorldOfMail, SendsACardWithALetter) {  // the second reward for levels brings the card
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    Wait(3);
    // The last label is touched twice because each touch takes one reward, and the card comes with
    // the second.
    for (const char* const touch : {"Back", "Events", "Special events", "The levels of your headquarters",
                                    "What everybody gets (to take)", "What everybody gets (to take)"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("With it comes a letter to Esra")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
}

TEST_F(SmallWorldOfMail, AnswersAMailWithANewOne) {
    ASSERT_TRUE(Touch("Mail") && Touch("Messages") && Touch("Answer") && Touch("Write your")) << seen;
    terminal->Press("Hello");
    ASSERT_TRUE(Touch("Send")) << seen;
    EXPECT_TRUE(Shows("| new")) << seen;
    ASSERT_TRUE(Touch("From Kim")) << seen;
    EXPECT_TRUE(Shows("How nice to hear from you!")) << seen;
}

}  // namespace
}  // namespace game
