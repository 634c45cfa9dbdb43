// All marches that concern the player, on one board.
#include "data/local/FTLocalOptions.h"
#include "net/answer/GS_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_FieldRallyTroopInfoPopup.h"
#include "ui/field/GUI_UserFieldBattleWindow.h"

namespace game {
namespace {

using Board = GUI_UserFieldBattleWindow;
// The board is opened while the fixture is built and stays open for the whole test, so marches
// added later have to reach a window that is already showing. A march given no owner is the
// player's own, and owner 9 is the enemy.
struct MarchBoard : FieldPlayer {
    const ObjID enemy{EnumCategory::IsleUser, 0, 9};
    Board& board = *Open<Board>();

    // Titles and marches share one list, and a null Title tells that an item is a march. Nothing
    // separates the numbers, so a test that compares them needs one-digit marches: " 0:12" means
    // marches 1 and 2 in section 0.
    std::string Rows() const {  // a section's number, then its marches
        std::string rows;
        for (int i = 0; i < board.sheetUserBattle->ItemCount(); ++i) {
            if (const auto* const title = board.sheetUserBattle->GetItemData<Board::Title>(i)) {
                rows += " " + std::to_string(title->section) + ":";
            } else {
                rows +=
                    std::to_string(board.sheetUserBattle->GetItemData<Board::ItemData>(i)->march->MyObjID.DatabaseID());
            }
        }
        return rows;
    }
    // The index counts titles as well as marches. With " 0:12 1:43", row 0 is a title, rows 1 and
    // 2 are marches 1 and 2, row 3 is the next title and row 4 is march 4.
    template <class Block = Board::Block>
    Block& Row(int index) const {
        step();
        return *board.sheetUserBattle->GetSheetBlockHandler<Block>(index);
    }
};

TEST_F(MarchBoard, FollowsMarchesFromTheirStartToTheirEnd) {
    // Sections without marches keep their titles, which is why row numbers in the other tests
    // start from four titles.
    EXPECT_EQ(Rows(), " 0: 1: 2: 3:");
    March({.number = 1, .kind = EnumFieldTaskKind::Scout, .from = base, .to = enemy});
    March({.number = 2, .kind = EnumFieldTaskKind::Scout, .owner = 9, .from = enemy, .to = base});
    March({.number = 3, .from = base, .to = enemy, .secondsLeft = 30});
    March({.number = 4, .owner = 9, .from = enemy, .to = base, .secondsLeft = 90});
    March({.number = 5, .kind = EnumFieldTaskKind::SquadSupport, .owner = 8, .to = base});
    step();
    EXPECT_EQ(Rows(), " 0:12 1:43 2:5 3:") << "the last to arrive comes first";
    // Row 4 is the enemy's march 4 and row 5 the player's own march 3, so only the hostile one
    // warns.
    EXPECT_TRUE(Row(4).go_Warning->active());
    EXPECT_FALSE(Row(5).go_Warning->active());
    // Of the 90 seconds only the minute is compared, so a second or two lost on the way doesn't
    // matter.
    EXPECT_TRUE(Row(4).lbl_TimedTask->text.starts_with(Util::Text("COMMON_UI_BOARD_TROOP_MOVE") + " 01:"));

    // The number 4 again changes the march that is there and adds no second one. Its time still
    // runs, but the bar stays at 0 while it waits for battle.
    March({.number = 4,
           .state = EnumFieldTaskState::BattleThreadWait,
           .owner = 9,
           .from = enemy,
           .to = base,
           .secondsLeft = 90});
    step();
    EXPECT_TRUE(Row(4).lbl_TimedTask->text.starts_with(Util::Text("COMMON_UI_BOARD_TROOP_BATTLE") + " 01:"));
    EXPECT_EQ(Row(4).progress_TimedTask->value, 0);
    March({.number = 4, .state = EnumFieldTaskState::ComebackHome, .owner = 9, .from = enemy, .to = base});
    step();
    EXPECT_EQ(Rows(), " 0:12 1:3 2:5 3:");
    tap(*Row<Board::TitleBlock>(0).btn_Fold);
    EXPECT_EQ(Rows(), " 0: 1:3 2:5 3:");
    tap(*Row<Board::TitleBlock>(0).btn_Fold);
    EXPECT_EQ(Rows(), " 0:12 1:3 2:5 3:");
}

TEST_F(MarchBoard, MutesAHostileMarchOnce) {
    const ObjID attack = March({.owner = 9, .from = enemy, .to = base});
    step();
    // Sections 0 and 1 put their titles in rows 0 and 1, so the only march is in row 2.
    const auto& mute = *Row(2).btn_AlarmMuteOption;
    tap(mute);
    EXPECT_EQ(FTLocalOptions::Get(attack.DatabaseID())->AlarmMute, 1);
    EXPECT_EQ(mute.GetTitleText(), Util::Text("COMMON_POPUP_SITUATION_SKIP_BUTTON_END"));
    tap(mute);
    EXPECT_EQ(Toast(), Util::Text("E_COMMON_POPUP_SITUATION_SKIP_BUTTON"));
}

TEST_F(MarchBoard, ShowsWhoMarchesInARally) {
    const ObjID rally = March({.from = base, .to = enemy});
    step();
    tap(*Row(2).btn_TroopInfo);
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_INFO_REQ>()->FieldTaskID()), rally);
    // Kim comes without any squads and still gets a row, so the sheet has 2 rows while the count
    // stays at 1.
    Answer(answer::GS_FIELD_TASK_INFO_ACK{
        .IsRally = true,
        .Infos = {{.UserID = 8,
                   .Name = "Ann",
                   .FieldTaskInfo =
                       answer::INFO_FIELD_TASK{.AttackerSquads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1)}}}},
                  {.UserID = 7, .Name = "Kim"}}});
    const auto popup = Opened<GUI_FieldRallyTroopInfoPopup>();
    step();
    EXPECT_EQ(popup->sheetSquad->ItemCount(), 2);
    EXPECT_EQ(popup->counts.lbl_HeroCount->text, "1");
    tap(*popup->sheetSquad->GetSheetBlockHandler<GUI_FieldRallyTroopInfoPopup::Block>(0)->btn_SquadInfo);
    EXPECT_TRUE(LedTo("GUI_GuildJointAttackSquadPopup"));
}

}  // namespace
}  // namespace game
