// Shows the player that a region of the field map has opened, as soon as he is there. After a login this is the last
// one that has opened since he began to play, unless he has seen it.
#pragma once
#include "core/ObjID.h"
#include "core/TMonoSingleton.h"
#include "core/containers/HashSet.h"
#include "engine/Timer.h"

namespace game {

class LockRegionWatch final : public TMonoSingleton<LockRegionWatch> {
public:
    void Begin();  // called after each login

private:
    void Check();

    HashSet<ObjID> m_closed;
    Subscription m_checking;
};

}  // namespace game
