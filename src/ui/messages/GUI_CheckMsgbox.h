// A question with a checkbox that silences it, if the player also presses the first button. From then on the box
// doesn't open, and answers with that button itself.
#pragma once
#include "ui/messages/MessageBoxDisplay.h"

namespace game {

class GUI_CheckMsgbox final : public MessageBoxDisplay {
public:
    // Choices under these keys are settings, which the player can change back. Others are only stored on the device.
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
