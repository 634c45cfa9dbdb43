/*
 * Passes the touches of items on to their group and moves the check between them. An item's
 * touchPressed or touchClicked calls the group's NotifyOnPressInternal or NotifyOnClickInternal,
 * which sets currentItem for the duration; InvokePressEvent and InvokeClickEvent depend on it to
 * know which item to change. ProcessOnChange adds the rules for touches, the validate callback and
 * onChange. Touches and setters alike end in the SetCheck that takes an item, which clears the old
 * check before it sets a new one.
 */
#include "ui/buttons/UIXRadioButton.h"

#include "engine/Named.h"

namespace game {

// Items

UIXRadioButton* UIXRadioButtonItem::Parent() const {
    // m_parent is set only by SetParentInternal, which takes a UIXRadioButton, so the cast holds.
    return static_cast<UIXRadioButton*>(m_parent.get());
}
void UIXRadioButtonItem::SetParentInternal(UIXRadioButton* group) {
    m_parent = group;
    // An item joins or leaves unchecked; otherwise one that comes checked could be the second in
    // its group.
    m_checked = false;
}
bool UIXRadioButtonItem::isEnabled() const {
    return isOwnEnabled() && m_parent && m_parent->isEnabled();
}
bool UIXRadioButtonItem::IsCallingMyCallback() const {
    return m_parent && UIXButton::current.get() == m_parent.get();
}
bool UIXRadioButtonItem::SetCheck(bool value, bool instant) {
    return m_parent && Parent()->SetCheck(this, value, instant);
}
void UIXRadioButtonItem::touchPressed(bool down) {
    ProcessOnPress(down);
    if (m_parent) Parent()->NotifyOnPressInternal(*this, down);
}
void UIXRadioButtonItem::touchClicked() {
    if (m_parent) Parent()->NotifyOnClickInternal(*this);
}

// The group and its items

void UIXRadioButton::awake() {
    // Items listed by the template or added before this call keep those below the group from being
    // collected.
    if (m_repoItem.empty()) {
        for (auto* item : object().getAll<UIXRadioButtonItem>(true)) m_repoItem.emplace_back(item);
    }
    for (const auto& item : m_repoItem) {
        if (item) item->SetParentInternal(this);
    }
}
void UIXRadioButton::AddItem(UIXRadioButtonItem& item) {
    // A second add returns before SetParentInternal, which would take away the item's check.
    if (std::ranges::find(m_repoItem, &item, &Ref<UIXRadioButtonItem>::get) != m_repoItem.end()) return;
    m_repoItem.emplace_back(item);
    item.SetParentInternal(this);
}
void UIXRadioButton::RemoveItem(UIXRadioButtonItem& item) {
    if (std::erase_if(m_repoItem, [&](const auto& each) { return each.get() == &item; }))
        item.SetParentInternal(nullptr);
}

template <class Predicate>
static UIXRadioButtonItem* FirstOf(const std::vector<Ref<UIXRadioButtonItem>>& items, Predicate predicate) {
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return item && predicate(*item); });
    return found == items.end() ? nullptr : found->get();
}
UIXRadioButtonItem* UIXRadioButton::FindItem(int itemID) const {
    return FirstOf(m_repoItem, [&](const auto& item) { return item.Identifier() == itemID; });
}
UIXRadioButtonItem* UIXRadioButton::GetCheckedItem() const {
    return FirstOf(m_repoItem, [](const auto& item) { return item.isChecked(); });
}
UIXRadioButtonItem* UIXRadioButton::Item(int index) const {
    return index >= 0 && index < ItemCount() ? m_repoItem[static_cast<std::size_t>(index)].get() : nullptr;
}
int UIXRadioButton::GetIndexOf(const UIXRadioButtonItem* item) const {
    // An item that has since joined another group may still be in this list, so its parent is
    // asked first.
    if (!item || item->Parent() != this) return -1;
    const auto found = std::ranges::find(m_repoItem, item, &Ref<UIXRadioButtonItem>::get);
    return found == m_repoItem.end() ? -1 : static_cast<int>(found - m_repoItem.begin());
}

