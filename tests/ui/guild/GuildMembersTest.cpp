/*
 * Plays a guild's dealings with people through its windows: applications, invitations, posts, the
 * rights of ranks and recommended guilds. Each test joins a guild or receives a message, clicks,
 * compares the request that was sent and then plays the server's answer. Many checks are about
 * what must not be sent: a second request while one is unanswered, one that the rank doesn't
 * allow, or one that comes too soon. Lists change when the server says so, not at the click.
 */
#include "core/Enums.h"
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_GUILD_CONTENTS_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildInvitePopup.h"
#include "ui/guild/GUI_GuildJoinListWindow.h"
#include "ui/guild/GUI_GuildRankPermissionPopup.h"
#include "ui/guild/GUI_GuildRecommendWindow.h"
#include "ui/guild/GUI_GuildRoleAssignPopup.h"
#include "ui/guild/GUI_GuildWindow.h"

namespace game {
namespace {

struct GuildMembers : GameFixture {
    // Reports an applicant, or takes him off the list when remove is 1. The step lets the open
    // window show the change.
    void Apply(int userID, int remove = 0) {
        Answer(answer::GS_GUILD_APPLY_INFO_NFY{
            .GuildApply = answer::INFO_GUILD_APPLY{.UserInfo = answer::INFO_USER{.UserID = userID, .Name = "New"},
                                                   .Message = "Let me in"},
            .Remove = remove});
        step();
    }
};

TEST_F(GuildMembers, LetsApplicantsInOrRefusesThem) {
    JoinGuild(50, {Member(7, Rank::R4)});
    const auto& window = *Open<GUI_GuildJoinListWindow>();
    Apply(9);
    Apply(10);
    using Row = GUI_GuildJoinListWindow::Block;
    Row* const row = window.sheetApplicants->GetSheetBlockHandler<Row>(0);
    EXPECT_EQ(row->lbl_Message->text, "Let me in");
    // The order of the two applicants isn't part of the test, so it reads who is in the first row
    // and goes on with that one.
    const std::uint64_t first = row->GetItemData()->userID;
    row->btn_Accept->click();
    row->btn_Accept->click();
    EXPECT_EQ(static_cast<std::uint64_t>(Asked<proto::GS_GUILD_ACCEPT_MEMBER_REQ>()->UserID()), first);
    EXPECT_TRUE(HasAskedNothing());
    // The acceptance alone leaves both rows. It is the notice with Remove set that takes the
    // applicant away.
    Answer(answer::GS_GUILD_ACCEPT_MEMBER_ACK{});
    step();
    EXPECT_EQ(window.sheetApplicants->ItemCount(), 2);  // until the server takes the applicant off the list
    Apply(static_cast<int>(first), 1);
    EXPECT_EQ(window.sheetApplicants->ItemCount(), 1);

    Row* const other = window.sheetApplicants->GetSheetBlockHandler<Row>(0);
    other->btn_Refuse->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_REFUSE_APPLY_REQ>()->RefuseUserID()),
              ObjID(EnumCategory::IsleUser, 0, other->GetItemData()->userID));
    // Ends the wait for this request. Otherwise the silence after the next click could come from
    // the wait and not from the lower rank.
    Answer(answer::GS_GUILD_REFUSE_APPLY_ACK{});

