/*
 * Keeps the rows as shared items and draws those in view with a pool of blocks cloned from
 * templates. Changes to the list set m_needLayout and m_needUpdate; lateUpdate, or a direct
 * UpdateAllItems, then runs Layout to compute the cells and ShowBlocks to link blocks to rows.
 * Functions that measure or move the view call Layout first, so that they work with the current
 * rows. Listeners and row hooks may change the sheet in the middle of an operation, which is why
 * items are held by shared pointer and looked up again by index after such calls.
 */
#include "ui/sheets/UISheet.h"

#include <cmath>

#include "engine/Frame.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "ui/sheets/UIBlockGridCenterOnChild.h"
#include "ui/sheets/UISheetScrollView.h"
#include "ui/system/GUIDisplay.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr int kLinesInView = 10;  // for sheets whose layout doesn't set the size of the view

// Rows

UISheetBlockBase& UISheet::ReferenceBlock(ClassInfo& block, const char* objectID) {
    // One template serves all rows of a block class, so a class that is already known returns
    // before the layout is searched.
    for (const auto& known : m_refBlocks) {
        if (&known->classInfo() == &block) return *known;
    }
    SceneObject* at = object().find(objectID);
    // An object of that name inside a nested sheet belongs to that sheet and isn't taken.
    if (at && at->getAbove<UISheet>() != this) at = nullptr;
    auto* made = at ? at->get<UISheetBlockBase>() : nullptr;
    if (!made || &made->classInfo() != &block) {  // otherwise the layout contains the template, with its settings
        // An object without a block gets the component added to it. One with a block of another
        // class is left alone, and a new object is made beside it.
        if (!at || made) at = new SceneObject(objectID, &object());
        made = static_cast<UISheetBlockBase*>(&at->add(block));
    }
    // The template stays inactive; MakeBlock activates its copies.
    at->setActive(false);
    at->setParent(&object());
    setLayer(*at, object().layer);
    m_refBlocks.emplace_back(made);
    return *made;
}
const UISheetBlockBase* UISheet::GetReferenceBlock(std::string_view objectID) const {
    for (const auto& known : m_refBlocks) {
        if (known->object().name == objectID) return known;
    }
    return m_refBlocks.empty() ? nullptr : m_refBlocks.front().get();
}

bool UISheet::Insert(int index, std::span<const std::shared_ptr<SheetItem>> items) {
    if (index < 0 || index > ItemCount() || items.empty()) return false;
    m_activeItems.insert(m_activeItems.begin() + index, items.begin(), items.end());
    const int count = static_cast<int>(items.size());
    const bool inFront = index == 0;
    // Lowering the shared start moves all old rows up without touching them, since an index is the
    // item's place minus *m_firstPlace. Two rows put before places 0 to 4 make the start -2: the
    // new rows get places -2 and -1, and the old first row, still at place 0, now has index 2. An
    // insertion further down has to renumber everything behind it.
    if (inFront) *m_firstPlace -= count;
    RepositionItemsIndex(index, inFront ? count : ItemCount());
    CheckEmptyTableState();
    return true;
}

void UISheet::Replace(std::deque<std::shared_ptr<SheetItem>> items) {
    // Compares pointers, so it returns for the same items in the same order. ShowRows has set
    // m_needUpdate by then, and changed data in those items is still drawn.
    if (items == m_activeItems) return;
    m_activeItems.swap(items);
    // Detaches all old items, and RepositionItemsIndex attaches again those that are in the new
    // list too. With old rows A, B and new rows B, C, row B gets index 0, while A keeps a negative
    // index, which marks it as removed for the lines below.
    for (const auto& before : items) before->firstPlace = nullptr;
    RepositionItemsIndex(0, ItemCount());
    if (m_focusedItem && m_focusedItem->Index() < 0) m_focusedItem = nullptr;
    // Also true when the old list was empty. Layout then shows the list from its first row.
    m_isAnotherList = std::ranges::all_of(items, [](const auto& before) { return before->Index() < 0; });
    CheckEmptyTableState();
    // Comes last because Unselect raises events: listeners find the new list complete, and can
    // change it without disturbing this loop over the old rows.
    for (const auto& before : items) {
        if (before->Index() < 0) Unselect(before);
    }
}

