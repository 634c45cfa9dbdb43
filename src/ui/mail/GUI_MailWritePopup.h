// A mail of the player's own: to one player, or to all of his guild.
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
        std::uint64_t userID = 0;  // 0: he looks for him here
        std::string userName = {};
        bool toGuild = false;
    };
    Bound<SceneObject> goInputUserName{"goInputUserName"};
    Bound<Input> input_userName{"goInputUserName/input_userName"}, input_info{"input_info"};
    Bound<Label> lbl_constName{"lbl_constName"};
    Bound<Label> lbl_changedMessage{"lbl_changedMessage"};  // what he wrote, with what may not stand there in red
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
    bool Send(const std::string& message) const;
    PARAM m_param;
};

}  // namespace game
