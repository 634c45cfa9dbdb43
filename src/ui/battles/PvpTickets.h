// What the windows of the arena share: whether the arena is open, and the tickets that its battles cost.
//     PvpTickets tickets{"lbl_ticketCount", "lbl_ticketTime", "btn_addTicket"};
//     tickets.Bind(*this);                          // in OnBuilt
//     Every(500ms, &GUI_X::PassTime);               // there: tickets.Show();
//     if (!CheckPvpIsOn() || !PvpTickets::Check()) return;  // before a battle
#pragma once
#include "ui/controls/Controls.h"

namespace game {

bool CheckPvpIsOn();  // if not, tells the player and closes the arena's windows

class PvpTickets : WindowPart {
public:
    PvpTickets(const char* count, const char* time, const char* add) : m_count(count), m_time(time), m_add(add) {}
    void Bind(GUIDisplay& window);
    void Show() const;
    static bool Check();  // false: no ticket is left; offers more of them

private:
    Bound<Label> m_count, m_time;  // "3/5", and the time until the next one
    Bound<UIButtonEx> m_add;
};

}  // namespace game
