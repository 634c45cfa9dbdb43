// Shows how the client is doing: frame rate, memory, traffic and, on demand, its logins and its device.
#pragma once
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_StatusPopup final : public DebugWindow {
public:
    Bound<Label> lbl_fps{"lbl_fps"}, lbl_memory{"lbl_memory"}, lbl_memory_total{"lbl_memory_total"};
    Bound<Label> lbl_packet_up{"lbl_packet_up"}, lbl_packet_dn{"lbl_packet_dn"}, lbl_ping{"lbl_ping"};
    Bound<Label> lbl_ext_info{"lbl_ext_info"};
    Bound<Button> btn_open_ext_info{"btn_open_ext_info"};

protected:
    void OnBuilt() override;

private:
    void OnClickOpenExtInfo();
    void ShowAll();
    static std::string MoreInfo();
};

}  // namespace game
