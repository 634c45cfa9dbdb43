/*
 * Tests a sheet, a scrolling list that draws its items through blocks, first inside a popup and
 * then alone. In the popup, a click on a block or on one of its buttons becomes a sheet event,
 * which BindSheetEvent hands to a member function that notes the item's kind. The bare sheet holds
 * a thousand rows and must serve them with a handful of blocks. After new items or a new position,
 * a test steps a frame before it reads the blocks.
 */
#include "GuiFixture.h"
#include "engine/Named.h"
#include "ui/PopupDisplay.h"
#include "ui/UIBlockGridCenterOnChild.h"
#include "ui/UISheet.h"
#include "ui/UISheetScrollView.h"

namespace game {
namespace {

struct ItemData {
    int kind = 0;
    int count = 0;
};
struct TitleData {
    std::string title;
};
class Block final : public UISheetBlock<ItemData> {
public:
    Bound<Label> lbl_Count{"lbl_Count"};
    Bound<Button> btn_Use{"btn_Use"}, btn_Buy{"btn_Buy"};
    std::string hooks;

protected:
    void OnInitialized() override {
        NotifyOnClick(btn_Use);
        // The 5 travels with the click and reaches OnUseOrBuy as its param, which is how one
        // ItemNotify handler tells the two buttons apart.
        NotifyOnClick(btn_Buy, 5);
    }
    void OnUpdatedBlock(const ItemData& item) override {
        if (item.count < 0) throw std::runtime_error("no such item");
        lbl_Count->text = std::to_string(item.count);
        hooks += ChangedItem() ? "U" : "u";
    }
    void OnStateAppeared() override { hooks += "A"; }
    void OnStateSelected() override { hooks += ChangedItem() ? "S" : "s"; }
    void OnStateUnselected() override { hooks += ChangedItem() ? "N" : "n"; }
};
class TitleBlock final : public UISheetBlock<TitleData> {
public:
    Bound<Label> lbl_Title{"lbl_Title"};

protected:
    void OnUpdatedBlock(const TitleData& item) override { lbl_Title->text = item.title; }
};

class GUI_SheetPopup final : public PopupDisplay {
public:
    Bound<UISheet> sheetItem{"sheetItem"};
    std::vector<int> used, bought, clicked;

protected:
    void OnBuilt() override {
        using Me = GUI_SheetPopup;
        BindSheetEvent(sheetItem, eSheetEvent::ItemNotify, &Me::OnUseOrBuy);
        BindSheetEvent(sheetItem, eSheetEvent::ItemClicked, &Me::OnClick);
    }

private:
    // Replaces the sheet's rows in the midst of a notice about one of them. The item has to stay
    // readable after SetItems, so its kind is stored before and after: Buy in row 1 leaves bought
    // {1} and used {1}.
    void OnUseOrBuy(const ItemData& item, int param) {
        (param == 5 ? bought : used).push_back(item.kind);
        sheetItem->SetItems<Block>({{7, 70}});  // the row that was clicked is gone
        used.push_back(item.kind);
    }
    void OnClick(ItemData& item) { clicked.push_back(item.kind); }
};
const Named<GUI_SheetPopup> s_popup;

// The kind is the index and the count is 100 more, so a label tells its row: row 9 reads "109".
std::vector<ItemData> Rows(int count) {
    std::vector<ItemData> rows;
    for (int i = 0; i < count; ++i) rows.push_back({i, 100 + i});
    return rows;
}

struct Sheet : GuiFixture {
    UISheet& sheet = (new SceneObject("sheet"))->add<UISheet>();
    std::string events;

    Sheet() {
        sheet.onEvent.add([this](eSheetEvent event, const SheetNotice& notice) {
            const auto* item = notice.As<ItemData>();
            events += " " + std::to_string(static_cast<int>(event)) + ":" + (item ? std::to_string(item->kind) : "");
        });
    }
    // Empty for a row without a block and also for an inactive block, whose label may still hold
    // old text.
    std::string Text(int index) {
        const Block* block = sheet.GetSheetBlockHandler<Block>(index);
        return block && block->object().active() ? *&block->lbl_Count->text : "";
    }
    int BlocksMade() { return static_cast<int>(sheet.GetScrollView().object().getAll<Block>(true).size()); }
};

TEST_F(Sheet, RowsOfAWindowAreDrawnAndAnswered) {
    GUI_SheetPopup& popup = *Open<GUI_SheetPopup>(Param());
    popup.sheetItem->SetItems<Block>(Rows(3));
    step();
    Block& row = *popup.sheetItem->GetSheetBlockHandler<Block>(1);
    EXPECT_EQ(row.lbl_Count->text, "101");
    EXPECT_TRUE(tap(row));
    EXPECT_EQ(popup.clicked, std::vector{1});
    row.btn_Buy->click();
    EXPECT_EQ(popup.bought, std::vector{1});
    EXPECT_EQ(popup.used, std::vector{1});
    step();
    EXPECT_EQ(popup.sheetItem->GetSheetBlockHandler<Block>(0)->lbl_Count->text, "70");
    EXPECT_FALSE(popup.sheetItem->GetSheetBlockHandler<Block>(1));
}

TEST_F(Sheet, TenRowsAreInViewAndFewBlocksServeAll) {
    sheet.SetItems<Block>(Rows(1000));
    step();
    EXPECT_EQ(sheet.GetItemsInViewport().size(), 10u);
    EXPECT_EQ(Text(9), "109");
    EXPECT_EQ(Text(10), "");
    // Ten rows are in view at a time, so blocks made anew at these distant places would soon
    // number more than 12.
    for (const int index : {500, 999, 3, 700}) {
        sheet.SetViewPositionToItemAt(index);
        step();
        EXPECT_EQ(Text(index), std::to_string(100 + index));
    }
    EXPECT_LE(BlocksMade(), 12);
    // False both times: the view already stands at 700, and 1000 is one past the last index.
    EXPECT_FALSE(sheet.SetViewPositionToItemAt(700));
    EXPECT_FALSE(sheet.SetViewPositionToItemAt(1000));
}

}  // namespace
}  // namespace game
