/*
 * Checks the sheet, a scrolling list that shows many rows of data through few block objects. Rows
 * go in through SetItems, ShowItems or AddItem, blocks are laid out when the game steps, and the
 * sheet tells listeners of clicks, selection and focus. The blocks defined here record which of
 * their hooks ran, and the fixture writes the sheet's events into a string, so tests can compare
 * whole sequences. Most state checks therefore follow a step, while events can be read at once.
 */
#include <filesystem>
#include <fstream>

#include "engine/Assets.h"
#include "engine/Named.h"
#include "ui/GuiFixture.h"
#include "ui/sheets/UISheet.h"
#include "ui/sheets/UISheetScrollView.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace {

// The tests use kind as the key by which a row is recognised, and count as the content that may
// change under it.
struct ItemData {
    int kind = 0;
    int count = 0;
    bool operator==(const ItemData&) const = default;
};
struct TitleData {
    std::string title;
};
class Block final : public UISheetBlock<ItemData> {
public:
    Bound<Label> lbl_Count{"lbl_Count"};
    Bound<Button> btn_Use{"btn_Use"}, btn_Buy{"btn_Buy"};
    Bound<SceneObject> go_Selected{"go_Selected"};
    // One letter for each hook that ran, in order. A capital means that ChangedItem() was true,
    // which is so when the block begins to show another row; a new count under the same key still
    // gives a small letter.
    std::string hooks;

protected:
    void OnInitialized() override {
        NotifyOnClick(btn_Use);
        // The number goes to the listener with the notice, which is how OnUseOrBuy tells the two
        // buttons apart.
        NotifyOnClick(btn_Buy, 5);
        m_onSelectObjects = {go_Selected};
    }
    void OnUpdatedBlock(const ItemData& item) override {
        // Lets a test make the drawing of one row fail.
        if (item.count < 0) throw std::runtime_error("no such item");
        lbl_Count->text = std::to_string(item.count);
        hooks += ChangedItem() ? "U" : "u";
    }
    void OnStateAppeared() override { hooks += "A"; }
    void OnStateSelected() override { hooks += ChangedItem() ? "S" : "s"; }
    void OnStateUnselected() override { hooks += ChangedItem() ? "N" : "n"; }
};
class LaidOutBlock final : public UISheetBlock<ItemData> {  // a block that the sheet's layout contains
public:
    Bound<Label> lbl_Count{"lbl_Count"};

protected:
    void OnUpdatedBlock(const ItemData& item) override { lbl_Count->text = std::to_string(item.count); }
};
// The layout test names LaidOutBlock as a component in its JSON, so the class has to be known by
// that name.
const Named<LaidOutBlock> s_laidOut;
class TitleBlock final : public UISheetBlock<TitleData> {
public:
    Bound<Label> lbl_Title{"lbl_Title"};

protected:
    void OnUpdatedBlock(const TitleData& item) override { lbl_Title->text = item.title; }
};

// The number sits behind a shared pointer, so it can change while the row still holds the same
// pointer.
struct HeldData {
    int kind = 0;
    std::shared_ptr<int> level;
};
class HeldBlock final : public UISheetBlock<HeldData> {
public:
    Bound<Label> lbl_Level{"lbl_Level"};
    bool hasPlayed = false;
    Routine Play() {
        co_await seconds(0.5);
        hasPlayed = true;
    }

protected:
    void OnUpdatedBlock(const HeldData& row) override { lbl_Level->text = std::to_string(*row.level); }
};

struct LongData {
    int lines = 0;
    bool operator==(const LongData&) const = default;
};
class LongBlock final : public UISheetBlock<LongData> {
public:
    // Gives a row its own length along the list, so 5 lines make 250.
    static int LengthOf(const LongData& row) { return row.lines * 50; }

protected:
    void OnUpdatedBlock(const LongData&) override {}
};

