// Looks up this client's servers in the record of all servers, which is the same for every client.
//     co_await TargetServerController::LoadConfigServerInfo();
//     if (TargetServerController::TargetServerSet) Connect(S3URL::CurrentServer->authserver);
#pragma once
#include "engine/Routine.h"

namespace game {

class TargetServerController {
public:
    static inline bool IsDone = false;           // the last search has ended
    static inline bool TargetServerSet = false;  // the last search has found a server
    static void Reset() { IsDone = TargetServerSet = false; }

    static engine::Routine LoadConfigServerInfo();
    static bool IsValidBundleVersion();  // this build is new enough for the server
};

}  // namespace game
