/*
 * Hands packets and events to the open displays one after another; for events, the manager's own
 * hook gets its turn after them. The notify methods differ only in the call they pass to
 * TellDisplays, which holds the order and the checks. The layer ids returned here are what the
 * base class numbers for its panel depths.
 */
#include "ui/system/GUIManager.h"

#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIDisplay.h"

namespace game {

// Goes through a copy of the list, because a display may cause another delivery meanwhile.
template <class Call>
void GUIManager::TellDisplays(const Call& call) {
    const auto displays = OpenedDisplays();
    for (auto display = displays.rbegin(); display != displays.rend(); ++display) {
        // An earlier receiver may have destroyed this one, so it is tested before the cast.
        auto* receiver = isAlive(**display) ? dynamic_cast<GUIDisplay*>(*display) : nullptr;
        if (receiver) call(*receiver);
    }
}

void GUIManager::NotifyGamePacketReceived(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error) {
    TellDisplays([&](GUIDisplay& display) { display.ReceiveGamePacket(protocol, packet, error); });
}
void GUIManager::NotifyGameEventDispatched(std::string_view eventID, const EventParam& param) {
    TellDisplays([&](GUIDisplay& display) { display.DispatchGameEvent(eventID, param); });
    OnDispatchGameEvent(eventID, param);
}
void GUIManager::NotifyGameEventUpdated(const EventIDs& eventIDs) {
    TellDisplays([&](GUIDisplay& display) { display.UpdateGameEvent(eventIDs); });
    OnUpdateGameEvent(eventIDs);
}

std::vector<int> MainGUIManager::ReturnRegisteredDisplayLayerIDs() const {
    return {Lowest, Background, Window, OverWindow, Popup, OverPopup, Hover, TopMost};
}
std::vector<int> SystemGUIManager::ReturnRegisteredDisplayLayerIDs() const {
    // Gaps between the ids cost no depth: sorted, 0, 4, 5, 7 and 13 get the numbers 0 to 4.
    return {Lowest, MessageBox, Loading, SystemMessageBox, Debug};
}
void SystemGUIManager::OnPreLoop() {
    MessageBox::UpdateMessages();
    ToastMessage::UpdateMessages();
}

}  // namespace game