class GUI_SheetPopup final : public PopupDisplay {
public:
    Bound<UISheet> sheetItem{"sheetItem"};
    Bound<Button> btn_Ok{"btn_Ok"};
    std::vector<int> used, bought, clicked;

protected:
    void OnBuilt() override {
        using Me = GUI_SheetPopup;
        BindSheetEvent(sheetItem, eSheetEvent::ItemNotify, &Me::OnUseOrBuy);
        BindSheetEvent(sheetItem, eSheetEvent::ItemClicked, &Me::OnClick);
    }

private:
    // The item is read again after SetItems has replaced the row it came from. The sheet has to
    // keep it alive until the listener returns.
    void OnUseOrBuy(const ItemData& item, int param) {
        (param == 5 ? bought : used).push_back(item.kind);
        sheetItem->SetItems<Block>({{7, 70}});  // the row that was clicked is gone
        used.push_back(item.kind);
    }
    void OnClick(ItemData& item) { clicked.push_back(item.kind); }
};
const Named<GUI_SheetPopup> s_popup;

// Row i has kind i and count 100 + i, so the text of a block tells which row it shows.
std::vector<ItemData> Rows(int count) {
    std::vector<ItemData> rows;
    for (int i = 0; i < count; ++i) rows.push_back({i, 100 + i});
    return rows;
}

struct Sheet : GuiFixture {
    UISheet& sheet = (new SceneObject("sheet"))->add<UISheet>();
    std::string events;

    Sheet() {
        // Listens to the events numbered from 1 up to StopViewMoving and notes each as "
        // event:kind". The tests read 1 as clicked, 2 as selected, 3 as unselected and 4 as
        // focused. The kind stays empty when the notice carries no ItemData.
        for (int event = 1; event <= static_cast<int>(eSheetEvent::StopViewMoving); ++event) {
            sheet.onEvent[static_cast<eSheetEvent>(event)].add([this, event](const SheetNotice& notice) {
                const auto* item = notice.As<ItemData>();
                events += " " + std::to_string(event) + ":" + (item ? std::to_string(item->kind) : "");
            });
        }
    }
    std::string Text(int index) {
        const Block* block = sheet.GetSheetBlockHandler<Block>(index);
        // A block that exists but is hidden counts as showing nothing.
        return block && block->object().active() ? *&block->lbl_Count->text : "";
    }
    // Counts block objects, not rows, to show that a long list reuses them.
    int BlocksMade() { return static_cast<int>(sheet.GetScrollView().object().getAll<Block>(true).size()); }
};

TEST_F(Sheet, RowsOfAWindowAreDrawnAndAnswered) {
    GUI_SheetPopup& popup = *Open<GUI_SheetPopup>(Param());
    popup.sheetItem->m_itemColumnCount = 14;
    popup.sheetItem->SetItems<Block>(Rows(3));
    step();
    EXPECT_TRUE(tap(*popup.btn_Ok));  // the list doesn't cover the button, however wide it is
    Block& row = *popup.sheetItem->GetSheetBlockHandler<Block>(1);
    EXPECT_EQ(row.lbl_Count->text, "101");
    EXPECT_TRUE(tap(row));
    EXPECT_EQ(popup.clicked, std::vector{1});
    // The listener replaces the rows during this click, so row isn't used after it.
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
    // Far jumps in both directions, so that blocks must be taken from rows that have left the
    // view.
    for (const int index : {500, 999, 3, 700}) {
        sheet.SetViewPositionToItemAt(index);
        step();
        EXPECT_EQ(Text(index), std::to_string(100 + index));
    }
    EXPECT_LE(BlocksMade(), 12);
    // False because the loop has ended at 700 and there is nowhere to move; 1000 is past the last
    // row.
    EXPECT_FALSE(sheet.SetViewPositionToItemAt(700));
    EXPECT_FALSE(sheet.SetViewPositionToItemAt(1000));
}

TEST_F(Sheet, KeepsItsPlaceWhileRowsAreReplaced) {
    sheet.SetItems<Block>(Rows(100));
    step();
    // The rows are 10000 long in a view of 1000, which leaves 9000 to scroll, so 3000 is about a
    // third of the way.
    drag(sheet.GetSheetBlockHandler<Block>(4)->btn_Use->object(), {0, 3000});
    pass(3);
    const float place = sheet.GetViewPositionVertical();
    EXPECT_GT(place, 0.3f);
    const int first = sheet.GetItemsInViewport().front();
    sheet.SetItems<Block>(Rows(100));
    step();
    EXPECT_NEAR(sheet.GetViewPositionVertical(), place, 0.001);
    EXPECT_EQ(Text(first + 1), std::to_string(101 + first));
    // An emptied sheet forgets its place once it has stepped, so the same rows then start at the
    // top.
    sheet.ClearAllItems();
    step();
    sheet.SetItems<Block>(Rows(100));
    step();
    EXPECT_EQ(Text(0), "100");
}

