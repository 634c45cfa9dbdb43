// A scrolling list or grid of any length. A window passes its rows as plain values; blocks draw the few rows in view,
// with one class for each kind of row (UISheetBlock.h):
//     Bound<UISheet> sheetItem{"sheetItem"};
//     BindSheetEvent(sheetItem, eSheetEvent::ItemClicked, &GUI_X::OnClickItem);  // void OnClickItem(ItemData& item)
//     sheetItem->SetItems<Block>(std::move(rows));
//     sheetItem->ShowItems<Block>(std::move(rows), &ItemData::id);               // to update them as the game goes on
//     if (Block* block = sheetItem->GetSheetBlockHandler<Block>(3)) …            // null when that row isn't in view
// Calls name a row by its index or by a reference to its data, and do nothing when the row isn't there. Changes show at
// the end of the frame, or at once with UpdateAllItems. Without a layout ten lines are in view.
#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <optional>
#include <span>
#include <variant>

#include "core/Overloaded.h"
#include "ui/sheets/UISheetBlock.h"

namespace game {

class UIBlockGridCenterOnChild;
class UISheetScrollView;

enum class eSheetEvent {
    ItemClicked = 1,
    ItemSelected,
    ItemUnselected,
    ItemFocused,
    ItemUnfocused,
    ItemNotify,
    ItemCannotSelectAnymore,  // the maximum number of rows is selected already
    DragStart,                // this and the following events are about the view, not a row
    DragFinish,
    MomentumMoving,
    StopViewMoving
};

// Tells which row an event is about. It keeps the row alive, so that a window may refill the sheet while it handles it.
struct SheetNotice {
    std::shared_ptr<SheetItem> item = {};
    Ref<UISheetBlockBase> block = {};
    Ref<SceneObject> child = {};  // the clicked button, or what the block passed to SendEventToSheet
    int param = 0;
    template <class Data>
    Data* As() const {
        return item ? item->As<Data>() : nullptr;
    }
};

enum class EnumScrollMode { Instant, Animated };
enum class EnumScrollPlace { Center, Inside };  // to the middle of the view, or just far enough to be visible

class UISheet : public Component {
public:
    enum class eStyle { NonSelect, SingleSelect, MultiSelect };
    enum class eItemClickAction { None, MoveToInside, MoveToCenter };
    static void describe(Class<UISheet>& c) { c.order(1); }  // updates after the scroll view has moved

    Setting<BlockSize> m_itemBlockSize{"m_itemBlockSize", {100, 100}};
    Setting<int> m_itemColumnCount{"m_itemColumnCount", 1};                 // 0: as many as the view has room for
    Setting<bool> m_suitableColumnLength{"m_suitableColumnLength", false};  // columns fill the view's width
    Setting<eDirection> m_itemAccumDirection{"m_itemAccumDirection", eDirection::TopToBottom};
    Setting<bool> m_itemInverseColumn{"m_itemInverseColumn", false};
    Setting<BlockSize> m_addtiveRateForViewport{"m_addtiveRateForViewport"};  // extra area drawn, relative to the view
    Setting<eStyle> m_selectStyle{"m_selectStyle", eStyle::NonSelect};
    Setting<bool> m_toggleSelection{"m_toggleSelection", false};  // selecting a selected row unselects it
    Setting<int> m_maxMultiSelCount{"m_maxMultiSelCount", 0};     // 0: any number
    Setting<eItemClickAction> m_itemClickAction{"m_itemClickAction", eItemClickAction::None};
    Setting<bool> m_springWhenClickedItemMove{"m_springWhenClickedItemMove", false};
    Setting<bool> m_itemCenterFocused{"m_itemCenterFocused", false};  // the row in the middle has the focus
    Setting<float> m_centerOnChildSpringStrength{"m_centerOnChildSpringStrength", 8};
    Setting<float> m_centerOnChildThreshhold{"m_centerOnChildThreshhold", 0};
    Setting<bool> m_useBackPlateDragScrollView{"m_useBackPlateDragScrollView", true};  // a drag beside the rows scrolls
    Setting<bool> m_useScrollViewContentPivot{"m_useScrollViewContentPivot", false};
    Link<SceneObject> m_emptyObjectToShow{"m_emptyObjectToShow"};  // shown while there are no rows