int UISheet::RemoveItemsAt(int index, int count) {
    if (!Contains(index) || count < 1) return 0;
    const auto first = m_activeItems.begin() + index;
    // The copy keeps the rows alive until their events are over. The count is cut at the end of
    // the list: 10 rows from index 3 of 5 removes two.
    const std::vector removed(first, first + std::min(count, ItemCount() - index));
    for (const auto& item : removed) Unselect(item);  // the window may change the sheet meanwhile
    for (const auto& item : removed) item->firstPlace = nullptr;
    // Erases by mark and not by position, since a listener of the events above may have moved or
    // removed rows.
    std::erase_if(m_activeItems, [](const auto& item) { return item->Index() < 0; });
    if (m_focusedItem && m_focusedItem->Index() < 0) m_focusedItem = nullptr;
    RepositionItemsIndex(0, ItemCount());
    CheckEmptyTableState();
    return static_cast<int>(removed.size());
}
void UISheet::ClearAllItems() {
    UnselectAllItem();
    RemoveItemsAt(0, ItemCount());
}

void UISheet::RepositionItemsIndex(int begin, int end) {
    for (int i = begin; i < end; ++i) {
        SheetItem& item = *m_activeItems[static_cast<std::size_t>(i)];
        // Items share the pointer to the start, so that Insert can shift them all with one write.
        // The place is stored relative to the start's present value, which needn't be 0.
        item.firstPlace = m_firstPlace;
        item.place = *m_firstPlace + i;
    }
    m_needLayout = m_needUpdate = true;
}
int UISheet::FindTutorialItem(std::uint64_t contentID) const {
    for (const auto& item : m_activeItems) {
        const TutorialSheetItem* row = item->ForTutorial();
        if (row && row->_TutorialKey.ContentID() == contentID) return item->Index();
    }
    return -1;
}
void UISheet::SortItemsReverse() {
    std::ranges::reverse(m_activeItems);
    RepositionItemsIndex(0, ItemCount());
}

void UISheet::SetItemFlexableLengthAt(int index, int length) {
    if (!Contains(index)) return;
    SheetItem& item = *m_activeItems[static_cast<std::size_t>(index)];
    item.flexableLength = length;
    // The layout moves the rows, while forceRefresh makes a block that already shows this row draw
    // it again.
    item.forceRefresh = m_needLayout = m_needUpdate = true;
}

void UISheet::SetHideEmptyTag(bool hide) {
    m_hideEmptyTag = hide;
    CheckEmptyTableState();
}
void UISheet::CheckEmptyTableState() {
    if (m_emptyObjectToShow) m_emptyObjectToShow->setActive(!m_hideEmptyTag && Empty());
}

// Layout

UISheetScrollView& UISheet::GetScrollView() {
    if (m_scrollView) return *m_scrollView;
    for (UISheetScrollView* found : object().getAll<UISheetScrollView>(true)) {
        // A view below a nested sheet is skipped, as its nearest sheet is another one.
        if (found->object().getAbove<UISheet>() == this) m_scrollView = *found;
    }
    if (!m_scrollView) {
        auto& at = *new SceneObject("scrollView", &object());
        at.layer = object().layer;
        m_scrollView = at.add<UISheetScrollView>();
        Panel& panel = m_scrollView->panel();
        panel.clipping = Clipping::Soft;
        if (const auto* above = object().getAbove<Panel>()) panel.depth = above->depth + 1;
        // Without a widget on the sheet nothing gives the view a size, so Layout sets it from the
        // number of lines. With a widget the panel is anchored to the sheet.
        m_ownView = !object().get<Widget>();
        if (!m_ownView) panel.setAnchor(&object());
    }
    // The scroll bars keep the view's position while rows come and go.
    if (!m_itemCenterFocused) {
        auto& bars = *new SceneObject("scrollBars", &object());
        for (auto* bar : {&m_scrollView->horizontalScrollBar, &m_scrollView->verticalScrollBar}) {
            if (!*bar) *bar = Ref<ProgressBar>(bars.add<ProgressBar>());
        }
    }
    // Reached once per sheet, because the first line returns a view that is already known. A
    // second pass would deliver these events twice.
    m_scrollView->onDragStarted.add({this, &UISheet::OnDragStarted});
    m_scrollView->onDragFinished.add({this, &UISheet::OnDragFinished});
    m_scrollView->onMomentumMove.add({this, &UISheet::OnMomentumMoving});
    m_scrollView->onStoppedMoving.add({this, &UISheet::OnStoppedMoving});
    return *m_scrollView;
}

