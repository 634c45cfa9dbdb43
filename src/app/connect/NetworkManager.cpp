/*
 * Compares the device's reachability with the last stored value while pings aren't normal, and in
 * the game closes the connection for a reconnect when one network has replaced another.
 */
#include "app/connect/NetworkManager.h"

#include "core/GameFlow.h"
#include "net/NetGame.h"

namespace game {

void NetworkManager::start() {
    ReachabilityChanged.add({this, &NetworkManager::OnReachabilityChanged});
    m_reachability = device().reachability;
}
void NetworkManager::update() {
    if (NetGame::Instance().PingChecker().PingState() == EnumPingState::Normal) return;
    // During normal pings the old value stays stored, so a change made meanwhile is noticed later.
    const Reachability before = std::exchange(m_reachability, device().reachability);
    if (before != m_reachability) ReachabilityChanged(before, m_reachability);
}
void NetworkManager::OnReachabilityChanged(Reachability before, Reachability now) {
    if (before == Reachability::None || now == Reachability::None) return;  // the ping checker handles these
    if (GameFlow::IsInGame()) NetGame::Instance().Close(TNetFB::EnumClose::WithReconnect);
}

}  // namespace game
