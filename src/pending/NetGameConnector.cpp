#include "net/NetGameConnector.h"

#include "pending/NotBuilt.h"

namespace game {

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
