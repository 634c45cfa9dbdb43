// Moves the player's base to a place on the field map, or calls a march back at once: with an item, or for gold when he
// has none. To another server's map it can't move yet.
#pragma once
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_MoveUserIslePopup final : public PopupDisplay {
public:
    struct PARAM {
        FieldCell cell;
        bool isServerMove = false;  // to the server whose field he sees
        EnumFieldIsleMoveType moveType{};
        ObjID returningMarch = {};  // it asks whether to call that back instead
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_ItemDesc{"lbl_ItemDesc"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};
    Bound<Label> lbl_MoveItemName{"lbl_MoveItemName"};
    Bound<UIButtonEx> btn_MoveGold{"btn_MoveGold"}, btn_MoveItem{"btn_MoveItem"};
    Bound<Label> lbl_MoveGold{"btn_MoveGold/lbl_MoveGold"}, lbl_MoveGoldCost{"btn_MoveGold/lbl_MoveGoldCost"};
    Bound<Sprite> spr_MoveGoldIcon{"btn_MoveGold/spr_MoveGoldIcon"};
    Bound<Label> lbl_MoveItme{"btn_MoveItem/lbl_MoveItme"}, lbl_MoveItemCost{"btn_MoveItem/lbl_MoveItemCost"};
    Bound<Sprite> spr_MoveItemIcon{"btn_MoveItem/spr_MoveItemIcon"};

    FieldCell Target() const { return m_param.cell; }
    bool IsReturn() const { return !m_param.returningMarch.IsEmpty(); }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void CloseOnceHome();  // who is called back
    ObjID Item() const;    // that pays for it; empty when nothing does
    void OnPayGold();
    void OnPayItem();
    void Go(const ObjID& item, std::int64_t gold);

    PARAM m_param;
    std::int64_t m_price = 0;  // in gold
};

}  // namespace game
