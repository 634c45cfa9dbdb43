/*
 * Checks the guild's notices and its log, each with its own fixture, by answering the windows'
 * requests and reading their rows. Both kinds of data stay in the model when a window closes, so a
 * window asks only for what is still lacking: the notices once, the logs when too few are held or
 * when the player scrolls to the end. Answers may thus arrive before a window is open, and some
 * tests rely on this. Rows are read after a step(), which lets the sheets take over the new data.
 */
#include "core/Enums.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildLogWindow.h"
#include "ui/guild/GUI_GuildNoticeInputPopup.h"
#include "ui/guild/GUI_GuildNoticeListPopup.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {

struct GuildNotices : GameFixture {
    static ObjID Notice(int id) { return ObjID(EnumCategory::Guild, 0, id); }
    // The date grows with the id, so a notice with a higher id is the newer one and stands further
    // up in the list.
    static answer::INFO_GUILD_NOTICE Written(int id, const char* text) {
        return {.NoticeID = Notice(id), .Notice = text, .Date = id * 1000};
    }
};

TEST_F(GuildNotices, AreReadByAllAndChangedByLeaders) {
    JoinGuild(50, {Member(7, Rank::R4)});
    auto& popup = *Open<GUI_GuildNoticeListPopup>();
    ASSERT_TRUE(Asked<proto::GS_GUILD_NOTICE_INFO_REQ>());
    Answer(answer::GS_GUILD_NOTICE_INFO_ACK{.Notice = {Written(1, "old"), Written(2, "new")}});
    step();
    using Row = GUI_GuildNoticeListPopup::Block;
    // Looks the row up at each use, because the sheet may show another notice at the same place
    // after an answer.
    const auto row = [&](int at) { return popup.sheetNotices->GetSheetBlockHandler<Row>(at); };
    EXPECT_EQ(row(0)->lbl_Notice->text, "new");
    // The answer names no main notice, so the newest counts as the main one.
    EXPECT_TRUE(row(0)->go_Main->active());
    // A row shows its buttons once it has been tapped, and this one hasn't been yet.
    EXPECT_FALSE(row(1)->btn_SetMain->active());
    EXPECT_TRUE(tap(row(1)->object()));
    step();
    row(1)->btn_SetMain->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_NOTICE_SET_MAIN_REQ>()->NoticeID()), Notice(1));
    Answer(answer::GS_GUILD_NOTICE_SET_MAIN_ACK{.NoticeID = Notice(1)});
    step();
    // The new main notice stays in row 1: the order goes by date and not by which is the main one.
    EXPECT_TRUE(row(1)->go_Main->active());
    row(1)->btn_Delete->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_GUILD_NOTICE_REMOVE_REQ>()->NoticeID()), Notice(1));
    Answer(answer::GS_GUILD_NOTICE_REMOVE_ACK{.NoticeID = Notice(1)});
    step();
    EXPECT_EQ(popup.sheetNotices->ItemCount(), 1);

    // With rank 3 he may still read. A tapped row no longer offers to delete, while the button to
    // write stays and refuses with a toast.
    Answer(answer::GS_GUILD_CHANGE_RANK_NFY{.UserID = Player(7), .Rank = 3});
    EXPECT_TRUE(tap(row(0)->object()));
    step();
    EXPECT_FALSE(row(0)->btn_Delete->active());
    ToastMessage::RemoveAll();
    pass(5);
    popup.btn_Write->click();
    EXPECT_EQ(Toast(), "E_GUILD_MEMBER_GRADE_POWER");
    popup.Close();
    pass(1);
    Open<GUI_GuildNoticeListPopup>();
    EXPECT_TRUE(HasAskedNothing());  // the server reports changes, so the list stays up to date
}

TEST_F(GuildNotices, AreWrittenWithinTheirLength) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_NOTICE_STR_MIN 2\nGUILD_NOTICE_STR_MAX 20");
    JoinGuild(50, {Member(7, Rank::R4)});
    Open<GUI_GuildNoticeListPopup>()->btn_Write->click();
    ASSERT_TRUE(Asked<proto::GS_GUILD_NOTICE_INFO_REQ>());
    step();
    auto& popup = *Opened<GUI_GuildNoticeInputPopup>();
    // One character, below the minimum of 2.
    popup.input_Notice->value = "!";
    popup.btn_Write->click();
    EXPECT_EQ(Toast(), "E_GUILD_INVALID_NOTICE");
    popup.input_Notice->value = "Hello";
    popup.tgl_Mail->value = true;
    popup.btn_Write->click();
    const auto* const asked = Asked<proto::GS_GUILD_NOTICE_CREATE_REQ>();
    EXPECT_EQ(Taken<std::string>(asked->Notice()), "Hello");
    EXPECT_EQ(asked->SendMail(), 1);
    // The toggle for the main notice was left alone, so this shows that the two toggles aren't
    // mixed up.
    EXPECT_EQ(asked->SetMain(), 0);
    EXPECT_TRUE(popup.IsOpened()) << "the notice may still be lost";
    Answer(answer::GS_GUILD_NOTICE_CREATE_ACK{});
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(GuildNotices, AskBeforeAnUnsentOneIsLost) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_NOTICE_STR_MIN 2\nGUILD_NOTICE_STR_MAX 20");
    JoinGuild(50, {Member(7, Rank::R4)});
    const GUI_GuildNoticeInputPopup& popup = *Open<GUI_GuildNoticeInputPopup>();
    popup.input_Notice->type("Hello");
    // Leaving with unsent text brings up a question. Cancelling it keeps both the popup and the
    // text, and confirming it closes the popup.
    Escape();
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_TRUE(popup.IsOpened());
    EXPECT_EQ(*popup.input_Notice->value, "Hello");
    Escape();
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(popup.IsOpened());
}