    std::map<eSheetEvent, Event<void(const SheetNotice&)>> onEvent;  // by kind, to tell which events have listeners
    bool m_useStaticControlCallback = true;                          // off: a click on a row makes no sound

    // Rows
    template <class Block>
    void SetItems(std::vector<typename Block::Data> rows) {  // replaces all rows; the view stays where it is
        ClearAllItems();
        AddItems<Block>(std::move(rows));
    }
    // The same for a list that follows the game's state: a row that is still there keeps its block and the effects that
    // play there, while all rows in view are redrawn. `key` tells rows apart:
    //     sheet->ShowItems<Block>(std::move(rows), &ItemData::id);
    // A row that compares equal keeps its old data, with what operator== leaves out, such as a choice of the player.
    // At the start of the list new rows appear before the others; further down the rows in view stay in view. If none
    // of the old rows is left, the view starts at the first row.
    template <class Block, class Key>
    void ShowItems(std::vector<typename Block::Data> rows, Key key) {
        std::vector<std::variant<typename Block::Data>> wrapped;
        wrapped.reserve(rows.size());
        for (auto& row : rows) wrapped.emplace_back(std::in_place_index<0>, std::move(row));
        ShowRows<Block>(std::move(wrapped), key);
    }
    // For lists with titles between the rows, or with rows of several kinds. `key` takes each kind:
    //     std::vector<std::variant<Title, ItemData>> rows;
    //     const Overloaded key{[](const Title& title) { return title.text; },
    //                          [](const ItemData& row) { return row.id; }};
    //     sheet->ShowItems<TitleBlock, Block>(std::move(rows), key);
    template <class First, class Second, class... More, class Key>
    void ShowItems(std::vector<std::variant<typename First::Data, typename Second::Data, typename More::Data...>> rows,
                   Key key) {
        ShowRows<First, Second, More...>(std::move(rows), key);
    }
    template <class Block>
    void AddItems(std::vector<typename Block::Data> rows) {
        InsertItems<Block>(ItemCount(), std::move(rows));
    }
    template <class Block>
    bool InsertItems(int index, std::vector<typename Block::Data> rows) {
        std::vector<std::shared_ptr<SheetItem>> items;
        items.reserve(rows.size());
        for (auto& row : rows) items.push_back(MakeItem<Block>(std::move(row)));
        return Insert(index, items);
    }
    template <class Block>
    typename Block::Data& AddItem(typename Block::Data row = {}) {
        return *InsertItem<Block>(ItemCount(), std::move(row));
    }
    template <class Block>
    typename Block::Data& AddItemFront(typename Block::Data row = {}) {
        return *InsertItem<Block>(0, std::move(row));
    }
    template <class Block>
    typename Block::Data* InsertItem(int index, typename Block::Data row = {}) {
        auto item = MakeItem<Block>(std::move(row));
        return Insert(index, {&item, 1}) ? item->template As<typename Block::Data>() : nullptr;
    }
    int RemoveItemsAt(int index, int count);  // returns how many were removed
    bool RemoveItemAt(int index) { return RemoveItemsAt(index, 1) == 1; }
    bool RemoveItem(const auto& row) { return RemoveItemAt(GetIndexOf(row)); }
    void ClearAllItems();

