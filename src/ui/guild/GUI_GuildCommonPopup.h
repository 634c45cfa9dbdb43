// Shows a guild's building on the field map: either what it does, or what its next level brings. Members of its guild
// can upgrade it or take it down here.
//     OpenGuildBuilding(building, GUI_GuildCommonPopup::UIState::UPGRADE);
#pragma once
#include "core/ObjID.h"
#include "model/guild/GuildRules.h"
#include "ui/base/BuildingLines.h"
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct FODGuildBuilding;

class GUI_GuildCommonPopup final : public PopupDisplay {
public:
    enum class UIState { INFORMATION, UPGRADE };
    struct PARAM {
        ObjID OID;
        UIState eUIState{};
    };

    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Name{"lbl_Name"}, lbl_NextLevel{"go_Upgrade/lbl_NextLevel"},
        lbl_NextLevelTitle{"go_Upgrade/lbl_NextLevelTitle"};
    Bound<Sprite> spr_Building{"spr_Building"}, spr_NextLevel{"go_Upgrade/spr_NextLevel"};
    Bound<SceneObject> go_Upgrade{"go_Upgrade"}, go_AreaFunctionClosed{"go_AreaFunctionClosed"};
    BuildingLineSheet lines{"sheetList", "lbl_Empty"};
    Bound<UIButtonEx> btn_Collection{"btn_Collection"}, btn_Upgrade{"btn_Upgrade"},
        btn_UpgradeCancel{"btn_UpgradeCancel"};

protected:
    void OnBuilt() override;

private:
    struct Action;
    static const Action kActions[];
    const Action* ActionNow(const FODGuildBuilding& building) const;  // null for another guild's building
    void AskForDetail();
    void ShowAll();
    void OnClickAction(int action);
    void CloseSoon() { Close(); }

    PARAM m_param;
};

// Opens the popup once the server has sent the building's details.
void OpenGuildBuilding(const ObjID& building, GUI_GuildCommonPopup::UIState state);

}  // namespace game
