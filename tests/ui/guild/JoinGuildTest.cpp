/*
 * Follows a player into a guild by its different ways: the list, a search, an application, an
 * alliance, an offer and the founding of his own. The info window is opened by the server's answer
 * about a guild rather than by the tap that asks for it, so the tests send that answer themselves
 * and then step. Becoming a member, by JoinGuild or by the answer to a founding, is what moves the
 * windows on. Several tests then go back through the history to see which window returns and what
 * it still holds.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildCelebratePopup.h"
#include "ui/guild/GUI_GuildCreatePopup.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/guild/GUI_GuildJoinPopup.h"
#include "ui/guild/GUI_GuildListWindow.h"
#include "ui/guild/GUI_GuildWindow.h"
#include "ui/guild/OfferGuild.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

struct JoiningAGuild : GameFixture {
    // Guild 50 comes without a name or nickname, so labels made from them stay empty, and rank 5
    // is the one rank with a name. The answer is sent whether or not the guild was asked for. The
    // list is opened first if it isn't there, as the info window is reached from it.
    GUI_GuildInfoWindow& LookAt(EnumGuildJoinType joinType) {  // opens the guild's window from the list
        if (!Opened<GUI_GuildListWindow>()) Open<GUI_GuildListWindow>();
        Answer(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo =
                                                  answer::INFO_GUILD_BASE{.GuildID = Guild(50),
                                                                          .JoinType = static_cast<int>(joinType),
                                                                          .RankNames = {{.Rank = 5, .Name = "Boss"}}}});
        step();
        return *Opened<GUI_GuildInfoWindow>();
    }
};

TEST_F(JoiningAGuild, LeadsFromTheListToHisOwn) {
    GUI_GuildListWindow& list = *Open<GUI_GuildListWindow>();
    EXPECT_EQ(Asked<proto::GS_GUILD_LIST_REQ>()->Count(), 10);
    ASSERT_TRUE(Asked<proto::GS_GUILD_APPLY_INFO_BY_USER_REQ>());
    // The player's applications arrive before the list does, so the row of guild 51 has to be
    // marked from what is already known when it is filled.
    Answer(answer::GS_GUILD_APPLY_INFO_BY_USER_ACK{.GuildApply =
                                                       answer::INFO_GUILD_APPLY_BY_USER{.GuildID = {Guild(51)}}});
    Answer(answer::GS_GUILD_LIST_ACK{
        .Page = 1, .Guilds = {{.GuildID = Guild(50), .NickName = "ORC"}, {.GuildID = Guild(51), .NickName = "ELF"}}});
    step();
    using Row = GUI_GuildListWindow::Block;
    Row* const first = list.sheetGuilds->GetSheetBlockHandler<Row>(0);
    EXPECT_EQ(first->guild->m_lbl_GuildName->text, "[ORC]");
    EXPECT_FALSE(first->go_Applied->active());
    EXPECT_TRUE(list.sheetGuilds->GetSheetBlockHandler<Row>(1)->go_Applied->active());

    // The tap sends a request and no more. The info window opens with the answer that LookAt
    // sends.
    EXPECT_TRUE(tap(first->object()));
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_BASE_INFO_REQ>()->GuildID()), Guild(50));
    GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Free);
    EXPECT_TRUE(list.IsClosed());
    info.btn_Join->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_JOIN_REQ>()->GuildID()), Guild(50));

    // No answer to the join request is sent. Membership in the guild on display is enough to close
    // its info window and to open the player's own window and the celebration.
    JoinGuild(50, {Member(7, Rank::R1), Member(8, Rank::R5)});
    step();
    EXPECT_TRUE(info.IsClosed());
    EXPECT_TRUE(Opened<GUI_GuildWindow>());
    EXPECT_EQ(Opened<GUI_GuildCelebratePopup>()->lbl_GuildName->text, "[G50]");
    // The way back to the list is gone, since it leads to joining a guild and he has one now.
    EXPECT_FALSE(HistoryManager::Instance().HasHistory());
}

TEST_F(JoiningAGuild, TakesAnApplicationWhereMembersAreChosen) {
    GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Confirm);
    info.btn_Join->click();
    step();
    GUI_GuildJoinPopup& popup = *Opened<GUI_GuildJoinPopup>();
    // The message may have 1 to 20 characters: the fourth has 20 and passes, the fifth has 21 and
    // fails. "{0}" is short enough but is refused for its format placeholder.
    const std::pair<const char*, bool> messages[] = {
        {"", false}, {"Hello", true}, {"{0}", false}, {"12345678901234567890", true}, {"123456789012345678901", false}};
    for (const auto& [message, isFit] : messages) {
        popup.ipt_Message->value = message;
        EXPECT_EQ(popup.btn_Send->isEnabled(), isFit) << message;
    }
    popup.ipt_Message->value = "Hello";
    popup.btn_Send->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_GUILD_APPLY_REQ>()->Message()), "Hello");
    Answer(answer::GS_GUILD_APPLY_ACK{});
    EXPECT_TRUE(popup.IsClosed());
    EXPECT_TRUE(info.IsClosed());
}

TEST_F(JoiningAGuild, OffersAMasterAnAllianceWithOtherGuildsAlone) {
    for (const int own : {50, 51}) {  // the player looks at guild 50
        JoinGuild(own, {Member(7, Rank::R5)});
        // Both rounds make the player the master with rank R5, so the guild is all that differs.
        // The button is hidden when he looks at his own guild 50 and shown when his own is 51.
        MyGuild::ModifyBaseInfo([](GuildBaseInfoObj& guild) { guild.MasterID = Player(7); });
        EXPECT_EQ(LookAt(EnumGuildJoinType::Free).btn_InviteToAlliance->active(), own != 50) << own;
    }
}

TEST_F(JoiningAGuild, LeadsBackToWhatHeLookedFor) {
    GUI_GuildListWindow& list = *Open<GUI_GuildListWindow>();
    list.ipt_Search->value = "Orc";
    list.btn_Search->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_GUILD_LIST_SEARCH_REQ>()->SearchWord()), "Orc");
    const GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Free);
    GUI_WindowTitleMenuBar& bar = *Opened<GUI_WindowTitleMenuBar>();
    // The bar has to lie above the info window, or the window would cover the back button that is
    // tapped next.
    EXPECT_GT(bar.CurrentDisplayPanelDepth(), info.CurrentDisplayPanelDepth());
    EXPECT_TRUE(tap(*bar.m_btnMenuBarGoBack));
    step();
    EXPECT_FALSE(Opened<GUI_GuildInfoWindow>());
    // The list was closed in the meantime, so the search word has to survive its closing and
    // reopening.
    EXPECT_EQ(*Opened<GUI_GuildListWindow>()->ipt_Search->value, "Orc");
}

TEST_F(JoiningAGuild, IsOfferedAgainAfterTheWayToMoreGold) {
    const FilledShop shop;
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_CREATE_COST 100");
    // One less than the 100 that founding costs, so the button leads to the box about more gold
    // instead of to the founding.
    Give(EnumResourcePoint::Gold, 99);
    OfferGuild("GUI_GuildListWindow");
    step();
    Opened<GUI_GuildJoinNoticePopup>()->btn_Create->click();
    EXPECT_NE(Box(), "");
    Press(Buttons().front());
    step();
    EXPECT_FALSE(Opened<GUI_GuildJoinNoticePopup>());
    // The way to the shop closed the offer. Going back has to bring it up again with its title
    // filled in and its buttons working.
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_EQ(Opened<GUI_GuildJoinNoticePopup>()->lbl_Title->text, "COMMON_UI_GUILD_JOIN_NOTICE_TITLE");
    Opened<GUI_GuildJoinNoticePopup>()->btn_Join->click();
    step();
    EXPECT_TRUE(Opened<GUI_GuildListWindow>());
}

TEST_F(JoiningAGuild, MayHappenWhileHeLooksAtAnother) {
    const GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Confirm);
    info.btn_Join->click();
    step();
    // He is taken into guild 51 while he writes to guild 50. The application has lost its point
    // and closes, but the info window stays, without its join button, because it shows a guild
    // that isn't his.
    JoinGuild(51, {Member(7, Rank::R1)});
    step();
    EXPECT_FALSE(Opened<GUI_GuildJoinPopup>());
    EXPECT_TRUE(info.IsOpened());
    EXPECT_FALSE(info.btn_Join->active());
}

TEST_F(JoiningAGuild, ShowsWhoIsInIt) {
    GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Disabled);
    info.tabs.Tab(1)->click();
    ASSERT_TRUE(Asked<proto::GS_GUILD_MEMBER_REQ>());
    Answer(answer::GS_GUILD_MEMBER_ACK{
        .GuildID = Guild(50),
        .GuildMemberInfo = {Member(3, Rank::R1), Member(4, Rank::R5, true), Member(5, Rank::R1, true)}});
    std::string rows;
    for (int i = 0; i < info.members.sheet->ItemCount(); ++i) {
        // The sheet mixes two kinds of rows. GetItemData gives null for a row of the other kind,
        // so the rank is tried first and what remains is a member.
        if (const auto* rank = info.members.sheet->GetItemData<GuildRankRow>(i)) {
            rows += rank->name + " " + std::to_string(rank->online) + "/" + std::to_string(rank->count) + ": ";
        } else {
            rows += info.members.sheet->GetItemData<GuildMemberRow>(i)->name + " ";
        }
    }
    // Higher ranks come first, and within a rank those online come first: 5 is online and precedes
    // 3. Rank 1 has no name, which leaves two spaces before its 1/2.
    EXPECT_EQ(rows, "Boss 1/1: P4  1/2: P5 P3 ");
}

TEST_F(JoiningAGuild, MayBeginWithItsAlliance) {
    const GUI_GuildInfoWindow& info = LookAt(EnumGuildJoinType::Free);
    info.tabs.Tab(2)->click();
    EXPECT_EQ(Asked<proto::GS_ALLIANCE_SEARCH_REQ>()->GuildID(), 50);
    // Of the four guilds only 51 is listed. 50 is the guild on display, 52 belongs to alliance 8
    // instead of 9, and 53 has no alliance.
    Answer(answer::GS_ALLIANCE_SEARCH_ACK{.AllianceList = {{.GuildID = Guild(50), .AllianceID = 9},
                                                           {.GuildID = Guild(51), .NickName = "ELF", .AllianceID = 9},
                                                           {.GuildID = Guild(52), .AllianceID = 8},
                                                           {.GuildID = Guild(53)}}});
    step();
    ASSERT_EQ(info.sheetAlliance->ItemCount(), 1);
    EXPECT_TRUE(tap(*info.sheetAlliance->FindBlockGameObjectAt(0)));
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_BASE_INFO_REQ>()->GuildID()), Guild(51));
    // The open window turns to guild 51 instead of a second one opening. The alliance rows were
    // fetched for guild 50, so they have to go.
    Answer(
        answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = answer::INFO_GUILD_BASE{.GuildID = Guild(51), .NickName = "ELF"}});
    step();
    EXPECT_EQ(info.guild->m_lbl_GuildName->text, "[ELF]");
    EXPECT_TRUE(info.sheetAlliance->Empty());
    // Each guild looked at is a step of its own on the way back: first from 51 to 50, then from 50
    // to the list.
    EXPECT_TRUE(tap(*Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack));
    step();
    EXPECT_EQ(Opened<GUI_GuildInfoWindow>()->guild->m_lbl_GuildName->text, "");  // guild 50 has no name
    EXPECT_TRUE(tap(*Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack));
    step();
    EXPECT_TRUE(Opened<GUI_GuildListWindow>());
}

TEST_F(JoiningAGuild, CanBeFoundingOne) {
    UnicodeFilterZQ::Instance().SetData({{.str_Data = "a-zA-Z "}}, {});
    LoadSample<COMMON_CONST_INFO>(
        "[CONST]\nGUILD_CREATE_COST 100\nGUILD_NAME_MIN 2\nGUILD_NAME_MAX 12\nGUILD_NICK_LENGTH 3");
    Give(EnumResourcePoint::Gold, 99);
    GUI_GuildCreatePopup& popup = *Open<GUI_GuildCreatePopup>();
    // Both names are still empty, yet the box about gold appears, so the cost is checked before
    // the names.
    popup.btn_Create->click();
    EXPECT_NE(Box(), "") << "the way to more gold";
    Press("UI_COMMON_CONFIRM_CANCEL");
    pass(1);
    Give(EnumResourcePoint::Gold, 100);
    popup.ipt_Name->value = "Old Guard";
    // The nickname must have exactly 3 characters, so 4 are refused. "Old Guard" has 9, within 2
    // to 12, and its space is among the characters set for the filter above.
    popup.ipt_NickName->value = "OLDG";
    popup.btn_Create->click();
    EXPECT_EQ(Toast(), "GUILD_UI_CREAT_ERROR_01");
    popup.ipt_NickName->value = "OLD";
    popup.btn_Create->click();
    const auto* const asked = Asked<proto::GS_GUILD_CREATE_REQ>();
    EXPECT_EQ(Taken<std::string>(asked->Name()), "Old Guard");
    EXPECT_EQ(Taken<std::string>(asked->NickName()), "OLD");
    Answer(answer::GS_GUILD_CREATE_ACK{
        .GuildInfo = answer::INFO_GUILD{.GuildBase = answer::INFO_GUILD_BASE{.GuildID = Guild(3)}}});
    step();
    EXPECT_TRUE(popup.IsClosed());
    // The answer alone makes him a member, and the celebration tells a founding from a joining by
    // this mark.
    EXPECT_TRUE(Opened<GUI_GuildCelebratePopup>()->go_Created->active());
}

}  // namespace
}  // namespace game
