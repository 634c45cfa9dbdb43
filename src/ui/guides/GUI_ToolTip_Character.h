// Shows a hero beside a window who recommends a product that helps there. Open it with
// GUI_Utility::OpenProductGuideToolTip.
#pragma once
#include "data/tables/CLIENT_PRODUCT_GUIDE_INFO.h"
#include "ui/guides/ProductGuide.h"
#include "ui/system/WindowDisplay.h"

namespace game {

// Describes a window in which a hero recommends a product beside another window. The opener names
// that window by its UI_Kind, which selects the table rows to choose from, and passes the windows
// to close when the player follows the advice. SetDepth ties the hero's depth to the parent
// window.
class GUI_ToolTip_Character final : public WindowDisplay {
public:
    // The numbers are used to look up rows in the guide table and follow the order of kWindows in
    // KindOf, so a new window must be added at the same place in both.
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
            // Adds 1 because None takes 0: GUI_Sniper is at index 3 and gives 4.
            if (kWindows[i] == displayID) return static_cast<UI_Kind>(i + 1);
        }
        return UI_Kind::None;
    }

    struct PARAM {
        UI_Kind Kind = UI_Kind::None;
        std::vector<Ref<GUIDisplayBase>> CloseDisplays;  // closed when the player goes to the shop
        std::vector<ObjID> NecessaryConditions;
        Vec3 Scale{1, 1, 1};
        bool ForceDepthUpdate = false;
    };
    void SetDepth(const GUIDisplayBase& parentDisplay);  // above that window

    static constexpr int kPlaces = 4;
    struct Bubble {
        Bound<Label> lbl_NotiText{"lbl_NotiText"}, lbl_Move{"btn_Move/lbl_Move"};
        Bound<Button> btn_Move{"btn_Move"};
    };
    BoundGroups<Bubble> go_Notitext{"go_Notitext", kPlaces};
    Bound<Panel> pn_Character{"go_CharacterRoot"};
    GuideSpeaker speaker{"fxNode"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void KeepDepth();
    void OnClickMove();

    PARAM m_param;
    // Row chosen by ShowAll; null until a guide has been found.
    const CLIENT_PRODUCT_GUIDE_INFO::tagTABLE* m_guide = nullptr;
    Ref<const GUIDisplayBase> m_parent;
};

}  // namespace game
