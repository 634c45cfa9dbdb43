// Lets the player write what he thinks of the game, and sends it to the game's makers.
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
    struct PARAM {  // called once the popup has closed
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