    int ItemCount() const { return static_cast<int>(m_activeItems.size()); }
    bool Empty() const { return m_activeItems.empty(); }
    int GetIndexOf(const auto& row) const {  // -1 for a copy of a row, or once the row is removed
        return FindItemIndexByData<std::remove_cvref_t<decltype(row)>>([&](const auto& each) { return &each == &row; });
    }
    template <class Data>
    Data* GetItemData(int index) const {  // null for a row of another kind
        return Contains(index) ? m_activeItems[static_cast<std::size_t>(index)]->template As<Data>() : nullptr;
    }
    template <class Data>
    std::vector<Data*> GetAllItemDatas() const {  // skips rows of other kinds, as the functions below do
        std::vector<Data*> rows;
        for (const auto& item : m_activeItems) {
            if (Data* row = item->template As<Data>()) rows.push_back(row);
        }
        return rows;
    }
    template <class Data, class Match>
    int FindItemIndexByData(Match match) const {
        for (const auto& item : m_activeItems) {
            const Data* row = item->template As<Data>();
            if (row && match(*row)) return item->Index();
        }
        return -1;
    }
    template <class Data, class Match>
    int FindLastItemIndexByData(Match match) const {
        const std::vector<int> found = FindAllItemIndicesByData<Data>(match);
        return found.empty() ? -1 : found.back();
    }
    template <class Data, class Match>
    std::vector<int> FindAllItemIndicesByData(Match match) const {
        std::vector<int> indices;
        for (const auto& item : m_activeItems) {
            const Data* row = item->template As<Data>();
            if (row && match(*row)) indices.push_back(item->Index());
        }
        return indices;
    }
    int FindTutorialItem(std::uint64_t contentID) const;  // the row that shows this content; -1: none
    // Equal rows keep their order, and rows of other kinds their places.
    template <class Data, class Less>
    void SortItemsByData(Less less) {
        std::vector<std::shared_ptr<SheetItem>> rows;
        for (const auto& item : m_activeItems) {
            if (item->template As<Data>()) rows.push_back(item);
        }
        std::ranges::stable_sort(
            rows, [&](const auto& a, const auto& b) { return less(*a->template As<Data>(), *b->template As<Data>()); });
        auto next = rows.begin();
        for (auto& item : m_activeItems) {
            if (item->template As<Data>()) item = *next++;
        }
        RepositionItemsIndex(0, ItemCount());
    }
    void SortItemsReverse();

    // Drawing
    void UpdateAllItems();  // draws now what would otherwise be drawn at the end of the frame
    void UpdateItemAt(int index);
    void UpdateItem(const auto& row) { UpdateItemAt(GetIndexOf(row)); }
    void UpdateItemsInViewport();
    template <class Block>
    Block* GetSheetBlockHandler(int index) const {
        return dynamic_cast<Block*>(FindBlock(index));
    }
    SceneObject* FindBlockGameObjectAt(int index) const;
    const UISheetBlockBase* GetReferenceBlock(std::string_view objectID) const;  // without a match the first, or null
    void FlushAllUnusedBlocks();
    // Sets the length of one row along the direction, for blocks without LengthOf. 0: the default length.
    void SetItemFlexableLengthAt(int index, int length);

    // Selection. Selected rows are numbered in the order in which they were selected.
    bool SelectItemAt(int index);  // -1 unselects all; false: there is no such row
    bool SelectItem(const auto& row) {
        const int index = GetIndexOf(row);
        return index >= 0 && SelectItemAt(index);
    }
    void UnselectItemAt(int index);
    void UnselectAllItem();
    bool IsSelectedAt(int index) const;
    int SelectedCount() const { return static_cast<int>(m_selectedItems.size()); }
    int GetSelectedItemIndex() const { return GetSelectedItemIndex(SelectedCount() - 1); }
    int GetSelectedItemIndex(int selectedNo) const;  // -1: fewer rows are selected
    bool FullOfSelectedItem() const;
    void SetMaxMultiSelCount(int maxCount);  // unselects rows beyond the limit, the latest first

    // Focus, on sheets that keep a row in the middle
    void FocusItemAt(int index, EnumScrollMode mode = EnumScrollMode::Instant);
    int FocusedItemIndex() const { return m_focusedItem ? m_focusedItem->Index() : -1; }