struct GuildLogs : GameFixture {
    GuildLogs() {
        LoadSample<COMMON_GUILD_LOG_INFO>(
            "[CONST]\nGUILD_LOG_NORMAL_COUNT_MAX 100\nGUILD_LOG_COUNT_PER_DATA 5\n[TABLE]\nKIND TextKey Type\n"
            "1 FINE 0\n2 ALARM 1");
        JoinGuild(50, {Member(7, Rank::R1)});
    }
    // The kind travels inside the LogID, and the table turns it into a text. The date doubles as
    // the number in the id, so logs with different dates have different ids.
    static answer::INFO_GUILD_LOG Log(int date, int kind = 1) {
        return {.LogID = ObjID(EnumCategory::Guild, kind, date), .Date = date};
    }
    // Both ends are included: Logs(31, 60) gives 30 logs.
    static std::vector<answer::INFO_GUILD_LOG> Logs(int from, int to) {
        std::vector<answer::INFO_GUILD_LOG> logs;
        for (int date = from; date <= to; ++date) logs.push_back(Log(date));
        return logs;
    }
};

TEST_F(GuildLogs, GoOnAtTheEndUntilThereAreNoMore) {
    auto& window = *Open<GUI_GuildLogWindow>();
    EXPECT_EQ(Asked<proto::GS_GUILD_LOG_REQ>()->LastSendDate(), 0);
    auto logs = Logs(31, 60);
    logs.push_back(Log(61, 2));
    logs.push_back(Log(62, 99));  // from a later version: this one has no text for it
    Answer(answer::GS_GUILD_LOG_ACK{.Logs = logs});
    step();
    auto* const first = window.sheetLogs->GetSheetBlockHandler<GUI_GuildLogWindow::Block>(0);
    EXPECT_EQ(first->info->lbl_Log->text, "ALARM");
    EXPECT_TRUE(first->go_Alert->active());
    // Moving the view doesn't count as scrolling by itself, so the event that a real scroll ends
    // with is raised by hand.
    const auto scrollToTheEnd = [&] {
        window.sheetLogs->SetViewPosition(0, 1);
        step();
        window.sheetLogs->onEvent[eSheetEvent::StopViewMoving]({});
    };
    scrollToTheEnd();
    const auto* const asked = Asked<proto::GS_GUILD_LOG_REQ>();
    // The next request names the oldest log held, date 31, and the number received, 30 + 2 = 32.
    // The log of the unknown kind 99 counts here although it has no row.
    EXPECT_EQ(asked->LastSendDate(), 31);
    EXPECT_EQ(asked->SendedCount(), 32);
    Answer(answer::GS_GUILD_LOG_ACK{.Logs = Logs(21, 30), .Complete = true});
    step();
    // 30 + 1 + 10 rows, without the one of kind 99. Complete was set in the last answer, so
    // scrolling to the end again must not ask.
    EXPECT_EQ(window.sheetLogs->ItemCount(), 41);
    scrollToTheEnd();
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(GuildLogs, LeadToThePlacesThatTheyName) {
    const auto log = [](int date, std::string_view param) {
        // For "(12,34)" this gives {"Params": ["Kim", "(12,34)"]}. The JSON is then wrapped in a
        // message of its own, whose bytes become the description.
        const std::string text = R"({"Params": ["Kim", ")" + std::string(param) + R"("]})";
        auto told = Log(date);
        told.Description = ToBytes(answer::INFO_GUILD_LOG_DESC{.Log = text});
        return told;
    };
    Answer(answer::GS_GUILD_LOG_ACK{.Logs = {log(2, "(12,34)"), log(1, "(nobody)")}});
    const auto& window = *Open<GUI_GuildLogWindow>();
    step();
    // Row 1 is the older log. "(nobody)" has the brackets but no coordinates, so the tap goes
    // nowhere and brings no toast.
    EXPECT_TRUE(tap(*window.sheetLogs->FindBlockGameObjectAt(1)));
    EXPECT_EQ(Toast(), "");
    EXPECT_TRUE(tap(*window.sheetLogs->FindBlockGameObjectAt(0)));
    EXPECT_EQ(Toast(), "COMMON_NOTICE_NEED_MISSION_TO_FIELD");  // the player is too new for the field map
}

TEST_F(GuildLogs, AreAskedForAsTheyOpenUnlessThereAreEnough) {
    // Six logs are already held, more than GUILD_LOG_COUNT_PER_DATA, which is 5, so opening the
    // window needs no request.
    Answer(answer::GS_GUILD_LOG_ACK{.Logs = Logs(1, 6)});
    Open<GUI_GuildLogWindow>();
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game