TEST_F(Sheet, RowsThatStayKeepTheirBlocks) {
    struct Case {
        const char* name;
        std::vector<ItemData> rows;
        int appeared;  // rows whose block begins to show them
    };
    // The cases run on one sheet, and each starts from the rows of the case before it. In the one
    // with the same key twice, the first 3 keeps its block and the second needs another, so one
    // appears.
    const Case cases[] = {
        {"first", {{1, 10}, {2, 20}, {3, 30}}, 3},
        {"nothing new", {{1, 10}, {2, 20}, {3, 30}}, 0},
        {"one in front, one changed", {{4, 40}, {1, 10}, {2, 21}, {3, 30}}, 1},
        {"one gone, others in another order", {{3, 30}, {1, 10}, {4, 40}}, 0},
        {"the same key twice", {{3, 30}, {3, 30}, {1, 10}}, 1},
        {"none", {}, 0},
    };
    std::map<int, const Block*> blocks;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Cleared before the rows are shown, so the letters found later belong to this case only.
        for (Block* block : sheet.object().getAll<Block>(true)) block->hooks.clear();
        sheet.ShowItems<Block>(c.rows, &ItemData::kind);
        step();
        int appeared = 0;
        for (int i = 0; i < static_cast<int>(c.rows.size()); ++i) {
            const ItemData& row = c.rows[static_cast<std::size_t>(i)];
            const Block* block = sheet.GetSheetBlockHandler<Block>(i);
            EXPECT_EQ(block->lbl_Count->text, std::to_string(row.count));
            // A block that goes on showing its row is only drawn again. One that begins to show a
            // row also runs its other hooks, and its letters are capitals.
            const bool isKept = block->hooks == "u";
            appeared += !isKept;
            const auto before = blocks.find(row.kind);
            if (before != blocks.end() && isKept) EXPECT_EQ(block, before->second);
            blocks[row.kind] = block;
        }
        EXPECT_EQ(appeared, c.appeared);
        EXPECT_EQ(sheet.ItemCount(), static_cast<int>(c.rows.size()));
    }
}

TEST_F(Sheet, RowsAreDrawnAnewWhoseObjectHasChangedInItsPlace) {
    const auto hero = std::make_shared<int>(5);
    const auto show = [&] {
        sheet.ShowItems<HeldBlock>({{1, hero}}, &HeldData::kind);
        step();
        return sheet.GetSheetBlockHandler<HeldBlock>(0);
    };
    HeldBlock* const block = show();
    // The routine needs half a second. It only finishes if the block is neither replaced nor
    // started anew when the row is shown again.
    block->run(block->Play());
    *hero = 6;
    EXPECT_EQ(show(), block);
    EXPECT_EQ(block->lbl_Level->text, "6");
    pass(1);
    EXPECT_TRUE(block->hasPlayed);
}

TEST_F(Sheet, TitlesStandBetweenRowsThatStay) {
    using Row = std::variant<TitleData, ItemData>;
    // Titles are recognised by their text and items by their number, so the keys of the two kinds
    // differ even in type.
    const Overloaded key{[](const TitleData& title) { return title.title; },
                         [](const ItemData& item) { return item.kind; }};
    const auto show = [&](std::vector<Row> rows) {
        sheet.ShowItems<TitleBlock, Block>(std::move(rows), key);
        step();
    };
    show({TitleData{"near"}, ItemData{1, 10}, TitleData{"far"}, ItemData{2, 20}});
    const TitleBlock* const far = sheet.GetSheetBlockHandler<TitleBlock>(2);
    const Block* const second = sheet.GetSheetBlockHandler<Block>(3);
    ASSERT_TRUE(far && second);
    EXPECT_EQ(far->lbl_Title->text, "far");
    // "near" is gone, and the two rows behind it move from 2 and 3 to 0 and 1 together with their
    // blocks.
    show({TitleData{"far"}, ItemData{2, 21}, ItemData{1, 10}});
    EXPECT_EQ(sheet.GetSheetBlockHandler<TitleBlock>(0), far);
    EXPECT_EQ(sheet.GetSheetBlockHandler<Block>(1), second);
    EXPECT_EQ(Text(1), "21");
    EXPECT_EQ(Text(2), "10");
    EXPECT_EQ(sheet.ItemCount(), 3);
}