int UISheet::CurrentItemColumnCount() const {
    if (m_itemColumnCount >= 1) return m_itemColumnCount;
    // A view sized by Layout can't decide the number of columns, since its own size is computed
    // from them; such a sheet gets one column. Otherwise a view 350 wide with blocks of 100 has
    // room for three.
    const float room = m_scrollView && !m_ownView ? m_grid.Across(ViewSize()) : 0;
    const float length = m_grid.Across(m_itemBlockSize);
    return length > 0 ? std::max(1, static_cast<int>(room / length)) : 1;
}
BlockSize UISheet::CurrentItemBlockSize() const {
    BlockSize size = m_itemBlockSize;
    if (!m_suitableColumnLength || !m_scrollView || m_ownView) return size;
    float& length = m_grid.VerticalDirection() ? size.width : size.height;
    // Widens the block across the direction, but never below its set length. Three columns in a
    // view 350 wide give floor(116.67) = 116 each, where the setting says 100.
    length = std::max(length, std::floor(m_grid.Across(ViewSize()) / static_cast<float>(CurrentItemColumnCount())));
    return size;
}
void UISheet::SetItemColumnCount(int count) {
    m_itemColumnCount = std::max(count, 0);
    m_needLayout = m_needUpdate = true;
}

void UISheet::ApplySettings() {
    UISheetScrollView& view = GetScrollView();
    // The direction comes first, because the column count and the block size below are measured
    // across it.
    m_grid.direction = m_itemAccumDirection;
    m_grid.inverseColumn = m_itemInverseColumn;
    m_grid.AdditiveRateForViewport = {m_addtiveRateForViewport->width, m_addtiveRateForViewport->height};
    m_grid.columnCount = CurrentItemColumnCount();
    const BlockSize size = CurrentItemBlockSize();
    // Keeps cells at least 2 long on both sides, even when the setting is 0.
    m_grid.defaultBlockSize = {std::max(size.width, 2.0f), std::max(size.height, 2.0f)};
    if (m_ownView) {
        view.movement = m_grid.VerticalDirection() ? ScrollMovement::Vertical : ScrollMovement::Horizontal;
        view.contentPivot = m_grid.StandardPivot();
    }
    if (m_itemCenterFocused && !m_centerOnChild) {
        m_centerOnChild = view.object().add<UIBlockGridCenterOnChild>();
        // Strength and threshold are taken when the component is made; a later change of the two
        // settings doesn't reach it.
        m_centerOnChild->springStrength = m_centerOnChildSpringStrength;
        m_centerOnChild->nextPageThreshold = m_centerOnChildThreshhold;
        m_centerOnChild->onCenter.add({this, &UISheet::OnItemFocused});
    }
}

void UISheet::Layout() {
    // The flag is cleared before the work, so that SetViewPositionToItemAt, which calls Layout
    // again from below, returns here at once.
    if (!std::exchange(m_needLayout, false)) return;
    ApplySettings();
    // A list that has fitted into its view has no place to keep.
    const BlockSize room = ViewSize();
    // Must be read before the grid is laid out anew, since it describes the previous list.
    const Vec3 before = m_grid.BlocksBounds().size;
    const bool hasFitted = before.x <= room.width && before.y <= room.height;
    // The exchange stands first so that the flag is cleared whatever the other conditions say.
    const bool fromStart = std::exchange(m_isAnotherList, false) || m_grid.BlockCount() == 0 || hasFitted;
    std::vector<float> lengths;
    lengths.reserve(m_activeItems.size());
    for (const auto& item : m_activeItems) {
        const UISheetBlockBase& block = *item->refBlock;
        const float fixed = block.m_enableFixedBlockSize ? m_grid.Along(block.m_fixedBlockSize) : 0;
        // A length set for the row wins over the fixed size of its template. 0 leaves the row at
        // the default length.
        lengths.push_back(item->flexableLength > 0 ? static_cast<float>(item->flexableLength) : fixed);
    }
    m_grid.RepositionAllValidBlocks(std::move(lengths));

    UISheetScrollView& view = *m_scrollView;
    Panel& panel = view.panel();
    if (m_ownView) {
        const BlockSize size = m_grid.SizeOfLines(kLinesInView);
        // Set before the bounds are refreshed below, which depend on the size of the view.
        panel.clipRegion = {0, 0, size.width, size.height};
    }
    // Moves the view back to where the content is laid out, then to the part that it showed before.
    view.object().localPosition = {};
    panel.clipOffset = {};
    m_grid.RefreshAllBounds(ViewSize(), m_useScrollViewContentPivot ? view.contentPivot : m_grid.StandardPivot());
    fromStart || Empty() || m_itemCenterFocused ? view.resetPosition() : view.updatePosition();
    // m_seenRows is emptied here, so a remembered position is used for one layout and not for
    // later ones.
    ReturnTo(std::exchange(m_seenRows, {}));
    // The rows may have moved under the focused one, so it is brought back to the middle. Without
    // a focus the index is -1 and nothing moves.
    if (m_itemCenterFocused) SetViewPositionToItemAt(FocusedItemIndex());
    PlaceDragBoard();
}

