// A character beside a window, who leads to a product that helps there. So far only what its openers need.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToolTip_Character : public WindowDisplay {
public:
    enum class UI_Kind {
        None,
        GUI_BuildingUpgradeWindow,
        GUI_TacticsLaboratoryInfoPopup,
        GUI_AdvertisementDlgPopup,
        GUI_Sniper
    };
    static constexpr UI_Kind KindOf(std::string_view displayID) {
        constexpr std::string_view kWindows[] = {"GUI_BuildingUpgradeWindow", "GUI_TacticsLaboratoryInfoPopup",
                                                 "GUI_AdvertisementDlgPopup", "GUI_Sniper"};
        for (int i = 0; i < 4; ++i) {
            if (kWindows[i] == displayID) return static_cast<UI_Kind>(i + 1);
        }
        return UI_Kind::None;
    }

    struct PARAM {
        UI_Kind Kind = UI_Kind::None;
        std::vector<Ref<GUIDisplayBase>> CloseDisplays;  // when the player goes to the shop
        std::vector<ObjID> NecessaryConditions;
        Vec3 Scale{1, 1, 1};
        bool ForceDepthUpdate = false;
    };
    void SetDepth(const GUIDisplayBase& parentDisplay);  // above that
};

}  // namespace game
