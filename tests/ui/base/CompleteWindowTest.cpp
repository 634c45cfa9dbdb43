/*
 * Checks the window that reports a finished upgrade or an unlocked building. The inn already
 * stands at level 2, so the window compares it with the level below: Lv.1 with Lv.2 and 1,000 with
 * 1,500. Afterwards the window closes by itself.
 */
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/Holdings.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_CompleteWindow.h"

namespace game {
namespace {

struct Completed : GameFixture {  // an inn that has just got more room
    Completed() {
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Properties
            202   1      0         (Capacity.1006:BASE:1000)
            202   2      0         (Capacity.1006:BASE:1500)
            [DEFAULT]
            KIND  Name  MaxLevel
            202   Inn   3
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        Build(eBuildingKind::INN, 2);
    }
};

TEST_F(Completed, TellsWhatHasChangedAndGoesByItself) {
    const Ref window = Open<GUI_CompleteWindow>(Param(GUI_CompleteWindow::PARAM_BUILDING_UPGRADE{eBuildingKind::INN}));
    EXPECT_EQ(window->lbl_title->text, "Inn");
    pass(2.5);
    const auto values = [&](int row) {
        const auto* const line = window->sheet_info->GetSheetBlockHandler<GUI_CompleteWindow::Block>(row);
        return line->lbl_upgradeInfoValue1->text + " " + line->lbl_upgradeInfoValue2->text;
    };
    EXPECT_EQ(values(0), "Lv.1 Lv.2");
    EXPECT_EQ(values(1), "1,000 1,500");
    // Together 4.5 seconds: the rows are readable at 2.5 and the window has gone by the end.
    pass(2);
    EXPECT_FALSE(window->IsOpened());

    // Opened anew, the same window must hide the list of the last report and show its message
    // instead.
    Open<GUI_CompleteWindow>(Param(GUI_CompleteWindow::PARAM_BUILDING_UNLOCK{eBuildingKind::INN}));
    EXPECT_FALSE(window->sheet_info->active());
    EXPECT_TRUE(window->obj_systemMessage->active());
}

}  // namespace
}  // namespace game
