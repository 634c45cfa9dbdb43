// Bookmarks on the field map, those of the player and those of the guild.
#include "app/StageManager.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "events/ClientEvents.h"
#include "model/field/BookMarkContainer.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_BookmarkPopup.h"
#include "world/camera/GameCameraController.h"

namespace game {
namespace {

using Popup = GUI_BookmarkPopup;
struct Bookmarks : FieldPlayer {
    Bookmarks() {
        // With room for two bookmarks, a second Keep fills the player's list. The guild's list has
        // a limit of its own. A name of 8 letters is already refused.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            BOOKMARK_COUNT_MAX        2
            BOOKMARK_GUILD_COUNT_MAX  9
            BOOKMARK_NAME_LENGTH_MAX  8)");
        StageManager::ChangeStage(StageType::StageField);
        pass(2, 0.1);
    }
    // Plays the server's answer to a new bookmark, and works without a request too, to fill the
    // list. The number makes the id, so each bookmark needs its own.
    void Keep(int number, const char* name, int x) {
        Answer(answer::GS_USER_BOOKMARK_CREATE_ACK{
            .BookmarkInfos = {{.GameObjID = ObjID(EnumCategory::Bookmark, 0, number),
                               .Kind = 1,
                               .Name = name,
                               .PosX = x,
                               .PosY = 5}}});
        step();
    }
};

TEST_F(Bookmarks, AreKeptUntilTheListIsFull) {
    const auto& popup = *Open<Popup>({.cell = {300, 5}, .page = Popup::Register});
    step();
    // Without a name of its own, the place is suggested by its coordinates.
    EXPECT_EQ(*popup.input_name->value, "[" + Util::TextFormat("MAIL_UI_POSITION", 300, 5) + "]");
    EXPECT_EQ(*Open<Popup>({.level = 0, .name = "Mine", .cell = {300, 5}, .page = Popup::Register})->input_name->value,
              "Mine")
        << "it has no level";
    popup.input_name->value = "12345678";
    tap(*popup.btn_register);
    EXPECT_EQ(Toast(), Util::Text("E_BOOKMARK_LETTER_LIMIT_OVER")) << "one letter too many";
    popup.input_name->value = "Camp";
    tap(*popup.btn_register);
    // The second tap must not send another request, which the check after Keep confirms.
    tap(*popup.btn_register);  // before the answer
    const auto* const asked = Asked<proto::GS_USER_BOOKMARK_CREATE_REQ>();
    EXPECT_EQ(Taken<std::string>(asked->Name()), "Camp");
    EXPECT_EQ(asked->PosX(), 300);
    Keep(1, "Camp", 300);
    EXPECT_TRUE(HasAskedNothing());
    // One of two places is taken, so the button works again. The next bookmark fills the list and
    // disables it.
    EXPECT_TRUE(popup.btn_register->isEnabled());
    Keep(2, "Mine", 400);
    EXPECT_FALSE(popup.btn_register->isEnabled());

    // Type 1 registers for the guild, so the player's full list no longer stands in the way. Now
    // guild and rank decide: R3 isn't enough, R4 is.
    tap(*popup.btn_arrayRegisterType[1]);
    tap(*popup.btn_register);
    EXPECT_TRUE(HasAskedNothing()) << "he has no guild";
    JoinGuild(50, {Member(7, Rank::R3)});
    tap(*popup.btn_register);
    EXPECT_TRUE(HasAskedNothing()) << "nor is he one of its leaders";
    JoinGuild(50, {Member(7, Rank::R4)});
    tap(*popup.btn_register);
    EXPECT_TRUE(Asked<proto::GS_GUILD_BOOKMARK_CREATE_REQ>());
}

TEST_F(Bookmarks, LeadThereAndLeaveTheList) {
    Keep(1, "Camp", 300);
    Keep(2, "Mine", 400);
    const auto& popup = *Open<Popup>({.page = Popup::All});
    step();
    const auto& row = *popup.sheetList_bookmark->GetSheetBlockHandler<Popup::Block>(0);
    tap(*row.btn_delete);
    // Deleting has to be confirmed before the request goes out.
    Press(Util::Text("COMMON_UI_GUILD_UP_GROUP_DELETE"));
    step();
    // No answer follows, so both bookmarks stay in the list and the rows used below keep their
    // places.
    EXPECT_TRUE(Asked<proto::GS_USER_BOOKMARK_DELETE_REQ>());
    tap(*row.btn_modify);
    step();
    const auto rename = Opened<GUI_BookmarkModifiedPopup>();
    rename->input_name->value = "Fort";
    tap(*rename->btn_register);
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_BOOKMARK_MODIFY_REQ>()->Name()), "Fort");
    // A refusal leaves the window open with the name still in it, and the button must send again.
    // Only the successful answer closes it.
    Refuse(ePACKET_ID::GS_USER_BOOKMARK_MODIFY_ACK, 1);
    EXPECT_TRUE(rename->IsOpened()) << "he needn't type the name again";
    tap(*rename->btn_register);
    EXPECT_TRUE(Asked<proto::GS_USER_BOOKMARK_MODIFY_REQ>());
    Answer(answer::GS_USER_BOOKMARK_MODIFY_ACK{});
    EXPECT_FALSE(rename->IsOpened());
    tap(*popup.sheetList_bookmark->FindBlockGameObjectAt(1));
    EXPECT_FALSE(popup.IsOpened());
    // Row 1 is "Mine" at x 400. Tapping it closes the list and brings the camera there.
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, 400, 1);
}

TEST_F(Bookmarks, AreNotNeededToGoSomewhere) {
    // The accepted x ends at 1023, and neither an empty nor a negative one goes through. The case
    // that goes must stay last, because it closes the popup that the others need open.
    const struct {
        const char* x;
        bool goes;
    } cases[] = {{"", false}, {"-1", false}, {"1024", false}, {"1023", true}};
    const auto& popup = *Open<Popup>();
    EXPECT_EQ(*popup.input_xPos->value, "100") << "his base";
    for (const auto& [x, goes] : cases) {
        popup.input_xPos->value = x;
        popup.btn_move->click();
        EXPECT_EQ(popup.IsOpened(), !goes) << x;
    }
    // Clears earlier messages, so that Toast() below reads the one about the copy.
    ToastMessage::RemoveAll();
    pass(1);
    Open<Popup>({.cell = {12, 34}, .page = Popup::Share});
    popup.btn_share2Cpy->click();
    EXPECT_EQ(Toast(), Util::Text("COMMON_SHARE_BOOKMARK_NOTICE_COORD_COPY"));
}

}  // namespace
}  // namespace game