TEST_F(Sheet, RowsOfSeveralKindsHaveTheirOwnBlocksAndLengths) {
    sheet.m_itemBlockSize = {100, 40};
    // Title i lands at index 2i and its item at 2i + 1, so index 2 is "group 1" and index 79 is
    // item 39.
    for (int i = 0; i < 40; ++i) {
        sheet.AddItem<TitleBlock>({.title = "group " + std::to_string(i)});
        sheet.AddItem<Block>({i, i});
    }
    step();
    EXPECT_EQ(sheet.GetSheetBlockHandler<TitleBlock>(2)->lbl_Title->text, "group 1");
    // Asking for the wrong type gives null instead of a block or row of another kind.
    EXPECT_FALSE(sheet.GetSheetBlockHandler<Block>(2));
    EXPECT_FALSE(sheet.GetItemData<ItemData>(2));
    sheet.SetViewPositionToItemAt(79);
    step();
    EXPECT_EQ(Text(79), "39");

    // Sorting leaves the titles where they are.
    sheet.SortItemsByData<ItemData>([](const ItemData& a, const ItemData& b) { return a.count > b.count; });
    EXPECT_EQ(sheet.GetItemData<ItemData>(1)->count, 39);
    EXPECT_EQ(sheet.GetItemData<TitleData>(0)->title, "group 0");
    EXPECT_EQ(sheet.GetIndexOf(*sheet.GetItemData<ItemData>(5)), 5);
    step();
    EXPECT_EQ(Text(79), "0");
}

TEST_F(Sheet, RowsMayBeLongerThanOthers) {
    sheet.SetItems<LongBlock>({{1}, {5}, {2}});
    EXPECT_EQ(sheet.GetBlockExtentsAt(1), (BlockSize{100, 250}));
    // Half of 100, then 250, then half of 100. Row 0 asks for only 50 and still takes up the
    // standard 100.
    EXPECT_EQ(sheet.GetBlockPositionAt(0).y - sheet.GetBlockPositionAt(2).y, 350);
    // The key is the same for the three rows, and the changed length must be taken over even so.
    sheet.ShowItems<LongBlock>({{1}, {6}, {2}}, [](const LongData&) { return 0; });
    EXPECT_EQ(sheet.GetBlockExtentsAt(1), (BlockSize{100, 300}));
    // A length of 0 puts the row back to the standard size.
    sheet.SetItemFlexableLengthAt(1, 0);
    EXPECT_EQ(sheet.GetBlockExtentsAt(1), (BlockSize{100, 100}));
}

TEST_F(Sheet, KeepsTheRowsThatThePlayerLooksAt) {
    const auto rows = [](int from, int to) {
        std::vector<ItemData> made;
        for (int kind = from; kind < to; ++kind) made.push_back({kind, kind});
        return made;
    };
    struct Case {
        const char* name;
        int lookedAt;  // the row in the middle of the view
        std::vector<ItemData> rows;
        int seen;
    };
    // Kind 50 moves from index 50 to 80 when 30 rows come in front, and to 5 when 45 are gone, yet
    // it must stay where it was on the screen. At the very start the view stays at the start and
    // shows the new rows. When no row is left that was there before, the new list is shown from
    // its first.
    const Case cases[] = {
        {"new ones come before the first", 0, rows(-5, 100), -5},
        {"more in front", 50, rows(-30, 100), 50},
        {"a page behind the last", 99, rows(0, 200), 99},
        {"those in front are gone", 50, rows(45, 100), 50},
        {"another list", 50, rows(200, 300), 200},
    };
    for (const eDirection direction : {eDirection::TopToBottom, eDirection::BottomToTop, eDirection::LeftToRight}) {
        sheet.m_itemAccumDirection = direction;
        for (const Case& c : cases) {
            SCOPED_TRACE(c.name);
            // Emptying the sheet and stepping makes it forget its place, so no case depends on the
            // one before.
            sheet.ClearAllItems();
            step();
            sheet.SetItems<Block>(rows(0, 100));
            sheet.SetViewPositionToItemAt(c.lookedAt);
            step();
            const auto find = [&](int kind) {  // null when it isn't in view
                return sheet.GetSheetBlockHandler<Block>(
                    sheet.FindItemIndexByData<ItemData>([&](const auto& row) { return row.kind == kind; }));
            };
            const Vec3 before = find(c.lookedAt)->object().position();
            sheet.ShowItems<Block>(c.rows, &ItemData::kind);
            step();
            ASSERT_TRUE(find(c.seen));
            // The position can only be compared when the same row is looked at before and after.
            if (c.seen == c.lookedAt) EXPECT_LT(length(find(c.seen)->object().position() - before), 1);
        }
    }
}

