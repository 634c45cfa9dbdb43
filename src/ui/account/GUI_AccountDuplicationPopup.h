// Opens when the login that the player wants to link already belongs to another account. The player goes on with the
// current commander, who takes the login over, or with the other account's commander. Either way the game starts anew.
//     Open<GUI_AccountDuplicationPopup>({.other = account});
#pragma once
#include "model/player/LinkAccount.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AccountDuplicationPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::optional<LinkAccount> other;  // none: that account has no commander
    };
    struct Commander {
        Bound<Label> Label_Name{"Label_Name"}, Label_Server{"Label_Server"};
        Bound<Sprite> Sprite_Port{"Sprite_Port"};
        Bound<CustomPortrait> Custom_Portraits{"Custom_Portraits"};
        void Show(const LinkAccount& commander) const;
    };
    BoundGroups<Commander> CommanderInfoObj{"CommanderInfoObj", 2};  // the player's own, and the other one
    BoundList<UIButtonEx> Btn_Link{"Btn_Link", 2};                   // goes on with that commander
    Bound<Label> Label_Info{"Label_Info"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickStay();
    void OnClickOther();
    PARAM m_param;
};

}  // namespace game
