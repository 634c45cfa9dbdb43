// Opens when the hired builder would leave before the upgrade is finished. Gold keeps the builder longer, and the shop
// has one who stays for good.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ConstructionOverTimePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
        std::int64_t seconds = 0;  // that the upgrade takes
    };

    Bound<Label> lbl_Level{"lbl_Level"}, lbl_BuildingName{"lbl_BuildingName"}, lbl_OverTime{"lbl_OverTime"};
    Bound<Sprite> spr_BuildingImg{"spr_BuildingImg"};
    Bound<UIButtonEx> btn_Use{"btn_Use"};
    Bound<Label> lbl_Cost{"btn_Use/lbl_Cost"}, lbl_InAppTitle{"lbl_InAppTitle"};
    Bound<SceneObject> go_InAppBuyed{"go_InAppBuyed"}, go_InAppInfo{"go_InAppInfo"};
    Bound<UIButtonEx> btn_InAppInfo{"go_InAppInfo/btn_InAppInfo"};

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    std::int64_t SecondsOver() const;  // 0 or less: the builder stays long enough, or there is none
    void ShowProduct();
    void OnClickUse();
    void OnClickProduct();

    PARAM m_param;
    int m_product = 0;  // kind of the shop's product; 0: none
};

}  // namespace game