TEST_F(Sheet, ARowIsDrawnWhenItAppearsAndWhenAsked) {
    sheet.m_selectStyle = UISheet::eStyle::SingleSelect;
    sheet.SetItems<Block>(Rows(3));
    step();
    Block& row = *sheet.GetSheetBlockHandler<Block>(1);
    step();
    EXPECT_EQ(row.hooks, "ANU");
    // Changing the data draws nothing by itself; UpdateItemAt does it at once, without a step.
    sheet.GetItemData<ItemData>(1)->count = 7;
    sheet.UpdateItemAt(1);
    EXPECT_EQ(row.lbl_Count->text, "7");
    EXPECT_FALSE(row.go_Selected->active());
    sheet.SelectItem(*sheet.GetItemData<ItemData>(1));
    EXPECT_TRUE(row.go_Selected->active());
    sheet.SelectItemAt(2);
    sheet.UpdateItemsInViewport();
    // After the first ANU come u for UpdateItemAt, s for the selection, n when row 2 takes it
    // over, and u for the last update.
    EXPECT_EQ(row.hooks, "ANUusnu");

    // Empties the log, so the single entry counted below is that of the failing row. The rows
    // after it must still be drawn.
    takeLog();
    sheet.GetItemData<ItemData>(0)->count = -1;  // drawing this row fails
    sheet.GetItemData<ItemData>(1)->count = 8;
    sheet.UpdateItemsInViewport();
    EXPECT_EQ(takeLog().size(), 1u);
    EXPECT_EQ(row.lbl_Count->text, "8");
}

TEST_F(Sheet, SelectsAsItsStyleSays) {
    using enum UISheet::eStyle;
    struct Case {
        const char* name;
        UISheet::eStyle style;
        bool toggle;
        int most;
        std::vector<int> selects;
        const char* events;
        int last;
    };
    // With a single choice, the old row is unselected before the new one is selected, and choosing
    // the same row again tells nothing unless toggling is on. Index -1 unselects the rows in the
    // order they were selected. At most two means that the third is refused with event 7, and gets
    // in after row 0 has been toggled off.
    const Case cases[] = {
        {"none", NonSelect, false, 0, {0, 1}, "", -1},
        {"one", SingleSelect, false, 0, {0, 0, 1}, " 2:0 3:0 2:1", 1},
        {"one, or none", SingleSelect, true, 0, {0, 0}, " 2:0 3:0", -1},
        {"several", MultiSelect, false, 0, {0, 2, 1, -1}, " 2:0 2:2 2:1 3:0 3:2 3:1", -1},
        {"two at most", MultiSelect, true, 2, {0, 1, 2, 0, 2}, " 2:0 2:1 7:2 3:0 2:2", 2},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        sheet.m_selectStyle = c.style;
        sheet.m_toggleSelection = c.toggle;
        sheet.SetMaxMultiSelCount(c.most);
        sheet.SetItems<Block>(Rows(3));
        // Cleared after SetItems, so nothing told while the rows were replaced gets into the
        // comparison.
        events.clear();
        for (const int index : c.selects) EXPECT_TRUE(sheet.SelectItemAt(index));
        EXPECT_FALSE(sheet.SelectItemAt(3));
        EXPECT_EQ(events, c.events);
        EXPECT_EQ(sheet.GetSelectedItemIndex(), c.last);
    }
    events.clear();
    // The last case left rows 1 and 2 selected, in that order. A limit of 1 drops the later one,
    // row 2, and keeps row 1.
    sheet.SetMaxMultiSelCount(1);
    sheet.RemoveItemAt(1);  // removes the selected row
    EXPECT_EQ(events, " 3:2 3:1");
    sheet.SelectItemAt(0);
    // Setting the limit to 0 unselects what is selected, but it doesn't forbid selecting: the case
    // "several" runs with 0 and selects three rows.
    sheet.SetMaxMultiSelCount(0);
    EXPECT_EQ(sheet.SelectedCount(), 0);
}