// The distance from the start of the view to the start of the row, along the direction.
float UISheet::PlaceInView(int index) const {
    // Both starts are measured along the growth, so the result is positive for a row that begins
    // further on. With growth downwards, a row whose top is at -250 and a view whose top is at
    // -300 give 250 - 300 = -50: the first 50 of the row have already left the view.
    const Rect row = m_grid.GetBlock(index), view = m_scrollView->panel().localRect();
    const Vec2 growth = m_grid.Growth();
    const auto start = [&](const Rect& at) {
        return growth.x > 0 ? at.x : growth.x < 0 ? -at.right() : growth.y > 0 ? at.y : -at.top();
    };
    return start(row) - start(view);
}
std::vector<UISheet::SeenRow> UISheet::RowsInView() {
    std::vector<SeenRow> seen;
    if (!m_scrollView || Empty() || m_itemCenterFocused) return seen;
    // Lays out first if that is pending. ShowRows calls this before it replaces the list, so the
    // places are those of the old rows.
    for (const int index : GetItemsInViewport()) {
        seen.push_back({m_activeItems[static_cast<std::size_t>(index)], PlaceInView(index)});
    }
    constexpr float kAlmost = 1;
    // Less than one unit of scrolling counts as the start. An empty result then lets rows added in
    // front appear, where the old first row would otherwise be held in place.
    const bool atStart = PlaceInView(0) > -kAlmost;
    return atStart ? std::vector<SeenRow>() : seen;
}
void UISheet::ReturnTo(const std::vector<SeenRow>& seen) {
    // The first seen row may be gone, so the first one that is still in the list serves as the
    // anchor.
    const auto stays = std::ranges::find_if(seen, [](const SeenRow& row) { return row.item->Index() >= 0; });
    if (stays == seen.end()) return;
    // Moves by the difference between the old and the new place. If the row began at 20 and two
    // rows of 100 were added before it, it now begins at 220, and the content moves 200 against
    // the growth.
    m_scrollView->moveRelative({m_grid.Growth() * (stays->place - PlaceInView(stays->item->Index())), 0});
    // A list that has become shorter may not reach far enough for the old place.
    m_scrollView->restrictWithinBounds(true);
}

// Lies behind the rows, so that a drag between them scrolls too.
void UISheet::PlaceDragBoard() {
    if (!m_dragBoard) {
        auto& board = *new SceneObject("_draggableboard", &m_scrollView->object());
        board.layer = m_scrollView->object().layer;
        board.add<BoxCollider>();
        board.add<DragScrollView>();
        m_dragBoard = board.add<Widget>();
        m_dragBoard->depth = -1;
        m_dragBoard->autoResizeCollider = true;
    }
    const BlockSize view = ViewSize();
    // Adds a whole view to the content's size: content of 400 by 2000 in a view of 400 by 600
    // gives a board of 800 by 2600.
    const Vec3 size = m_grid.BlocksBounds().size + Vec3{view.width, view.height, 0};
    m_dragBoard->setLocalRect({-size.x / 2, -size.y / 2, size.x, size.y});
    m_dragBoard->object().setActive(m_useBackPlateDragScrollView);
}

// Drawing

void UISheet::lateUpdate() {
    if (m_scrollView) {
        const BlockSize now = ViewSize();
        // Changes of up to 2 are ignored. Larger ones need a new layout, because the number and
        // width of the columns can depend on the view.
        const bool resized =
            std::abs(now.width - m_shownView.width) > 2 || std::abs(now.height - m_shownView.height) > 2;
        if (resized) m_needLayout = m_needUpdate = true;
    }
    UpdateAllItems();
}

