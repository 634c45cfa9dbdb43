// A question that the player may silence. Once its choice is stored, the box answers with the first button and doesn't
// even open.
#pragma once
#include "ui/messages/MessageBoxDisplay.h"

namespace game {

class GUI_CheckMsgbox final : public MessageBoxDisplay {
public:
    // These choices are settings of the player's, who can take them back. Others stay on the device.
    static constexpr std::string_view SHOP_PREFESKEY = "PurchaseCheckBox";
    static constexpr std::string_view USE_GOLD = "UseGoldPopup";
    static constexpr std::string_view USE_RESOURCE = "UseResourcePopup";

    struct OPTION {
        std::string CheckBoxText, PlayerPrefsKey;
        bool CheckTimer = false, ActiveCheckBox = true;
    };
    Bound<SceneObject> goRootCheckBox{"checkBox"}, goCheckBoxMsg{"checkBox/tick"};
    Bound<Button> btnCheckBoxMsg{"checkBox"};
    Bound<Label> lblCheckBoxMsg{"checkBox/lblCheckBoxMsg"};

    void OpenByManager(const MessageBox::Setting& message) override;

protected:
    void OnBuilt() override;
    void OnClickResult(int buttonNo) override;
    void ShowMessage() override;

private:
    void OnClickCheckBox();
    bool IsSilenced() const;
    void Silence() const;

    OPTION m_option;
    bool m_checked = false;
};

}  // namespace game
