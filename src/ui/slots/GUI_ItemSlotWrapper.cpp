/*
 * Creates item slots under the object that marks their place and fills them with content. Show
 * works on the slot with all looks, which SLOT creates once and keeps, and connects its touch to
 * the tool tip. Make works on a second slot with a single look and replaces it when the content
 * needs another template. Both slots pass through Place, which attaches them and applies the
 * wrapper's settings.
 */
#include "ui/slots/GUI_ItemSlotWrapper.h"

#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/controls/UIEffect.h"
#include "ui/slots/GUI_ItemSlotVariants.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static constexpr std::string_view kDummyName = "dummySlot_item";  // a placeholder in layouts

GUI_ItemSlot& GUI_ItemSlotWrapper::SLOT() {
    if (m_item) return *m_item;
    for (const GUI_ItemSlot* other : object().getAll<GUI_ItemSlot>()) {
        if (other->object().name == kDummyName) destroyNow(other->object());
    }
    SceneObject* made = Util::CreateGUISlot("GUI_ItemSlot");
    if (!made) {
        QDebug::LogError("[GUI_ItemSlot] Prefab Load Fail");
        // A bare object stands in for the template, so callers still get a valid reference.
        made = new SceneObject("GUI_ItemSlot");
    }
    m_item = made->getOrAdd<GUI_ItemSlot>();
    Place(*m_item);
    return *m_item;
}

void GUI_ItemSlotWrapper::Place(GUI_ItemSlot& slot) {
    SceneObject& made = slot.object();
    made.setParent(&object());
    LocalResetTransform(made);
    made.setActive(true);
    if (!szItemObjName->empty()) made.name = szItemObjName;
    slot.SetDragScrollView(userDragScrollView);
}

// The id is stored because the tool tip reads it later, at the touch. Empty content returns before
// SLOT, so hiding a place never creates a slot.
void GUI_ItemSlotWrapper::Show(const ObjID& content, const ItemSlotOptions& options) {
    m_content = content;
    object().setActive(!content.IsEmpty());
    if (content.IsEmpty()) return;
    SLOT().Make(content, options);
    SLOT().BindButtonEvent({this, &GUI_ItemSlotWrapper::OpenToolTip});
}
void GUI_ItemSlotWrapper::OpenToolTip() {
    Util::OpenToolTip(m_content, SLOT().object(), {.positionOffset = {0, 30}});  // above the touched slot
}

std::string_view GUI_ItemSlotWrapper::GetSlotType(EnumCategory category, const ItemSlotOptions& options) {
    switch (category) {
        case EnumCategory::Item:
            return options.itemType == EnumItemType::PIECE ? "GUI_ItemSlotHeroPiece" : "GUI_ItemSlot2";
        case EnumCategory::Equipment:
            return options.big ? "GUI_ItemSlotEquipmentBig" : "GUI_ItemSlotEquipment";
        case EnumCategory::Resource:
        case EnumCategory::Treasure:
        case EnumCategory::Element:
        case EnumCategory::SelectReward:
        case EnumCategory::Gem:
        case EnumCategory::Accelerator:
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
        case EnumCategory::Hero:
            return "GUI_ItemSlot2";
        // Coupons and isle resources end here: they have no template of their own, and Make
        // returns false for them.
        default:
            return {};
    }
}

bool GUI_ItemSlotWrapper::Make(const ObjID& content, const ItemSlotOptions& options) {
    const std::string_view type = GetSlotType(content.Category(), options);
    if (type.empty()) return false;
    // A gem after a resource keeps the slot, as both use GUI_ItemSlot2; equipment after them
    // destroys it and creates another. After a failed load m_slotBase is null, so the next call
    // tries again even for the same type.
    if (!m_slotBase || m_slotType != type) {
        if (m_slotBase) destroyNow(m_slotBase->object());
        SceneObject* made = Util::CreateGUISlot(type);
        m_slotBase = made ? made->get<GUI_ItemSlot>() : nullptr;
        m_slotType = type;
        if (!m_slotBase) {
            QDebug::LogError("[{0}] Prefab Load Fail", type);
            return false;
        }
        Place(*m_slotBase);
    }
    m_slotBase->Make(content, options);
    return true;
}

void FillSlots(const BoundGroups<ItemSlot>& slots, std::span<const ObjID> rewards) {
    // Places past the last reward get an empty id, which hides them. Rewards past the last place
    // are not shown: 6 rewards in 4 slots show the first 4.
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i].Show(i < rewards.size() ? rewards[i] : ObjID());
}

static const Named<GUI_ItemSlotWrapper> s_named;
static const Named<GUI_ItemSlot2> s_item;
static const Named<GUI_ItemSlotHeroPiece> s_heroPiece;
static const Named<GUI_ItemSlotEquipment> s_equipment;
static const Named<GUI_ItemSlotEquipmentBig> s_equipmentBig;

}  // namespace game
