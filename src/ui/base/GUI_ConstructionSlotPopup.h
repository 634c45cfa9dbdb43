// Where the player hires another builder: for some time with an item, or for good from the shop.
//     Open<GUI_ConstructionSlotPopup>({.buildingPosition = position, .parent = *this});  // back to the upgrade
#pragma once
#include "ui/items/ItemUseRow.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ConstructionSlotPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
        Ref<GUIDisplay> parent;  // the upgrade that waits for a builder
    };
    Bound<UISheet> sheetItem{"sheetItem"};
    Bound<Label> lbl_inAppPurchaceTitle{"lbl_inAppPurchaceTitle"};
    Bound<SceneObject> go_InAppDetail{"go_InAppDetail"}, go_InAppPurchaseComplete{"go_InAppPurchaseComplete"};
    Bound<UIButtonEx> btn_InAppDetail{"go_InAppDetail/btn_InAppDetail"};
    Bound<Label> lbl_InAppDetail{"go_InAppDetail/btn_InAppDetail/lbl_InAppDetail"};
    Bound<Label> lbl_InAppPurchaseComplete{"go_InAppPurchaseComplete/lbl_InAppPurchaseComplete"};
    Bound<Label> lbl_btnInAppPurchace{"lbl_btnInAppPurchace"};

protected:
    void OnBuilt() override;

private:
    void ShowItems();
    void ShowProduct();
    void CloseWhenFull();
    void PassTime() { sheetItem->UpdateItemsInViewport(); }
    void OnUse(UsableItem& item);
    void OnClickProduct();

    PARAM m_param;
};

}  // namespace game
