// What the player thinks of the game, in his own words, for those who make it.
//     Open<GUI_OpinionSendPopup>({.onCancel = [] { … }});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_USER_OPINION_ACK;
}

class GUI_OpinionSendPopup final : public PopupDisplay {
public:
    struct PARAM {  // what follows once it has closed
        Callable<void()> onCancel = {}, onOK = {};
    };
    Bound<Input> inputTitle{"inputTitle"}, inputContent{"inputContent"};
    Bound<Label> lblTextLength{"lblTextLength"};
    Bound<UIButtonEx> btnSend{"btnSend"};

protected:
    void OnBuilt() override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void Begin();
    void ShowAll();
    bool CanSend() const;
    void OnClickSend();
    void OnSent(const proto::GS_USER_OPINION_ACK&);
    void CloseWith(const Callable<void()>& then);
    PARAM m_param;
};

}  // namespace game