TEST_F(Sheet, MayBeFilledAnewByWhoHearsOfIt) {
    sheet.m_selectStyle = UISheet::eStyle::MultiSelect;
    sheet.SetItems<Block>(Rows(20));
    step();
    for (const int index : {3, 5, 7}) sheet.SelectItemAt(index);
    sheet.onEvent[eSheetEvent::ItemUnselected].add([this](const SheetNotice&) { sheet.SetItems<Block>(Rows(2)); });
    // Two of the three selected rows have to go, but the listener replaces the whole list at the
    // first of them. The sheet must not go on with indices such as 5 or 7, since only two rows are
    // left.
    sheet.SetMaxMultiSelCount(1);
    EXPECT_EQ(sheet.SelectedCount(), 0);
    step();
    tap(*sheet.GetSheetBlockHandler<Block>(1));
    step();
    EXPECT_EQ(Text(1), "101");
    EXPECT_EQ(sheet.ItemCount(), 2);
}

TEST_F(Sheet, AClickMovesSelectsAndIsTold) {
    sheet.m_selectStyle = UISheet::eStyle::SingleSelect;
    sheet.m_itemClickAction = UISheet::eItemClickAction::MoveToCenter;
    sheet.SetItems<Block>(Rows(100));
    step();
    EXPECT_TRUE(tap(*sheet.GetSheetBlockHandler<Block>(9)));
    // The selection is told before the click.
    EXPECT_EQ(events, " 2:9 1:9");
    step();
    // With row 9 in the middle, ten rows reach from the middle of row 4 to the middle of row 14.
    EXPECT_TRUE(sheet.IsItemIndexInViewport(13));
    EXPECT_FALSE(sheet.IsItemIndexInViewport(3));
}

TEST_F(Sheet, KeepsTheFocusedRowInTheMiddle) {
    sheet.m_itemCenterFocused = true;
    sheet.m_itemAccumDirection = eDirection::LeftToRight;
    sheet.SetItems<Block>(Rows(30));
    sheet.FocusItemAt(20);
    step();
    EXPECT_TRUE(events.starts_with(" 4:20"));
    EXPECT_EQ(sheet.FocusedItemIndex(), 20);
    drag(sheet.GetSheetBlockHandler<Block>(20)->object(), {130, 0});
    // Gives the list time to come to rest, because it goes on moving after the drag until a row is
    // in the middle.
    pass(3);
    const int focused = sheet.FocusedItemIndex();
    EXPECT_LT(focused, 20);
    const Rect view = sheet.GetScrollView().panel().localRect();
    EXPECT_NEAR(sheet.GetBlockPositionAt(focused).x, view.center().x, 1);
    sheet.RemoveItemAt(focused);
    // The focus doesn't pass to a neighbour when its row is removed.
    EXPECT_EQ(sheet.FocusedItemIndex(), -1);
}

TEST_F(Sheet, AShortFlickTurnsThePage) {
    sheet.m_itemCenterFocused = true;
    sheet.m_centerOnChildThreshhold = 20;
    sheet.SetItems<Block>(Rows(5));
    sheet.FocusItemAt(3);
    step();
    for (const int next : {4, 4}) {  // nothing follows the last row
        // A drag of 25 is past the threshold of 20 but less than half a row, so row 3 would still
        // be nearest to the middle. It is the flick that turns to the next row.
        drag(sheet.GetSheetBlockHandler<Block>(sheet.FocusedItemIndex())->object(), {0, 25});
        pass(3);
        EXPECT_EQ(sheet.FocusedItemIndex(), next);
    }
    drag(sheet.GetSheetBlockHandler<Block>(4)->object(), {0, -25});
    pass(3);
    EXPECT_EQ(sheet.FocusedItemIndex(), 3);
}

