// Tests the small game server's rules for mails.
#include <map>
#include <ranges>
#include <set>

#include "core/Enums.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_MAIL.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_MAIL.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/People.h"

namespace game {
namespace {

// Checks when mails arrive, how they are numbered and ordered, and what makes them stay or go. The
// tests cause mails by marching, joining a guild, buying or writing, let time pass with LookIn or
// Wait, and then read the box through requests or Mails. Several repeat the check after Come,
// because a mail must neither vanish nor double when the player returns. Ids matter throughout:
// sharing, deleting and locking name a mail by its id.
struct GameRulesOfMail : GameRules {};

TEST_F(GameRulesOfMail, ReportEachMarchToAPlayer) {
    using enum EnumFieldTaskKind;
    JoinGuild();
    ASSERT_TRUE(Marches(Scout));
    LookIn(3);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::ScoutUser});
    ASSERT_TRUE(Marches(Move, EnumFieldTaskRally::RallyLeader));
    // A rally's report must wait: after 5 the box still holds just the scout's, and after 30 more
    // the battle's has joined it.
    LookIn(5);
    EXPECT_EQ(Mails(EnumMailCategory::Report).size(), 1u) << "friends may still join";
    LookIn(30);
    const std::vector told{EnumMail::ScoutUser, EnumMail::BattleUser};
    EXPECT_EQ(Mails(EnumMailCategory::Report), told);
    // Coming back must not report the same marches again; the comparison covers number, kind and
    // order.
    Come();
    EXPECT_EQ(Mails(EnumMailCategory::Report), told);
}

TEST_F(GameRulesOfMail, KeepAReportThatHeHasShared) {
    // The first scout's report has to get this number, as the requests below use it without
    // looking it up.
    static constexpr std::int64_t kReport = 100'001;
    const auto look = [this] { return Does(request::GS_MAIL_SHARE_GET_REQ{.HostID = 1001, .MailID = kReport}); };
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    EXPECT_FALSE(Does(request::GS_MAIL_SHARE_REQ{.MailID = kReport})) << "he has no guild";
    JoinGuild();
    // Being in the guild isn't enough: the refused attempt above must have left nothing to look
    // at.
    EXPECT_FALSE(look());
    EXPECT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = kReport}));
    // Deleting takes the report from his own box, but what he shared must outlive that and his
    // return.
    EXPECT_TRUE(Does(request::GS_MAIL_DELETE_REQ{.MailIDs = {kReport}}));
    Come();
    const auto shared = look();
    ASSERT_TRUE(shared);
    EXPECT_TRUE(Open<proto::GS_MAIL_SHARE_GET_ACK>(shared->front().message)->MailDescription());
    Wait(7 * 24 * 60 * 60);
    const auto late = look();
    ASSERT_TRUE(late);
    // EndTime is in seconds and NowMS in milliseconds, hence the division. Even after seven days
    // the answer must carry an end that is still to come.
    EXPECT_GT(Open<proto::GS_MAIL_SHARE_GET_ACK>(late->front().message)->Mail()->EndTime(), peer::NowMS() / 1'000)
        << "else the client opens another report";
}

TEST_F(GameRulesOfMail, LayASharedReportOnTopOfNewerOnes) {
    const auto newest = [this] {
        const auto answers =
            Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Report), .MailCount = 10});
        // Pairs sort by mail id first, so the last one is the mail with the highest id, together
        // with the report it refers to. The box must hold at least one report.
        std::set<std::pair<std::int64_t, std::int64_t>> reports;
        for (const auto& mail : Open<proto::GS_MAIL_INFO_ACK>(answers->front().message)->Mail())
            reports.emplace(mail.MailID(), mail.ReferenceID());
        return *reports.rbegin();
    };
    JoinGuild();
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    const auto [first, itsReport] = newest();
    ASSERT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = first}));
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    // Makes sure that the second report really lies on top; otherwise the check below would pass
    // without anything having moved.
    ASSERT_NE(newest().second, itsReport);
    for (int looks = 0; looks < 2; ++looks) {
        const auto shared = Does(request::GS_MAIL_SHARE_GET_REQ{.HostID = 1001, .MailID = first});
        const std::int64_t shown = Open<proto::GS_MAIL_SHARE_GET_ACK>(shared->front().message)->Mail()->MailID();
        // The id in the answer must be the highest in the box and still refer to the first report.
        // The second look must leave it so too.
        EXPECT_EQ(newest(), std::pair(shown, itsReport));
    }
}

