// Requests that leave only one at a time: the next one waits until this one is answered, refused or ten seconds old.
// The registered ones are remembered for good, also when the connection is lost.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

class SyncProtocols {
public:
    double SyncLimitDuration = 10;

    // Any of its answers ends it. Meanwhile a screen may hold the player's touches back.
    void RegistSyncProtocol(ePACKET_ID request, ePACKET_ID answer, bool useBlockScreen);
    void RemoveSyncProtocol(ePACKET_ID request) { m_protocols.erase(request); }
    bool IsSyncProtocol(ePACKET_ID request) const { return m_protocols.contains(request); }
    bool IsBlockScreenProtocol(ePACKET_ID request) const;
    void RegistSyncTimeOutAction(ePACKET_ID request, std::function<void(ePACKET_ID)> action);  // of a registered one

    bool IsDuringSync() const { return !m_during.empty(); }
    bool IsProtocolDuringSync(ePACKET_ID request) const { return m_during.contains(request); }
    bool SetProtocolDuringSync(ePACKET_ID request);   // false outside of play, where nothing has to wait
    void ClearProtocolDuringSync(ePACKET_ID answer);  // ends the request that this answers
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
    std::set<ePACKET_ID> m_during;
    double m_trySyncTime = 0;  // since the latest of them left
};

}  // namespace game
