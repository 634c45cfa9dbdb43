/*
 * Ties a reusable block to its sheet, to the row it draws and to its cell in the grid. Clicks go
 * nowhere until Init has set m_sheet, and drawing works on the row that Link has set. A click on
 * an interaction button reports the block as a whole, while NotifyOnClick sends the row, the
 * clicked child and a number.
 */
#include "ui/sheets/UISheetBlock.h"

#include <cmath>

#include "engine/ScrollView.h"
#include "ui/sheets/UISheet.h"

namespace game {

UISheet* UISheetBlockBase::Sheet() const {
    return m_sheet;
}

void UISheetBlockBase::Init(UISheet& sheet) {
    m_sheet = sheet;
    object().getOrAdd<Widget>();
    // The hook runs before the list is checked, so a block can add its own interaction buttons
    // there. One that adds none gets the button on its object, or a new one.
    guarded([&] { return "the first row of " + describe(); }, [&] { OnInitialized(); });
    if (m_interactionButtons.empty()) {
        auto* own = object().get<UIButtonBase>();
        m_interactionButtons.emplace_back(own ? own : &object().add<Button>());
    }
    for (const auto& button : m_interactionButtons) {
        Event<void()>* clicks = button ? button->eventOnClick() : nullptr;
        if (clicks) clicks->add({this, &UISheetBlockBase::OnClickInteractionButton});
    }
    // A drag that begins on a row scrolls the sheet.
    for (const auto* button : object().getAll<UIButtonBase>(true)) button->object().getOrAdd<DragScrollView>();
    for (const BoxCollider* box : object().getAll<BoxCollider>(true)) box->object().getOrAdd<DragScrollView>();
}

void UISheetBlockBase::Link(const std::shared_ptr<SheetItem>& item) {
    m_item = item;
    object().setActive(item != nullptr);
}

void UISheetBlockBase::Place(const Rect& cell) {
    object().localPosition = {cell.center(), 0};
    auto& region = object().getOrAdd<Widget>();
    const int width = static_cast<int>(cell.width), height = static_cast<int>(cell.height);
    // The position is set either way; only a new size pays for the collider and the anchors. Sizes
    // are cut to whole numbers, so 100.6 after 100.2 counts as unchanged.
    if (region.width == width && region.height == height) return;
    region.width = width;
    region.height = height;
    region.pivot = Pivot::Center;
    region.resizeCollider();
    for (UIRect* rect : object().getAll<UIRect>()) rect->updateAnchors();
}

void UISheetBlockBase::OnClickInteractionButton() {
    if (m_sheet) m_sheet->NotifyOnClickedFromSheetBlock(*this);
}
void UISheetBlockBase::NotifyOnClick(const Ref<Button>& button, int param) {
    if (!button) return;
    button->onClick.add(
        {*this, [this, button, param] { SendEventToSheet(button ? &button->object() : nullptr, param); }});
}
void UISheetBlockBase::SendEventToSheet(SceneObject* child, int param) {
    // A row that has left the sheet has index -1, so a late click on its block sends nothing.
    if (m_sheet && LinkedWithItem()) m_sheet->onEvent[eSheetEvent::ItemNotify]({m_item, *this, child, param});
}

void UISheetBlockBase::NotifyUpdate() {
    // Needs a linked row. The flag is cleared before drawing, so a refresh that the hook itself
    // asks for isn't lost.
    m_item->forceRefresh = false;
    UpdateBlock();
}
void UISheetBlockBase::NotifyStateSelect() {
    const bool selected = IsSelected();
    const auto show = [](const std::vector<Ref<SceneObject>>& objects, bool shown) {
        for (const auto& object : objects) {
            if (object) object->setActive(shown);
        }
    };
    // Hiding comes first, so an object in both lists ends up shown.
    show(selected ? m_onUnselectObjects : m_onSelectObjects, false);
    show(selected ? m_onSelectObjects : m_onUnselectObjects, true);
    selected ? OnStateSelected() : OnStateUnselected();
}

}  // namespace game
