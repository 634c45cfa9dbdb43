// Changes the commander's name. While the player types, the popup says what is wrong with the name. Once he pauses, it
// asks the server whether the name is taken.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_USER_FIND_NAME_ACK;
}

class GUI_CommanderNickNameChangePopup final : public PopupDisplay {
public:
    Bound<Input> ipt_nickName{"ipt_nickName"};
    Bound<Label> lbl_err{"lbl_err"};
    Bound<SceneObject> Root_Ticket{"Root_Ticket"}, Root_Gold{"Root_Gold"};
    Bound<UIButtonEx> btn_changeTicket{"Root_Ticket/btn_changeTicket"}, btn_changeGold{"Root_Gold/btn_changeGold"};
    Bound<Label> lbl_ticketCount{"Root_Ticket/lbl_ticketCount"}, lbl_GoldCout{"Root_Gold/lbl_GoldCout"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    enum class Finding { Good, Nothing, Length, Letters, Own, Unknown, Taken };
    Finding LookAtName() const;  // does all checks that need no server
    void Begin();
    void ShowPrice();
    void ShowFinding(Finding finding);
    void OnTyped();
    void Look();
    Routine AskInAWhile();
    void Ask();
    void OnFound(const proto::GS_USER_FIND_NAME_ACK* answer, const IPACKET_ERROR* error);
    void OnClickChange();

    bool m_isTouched = false;  // the player has typed something
    std::string m_asked;       // the name that the server is looking for
    RoutineHandle m_rest;
};

}  // namespace game