bool UIXRadioButton::NeedToDecorate() const {
    return FirstOf(m_repoItem, [](const auto& item) { return item.NeedToDecorate(); });
}
bool UIXRadioButton::isHighlighted() const {
    return FirstOf(m_repoItem, [](const auto& item) { return item.isHighlighted(); });
}
bool UIXRadioButton::Refresh() {
    bool changed = false;
    // The right side of |= runs even when changed is already true, so one changed item doesn't
    // keep the rest from being refreshed.
    for (const auto& item : m_repoItem) changed |= item && item->Refresh();
    return changed;
}
void UIXRadioButton::Decorate(bool instant, bool forced) {
    for (const auto& item : m_repoItem) {
        if (item) item->Decorate(instant, forced);
    }
}

// Checks

UIXRadioButtonItem* UIXRadioButton::SetCheck(UIXRadioButtonItem* item, bool value, bool instant) {
    // A null item counts as not in the group, so the other setters can pass on a lookup that found
    // nothing.
    if (!ExistsItem(item) || item->isChecked() == value) return nullptr;
    UIXRadioButtonItem* const before = GetCheckedItem();
    // Both flags change before either item is shown, so ShowChange doesn't run while two are
    // checked. With item 1 checked, SetCheck(3, true) clears 1, checks 3, shows both and returns
    // item 1.
    if (before) before->m_checked = false;
    item->m_checked = value;
    for (UIXRadioButtonItem* changed : {before, item}) {
        if (changed) changed->ShowChange(instant);
    }
    return before;
}
UIXRadioButtonItem* UIXRadioButton::SetCheck(int itemID, bool checkon, bool instant) {
    return SetCheck(FindItem(itemID), checkon, instant);
}
UIXRadioButtonItem* UIXRadioButton::SetCheckIndex(int index, bool checkon, bool instant) {
    return SetCheck(Item(index), checkon, instant);
}
UIXRadioButtonItem* UIXRadioButton::SetCheckOffAll(bool instant) {
    return SetCheck(GetCheckedItem(), false, instant);
}

void UIXRadioButton::ProcessOnChange(UIXRadioButtonItem& item) {
    const bool willBeCheckOn = !item.isChecked();
    if (!item.isEnabled() || (!willBeCheckOn && !m_allowClickToTurnOff)) return;
    struct Changing {
        ~Changing() { previousItem = nullptr; }
    } const changing;
    // Has to be read before SetCheck clears that item's check. The validate callback can use it
    // too, and the destructor of changing resets it on either way out.
    previousItem = GetCheckedItem();
    if (m_onValidate && !m_onValidate(*this, item, willBeCheckOn)) return;
    SetCheck(&item, willBeCheckOn);
    onChange();
}

// Touches of the items

struct Touched {
    // Keeps the item before, to put it back instead of null, so a touch raised inside a callback
    // leaves the outer one its currentItem.
    explicit Touched(UIXRadioButtonItem& item)
        : before(std::exchange(UIXRadioButton::currentItem, Ref<UIXRadioButtonItem>(item))) {}
    ~Touched() { UIXRadioButton::currentItem = before; }
    const Ref<UIXRadioButtonItem> before;
};
void UIXRadioButton::NotifyOnPressInternal(UIXRadioButtonItem& item, bool isPressed) {
    const Touched touched(item);
    if (ExistsItem(&item)) NotifyPressed(isPressed);
}
void UIXRadioButton::NotifyOnClickInternal(UIXRadioButtonItem& item) {
    const Touched touched(item);
    if (ExistsItem(&item)) NotifyClicked();
}
void UIXRadioButton::InvokePressEvent(bool isPressed) {
    // The check changes before the base class's part, which thus already finds the new state.
    // currentItem must be set here, as it is inside NotifyOnPressInternal.
    if (isPressed && m_changeCheckStateWhenPress) ProcessOnChange(*currentItem);
    UIXButton::InvokePressEvent(isPressed);
}
void UIXRadioButton::InvokeClickEvent() {
    if (!m_changeCheckStateWhenPress) ProcessOnChange(*currentItem);
    UIXButton::InvokeClickEvent();
}

static const Named<UIXRadioButton> s_named;
static const Named<UIXRadioButtonItem> s_item;

}  // namespace game