TEST_F(GameRulesOfMail, NumberLaterLettersHigherWhateverTheyAreAbout) {  // the client sorts them by number
    Does(request::GS_GUILD_APPLY_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2), .Message = "Hello"});
    LookIn(4);
    Buy("builder");
    const auto box = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Notice)});
    // The map runs through the ids in rising order, so its values are the times in that order.
    // Times of 100, 100, 160 would pass, 160, 100 would not. Two letters with one id would fall
    // together and fail the count.
    std::map<std::int64_t, std::int64_t> times;  // by their ids
    for (const auto& mail : Open<proto::GS_MAIL_INFO_ACK>(box->front().message)->Mail())
        times[mail.MailID()] = mail.BeginTime();
    EXPECT_EQ(times.size(), 3u);
    EXPECT_TRUE(std::ranges::is_sorted(times | std::views::values));
}

TEST_F(GameRulesOfMail, ForgetMailsThatHaveEnded) {
    const auto unread = [this] {
        const auto answers = Does(request::GS_MAIL_NEWFLAGS_GET_REQ{});
        return Open<proto::GS_MAIL_NEWFLAGS_GET_ACK>(answers->front().message)->MailIDs().size();
    };
    // There must be something unread at first, or the zero after seven days would prove nothing.
    EXPECT_GT(unread(), 0);
    EXPECT_FALSE(Mails(EnumMailCategory::Alarm).empty());
    Wait(7 * 24 * 60 * 60);
    EXPECT_EQ(unread(), 0) << "he couldn't open them";
    EXPECT_TRUE(Mails(EnumMailCategory::Alarm).empty());
}

TEST_F(GameRulesOfMail, KeepAMailThatHeHasLocked) {
    ASSERT_EQ(Mails(EnumMailCategory::Alarm).size(), 1u);
    // Mail 3 has to be the one alarm he has. The same seven days empty this category when nothing
    // is locked, so the lock is what keeps it.
    ASSERT_TRUE(Does(request::GS_MAIL_LOCK_STATE_UPSERT_REQ{.MailID = 3, .LockState = 1}));
    Wait(7 * 24 * 60 * 60);
    EXPECT_EQ(Mails(EnumMailCategory::Alarm).size(), 1u);
}

TEST_F(GameRulesOfMail, BringNoLettersFromWhomHeHasBlocked) {
    // Each call writes to kKim anew and then counts, so it changes the box. Writing itself must
    // succeed even during the block.
    const auto lettersOnceHeWrites = [this] {
        EXPECT_TRUE(Does(request::GS_MAIL_INDIVIDUAL_SEND_REQ{.UserID = peer::kKim}));
        return Mails(EnumMailCategory::Message).size();
    };
    const auto before = lettersOnceHeWrites();
    ASSERT_TRUE(Does(request::GS_CHAT_BLOCK_SET_REQ{.BlockUID = peer::kKim}));
    EXPECT_EQ(lettersOnceHeWrites(), before);
    Come();
    EXPECT_EQ(lettersOnceHeWrites(), before);
    const auto started = Does(request::GS_BASE_GAMESTART_REQ{});
    // The start brings several answers, so the block list is picked out by its protocol and must
    // be there before it is opened.
    const auto list = std::ranges::find(*started, ePACKET_ID::GS_CHAT_BLOCK_LIST_GET_ACK, &peer::Answer::protocol);
    ASSERT_NE(list, started->end());
    EXPECT_EQ(Open<proto::GS_CHAT_BLOCK_LIST_GET_ACK>(list->message)->BlockUserInfo().size(), 1);
    ASSERT_TRUE(Does(request::GS_CHAT_BLOCK_DELETE_REQ{.BlockUserID = {peer::kKim}}));
    // Letters held off during the block don't come later: if before is 1, the two blocked calls
    // leave 1 and this one makes it 2, not 4.
    EXPECT_EQ(lettersOnceHeWrites(), before + 1);
}

}  // namespace
}  // namespace game
