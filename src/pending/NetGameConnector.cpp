/*
 * Records each connection request by name. The refresh alone goes further and may wait for the
 * config server's answer.
 */
#include "net/NetGameConnector.h"

#include "pending/NotBuilt.h"
#include "platform/login/TargetServerController.h"

namespace game {

engine::Routine NetGameConnector::RefreshTargetServerInfo(bool) {
    NotBuilt("NetGameConnector::RefreshTargetServerInfo");
    // Once a target server is set, further refreshes load nothing, whatever the flag says.
    if (!TargetServerController::TargetServerSet) co_await TargetServerController::LoadConfigServerInfo();
}
bool NetGameConnector::ConnectToGameServer() {
    NotBuilt("NetGameConnector::ConnectToGameServer");
    // Tells the caller that no connection was made.
    return false;
}
void NetGameConnector::ConnectToAuthGame(bool) {
    NotBuilt("NetGameConnector::ConnectToAuthGame");
}
void NetGameConnector::Reset(bool) {
    NotBuilt("NetGameConnector::Reset");
}
void NetGameConnector::ConnectToAuth(const std::string&, const std::string&) {
    NotBuilt("NetGameConnector::ConnectToAuth");
}
void NetGameConnector::LoadUserContentsInfo() {
    NotBuilt("NetGameConnector::LoadUserContentsInfo");
}

}  // namespace game
