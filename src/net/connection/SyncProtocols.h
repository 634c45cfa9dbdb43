// Requests that are sent one at a time: while one waits for its answer, another of the same kind is refused, because
// the server would charge the player twice. Registrations last, even when the connection is lost.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

class SyncProtocols {
public:
    double SyncLimitDuration = 10;  // after so many seconds the player's touches are no longer blocked

    // Any registered answer ends the request. With `useBlockScreen`, a screen blocks the player's touches until then.
    void RegistSyncProtocol(ePACKET_ID request, ePACKET_ID answer, bool useBlockScreen);
    void RemoveSyncProtocol(ePACKET_ID request) { m_protocols.erase(request); }
    bool IsSyncProtocol(ePACKET_ID request) const { return m_protocols.contains(request); }
    bool IsBlockScreenProtocol(ePACKET_ID request) const;
    void RegistSyncTimeOutAction(ePACKET_ID request, std::function<void(ePACKET_ID)> action);  // registered ones only

    bool IsDuringSync() const { return !m_during.empty(); }
    bool IsProtocolDuringSync(ePACKET_ID request) const { return m_during.contains(request); }
    bool SetProtocolDuringSync(ePACKET_ID request);   // false outside the game, where no request has to wait
    void ClearProtocolDuringSync(ePACKET_ID answer);  // ends the request with this answer
    void ClearProtocolDuringSync();

protected:
    void CountSyncTime(double seconds);

private:
    struct Protocol {
        std::set<ePACKET_ID> answers;
        bool useBlockScreen = false;
        std::function<void(ePACKET_ID)> onTimeOut = {};
    };

    std::map<ePACKET_ID, Protocol> m_protocols;
    std::map<ePACKET_ID, double> m_during;  // with the seconds that they have waited
    double m_trySyncTime = 0;               // seconds since the last request was sent
};

}  // namespace game
