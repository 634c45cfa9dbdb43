// Lets the player write a mail to another player, or to all members of his guild.
//     Open<GUI_MailWritePopup>({.userID = sender, .userName = name});
//     Open<GUI_MailWritePopup>({.toGuild = true});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct FoundUser;

class GUI_MailWritePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t userID = 0;  // 0: the player searches for the receiver in this popup
        std::string userName = {};
        bool toGuild = false;
    };
    Bound<SceneObject> goInputUserName{"goInputUserName"};
    Bound<Input> input_userName{"goInputUserName/input_userName"}, input_info{"input_info"};
    Bound<Label> lbl_constName{"lbl_constName"};
    Bound<Label> lbl_changedMessage{"lbl_changedMessage"};  // the refused message, with its forbidden parts in red
    Bound<UIButtonEx> btn_enter{"goInputUserName/btn_enter"}, btn_send{"btn_send"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void Begin();
    void ShowAll();
    void OnTyped();
    void OnClickSearch();
    void OnChosen(const FoundUser& user);
    void OnClickSend();
    void Send(const std::string& message);
    template <class Answer>
    void OnSent(const Answer&) {
        Close();
    }

    PARAM m_param;
};

}  // namespace game
