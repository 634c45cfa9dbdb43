// The server that the client was sent to, and what it may do there.
#pragma once
#include "core/EnumsFwd.h"

namespace game {

class S3URL {
public:
    static EnumAuthServerType GetAuthServerType();
    static bool IsWatchNetDelay();  // slow answers are to be reported
};

}  // namespace game
