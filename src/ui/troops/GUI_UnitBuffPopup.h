// Shows the sockets of a category of units with their buffs, and exchanges the buffs for new ones at a price.
//     Open<GUI_UnitBuffPopup>({.unit = unit});
#pragma once
#include "engine/Animator.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/SocketSlot.h"

namespace game {
namespace proto {
struct GS_UNIT_SOCKET_CHANGE_ACK;
}

class GUI_UnitBuffPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID unit;  // any unit of the category; the way back leads to it
    };
    BoundGroups<SocketSlot> lst_Socket{"lst_Socket", SocketSlot::kMost};
    NeedSheet costs{"sheet_Consumption"};
    Bound<UIButtonEx> btn_Change{"btn_Change"}, btn_Help{"btn_Help"};
    Bound<Animator> ani_Effect{"ani_Effect"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    EnumCategory Units() const { return m_param.unit.Category(); }
    void ShowAll();
    void ShowEffects(bool shown);
    void OnClickChange();
    void Change();
    void OnChanged(const proto::GS_UNIT_SOCKET_CHANGE_ACK& answer);
    Routine PlayChange();

    PARAM m_param;
    bool m_isPlaying = false;
    RoutineHandle m_change;
};

}  // namespace game
