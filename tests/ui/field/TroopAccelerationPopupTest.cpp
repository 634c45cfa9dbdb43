/*
 * Works the popup that speeds up a march by clicking its rows, and judges it by the requests,
 * toasts and boxes that follow. The fixture loads prices and gold, then puts a march into the
 * field task container. Sending the march again overwrites it under the same id, and that is how
 * the tests change it beneath an open popup. Another popup, which waits for a returning march, is
 * checked in the same way.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "net/answer/INFO_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/field/GUI_TroopAccelerationPopup.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Popup = GUI_TroopAccelerationPopup;

struct MarchAcceleration : GameFixture {  // a march that is home in an hour, and 2,000 gold
    const ObjID march{EnumCategory::FieldTask, EnumFieldTaskKind::Usual, 1};

    // With 2,000 gold the rows at 500 and 1,500 can be paid and the one at 5,000 can't, which
    // gives the tests both outcomes.
    MarchAcceleration() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            SQUAD_ACCELERATION_ITEM_01  1
            SQUAD_ACCELERATION_ITEM_02  2
            SQUAD_ACCELERATION_ITEM_03  3
            FIELDWORKER_ACC_LIMIT_TIME  5000)");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name   Consumptions
            1     Slow   (Resource.5:500)
            2     Quick  (Resource.5:1500)
            3     Flash  (Resource.5:5000))");
        Give(EnumResourcePoint::Gold, 2000);
        Send(answer::INFO_FIELD_TASK{});
    }
    // Fills in what the caller left unset, so a test names just the field it changes. Zero counts
    // as unset: an EndTime or State of 0 can't be sent this way. Times are in milliseconds.
    void Send(answer::INFO_FIELD_TASK task) {
        const auto now = GameTimer::Now().count();
        if (task.GameObjID.IsEmpty()) task.GameObjID = march;
        task.BeginTime = now - 3'600'000;
        if (task.EndTime == 0) task.EndTime = now + 3'600'000;
        if (task.State == 0) task.State = static_cast<int>(EnumFieldTaskState::GoToTarget);
        const auto bytes = ToBytes(task);
        Field::FieldTaskContainer().Upsert(*static_cast<const proto::INFO_FIELD_TASK*>(Root(bytes)));
    }
    Popup& OpenPopup() {
        Popup& popup = *Open<Popup>({.fieldTaskID = march});
        step();
        return popup;
    }
    static Popup::Block& Row(Popup& popup, int index) {
        return *popup.sheetItem->GetSheetBlockHandler<Popup::Block>(index);
    }
};

TEST_F(MarchAcceleration, BuysAndUsesAnItemOnce) {
    Popup& popup = OpenPopup();
    // One hour of two has passed; the tolerance of 0.001 leaves about seven seconds for the test
    // itself.
    EXPECT_NEAR(popup.timer.Part(), 0.5, 0.001);
    EXPECT_FALSE(popup.jointAttackTimer.IsShown());
    EXPECT_EQ(Row(popup, 1).lbl_usegoldcount->text, "1,500");
    Row(popup, 1).btn_usegold->click();
    Row(popup, 1).btn_usegold->click();  // before the answer
    EXPECT_EQ(Asked<proto::GS_FIELD_TASK_ACCELERATION_REQ>()->ItemKind(), 2);
    Refuse(ePACKET_ID::GS_FIELD_TASK_ACCELERATION_ACK, 31006);
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_NE(Toast(), "");
    EXPECT_TRUE(tap(*Row(popup, 0).btn_usegold));  // a refusal doesn't lock the buttons
    EXPECT_EQ(Asked<proto::GS_FIELD_TASK_ACCELERATION_REQ>()->ItemKind(), 1);
}

TEST_F(MarchAcceleration, LeadsToTheGoldShopAndBack) {
    const FilledShop shop;
    Popup& popup = OpenPopup();
    // This row costs 5,000 and he has 2,000, so a box comes up.
    Row(popup, 2).btn_usegold->click();
    EXPECT_NE(Box(), "");
    Press(Buttons().front());
    step();
    EXPECT_FALSE(popup.IsOpened());
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_TRUE(popup.IsOpened());  // still for the same march
}

TEST_F(MarchAcceleration, ClosesWhenTheMarchIsNoLongerTheSame) {
    struct Case {
        const char* name;
        answer::INFO_FIELD_TASK change;
    };
    const Case cases[] = {
        {"turned home", {.State = static_cast<int>(EnumFieldTaskState::ComebackHome)}},
        {"sent elsewhere", {.DefenderID = ObjID(EnumCategory::City, 3)}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Restores the defaults first, so the second case doesn't start from the march that the
        // first turned home.
        Send({});
        Popup& popup = OpenPopup();
        EXPECT_TRUE(popup.IsOpened());
        Send(c.change);
        // No step lies between: the popup closes on the update itself, not in a later frame.
        EXPECT_FALSE(popup.IsOpened());
    }
}

TEST_F(MarchAcceleration, CallsNobodyBackWhoIsHome) {
    const auto& popup = *Open<GUI_MoveUserIslePopup>({.returningMarch = march});
    Send({.State = static_cast<int>(EnumFieldTaskState::ComebackHome)});
    step();
    // Being on the way home isn't enough; this popup goes when the task has left the container.
    EXPECT_TRUE(popup.IsOpened());
    Field::FieldTaskContainer().Remove(march);
    step();
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(MarchAcceleration, TurnsToAnotherMarch) {
    Popup& popup = OpenPopup();
    const ObjID other(EnumCategory::FieldTask, EnumFieldTaskKind::Usual, 2);
    Send({.GameObjID = other, .DefenderID = ObjID(EnumCategory::City, 4)});
    // Opening the popup again turns the same instance to the other march, so the old reference
    // still serves below.
    Open<Popup>({.fieldTaskID = other});
    Send({.State = static_cast<int>(EnumFieldTaskState::ComebackHome)});  // the first march
    step();
    EXPECT_TRUE(popup.IsOpened());
    Send({.GameObjID = other, .State = static_cast<int>(EnumFieldTaskState::ComebackHome)});
    step();
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(MarchAcceleration, TakesNoOtherIdForAMarch) {
    const ObjID city(EnumCategory::City, 3);
    const auto bytes = ToBytes(answer::INFO_FIELD_TASK{.GameObjID = city});
    Field::FieldTaskContainer().Upsert(*static_cast<const proto::INFO_FIELD_TASK*>(Root(bytes)));
    // A city's id isn't a field task's, so nothing is found under it even after the Upsert.
    EXPECT_FALSE(Field::FieldTaskContainer().GetData(city));
    EXPECT_FALSE(Field::FieldTaskContainer().GetData(ObjID()));
}

TEST_F(MarchAcceleration, RefusesTheLastSeconds) {
    // Exactly the limit of 5,000 milliseconds, and no more than that by the time of the click, so
    // the use is refused although the popup did open.
    Send({.EndTime = GameTimer::Now().count() + 5000});
    Popup& popup = OpenPopup();
    Row(popup, 0).btn_usegold->click();
    EXPECT_FALSE(popup.IsOpened());
    EXPECT_NE(Toast(), "");
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game
