// Developers' lists of what is on the field map, and what they tell of an object that was touched.
#include "model/troops/DepartureMemory.h"
#include "ui/debug/GUI_DebugFieldObjListPopup.h"
#include "ui/debug/GUI_DebugFieldObjectPopup.h"
#include "ui/debug/GUI_DebugFieldPopup.h"
#include "ui/debug/GUI_DebugWorldObjListPopup.h"
#include "world/FieldViewsFixture.h"

namespace game {
namespace {

// Debug windows open only in a test build, so the flag is set before any test opens one and is
// taken back afterwards, because it is shared by all tests. Two objects are on the map from the
// start, one of ours and one of somebody else's.
struct DebugLists : FieldViews {
    DebugLists() {
        DebugWindow::isTestBuild = true;
        Show(kMine, {.x = 100, .y = 100});
        Show(kTheirs, {.x = 104, .y = 98});
    }
    ~DebugLists() override { DebugWindow::isTestBuild = false; }
    // Reads the sheet's data and not its drawn rows, so the result doesn't depend on a frame
    // having passed or on how many rows fit.
    static std::vector<ObjID> Listed(const DebugListWindow& list) {
        std::vector<ObjID> ids;
        for (const auto* item : list.sheetDebug->GetAllItemDatas<DebugListWindow::ItemData>()) {
            ids.push_back(item->DebugID);
        }
        return ids;
    }
};
using IDs = std::vector<ObjID>;

// Each command sets the find option and filters the list at once. The option stays until another
// command replaces it, so the cases build on each other: the faulty "/findpos 104 x" still shows
// the result of the one before. Names are compared with their case, which is why "ann" finds
// nobody and "An" finds both.
TEST_F(DebugLists, FindObjectsByCommands) {
    auto& list = *Open<GUI_DebugFieldObjListPopup>();
    EXPECT_EQ(Listed(list), (IDs{kTheirs, kMine}));
    const struct {
        const char *command, *option;
        IDs found;
    } cases[] = {
        {"/finddatabaseid 7", "DatabaseID : 7", {kMine}},
        {"/findpos 104 98", "POS : (104, 98)", {kTheirs}},
        {"/findpos 104 x", "POS : (104, 98)", {kTheirs}},  // not a number: the old option stays
        {"/findname ann", "Name : ann", {}},
        {"/findname  Ann", "Name : ann", {}},  // one blank too many
        {"/findname An", "Name : An", {kTheirs, kMine}},
        {"/findcontentid 9 1", "ContentID : 9000000000000001", {}},
        {"/clearfindoption", "NONE", {kTheirs, kMine}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.command);
        list.inputCommand->value = c.command;
        list.btnCommand->click();
        EXPECT_EQ(list.lblFindOption->text, std::string("Find Option : ") + c.option);
        EXPECT_EQ(Listed(list), c.found);
    }
}

// The detail belongs to its tab. Changing to the second tab empties the text and the list, and
// coming back shows the detail again without another click on the row.
TEST_F(DebugLists, ShowTheDetailWhileItsTabIsShown) {
    auto& list = *Open<GUI_DebugWorldObjListPopup>();
    // A frame has to pass before the sheet has row blocks whose buttons can be clicked.
    step();
    EXPECT_EQ(Listed(list), (IDs{kTheirs, kMine}));
    list.sheetDebug->GetSheetBlockHandler<DebugListWindow::Block>(0)->btn02->click();
    EXPECT_EQ(list.labelDetail->text, kTheirs.ToString());
    list.tabs.Tab(1)->click();
    EXPECT_EQ(list.labelDetail->text, "");
    EXPECT_EQ(Listed(list), IDs());
    list.tabs.Tab(0)->click();
    EXPECT_EQ(list.labelDetail->text, kTheirs.ToString());
}

// The list stays open all the while and follows the task container by itself, both when a march is
// added and when the container is cleared.
TEST_F(DebugLists, FollowMarches) {
    auto& list = *Open<GUI_DebugFieldPopup>();
    EXPECT_EQ(Listed(list), IDs());
    March(kTheirs, 7, EnumFieldTaskState::GoToTarget);
    EXPECT_EQ(Listed(list).size(), 1u);
    Field::FieldTaskContainer().Clear();
    EXPECT_EQ(Listed(list), IDs());
}

// Kind 5 is stored before kind 2, but the list shows 2 first: it goes by the ID and not by the
// order of storing.
TEST_F(DebugLists, KnowTheSquadsSentLast) {
    SquadAutoRegist::Set(EnumCategory::Monster, 5, {3, 0});
    SquadAutoRegist::Set(EnumCategory::Monster, 2, {3, 0});
    auto& list = *Open<GUI_DebugFieldPopup>();
    list.tabs.Tab(GUI_DebugFieldPopup::SquadSave)->click();
    EXPECT_EQ(Listed(list), (IDs{ObjID(EnumCategory::Monster, 2), ObjID(EnumCategory::Monster, 5)}));
}

// The popup is filled by touches on map objects, so it is empty until the first one. While the
// command tab is shown, touching another object doesn't replace the one already chosen: the ID is
// still that of kTheirs after kMine was touched.
TEST_F(DebugLists, TellOfTheObjectThatWasTouched) {
    auto& popup = *Open<GUI_DebugFieldObjectPopup>();
    EXPECT_EQ(popup.labelDebug->text, "");
    WFieldObjContainer::FindFieldObject(kTheirs)->object().send("OnClick");
    EXPECT_NE(popup.labelID->text.find("DBID : 9"), std::string::npos);
    EXPECT_NE(popup.labelDebug->text.find("POS : (104.0, 98.0)"), std::string::npos);
    popup.tabs.Tab(GUI_DebugFieldObjectPopup::COMMAND)->click();
    WFieldObjContainer::FindFieldObject(kMine)->object().send("OnClick");
    EXPECT_NE(popup.labelID->text.find("DBID : 9"), std::string::npos);
}

}  // namespace
}  // namespace game
