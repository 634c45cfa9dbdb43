/*
 * Drives the window of the player's own guild with server answers and clicks, and checks its
 * labels, toasts, boxes and requests. The tests open it through one fixture method, which first
 * puts the player into guild 50 with the rank that the test is about. What the server reports goes
 * into the guild's model and reaches the labels with the next step(), so a step comes before they
 * are read. Toasts, boxes and requests are there right after the click that causes them.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_CONTENTS_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/proto/GS_GUILD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildLogWindow.h"
#include "ui/guild/GUI_GuildWindow.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

struct GuildWindow : GameFixture {
    // Joining comes before opening, so that the window has a guild to show. Member 8 keeps the
    // player from being alone in it, and the refusal to disband depends on this.
    GUI_GuildWindow& OpenAs(Rank rank, GUI_GuildWindow::PARAM param = {}) {
        JoinGuild(50, {Member(7, rank), Member(8, Rank::R1)});
        return *Open<GUI_GuildWindow>(param);
    }
};

TEST_F(GuildWindow, FollowsWhatHappensInTheGuild) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nMAX_COUNT_NUDGE 99");
    GUI_GuildWindow& window = OpenAs(Rank::R4);
    Answer(answer::GS_GUILD_CHANGE_NAME_NFY{.GuildID = Guild(50), .Name = "Orcs"});
    Answer(answer::GS_GUILD_NOTICE_NFY{
        .Notice = answer::INFO_GUILD_NOTICE{.NoticeID = ObjID(EnumCategory::Guild, 0, 1), .Notice = "Hello"}});
    // One waiting application shows up twice below, as 1 on the join list button and as 1 on the
    // fourth tab.
    Answer(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply =
                                               answer::INFO_GUILD_APPLY{.UserInfo = answer::INFO_USER{.UserID = 9}}});
    step();
    EXPECT_EQ(window.guild->m_lbl_GuildName->text, "[G50]Orcs");
    EXPECT_EQ(Opened<GUI_WindowTitleMenuBar>()->m_lblMenuBarTitle->text, "[G50]Orcs");
    EXPECT_EQ(window.lbl_Notice->text, "Hello");
    EXPECT_EQ(window.btn_JoinList->lbl_New->text, "1");
    EXPECT_EQ(window.tabMarks[3].lbl_New->text, "1");

    Answer(answer::GS_GUILD_KICK_MEMBER_NFY{.KickedUserID = User::ObjID()});
    step();
    EXPECT_TRUE(window.IsClosed());
}

TEST_F(GuildWindow, OffersWhatIsOpenHereAndRefusesWhatHisRankMayNot) {
    // Gift has User false and is hidden. Member_Invite is shown although it takes rank 4 and the
    // player has 3, so the refusal comes at the click.
    LoadSample<COMMON_GUILD_CONTENTS_INFO>("[TABLE]\nKIND MinRank User\nGift 0 false\nMember_Invite 4 true");
    GUI_GuildWindow& window = OpenAs(Rank::R3, {GUI_GuildWindow::Selector::GuildManage});
    EXPECT_FALSE(window.btn_Gift->button->active());
    EXPECT_TRUE(window.btn_Invite->button->active());
    for (const auto* way : {&window.btn_Invite, &window.btn_JoinList, &window.btn_Preferences}) {
        (*way)->button->click();
        EXPECT_EQ(Toast(), "E_GUILD_MEMBER_GRADE_POWER");
        // Clears the toast so that the next round can't pass on this one's text.
        ToastMessage::RemoveAll();
        pass(5);
    }
}

TEST_F(GuildWindow, ShowsHowFarItsLevelIs) {
    LoadSample<COMMON_GUILD_INFO>("[TABLE]\nGuildLv ExpMax\n1 100");
    const GUI_GuildWindow& window = OpenAs(Rank::R1);
    // 29 catches a percentage that is computed in double and cut off: 29 / 100.0 * 100 gives
    // 28.999999999999996, which would read 28%.
    for (const auto& [exp, text] : {std::pair(0, "0%"), {29, "29%"}, {100, "100%"}}) {
        MyGuild::ModifyBaseInfo([&](GuildBaseInfoObj& guild) { guild.Level = 1, guild.Exp = exp; });
        step();
        EXPECT_EQ(window.lbl_Exp->text, text);
    }
}

TEST_F(GuildWindow, IsNoWayBackForWhoHasLeft) {
    OpenAs(Rank::R1).logInfo->btn_Log->click();
    step();
    ASSERT_TRUE(Opened<GUI_GuildLogWindow>());
    Answer(answer::GS_GUILD_QUIT_ACK{});
    step();
    EXPECT_FALSE(Opened<GUI_GuildLogWindow>());
    // The log window was opened from the guild window, so going back would lead there. Once the
    // player has quit, it must not.
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_FALSE(Opened<GUI_GuildWindow>());
}

TEST_F(GuildWindow, WritesToAllMembers) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nMESSAGE_MIN  1\nMESSAGE_MAX  20");
    OpenAs(Rank::R4, {GUI_GuildWindow::Selector::GuildManage}).btn_Mail->button->click();
    step();
    Opened<GUI_MailWritePopup>()->input_info->type("Come!");
    Opened<GUI_MailWritePopup>()->btn_send->click();
    EXPECT_TRUE(Asked<proto::GS_GUILD_MAIL_SEND_REQ>());
}

TEST_F(GuildWindow, AsksBeforeHeLeavesOnceHeWouldHaveToWait) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_REJOIN_COOLTIME_LEVEL 0");
    GUI_GuildWindow& window = OpenAs(Rank::R5, {GUI_GuildWindow::Selector::GuildManage});
    MyGuild::ModifyBaseInfo([](GuildBaseInfoObj& guild) { guild.MasterID = Player(7); });
    window.btn_Dismiss->button->click();
    EXPECT_EQ(Toast(), "GUILD_UI_DISBAND_ERROR_02");  // there is another member
    window.btn_Leave->button->click();
    EXPECT_EQ(Box(), "GUILD_UI_LEAVE");
    EXPECT_TRUE(HasAskedNothing());
    // The request goes out with this answer and not before, and the window closes when the server
    // confirms.
    Press("UI_COMMON_CONFIRM_YES");
    ASSERT_TRUE(Asked<proto::GS_GUILD_QUIT_REQ>());
    Answer(answer::GS_GUILD_QUIT_ACK{});
    step();
    EXPECT_TRUE(window.IsClosed());
}

}  // namespace
}  // namespace game
