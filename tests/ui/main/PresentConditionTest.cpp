/*
 * Checks the popup that lists the player's running, idle and locked tasks, and the alarms that
 * warn him before an item's buff ends. The fixture loads small tables, sets the game clock to one
 * hour and puts up three buildings; tests then send timed tasks through Work and open the board,
 * which Rows and Row read back. Tables and clock have to be in place before a task or the board
 * uses them, and `board` must be assigned before either reader is called. The alarm test needs no
 * board: it moves the clock and asks for the next alarm.
 */
#include "data/tables/CLIENT_BUILDING_CATSLE_BUFF_INFO.h"
#include "data/tables/CLIENT_PRESENTCONDITION_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Log.h"
#include "model/Holdings.h"
#include "model/events/GameAlarms.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/ItemUse.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/INFO_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_PresentConditionPopup.h"
#include "ui/tooltips/ToolTipTemplates.h"

namespace game {
namespace {

// In milliseconds, as are the game clock and the task times that are reckoned from it.
constexpr std::int64_t kHour = 3'600'000;

struct PresentCondition : GameFixture {
    using Board = GUI_PresentConditionPopup;

    PresentCondition() {
        // Two of at most three building slots are the player's, so one more is on offer as a
        // locked row. For troops the default equals the maximum, which leaves nothing to buy.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            DEFAULT_CAPACITY_TASK_BUILDING  2
            CAPACITY_TASK_BUILDING_MAX      3
            DEFAULT_CAPACITY_TASK_TROOP     1
            CAPACITY_TASK_TROOP_MAX         1)");
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [DEFAULT]
            KIND  Name      Requirements
            2     LAB       -
            4     MARKET    (Building.1:7)
            8     SAFE      (Building.1:9)
            200   BARRACK   -
            [TABLE]
            KIND  Level  SubLevel  Properties
            2     1      0         (TimeBonus.203:ADD:1)
            4     1      0         (TimeBonus.203:ADD:1)
            200   1      0         (QuantityProduct.1006:ADD:1))");
        // Kind 103 is listed here but is not among the buildings above, and it adds no row to the
        // board. The notice times are seconds before a buff's end: an hour, ten minutes and one
        // minute.
        LoadSample<CLIENT_PRESENTCONDITION_INFO>(R"(
            [BUILDINGTABLE]
            KIND  PresentConditionKIND  isForceActive
            2     LAB                   true
            200   PRODUCT_UNIT          false
            4     PRODUCT_ITEM          false
            103   PRODUCT_ITEM          false
            [SECURITYTABLE]
            KIND  NameTextKey
            2     BOMBS
            [BUFFNOTICETABLE]
            KIND  NoticeTime
            1     3600
            2     600
            3     60)");
        // Item 5 belongs to group 10, so its buff runs in the GROWTH row while SHIELD stays idle.
        LoadSample<CLIENT_BUILDING_CATSLE_BUFF_INFO>("[TABTABLE]\nTabGroup TabName\n1 SHIELD\n10 GROWTH\n");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Type Group\n5 Growth BUFF 10\n");
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        GameTimer::Instance().Set(kHour);
        // SAFE is left out on purpose: its requirement is not met, and its row has to show up as
        // locked.
        for (const auto kind : {eBuildingKind::LAB, eBuildingKind::MARKET, eBuildingKind::BARRACK}) Build(kind, 1);
    }
    // Makes a task that is half done at kHour: it began `left` before and ends `left` after. With
    // `left` of one hour it runs from 0 to 7,200,000, and its bar stands at 0.5.
    static void Work(int id, const ObjID& target, EnumAcceleration kind, std::int64_t left) {
        game::Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = id,
                                                            .GameObjID = target,
                                                            .BeginTime = kHour - left,
                                                            .EndTime = kHour + left,
                                                            .Acceleration = static_cast<std::int16_t>(kind)}}});
    }
    static ObjID At(eBuildingKind kind) { return ObjID(EnumCategory::Building, kind, kind); }
    // Writes the board as text: a line break for each title, then each row's name with one
    // character for its state, picked by number from "0LTF". State 2 of the laboratory thus reads
    // "LABT ", a running task; 0 is idle and L locked.
    std::string Rows() {
        step();
        std::string rows;
        for (int i = 0; i < board->sheet->ItemCount(); ++i) {
            if (board->sheet->GetItemData<Board::Title>(i)) rows += "\n";
            if (const auto* row = board->sheet->GetItemData<Board::Condition>(i)) {
                rows += row->name + "0LTF"[static_cast<int>(row->state)] + " ";
            }
        }
        return rows;
    }
    // Scrolls to the row and lets a frame pass before it asks for the block, so that the sheet has
    // one for this item. The name must be one on the board.
    Board::Block& Row(std::string_view name) {
        const int index = board->sheet->FindItemIndexByData<Board::Condition>(
            [&](const Board::Condition& row) { return row.name == name; });
        board->sheet->SetViewPositionToItemAt(index);
        step();
        return *board->sheet->GetSheetBlockHandler<Board::Block>(index);
    }
    Ref<Board> board;
};

