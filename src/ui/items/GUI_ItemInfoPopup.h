// Tells what a thing is, and how many of it somebody gets. For equipment, see GUI_EquipmentInfoPopup.
//     Open<GUI_ItemInfoPopup>({.objID = reward});
#pragma once
#include "engine/ScrollView.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID objID;  // with the amount
    };
    Bound<Label> m_lblTitleName{"m_lblTitleName"};
    BoundGroup<ItemSlot> m_slot{"m_slot"};
    Bound<ScrollView> m_svContents{"m_svContents"};
    Bound<Label> m_lblContents{"m_svContents/m_lblContents"};

protected:
    void OnBuilt() override;

private:
    void ShowItem();
    PARAM m_param;
};

}  // namespace game
