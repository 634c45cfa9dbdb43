/*
 * Registrations say which answers end a request, and a second map holds the requests that wait
 * now. SetProtocolDuringSync starts a wait, an answer ends it, and CountSyncTime, fed with the
 * elapsed seconds, first lifts the block on touches and later forgets the request. Starting a wait
 * refuses nothing by itself: a caller has to ask IsProtocolDuringSync before.
 */
#include "net/connection/SyncProtocols.h"

#include <algorithm>

#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "net/connection/OpenRequests.h"

namespace game {

static constexpr std::string_view kBlockedID = "Sync";

void SyncProtocols::RegistSyncProtocol(ePACKET_ID request, ePACKET_ID answer, bool useBlockScreen) {
    // Repeated calls for one request collect its answers, while the last call decides about the
    // screen.
    Protocol& protocol = m_protocols[request];
    protocol.answers.insert(answer);
    protocol.useBlockScreen = useBlockScreen;
}
bool SyncProtocols::IsBlockScreenProtocol(ePACKET_ID request) const {
    const auto found = m_protocols.find(request);
    return found != m_protocols.end() && found->second.useBlockScreen;
}
void SyncProtocols::RegistSyncTimeOutAction(ePACKET_ID request, std::function<void(ePACKET_ID)> action) {
    // Throws std::out_of_range if the request isn't registered.
    m_protocols.at(request).onTimeOut = std::move(action);
}

bool SyncProtocols::SetProtocolDuringSync(ePACKET_ID request) {
    if (!GameFlow::IsInGame()) return false;
    m_during[request] = 0;
    // All waiting requests share this clock, so each new one gives the block its full time again.
    m_trySyncTime = 0;
    if (IsBlockScreenProtocol(request)) Util::ShowWaitingBlockScreen(kBlockedID);
    return true;
}

void SyncProtocols::ClearProtocolDuringSync(ePACKET_ID answer) {
    if (answer == ePACKET_ID::ID_ERROR_ACK) return;  // its handler ends the refused request instead
    const auto ended = std::ranges::find_if(m_during, [&](const auto& request) {
        const auto protocol = m_protocols.find(request.first);
        return protocol != m_protocols.end() && protocol->second.answers.contains(answer);
    });
    if (ended == m_during.end()) return;
    const ePACKET_ID request = ended->first;
    m_during.erase(ended);
    if (IsBlockScreenProtocol(request)) Util::HideWaitingBlockScreen(kBlockedID);
}
void SyncProtocols::ClearProtocolDuringSync() {
    m_during.clear();
    Util::ClearWaitingBlockScreen();
}

void SyncProtocols::CountSyncTime(double seconds) {
    if (m_during.empty()) return;
    // The limit is acted on only in the call that crosses it, for example from 9.8 to 10.3
    // seconds. Later calls find it already passed.
    const bool wasInTime = m_trySyncTime <= SyncLimitDuration;
    m_trySyncTime += seconds;
    if (wasInTime && m_trySyncTime > SyncLimitDuration) {
        // Loops over a copy, because an action may end or start requests and so change the map.
        for (const auto& [request, waited] : std::map(m_during)) {
            const auto protocol = m_protocols.find(request);
            if (protocol != m_protocols.end() && protocol->second.onTimeOut) protocol->second.onTimeOut(request);
        }
        Util::ClearWaitingBlockScreen();
    }
    for (auto& [request, waited] : m_during) waited += seconds;
    // Unlike the shared clock, this limit counts for each request on its own.
    std::erase_if(m_during, [](const auto& request) { return request.second > OpenRequests::kLongestWait; });
}

}  // namespace game
