// iPhones ask the player whether he may be tracked. This platform doesn't, so the status is always NOT_SUPPORT.
#pragma once
#include "engine/Callable.h"

namespace game::Corvane {

struct IOS {
    enum AuthorizationStatus { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED, NOT_SUPPORT };

    static int TrackingAuthorizationStatus() { return NOT_SUPPORT; }
    static void RequestTrackingAuthorization(const engine::Callable<void(int status)>& callback) {
        callback(NOT_SUPPORT);
    }
};

}  // namespace game::Corvane
