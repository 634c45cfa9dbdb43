// Shows the player when a region of the field map opens, both on the field and in the home base. After a login it shows
// the last region that has opened in the meantime.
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
