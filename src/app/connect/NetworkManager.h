// When the phone moves from one network to another, the old connection may hang for long. So a poor one is given up,
// and the client reconnects over the new network.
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