void UISheet::UpdateAllItems() {
    // Returns before m_needUpdate is cleared, so the request stays for the next frame.
    if (m_updating) return;  // called by a row that is being drawn; the next frame does it
    // Cleared before drawing, so that a change made by a row's hook sets it again and isn't lost.
    const bool changed = std::exchange(m_needUpdate, false);
    if (changed) Layout();
    // Without a change the blocks need work just when the view has moved. A sheet that was never
    // laid out has no view yet and stays idle.
    if (!m_scrollView || (!changed && m_scrollView->panel().localRect() == m_shownView)) return;
    m_updating = true;
    guarded([&] { return "the rows of " + object().path(); }, [&] { ShowBlocks(); });
    m_updating = false;
}

// Blocks whose rows have left the view are reused for rows of the same kind that came into it.
void UISheet::ShowBlocks() {
    m_shownView = m_scrollView->panel().localRect();
    // The indices are in ascending order, which the binary search below needs.
    const std::vector<int> viewable = m_grid.FindVisibleBlocks(m_shownView);
    std::erase_if(m_blocks, [](const Ref<UISheetBlockBase>& block) { return !block; });
    std::vector<UISheetBlockBase*> unused;
    for (const auto& block : m_blocks) {
        // These blocks are free for other rows. Blocks whose rows remain in view aren't among
        // them, so scrolling by one line leaves most rows untouched.
        if (!std::ranges::binary_search(viewable, block->Index())) unused.push_back(block);
    }
    for (const int index : viewable) {
        if (!Contains(index)) break;  // a row's hook has changed the sheet; the next frame goes on
        const std::shared_ptr<SheetItem> item = m_activeItems[static_cast<std::size_t>(index)];
        if (UISheetBlockBase* block = FindBlock(index)) {
            // The row may have got a new index or cell while keeping its block, so it is placed
            // again even when its contents needn't be redrawn.
            block->Place(m_grid.GetBlock(index));
            if (item->forceRefresh)
                guarded([&] { return "a row by " + block->describe(); }, [&] { block->NotifyUpdate(); });
            continue;
        }
        // Compares templates, since a block made from another template can't show this kind of
        // row.
        const auto found =
            std::ranges::find(unused, item->refBlock.get(), [](const auto* block) { return block->m_refBlock.get(); });
        if (found == unused.end()) {
            LinkBlock(item, MakeBlock(*item->refBlock));
        } else {
            UISheetBlockBase& block = **found;
            unused.erase(found);
            LinkBlock(item, block);
        }
    }
    // Blocks left over lose their row but stay in m_blocks for later use; FlushAllUnusedBlocks
    // destroys them.
    for (UISheetBlockBase* block : unused) block->Link(nullptr);
}

UISheetBlockBase& UISheet::MakeBlock(UISheetBlockBase& refBlock) {
    SceneObject& copy = refBlock.object().clone(&m_scrollView->object());
    copy.setActive(true);
    auto& block = *copy.get<UISheetBlockBase>();
    // ShowBlocks finds blocks for reuse by this reference.
    block.m_refBlock = refBlock;
    block.Init(*this);
    m_blocks.emplace_back(block);
    return block;
}

void UISheet::LinkBlock(const std::shared_ptr<SheetItem>& item, UISheetBlockBase& block) {
    // Both directions of the link are set before the hooks run, because FindBlock accepts a block
    // when item and block name each other.
    item->currentBlock = block;
    block.Link(item);
    block.Place(m_grid.GetBlock(item->Index()));
    // Set during the hooks below, so that the block can tell a newly linked row from a redraw of
    // the same one.
    block.m_changedItem = true;
    guarded([&] { return "a row by " + block.describe(); },
            [&] {
                block.OnStateAppeared();
                if (m_selectStyle != eStyle::NonSelect) block.NotifyStateSelect();
                block.NotifyUpdate();
            });
    block.m_changedItem = false;
}

