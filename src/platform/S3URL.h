// The server that the client was sent to, and what it may do there.
#pragma once
#include <memory>

#include "core/EnumsFwd.h"

namespace game {

struct VersionCheckInfo;

class S3URL {
public:
    static inline std::shared_ptr<const VersionCheckInfo> CurrentServer;  // none until one is chosen

    static EnumAuthServerType GetAuthServerType();
    static bool IsWatchNetDelay();  // slow answers are to be reported
};

}  // namespace game
