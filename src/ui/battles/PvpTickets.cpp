/*
 * Guards the entrance to arena battles and shows the supply of tickets. CheckPvpIsOn tests whether
 * the content is active, PvpTickets::Check whether a ticket is left, and both tell the player when
 * the answer is no. Amounts are read anew on each call, so nothing has to be kept in step, but the
 * countdown moves only as often as the window calls Show.
 */
#include "ui/battles/PvpTickets.h"

#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "events/GameEvent.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NextPoint.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

constexpr EnumResourcePoint kTickets = EnumResourcePoint::GlobalPVPTicket;

// Meant for answering an action of the player: a call from a timer would repeat the message and
// the event each time.
bool CheckPvpIsOn() {
    if (Global::ContentStateManager().GetContentStateActive(EnumContentState::GLOBAL_PVP)) return true;
    ToastMessage::Show(Util::Text("E_UNIT_CONTENTS_OFF_MESSAGE"));
    Raise(ID::UI_GLOBALPVP_BATTE_CONTENTOFF);
    return false;
}

void PvpTickets::Bind(GUIDisplay& window) {
    Listen(window, m_add, [] {
        if (CheckPvpIsOn()) Open<GUI_VigorLackPopup>({.type = kTickets});
    });
}
void PvpTickets::Show() const {
    m_count->text = std::to_string(User::ResourcePointContainer().GetAmount(kTickets)) + "/" +
                    std::to_string(User::GetResourcePointCapacity(kTickets));
    const auto left = Util::TimeToNextPoint(kTickets);
    m_time->text = left ? Util::TimeSpanToDigitalString(*left) : "";
}
// Spends nothing, so a ticket counted here is still there afterwards.
bool PvpTickets::Check() {
    if (User::ResourcePointContainer().GetAmount(kTickets) > 0) return true;
    Open<GUI_VigorLackPopup>({.type = kTickets});
    return false;
}

}  // namespace game
