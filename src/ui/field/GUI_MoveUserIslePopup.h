// Moves the player's base to a place on the field map, or calls a march back at once. Both cost an item, or gold if the
// player has none. The base can't move to another server's map yet.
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
        bool isServerMove = false;  // to the server whose map is shown
        EnumFieldIsleMoveType moveType{};
        ObjID returningMarch = {};  // if set, the popup offers to call this march back instead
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
    void CloseOnceHome();  // when the returning march is home
    ObjID Item() const;    // the item that pays for it; empty: none does
    void OnPayGold();
    void OnPayItem();
    void Go(const ObjID& item, std::int64_t gold);

    PARAM m_param;
    std::int64_t m_price = 0;  // in gold
};

}  // namespace game