UISheetBlockBase* UISheet::FindBlock(int index) const {
    if (!Contains(index)) return nullptr;
    const auto& item = m_activeItems[static_cast<std::size_t>(index)];
    UISheetBlockBase* block = item->currentBlock;
    // A row that has left the view may still name a block that now draws another row, so the block
    // has to name the row as well.
    return block && block->m_item == item ? block : nullptr;
}
SceneObject* UISheet::FindBlockGameObjectAt(int index) const {
    const UISheetBlockBase* block = FindBlock(index);
    return block ? &block->object() : nullptr;
}

void UISheet::UpdateItemAt(int index) {
    if (!Contains(index)) return;
    // A row outside the view has no block to redraw; LinkBlock draws its current data when it
    // comes into view.
    m_activeItems[static_cast<std::size_t>(index)]->forceRefresh = m_needUpdate = true;
    UpdateAllItems();
}
void UISheet::UpdateItemsInViewport() {
    // The indices come from a finished layout, so they fit the current list.
    for (const int index : GetItemsInViewport()) m_activeItems[static_cast<std::size_t>(index)]->forceRefresh = true;
    m_needUpdate = true;
    UpdateAllItems();
}
void UISheet::FlushAllUnusedBlocks() {
    // Links blocks to the rows in view first, so that those aren't destroyed as unused.
    UpdateAllItems();
    std::erase_if(m_blocks, [](const Ref<UISheetBlockBase>& block) {
        if (block->LinkedWithItem()) return false;
        destroy(block->object());
        return true;
    });
}

// Selection and focus

void UISheet::Raise(eSheetEvent event, const std::shared_ptr<SheetItem>& item) {
    // The block is null when the row isn't in view, so listeners should rely on the item.
    onEvent[event]({item, Ref<UISheetBlockBase>(FindBlock(item->Index()))});
}

bool UISheet::SelectItemAt(int index) {
    if (index < 0) UnselectAllItem();
    if (Contains(index)) Select(m_activeItems[static_cast<std::size_t>(index)]);
    // Tells whether the index lies below the end of a list that has rows, not whether a row was
    // selected. With three rows, -1 and 2 give true, 3 gives false.
    return !Empty() && index < ItemCount();
}
void UISheet::UnselectItemAt(int index) {
    if (Contains(index)) Unselect(m_activeItems[static_cast<std::size_t>(index)]);
}
void UISheet::UnselectAllItem() {
    // Goes through a copy, because Unselect erases from m_selectedItems.
    for (const auto& item : std::vector(m_selectedItems)) Unselect(item);
}

void UISheet::Select(std::shared_ptr<SheetItem> item) {
    if (m_selectStyle == eStyle::NonSelect) return;
    if (item->selected) {
        if (m_toggleSelection) Unselect(item);
        return;
    }
    if (m_selectStyle == eStyle::SingleSelect) UnselectAllItem();
    // With single selection the old row has just been unselected, so this holds only if a listener
    // has selected another row in the meantime.
    if (FullOfSelectedItem()) return Raise(eSheetEvent::ItemCannotSelectAnymore, item);
    if (item->Index() < 0) return;  // the window has refilled the sheet meanwhile
    // List and flag are both set before the event, so that a listener which asks for the selection
    // sees the new row in it.
    m_selectedItems.push_back(item);
    item->selected = true;
    Raise(eSheetEvent::ItemSelected, item);
    if (UISheetBlockBase* block = FindBlock(item->Index())) block->NotifyStateSelect();
}
void UISheet::Unselect(std::shared_ptr<SheetItem> item) {
    // Clearing the flag first makes a second call for the same row, such as one from a listener,
    // do nothing.
    if (!std::exchange(item->selected, false)) return;
    std::erase(m_selectedItems, item);
    Raise(eSheetEvent::ItemUnselected, item);
    // Looked up after the event, since a listener may have removed the row or changed its block.
    if (UISheetBlockBase* block = FindBlock(item->Index())) block->NotifyStateSelect();
}