    // The player falls from rank 4 to 3 while the window is open. The row is still there, but its
    // button may no longer send anything.
    Answer(answer::GS_GUILD_CHANGE_RANK_NFY{.UserID = Player(7), .Rank = 3});
    other->btn_Refuse->click();
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(GuildMembers, InvitesProposedPlayersOrThoseWhomHeFinds) {
    JoinGuild(50, {Member(7, Rank::R5)});
    auto& popup = *Open<GUI_GuildInvitePopup>();
    ASSERT_TRUE(Asked<proto::GS_GUILD_RECOMMEND_USER_REQ>());
    // The player without a name is left out, so one row remains of two.
    Answer(answer::GS_GUILD_RECOMMEND_USER_ACK{.UserInfo = {{.UserID = 3, .Name = ""}, {.UserID = 4, .Name = "Kim"}}});
    step();
    ASSERT_EQ(popup.pages[0].sheetUsers->ItemCount(), 1);
    popup.btn_Invite->click();
    EXPECT_TRUE(HasAskedNothing());  // nobody is chosen
    EXPECT_TRUE(tap(*popup.pages[0].sheetUsers->FindBlockGameObjectAt(0)));
    popup.btn_Invite->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_INVITE_SEND_REQ>()->InviteUserID()), ObjID(EnumCategory::IsleUser, 0, 4));

    popup.tabs.Tab(1)->click();
    popup.input_Search->value = "\xEA\xB9\x80";  // a whole name of one letter
    popup.btn_Search->click();
    ASSERT_TRUE(Asked<proto::GS_USER_FIND_NAME_NEW_REQ>());
    Answer(answer::GS_USER_FIND_NAME_NEW_ACK{.User = {{.UserID = 6, .Name = "\xEA\xB9\x80"}}});
    EXPECT_EQ(popup.pages[1].sheetUsers->ItemCount(), 1);
    // The earlier result must vanish as soon as the new search is sent, before any answer, so that
    // no one from the old list can be invited by mistake.
    popup.input_Search->value = "Lee";
    popup.btn_Search->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_FIND_NAME_NEW_REQ>()->Name()), "Lee");
    EXPECT_TRUE(popup.pages[1].sheetUsers->Empty()) << "those found before, should the server refuse";
    Answer(answer::GS_USER_FIND_NAME_NEW_ACK{.User = {{.UserID = 5, .Name = "Lee"}}});
    step();
    EXPECT_EQ(popup.pages[1].sheetUsers->ItemCount(), 1);
    // Both tabs keep their own lists: the search hasn't touched the proposed players.
    EXPECT_EQ(popup.pages[0].sheetUsers->ItemCount(), 1);
    popup.btn_Search->click();
    EXPECT_TRUE(Asked<proto::GS_USER_FIND_NAME_NEW_REQ>());
    Answer(answer::GS_USER_FIND_NAME_NEW_ACK{});
    // The text changes without a click on btn_Search. Neither the event nor the step that follows
    // may start a search.
    popup.input_Search->value = "Le";
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    step();
    EXPECT_TRUE(HasAskedNothing()) << "the player is still typing";

    popup.Close();
    step();
    // The wait between two requests outlives the popup, so closing and opening it again doesn't
    // get round it. After another four seconds on the game clock it is over.
    Open<GUI_GuildInvitePopup>();  // too soon to ask for other players
    EXPECT_TRUE(HasAskedNothing());
    Opened<GUI_GuildInvitePopup>()->Close();
    step();
    GameTimer::Instance().Set(GameTimer::Now() + 4s);  // a ping's answer would set the clock back
    Open<GUI_GuildInvitePopup>();
    EXPECT_TRUE(Asked<proto::GS_GUILD_RECOMMEND_USER_REQ>());
}

