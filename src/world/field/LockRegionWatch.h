// Tells the player when a region of the field map opens, wherever he is then, and at the start of the last one that has
// opened while he was away.
#pragma once
#include "core/ObjID.h"
#include "core/TMonoSingleton.h"
#include "core/containers/HashSet.h"
#include "engine/Timer.h"

namespace game {

class LockRegionWatch final : public TMonoSingleton<LockRegionWatch> {
public:
    void Begin();  // anew with each login

private:
    void Check();

    HashSet<ObjID> m_closed;
    Subscription m_checking;
};

}  // namespace game