bool UISheet::IsSelectedAt(int index) const {
    return Contains(index) && m_activeItems[static_cast<std::size_t>(index)]->selected;
}
int UISheet::GetSelectedItemIndex(int selectedNo) const {
    if (selectedNo < 0 || selectedNo >= SelectedCount()) return -1;
    return m_selectedItems[static_cast<std::size_t>(selectedNo)]->Index();
}
bool UISheet::FullOfSelectedItem() const {
    if (m_selectStyle == eStyle::SingleSelect) return SelectedCount() > 0;
    // A limit of 0 is never reached. With a limit of 3, the fourth row is refused until one is
    // unselected.
    return m_selectStyle == eStyle::MultiSelect && m_maxMultiSelCount > 0 && SelectedCount() >= m_maxMultiSelCount;
}
void UISheet::SetMaxMultiSelCount(int maxCount) {
    const int most = std::max(maxCount, 0);  // a new limit of 0 unselects all rows, and then sets no limit
    // Outside multiple selection the limit is stored without touching the selected row.
    if (std::exchange(m_maxMultiSelCount.value, most) == most || m_selectStyle != eStyle::MultiSelect) return;
    while (SelectedCount() > most) Unselect(m_selectedItems.back());
}

void UISheet::FocusItemAt(int index, EnumScrollMode mode) {
    if (!Contains(index)) return;
    SetViewPositionToItemAt(index, mode);
    Focus(m_activeItems[static_cast<std::size_t>(index)]);
}
void UISheet::Focus(std::shared_ptr<SheetItem> item) {
    if (!m_itemCenterFocused || m_focusedItem == item) return;
    // The new focus is stored before the hooks and events, so FocusedItemIndex gives the new row
    // even while ItemUnfocused is handled. The old row is null the first time, and then nothing
    // loses the focus.
    if (const auto before = std::exchange(m_focusedItem, item)) {
        if (UISheetBlockBase* block = FindBlock(before->Index())) block->OnStateUnfocused();
        Raise(eSheetEvent::ItemUnfocused, before);
    }
    if (UISheetBlockBase* block = FindBlock(item->Index())) block->OnStateFocused();
    Raise(eSheetEvent::ItemFocused, item);
}
void UISheet::OnItemFocused(SceneObject*) {
    // Goes by the index and not by the object passed in, which is null when no block draws the
    // row.
    const int index = m_centerOnChild->CenteredIndex();
    if (Contains(index)) Focus(m_activeItems[static_cast<std::size_t>(index)]);
}

void UISheet::NotifyOnClickedFromSheetBlock(UISheetBlockBase& block) {
    if (!block.LinkedWithItem()) return;
    // Item and button are kept here, because the events below may relink the block or change
    // Button::current.
    const std::shared_ptr<SheetItem> item = block.m_item;
    const Ref<SceneObject> button(Button::current ? &Button::current->object() : nullptr);
    if (m_itemClickAction != eItemClickAction::None) {
        const bool center = m_itemCenterFocused || m_itemClickAction == eItemClickAction::MoveToCenter;
        const bool animated = m_itemCenterFocused || m_springWhenClickedItemMove;
        SetViewPositionToItemAt(item->Index(), animated ? EnumScrollMode::Animated : EnumScrollMode::Instant,
                                center ? EnumScrollPlace::Center : EnumScrollPlace::Inside);
        Focus(item);
    }
    // Selection comes before ItemClicked, so that its listener finds the click already applied, or
    // undone when toggling is on.
    Select(item);
    if (m_useStaticControlCallback) SoundManager::Play_SFX(kClickSound);
    onEvent[eSheetEvent::ItemClicked]({item, block, button});
}

// The view

BlockSize UISheet::ViewSize() const {
    const Vec2 size = m_scrollView->panel().viewSize();
    return {size.x, size.y};
}