TEST_F(GuildMembers, HoldPostsThatTheMasterGives) {
    // Only the two Guild posts are listed in the popup, B in row 0 and C in row 1. The Chief post
    // is left out.
    LoadSample<COMMON_ROLE_INFO>("[TABLE]\nKIND Type NameKey\n1 Chief A\n11 Guild B\n12 Guild C");
    JoinGuild(50, {Member(7, Rank::R5), Member(8, Rank::R1), Member(9, Rank::R1)});
    const auto role = [](int kind, std::uint64_t holder, std::int64_t lockEnd = 0) {
        return answer::INFO_ROLE_GUILD{
            .UserID = holder, .RoleID = ObjID(EnumCategory::Role, kind).ContentID(), .LockEndGameTime = lockEnd};
    };
    // Who holds the posts decides both the question and the request. A free post is assigned. If C
    // belongs to member 9, or member 8 already has B, the request is a change instead, as someone
    // loses a post.
    struct Case {
        const char* name;
        std::uint64_t holderOfB, holderOfC;  // post C is given to member 8
        bool takes;
        const char* question;
        ePACKET_ID asked;
    };
    const Case cases[] = {
        {"a free one", 0, 0, false, "GUILD_USERTITLE_POPUP_GIVE_MESSAGE", ePACKET_ID::GS_GUILD_ROLE_ASSIGN_REQ},
        {"that of another", 0, 9, false, "GUILD_USERTITLE_POPUP_CHANGE_SYSTEMMESSAGE",
         ePACKET_ID::GS_GUILD_ROLE_CHANGE_REQ},
        {"instead of his own", 8, 0, false, "GUILD_USERTITLE_POPUP_SWITCH_MESSAGE",
         ePACKET_ID::GS_GUILD_ROLE_CHANGE_REQ},
        {"taken", 0, 9, true, "GUILD_USERTITLE_POPUP_REMOVE_SYSTEMMESSAGE", ePACKET_ID::GS_GUILD_ROLE_DISCHARGE_REQ},
    };
    using Row = GUI_GuildRoleAssignPopup::Block;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Sets both posts anew for each case, since the requests of the cases before were never
        // answered and a holder of 0 means that the post is free.
        Answer(answer::GS_GUILD_ROLE_NFY{.RoleInfo = {role(11, c.holderOfB), role(12, c.holderOfC)}});
        auto& popup = *Open<GUI_GuildRoleAssignPopup>({.userID = 8});
        step();
        ASSERT_EQ(popup.sheetRoles->ItemCount(), 2);
        // Row 1 is post C, the one that every case is about.
        Row* const row = popup.sheetRoles->GetSheetBlockHandler<Row>(1);
        (c.takes ? row->btn_Discharge : row->btn_Assign)->click();
        EXPECT_EQ(Box(), c.question);
        Press("UI_COMMON_CONFIRM_YES");
        EXPECT_EQ(CountAsked(c.asked), 1);
        popup.Close();
        pass(1);
    }
    Answer(answer::GS_GUILD_ROLE_ASSIGN_ACK{});  // to the first of these requests
    // Both posts are free, but C is locked until a time still ahead on the game clock, so it gives
    // a toast instead of a question. B has no lock and can be given.
    Answer(answer::GS_GUILD_ROLE_NFY{.RoleInfo = {role(11, 0), role(12, 0, 1'000'000'000)}});
    Open<GUI_GuildRoleAssignPopup>({.userID = 8});
    step();
    Opened<GUI_GuildRoleAssignPopup>()->sheetRoles->GetSheetBlockHandler<Row>(1)->btn_Assign->click();
    EXPECT_EQ(Toast(), "E_ROLE_FAILE_COOLTIME");
    Opened<GUI_GuildRoleAssignPopup>()->sheetRoles->GetSheetBlockHandler<Row>(0)->btn_Assign->click();
    Press("UI_COMMON_CONFIRM_YES");
    // This answer names the new holder. It closes the popup, and the member list below shows the
    // post without a further message.
    Answer(answer::GS_GUILD_ROLE_ASSIGN_ACK{.RoleInfo = role(11, 8)});
    step();
    EXPECT_FALSE(Opened<GUI_GuildRoleAssignPopup>());

    auto& window = *Open<GUI_GuildWindow>({GUI_GuildWindow::Selector::GuildMember});
    step();
    // Finds the member by ID, as his place in the list depends on how it is sorted.
    const int member = window.members.sheet->FindItemIndexByData<GuildMemberRow>(
        [](const GuildMemberRow& row) { return row.userID == 8; });
    auto* const block = window.members.sheet->GetSheetBlockHandler<GuildMemberBlock>(member);
    EXPECT_EQ(block->lbl_Role->text, "B");
    block->btn_Role->click();
    EXPECT_TRUE(Opened<GUI_GuildRoleAssignPopup>());
}

TEST_F(GuildMembers, ReadWhatTheirRankMay) {
    // Notice is hidden by its UIShowState, which leaves two rows, and SortNum 5 puts Tax before
    // Chat with 20. So row 0 is MONEY, although it comes last in the table.
    LoadSample<COMMON_GUILD_CONTENTS_INFO>(
        "[TABLE]\nKIND NameKey UIShowState SortNum MinRank MaxRank\nChat TALK true 20 1 5\nNotice HIDDEN false 1 1 5\n"
        "Tax MONEY true 5 3 4");
    JoinGuild(50, {Member(7, Rank::R1)});
    const auto& popup = *Open<GUI_GuildRankPermissionPopup>();
    step();
    ASSERT_EQ(popup.sheetPermissions->ItemCount(), 2);
    auto* const row = popup.sheetPermissions->GetSheetBlockHandler<GUI_GuildRankPermissionPopup::Block>(0);
    EXPECT_EQ(row->lbl_Name->text, "MONEY");
    std::string marks;
    for (const auto& mark : row->go_Allowed) marks += mark->active() ? 'x' : '-';
    // Tax is for ranks 3 to 4. Read from rank 5 down that is no, yes, yes, no, no.
    EXPECT_EQ(marks, "-xx--");  // one mark a rank, from rank 5 down
}

TEST_F(GuildMembers, AreWonByARecommendationThatComesUntilItIsAnswered) {
    LoadSample<CLIENT_GUILD_INFO>("[GUILDINFO]\nKIND Index TextKey\n1 1 JOIN_THEM");
    // Sends the recommendation again and opens its window, so that each way of leaving it starts
    // from the same point.
    const auto recommend = [&] {
        Answer(answer::GS_USER_RECOMMEND_GUILD_NFY{.GuildID = Guild(50), .Name = "Orcs", .NickName = "ORC"});
        return Open<GUI_GuildRecommendWindow>();
    };
    auto* window = recommend();
    step();
    EXPECT_EQ(window->guild->m_lbl_GuildName->text, "[ORC]Orcs");
    EXPECT_EQ(window->lbl_Recommend->text, "JOIN_THEM");
    // Closing from code is no answer: nothing is sent and the recommendation stays, so it can be
    // shown again. A click on btn_Close does answer, and it is forgotten.
    window->Close();  // as when the main screen makes way for a window
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(GuildManager::HasRecommendGuild());

    recommend()->btn_Close->click();
    EXPECT_TRUE(Asked<proto::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ>());
    EXPECT_FALSE(GuildManager::HasRecommendGuild());

    // Looking at the guild counts as an answer too. Its details are asked for first; once they are
    // here, the info window takes the place of this one, and the confirmation has been sent.
    recommend()->btn_View->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_BASE_INFO_REQ>()->GuildID()), Guild(50));
    Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = answer::INFO_GUILD_BASE{.GuildID = Guild(50)}});
    step();
    EXPECT_TRUE(Opened<GUI_GuildInfoWindow>());
    EXPECT_FALSE(Opened<GUI_GuildRecommendWindow>());
    EXPECT_TRUE(Asked<proto::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ>());
}

}  // namespace
}  // namespace game