    // The view
    bool SetViewPositionToItemAt(int index, EnumScrollMode mode = EnumScrollMode::Instant,
                                 EnumScrollPlace place = EnumScrollPlace::Center);  // false: the view hasn't moved
    bool SetViewPositionToItem(const auto& row, EnumScrollMode mode = EnumScrollMode::Instant,
                               EnumScrollPlace place = EnumScrollPlace::Center) {
        return SetViewPositionToItemAt(GetIndexOf(row), mode, place);
    }
    void SetViewPosition(float horizontal, float vertical);  // 0 is left and top, 1 the other end
    float GetViewPositionHorizontal();
    float GetViewPositionVertical();
    std::vector<int> GetItemsInViewport();
    bool IsItemIndexInViewport(int index);
    bool IsItemExtentsOverViewport();  // whether there is something to scroll
    BlockSize GetViewportExtents();
    BlockSize GetAllBlocksExtents();
    Vec2 GetBlockPositionAt(int index);  // its middle, in the coordinates of the view's panel
    BlockSize GetBlockExtentsAt(int index);
    BlockSize CalcVisibleItemCountInViewport(std::string_view refBlockObjectID);  // with fractions
    int GetItemRowCount() { return SideCount().first; }                           // from left to right
    int GetItemLineCount() { return SideCount().second; }                         // from top to bottom
    int GetItemRowIndex(int index) { return SideIndex(index).first; }
    int GetItemLineIndex(int index) { return SideIndex(index).second; }
    int CurrentItemColumnCount() const;
    BlockSize CurrentItemBlockSize() const;
    void SetItemColumnCount(int count);
    void SetHideEmptyTag(bool hide);

    const UIBlockGrid& BlockGrid() const { return m_grid; }
    UISheetScrollView& GetScrollView();

    void onEnable() override { CheckEmptyTableState(); }
    void lateUpdate() override;

private:
    friend class UISheetBlockBase;
    template <class Block>
    std::shared_ptr<SheetItem> MakeItem(typename Block::Data row) {
        auto item = std::make_shared<SheetItemOf<typename Block::Data>>(std::move(row));
        item->refBlock = ReferenceBlock(classOf<Block>(), Block::OBJECTID);
        TakeLength<Block>(*item);
        return item;
    }
    template <class Block>
    static bool TakeLength(SheetItem& item) {  // true: the length has changed
        if constexpr (requires(const typename Block::Data& row) { Block::LengthOf(row); }) {
            const int length = Block::LengthOf(*item.As<typename Block::Data>());
            return std::exchange(item.flexableLength, length) != length;
        }
        return false;
    }
    template <class... Blocks, class Key>
    void ShowRows(std::vector<std::variant<typename Blocks::Data...>> rows, const Key& key) {
        using Name = std::variant<std::decay_t<std::invoke_result_t<const Key&, const typename Blocks::Data&>>...>;
        const UISheetBlockBase* const blocks[] = {&ReferenceBlock(classOf<Blocks>(), Blocks::OBJECTID)...};
        const auto nameOf = [&](SheetItem& item) {
            std::optional<Name> name;
            ForEach<Blocks...>([&]<class Block, std::size_t kind>() {
                if (item.refBlock.get() != blocks[kind]) return;
                name.emplace(std::in_place_index<kind>,
                             std::invoke(key, std::as_const(*item.As<typename Block::Data>())));
            });
            return name;
        };
        std::map<Name, int> places;  // old index by key; filled only when a row has moved
        std::deque<std::shared_ptr<SheetItem>> items, old = m_activeItems;
        const auto take = [&](const Name& name) -> std::shared_ptr<SheetItem> {
            const std::size_t own = items.size();
            if (own < old.size() && old[own] && nameOf(*old[own]) == name) return std::exchange(old[own], nullptr);
            if (places.empty()) {
                for (int i = 0; i < ItemCount(); ++i) {
                    if (auto known = nameOf(*m_activeItems[static_cast<std::size_t>(i)])) places.emplace(*known, i);
                }
            }
            const auto found = places.find(name);
            return found == places.end() ? nullptr
                                         : std::exchange(old[static_cast<std::size_t>(found->second)], nullptr);
        };
        const auto eachRow = [&](const auto& call) {
            for (std::size_t at = 0; at < rows.size(); ++at) {
                ForEach<Blocks...>([&]<class Block, std::size_t kind>() {
                    auto* const row = std::get_if<kind>(&rows[at]);
                    if (row) call.template operator()<Block, kind>(*row, at);
                });
            }
        };
        eachRow([&]<class Block, std::size_t kind>(const typename Block::Data& row, std::size_t) {
            items.push_back(take(Name(std::in_place_index<kind>, std::invoke(key, row))));
        });
        const std::vector<SeenRow> seen = RowsInView();
        eachRow([&]<class Block, std::size_t>(typename Block::Data& row, std::size_t at) {
            std::shared_ptr<SheetItem>& item = items[at];
            if (!item) return void(item = MakeItem<Block>(std::move(row)));
            auto& shown = *item->template As<typename Block::Data>();
            if (!IsSame(shown, row)) shown = std::move(row);
            m_needLayout |= TakeLength<Block>(*item);
            item->forceRefresh = true;
        });
        m_needUpdate = true;
        Replace(std::move(items));
        if (m_needLayout) m_seenRows = seen;
    }
    template <class Data>
    static bool IsSame(const Data& shown, const Data& row) {
        if constexpr (std::equality_comparable<Data>) return shown == row;
        return false;
    }
    template <class... Blocks>
    static void ForEach(const auto& call) {
        [&]<std::size_t... kind>(std::index_sequence<kind...>) {
            (call.template operator()<Blocks, kind>(), ...);
        }
        (std::index_sequence_for<Blocks...>());
    }
    struct SeenRow {
        std::shared_ptr<SheetItem> item;
        float place = 0;  // from the start of the view to the start of the row
    };
    std::vector<SeenRow> RowsInView();  // empty while the list is at its start
    float PlaceInView(int index) const;
    void ReturnTo(const std::vector<SeenRow>& seen);

