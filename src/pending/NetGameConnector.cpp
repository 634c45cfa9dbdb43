#include "net/NetGameConnector.h"

#include "pending/NotBuilt.h"

namespace game {

void NetGameConnector::Reset(bool) {
    NotBuilt("NetGameConnector::Reset");
}
void NetGameConnector::LoadUserContentsInfo() {
    NotBuilt("NetGameConnector::LoadUserContentsInfo");
}

}  // namespace game
