// Lets the player collect what the supply plane has brought, and offers the package that doubles it.
//     Open<GUI_TransportSupplyPopup>({airStrip.OID()});
#pragma once
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_TransportSupplyPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID buildingOID;  // the air strip
    };
    Bound<UIButtonEx> btn_getReward{"btn_getReward"}, btn_inAppPurchace{"btn_inAppPurchace"};
    Bound<Label> lbl_btnGetReward{"btn_getReward/lbl_btnGetReward"};
    Bound<Label> lbl_btnInAppPurchace{"btn_inAppPurchace/lbl_btnInAppPurchace"};
    Bound<Label> lbl_inAppPurchaceTitle{"lbl_inAppPurchaceTitle"}, lbl_inAppPurchaceInfo{"lbl_inAppPurchaceInfo"};
    Bound<Sprite> spr_benefitsIcon{"spr_benefitsIcon"}, spr_benefitsInfinity{"spr_benefitsInfinity"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickCollect();
    void OnClickPackage();

    PARAM m_param;
};

}  // namespace game