    UISheetBlockBase& ReferenceBlock(ClassInfo& block, const char* objectID);
    bool Insert(int index, std::span<const std::shared_ptr<SheetItem>> items);
    void Replace(std::deque<std::shared_ptr<SheetItem>> items);
    bool Contains(int index) const { return index >= 0 && index < ItemCount(); }
    void RepositionItemsIndex(int begin, int end);
    void CheckEmptyTableState();

    void ApplySettings();
    void Layout();  // only if something has changed since the last call
    void PlaceDragBoard();
    void ShowBlocks();
    void LinkBlock(const std::shared_ptr<SheetItem>& item, UISheetBlockBase& block);
    UISheetBlockBase& MakeBlock(UISheetBlockBase& refBlock);
    UISheetBlockBase* FindBlock(int index) const;

    // Items are passed by value, since a listener may change the sheet.
    void Select(std::shared_ptr<SheetItem> item);
    void Unselect(std::shared_ptr<SheetItem> item);
    void Focus(std::shared_ptr<SheetItem> item);
    void Raise(eSheetEvent event, const std::shared_ptr<SheetItem>& item);
    void NotifyOnClickedFromSheetBlock(UISheetBlockBase& block);
    void OnItemFocused(SceneObject* centered);
    void OnDragStarted() { onEvent[eSheetEvent::DragStart]({}); }
    void OnDragFinished() { onEvent[eSheetEvent::DragFinish]({}); }
    void OnMomentumMoving() { onEvent[eSheetEvent::MomentumMoving]({}); }
    void OnStoppedMoving() { onEvent[eSheetEvent::StopViewMoving]({}); }
    BlockSize ViewSize() const;
    std::pair<int, int> SideCount();
    std::pair<int, int> SideIndex(int index);

    UIBlockGrid m_grid;
    Ref<UISheetScrollView> m_scrollView;
    Ref<UIBlockGridCenterOnChild> m_centerOnChild;
    Ref<Widget> m_dragBoard;
    std::vector<Ref<UISheetBlockBase>> m_refBlocks, m_blocks;
    std::deque<std::shared_ptr<SheetItem>> m_activeItems;
    std::shared_ptr<int> m_firstPlace = std::make_shared<int>(0);
    std::vector<std::shared_ptr<SheetItem>> m_selectedItems;
    std::shared_ptr<SheetItem> m_focusedItem;
    Rect m_shownView;                 // the part of the panel for which the blocks were placed
    std::vector<SeenRow> m_seenRows;  // the next layout brings these back into view
    bool m_isAnotherList = false;
    bool m_needLayout = true, m_needUpdate = false, m_updating = false;
    bool m_ownView = false;  // the layout doesn't set the size of the view
    bool m_hideEmptyTag = false;
};

}  // namespace game