TEST_F(Sheet, FitsItsColumnsToTheViewOfALayout) {
    // The widget gives the sheet a region of its own, and the view follows its size.
    auto& region = sheet.object().add<Widget>();
    region.width = 730;
    region.height = 400;
    sheet.m_itemColumnCount = 0;
    sheet.m_suitableColumnLength = true;
    sheet.SetItems<Block>(Rows(30));
    step();
    // With a column count of 0 the sheet takes as many columns of 100 as fit: 7 in 730. The 30
    // rows then need 5 lines, and 730 / 7 stretches a block to 104. GetItemRowCount gives the
    // cells in one line.
    EXPECT_EQ(sheet.GetItemRowCount(), 7);
    EXPECT_EQ(sheet.GetItemLineCount(), 5);
    EXPECT_EQ(sheet.GetBlockExtentsAt(8), (BlockSize{104, 100}));
    EXPECT_EQ(sheet.GetSheetBlockHandler<Block>(8)->object().get<Widget>()->width, 104);
    region.width = 250;
    pass(0.1);
    EXPECT_EQ(sheet.GetItemRowCount(), 2);
}

TEST_F(Sheet, TakesSizesAndRowsFromALayout) {
    const std::string file = std::filesystem::temp_directory_path() / "sheet_test_layout";
    // The stream is a temporary, so the file is written and closed by the end of this statement,
    // before the bundle is opened. The sheet and its block state different heights, 125 and 150,
    // and that of the block wins.
    std::ofstream(file) << R"({"assets": {"list": {
        "components": ["Widget", "UISheet"],
        "settings": {"width": 300, "height": 500, "m_itemBlockSize": [300, 125]},
        "children": {"sheetblock": {"components": ["LaidOutBlock"], "settings": {"m_fixedBlockSize": [300, 150]},
            "children": {"lbl_Count": {"components": ["Label"], "settings": {"fontSize": 30}}}}}}}})";
    AssetBundle* bundle = AssetBundle::open(file);
    // Removed before anything is loaded, so the bundle has to manage without the path from here
    // on.
    std::filesystem::remove(file);
    SceneObject& list = dynamic_cast<SceneObject&>(*bundle->load("list")).clone();
    auto& laidOut = *list.get<UISheet>();
    laidOut.SetItems<LaidOutBlock>(Rows(20));
    step();
    EXPECT_EQ(laidOut.GetViewportExtents(), (BlockSize{300, 500}));
    EXPECT_EQ(laidOut.GetBlockExtentsAt(0), (BlockSize{300, 150}));
    EXPECT_EQ(laidOut.GetSheetBlockHandler<LaidOutBlock>(0)->lbl_Count->fontSize, 30);
    // The block in the layout serves as a pattern for the rows and isn't shown itself.
    EXPECT_FALSE(list.child("sheetblock")->active());
    bundle->close(true);
}

TEST_F(Sheet, MayLeaveDragsToTheViewAroundIt) {
    auto& outer = (new SceneObject("outer"))->add<ScrollView>();
    sheet.object().setParent(&outer.object());
    sheet.SetItems<Block>(Rows(50));
    // With both flags set, a drag that starts on a row moves the outer view while the sheet stays
    // at its start.
    sheet.GetScrollView().shareDragEventsWithParent = true;
    sheet.GetScrollView().passThroughDragEvents = true;
    step();
    drag(sheet.GetSheetBlockHandler<Block>(3)->object(), {0, 100});
    EXPECT_GT(outer.object().localPosition.y, 50);
    EXPECT_EQ(sheet.GetViewPositionVertical(), 0);
}

TEST_F(Sheet, ShowsWhatSaysThatItIsEmpty) {
    auto& empty = *new SceneObject("go_Empty");
    sheet.m_emptyObjectToShow = Ref<SceneObject>(empty);
    // Adds a row with default data, which is enough to hide the object that stands for an empty
    // sheet.
    sheet.AddItem<Block>();
    EXPECT_FALSE(empty.active());
    sheet.ClearAllItems();
    EXPECT_TRUE(empty.active());
    // The sheet is still empty here, so the flag overrides what ClearAllItems has just shown.
    sheet.SetHideEmptyTag(true);
    EXPECT_FALSE(empty.active());
}

}  // namespace
}  // namespace game
