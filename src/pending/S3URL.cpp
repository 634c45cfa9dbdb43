#include "platform/S3URL.h"

#include "core/Enums.h"
#include "pending/NotBuilt.h"

namespace game {

EnumAuthServerType S3URL::GetAuthServerType() {
    NotBuilt("S3URL::GetAuthServerType");
    return EnumAuthServerType::Live;  // what this client is built for
}
bool S3URL::IsWatchNetDelay() {
    NotBuilt("S3URL::IsWatchNetDelay");
    return false;
}

}  // namespace game
