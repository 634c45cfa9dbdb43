// Reconnects the client when the phone has moved to another network and the old connection is poor. Such a connection
// may hang for long.
#pragma once
#include "core/TMonoSingleton.h"
#include "engine/Device.h"

namespace game {

class NetworkManager final : public TMonoSingleton<NetworkManager> {
public:
    Event<void(Reachability before, Reachability now)> ReachabilityChanged;  // noticed only while answers are slow

    void start() override;
    void update() override;

private:
    void OnReachabilityChanged(Reachability before, Reachability now);

    Reachability m_reachability = Reachability::None;
};

}  // namespace game
