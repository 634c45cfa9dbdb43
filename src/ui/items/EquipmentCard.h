// Shows a piece of the commander's equipment with all that it does: its level among those of its kind, its options, and
// those of its set.
//     BoundGroup<EquipmentCard> card{"m_EquipmentUI"};
//     card->Show(*User::EquipInventoryContainer().GetData(id));  // the player's
//     card->Show({reward, 3});                                   // any other, of the third level
#pragma once
#include "model/items/EquipmentTexts.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct ShownEquipment {
    ObjID id;
    std::int64_t level = 0, exp = 0;
    std::int32_t awakenLv = 0;

    ShownEquipment(const ObjID& id, std::int64_t level, std::int32_t awakenLv = 0)
        : id(id), level(level), awakenLv(awakenLv) {}
    template <class Equipment>
    requires requires(const Equipment& piece) { piece.MyObjID, piece.Level, piece.Exp, piece.AwakenLv; }
    ShownEquipment(const Equipment& piece)
        : id(piece.MyObjID), level(piece.Level), exp(piece.Exp), awakenLv(piece.AwakenLv) {}
};
std::vector<Util::BuffLine> OptionsOf(const ShownEquipment& piece, Util::AwakenText awakened);

struct EquipmentCard {
    static constexpr int kLevels = 5;
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblTitleTier{"m_lblTitleTier"};
    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Label> m_lblTierCurr{"m_lblTierCurr"}, m_lblTierNext{"m_lblTierNext"};
    Bound<ProgressBar> m_barExp{"m_barExp"};
    BoundList<Label> m_arrTierName{"m_arrTierName", kLevels};
    BoundList<Sprite> m_arrTierBar{"m_arrTierBar", kLevels};
    BoundList<SceneObject> m_arrTierSelected{"m_arrTierSelected", kLevels};
    Bound<UISheet> m_SheetOption{"m_SheetOption"}, m_SheetSetOption{"m_SheetSetOption"};

    // False when there is no such piece; the card stays as it was.
    bool Show(const ShownEquipment& piece, Util::AwakenText awakened = Util::AwakenText::Result) const;
};

}  // namespace game