TEST_F(PresentCondition, ListsWhatRunsAndWhatStandsIdle) {
    Work(1, At(eBuildingKind::BARRACK), EnumAcceleration::Upgrade, kHour);
    Work(2, At(eBuildingKind::LAB), EnumAcceleration::Learn_Battle, kHour);
    Work(3, ObjID(EnumCategory::Item, 5, 1), EnumAcceleration::ItemBuff, kHour);
    board = Open<Board>();
    // The upgrade of the barrack fills one building slot, the second is idle and the third locked.
    // It does not count as production, so the barrack's own row stays idle.
    EXPECT_EQ(Rows(),
              "\nBARRACKT COMMON_UI_BUTTON_BUILD0 COMMON_UI_BOARD_BUILD_SLOTL "
              "\nCOMMON_UI_BOARD_TITLE_TROOP0 "
              "\nBARRACK0 "
              "\nLABT "
              "\nMARKETF "  // the market makes nothing yet
              "\nSHIELD0 GROWTHT "
              "\nSAFEL "
              "\n"
              "\nBOMBS0 ");
    EXPECT_EQ(Row("LAB").lblTime->text, "01:00:00");
    EXPECT_NEAR(Row("LAB").prgTimeTask->value, 0.5, 0.01);
    EXPECT_FALSE(Row("LAB").btnMove->active());
}

// The scout should have been home 90 seconds ago, yet its row must stop at zero instead of
// counting below it.
TEST_F(PresentCondition, CountsNoTimeThatHasPassed) {
    const auto bytes =
        ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Scout, 1),
                                        .OwnerID = User::ObjID(),
                                        .State = static_cast<int>(EnumFieldTaskState::ComebackHome),
                                        .EndTime = kHour - 90'000});
    Field::FieldTaskContainer().Upsert(*static_cast<const proto::INFO_FIELD_TASK*>(Root(bytes)));
    board = Open<Board>();
    EXPECT_EQ(Row("COMMON_UNIT_SLOT_RETURN").lblTime->text, "00:00");
    // The scout sits in a singleton, so it would turn up on the boards of later tests.
    Field::DestroyInstance();
}

TEST_F(PresentCondition, LeadsFromEachRow) {
    // `window` is empty where the button opens none, and `closes` tells whether the board gives
    // way to what was opened.
    struct Case {
        const char* row;
        Bound<UIButtonEx> Board::Block::*button;
        const char* window;
        bool closes;
    };
    const Case cases[] = {
        {"BARRACK", &Board::Block::btnMove, "GUI_UnitProductWindow", true},
        {"GROWTH", &Board::Block::btnMove, "GUI_BuffPopup", true},
        {"COMMON_UI_BOARD_BUILD_SLOT", &Board::Block::btnBuy, "GUI_ConstructionSlotPopup", true},
        {"BOMBS", &Board::Block::btnMove, "", false},
        {"SAFE", &Board::Block::btnToolTip, "", false},
    };
    // The tooltip displays must be in the scene before the button of SAFE is clicked.
    AddToolTips(*scene);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.row);
        // Opened anew for each case, since the case before may have closed it.
        board = Open<Board>();
        (Row(c.row).*c.button)->click();
        step();
        if (*c.window) EXPECT_TRUE(LedTo(c.window));
        // Checked in both directions: a tooltip must come from its own button and from no other.
        EXPECT_EQ(GUI_ToolTip::IsOpen(), c.button == &Board::Block::btnToolTip);
        // A closed board may already be gone, which leaves the Ref null.
        EXPECT_EQ(!board || !board->IsOpened(), c.closes);
    }
}

TEST_F(PresentCondition, TellsBeforeABuffRunsOut) {
    auto& notices = PresentConditionManager::Instance();
    notices.ClearSquadNotice();
    EXPECT_FALSE(NextItemBuffAlarm());
    Work(3, ObjID(EnumCategory::Item, 5, 1), EnumAcceleration::ItemBuff, kHour / 2);
    // Item and treasure may share the number 5, so the search must go by category as well.
    EXPECT_FALSE(Util::GetTimedTaskBuff(EnumCategory::Treasure, 5)) << "it is an item's";
    const auto first = NextItemBuffAlarm();
    ASSERT_TRUE(first);
    // 30 minutes are left, so the notice at one hour has passed and the one at 600 seconds is
    // next: 1,800 - 600 = 1,200 seconds, or 20 minutes.
    EXPECT_NEAR(static_cast<double>((first->time - RealTimer::NowExactly()) / 1s), 20 * 60, 2);
    // The argument is how late the alarm rings. 31 seconds is too late for the message to be of
    // use, so none is left.
    first->ring(31s);
    EXPECT_EQ(notices.GetRecentSquadNoticeMessage(), "") << "the phone slept";
    first->ring(0s);
    // A second ring must not add a second message: deleting one below has to leave none.
    first->ring(0s);
    EXPECT_EQ(notices.GetRecentSquadNoticeMessage(), "COMMON_UI_NUDGE_BUFF");
    notices.DeleteRecentMessage();
    EXPECT_EQ(notices.GetRecentSquadNoticeMessage(), "");

    LoadSample<CLIENT_BUILDING_CATSLE_BUFF_INFO>("[TABTABLE]\nTabGroup TabName\n10 GROWTH\n11 SPEED\n");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Type Group\n5 Growth BUFF 10\n6 Speed BUFF 11\n");
    // This buff ends nine seconds after the first one, and belongs to another group.
    Work(4, ObjID(EnumCategory::Item, 6, 1), EnumAcceleration::ItemBuff, kHour / 2 + 9'000);
    // The first buff has 595 seconds left, so its ten-minute notice is over. The second has 604,
    // which puts its notice four seconds ahead, before the first one's last notice in 535.
    GameTimer::Instance().Set(kHour + kHour / 2 - 595'000);
    const auto next = NextItemBuffAlarm();
    ASSERT_TRUE(next);
    EXPECT_NEAR(static_cast<double>((next->time - RealTimer::NowExactly()) / 1s), 4, 2) << "of the one that ends later";
    // 30 and 39 seconds are left, both less than the last notice time of 60.
    GameTimer::Instance().Set(kHour + kHour / 2 - 30'000);
    EXPECT_FALSE(NextItemBuffAlarm()) << "each was told";
}

}  // namespace
}  // namespace game
