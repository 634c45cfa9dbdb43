/*
 * Checks how a block sent by the server is shown to the player and how it ends. Receive passes a
 * serialized notice to the user's block container, and AccountManager judges it by RealTimer's
 * clock, which the tests set by hand. Whether a message box appears, and with which text, depends
 * on the kind of block and on that time.
 */
#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/time/RealTimer.h"
#include "core/time/TimeoutTimer.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/player/BlockContainer.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_USER.h"
#include "platform/login/AccountManager.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

struct AccountBlocks : MessageFixture {
    AccountBlocks() {
        // Begins without any blocks, at second 1,000, which lies inside the span from 0 to 86,400
        // that Receive gives its block.
        User::DestroyInstance();
        RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(1'000));
    }
    ~AccountBlocks() override {
        AccountManager::DestroyInstance();
        User::DestroyInstance();
    }
    // Takes the same way as a real notice, through bytes and the message's root; bytes must live
    // until Set returns, since the root points into it.
    static void Receive(EnumBlockType type, std::string_view why) {
        const auto bytes = ToBytes(answer::GS_USER_BLOCKINFO_NFY{
            .BlockInfos = {
                {.BlockType = static_cast<std::int8_t>(type), .Message = why, .BeginTime = 0, .EndTime = 86'400}}});
        User::BlockContainer().Set(static_cast<const proto::GS_USER_BLOCKINFO_NFY*>(Root(bytes))->BlockInfos());
    }
};

TEST_F(AccountBlocks, AreToldByTheirKind) {
    struct Case {
        EnumBlockType type;
        std::string text;  // how the box's text begins
    };
    const Case cases[] = {{EnumBlockType::RefundBlock, "You got it back.\n"},
                          {EnumBlockType::ChattingBlock, "USER_BLOCK_CHAT_DESC"},
                          {EnumBlockType::LoginBlock, "USER_BLOCK_DESC"}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_FALSE(AccountManager::ShowBlockMsg(c.type));
        Receive(c.type, "You got it back.");
        EXPECT_TRUE(AccountManager::IsBlocked(c.type));
        EXPECT_TRUE(AccountManager::ShowBlockMsg(c.type));
        EXPECT_TRUE(Box().starts_with(c.text)) << Box();
        // One second past the end time of 86,400. The clock is turned back below so that the next
        // kind finds its block running.
        RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(86'401));
        EXPECT_FALSE(AccountManager::ShowBlockMsg(c.type)) << "it is over, though the server hasn't said so";
        RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(1'000));
    }
}

TEST_F(AccountBlocks, LeaveOtherQuestionsAlone) {
    MessageBox::Show("", "Leave the battle?", MessageBox::YesNo);
    Receive(EnumBlockType::RefundBlock, "You got it back.");
    for (int requests = 0; requests < 3; ++requests) AccountManager::ShowBlockMsg(EnumBlockType::RefundBlock);
    // Three requests add one box to the question, not three, and closing it brings the question
    // back.
    EXPECT_EQ(MessageBox::Count(), 2);
    Escape();
    EXPECT_EQ(Box(), "Leave the battle?");
}

TEST_F(AccountBlocks, LetThePlayerInAgainWhenTheyEnd) {
    const auto isRestarted = [](std::chrono::seconds time) {
        TimerBase::Updater::Instance().Update(time);
        return StageManager::IsCurrentStage(StageType::StageCleanup);
    };
    // Leaves 90 seconds of the block. The updater's first time, 1,000, is where the countdown
    // begins, so it is due at 1,090: not yet at 1,089, but at 1,091.
    RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(86'400 - 90));
    Receive(EnumBlockType::LoginBlock, "");
    EXPECT_TRUE(AccountManager::ShowBlockMsg(EnumBlockType::LoginBlock));
    EXPECT_FALSE(isRestarted(1000s));
    EXPECT_FALSE(isRestarted(1089s));
    EXPECT_TRUE(isRestarted(1091s));
}

}  // namespace
}  // namespace game