// When a window is drawn again without the player's doing, he goes on reading where he was.
static bool StaysPut(const UISheet& sheet) {
    const auto* const window = sheet.object().getAbove<GUIDisplayBase>();
    return window && window->IsRedrawing();
}
bool UISheet::SetViewPositionToItemAt(int index, EnumScrollMode mode, EnumScrollPlace place) {
    // Sheets with a centred row move even while their window is redrawn, since Layout relies on
    // this call to put the focused row back.
    if (!Contains(index) || (!m_itemCenterFocused && StaysPut(*this))) return false;
    Layout();
    UISheetScrollView& view = *m_scrollView;
    const Panel& panel = view.panel();
    const Rect cell = m_grid.GetBlock(index);
    Vec3 offset;
    if (place == EnumScrollPlace::Inside) {
        // Gives the shortest way that brings the cell into the view, and zero when it is inside
        // already.
        offset = panel.constrainOffset({cell.x, cell.y}, {cell.right(), cell.top()});
    } else {
        offset = {panel.localRect().center() - cell.center(), 0};
        if (!m_itemCenterFocused) {  // don't scroll beyond the ends
            // Corrects the offset by what the whole content would overshoot. In a view from 0 to
            // 400, a first row with its middle at 50 asks for 150; that would leave a gap of 150
            // before the list, so the correction takes it back to 0.
            const Vec3 low = m_grid.BlocksBounds().min() + offset, high = m_grid.BlocksBounds().max() + offset;
            offset += panel.constrainOffset({low.x, low.y}, {high.x, high.y});
        }
    }
    if (!view.canMoveHorizontally()) offset.x = 0;
    if (!view.canMoveVertically()) offset.y = 0;
    // A move of less than one unit counts as none, so callers get false for a row already in
    // place.
    if (length(offset) < 1) return false;
    // With any other drag effect an animated move is done as a jump.
    if (mode == EnumScrollMode::Animated && view.dragEffect == DragEffect::MomentumAndSpring) {
        view.springTo(view.object().localPosition + offset);
        return true;
    }
    // A running spring or leftover momentum would carry the view away from the row again.
    view.disableSpring();
    view.currentMomentum = {};
    view.moveRelative(offset);
    return true;
}

void UISheet::SetViewPosition(float horizontal, float vertical) {
    if (StaysPut(*this)) return;
    Layout();
    m_scrollView->setDragAmount(clamp01(horizontal), clamp01(vertical));
}
float UISheet::GetViewPositionHorizontal() {
    Layout();
    return m_scrollView->dragAmount().x;
}
float UISheet::GetViewPositionVertical() {
    Layout();
    return m_scrollView->dragAmount().y;
}

std::vector<int> UISheet::GetItemsInViewport() {
    Layout();
    // The same query as in ShowBlocks, so the result names the rows that blocks are drawn for at
    // this position.
    return m_grid.FindVisibleBlocks(m_scrollView->panel().localRect());
}
bool UISheet::IsItemIndexInViewport(int index) {
    return std::ranges::binary_search(GetItemsInViewport(), index);
}
BlockSize UISheet::GetViewportExtents() {
    Layout();
    return ViewSize();
}
BlockSize UISheet::GetAllBlocksExtents() {
    Layout();
    return Empty() ? BlockSize() : BlockSize{m_grid.BlocksBounds().size.x, m_grid.BlocksBounds().size.y};
}
bool UISheet::IsItemExtentsOverViewport() {
    const BlockSize all = GetAllBlocksExtents(), view = GetViewportExtents();
    return all.width > view.width || all.height > view.height;
}
Vec2 UISheet::GetBlockPositionAt(int index) {
    Layout();
    return m_grid.GetBlock(index).center();
}
BlockSize UISheet::GetBlockExtentsAt(int index) {
    Layout();
    const Rect cell = m_grid.GetBlock(index);
    return {cell.width, cell.height};
}
BlockSize UISheet::CalcVisibleItemCountInViewport(std::string_view refBlockObjectID) {
    const UISheetBlockBase* block = GetReferenceBlock(refBlockObjectID);
    // Needs a fixed size on both sides, which also rules out a division by zero. A view of 400 by
    // 600 with blocks of 100 by 80 gives 4 and 7.5.
    if (!block || block->m_fixedBlockSize->width <= 0 || block->m_fixedBlockSize->height <= 0) return {};
    const BlockSize view = GetViewportExtents();
    return {view.width / block->m_fixedBlockSize->width, view.height / block->m_fixedBlockSize->height};
}

std::pair<int, int> UISheet::SideCount() {
    Layout();
    // A list shorter than one line counts its rows, so two rows in three columns give 2 across.
    const int across = std::min(ItemCount(), m_grid.columnCount), along = m_grid.BlockLineCount();
    return m_grid.VerticalDirection() ? std::pair(across, along) : std::pair(along, across);
}
std::pair<int, int> UISheet::SideIndex(int index) {
    Layout();
    if (!Contains(index)) return {-1, -1};
    // Layout has set at least one column by now, so the division is valid. With three columns,
    // index 7 is second across and third along: (1, 2) for a vertical list, (2, 1) for a
    // horizontal one.
    const int across = index % m_grid.columnCount, along = index / m_grid.columnCount;
    return m_grid.VerticalDirection() ? std::pair(across, along) : std::pair(along, across);
}

static const Named<UISheet> s_named;

}  // namespace game
