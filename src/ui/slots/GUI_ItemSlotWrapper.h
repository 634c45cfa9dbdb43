// Marks the place of an item slot in a window or a row, and creates the slot when it is first used.
//     BoundGroups<ItemSlot> slots{"slot", 4};
//     slots[0].Show(reward);          // with a tool tip on touch; an empty id hides the slot
//     slots[0]->SetDimmed(true);
//     FillSlots(slots, row.Rewards);  // one reward in each slot; slots without one are hidden
#pragma once
#include "ui/slots/GUI_ItemSlot.h"

namespace game {

class GUI_ItemSlotWrapper : public Component {
public:
    Setting<std::string> szItemObjName{"szItemObjName"};            // name of the slot's object; empty: the template's
    Setting<bool> userDragScrollView{"userDragScrollView", false};  // a drag on the slot scrolls the list around it

    GUI_ItemSlot& SLOT();
    void Show(const ObjID& content, const ItemSlotOptions& options = {});

    // Uses the slot that has only this content's look (GUI_ItemSlotVariants.h). False: there is none.
    bool Make(const ObjID& content, const ItemSlotOptions& options = {});
    static std::string_view GetSlotType(EnumCategory category, const ItemSlotOptions& options);  // that slot's template

private:
    void Place(GUI_ItemSlot& slot);
    void OpenToolTip();

    Ref<GUI_ItemSlot> m_item, m_slotBase;
    std::string m_slotType;
    ObjID m_content;
};

struct ItemSlot {
    Bound<GUI_ItemSlotWrapper> wrapper{""};

    void Show(const ObjID& content, const ItemSlotOptions& options = {}) const { wrapper->Show(content, options); }
    GUI_ItemSlot* operator->() const { return &wrapper->SLOT(); }
};
void FillSlots(const BoundGroups<ItemSlot>& slots, std::span<const ObjID> rewards);

}  // namespace game
