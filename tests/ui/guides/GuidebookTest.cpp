/*
 * Checks how the guidebook sorts its guides and which one it shows on opening.
 */
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/guides/GUI_GuidebookWindow.h"

namespace game {
namespace {

using Guidebook = GuiFixture;

TEST_F(Guidebook, ListsItsHelpsInOrderAndShowsTheFirst) {
    LoadSample<CLIENT_HELP_POPUP_INFO>(R"(
        [TABLE]
        KIND  LV  Name
        3     1   Page1
        3     2   Page2
        [GUIDE]
        KIND  Order  LV
        7     2      1
        9     1      1
        3     1      1,2,3
        4     0      1
        [DEFAULT]
        KIND  Name
        3     Three
        7     Seven
        4     Four)");
    const auto& book = *Open<GUI_GuidebookWindow>();
    std::string titles;
    for (const auto* row : book.sheetGuideList->GetAllItemDatas<GUI_GuidebookWindow::ItemData>()) {
        titles += row->title + "|";
    }
    // KIND 4 has Order 0 and is left out. KINDs 3 and 9 share Order 1, and 3 comes first though
    // its row stands later.
    EXPECT_EQ(titles, "Three||Seven|") << "one has no name";
    EXPECT_EQ(book.lbl_DetailTitle->text, "Three");
    // The guide names levels 1, 2 and 3, but just 1 and 2 have pages.
    EXPECT_EQ(book.sheetGuideDetail->ItemCount(), 2);
}

}  // namespace
}  // namespace game
