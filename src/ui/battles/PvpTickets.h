// What the windows of the arena share: whether it is open at all, and the tickets that its battles cost.
//     PvpTickets tickets{"lbl_ticketCount", "lbl_ticketTime", "btn_addTicket"};
//     tickets.Bind(*this);                          // in OnBuilt
//     Every(500ms, &GUI_X::PassTime);               // there: tickets.Show();
//     if (!CheckPvpIsOn() || !PvpTickets::Check()) return;  // before a battle
#pragma once
#include "ui/controls/Controls.h"

namespace game {

bool CheckPvpIsOn();  // else the player is told, and the arena's windows close

class PvpTickets : WindowPart {
public:
    PvpTickets(const char* count, const char* time, const char* add) : m_count(count), m_time(time), m_add(add) {}
    void Bind(GUIDisplay& window);
    void Show() const;
    static bool Check();  // without one he is led to more of them

private:
    Bound<Label> m_count, m_time;  // "3/5", and how long until the next one
    Bound<UIButtonEx> m_add;
};

}  // namespace game
