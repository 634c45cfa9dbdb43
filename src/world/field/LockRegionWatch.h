// Shows the player that a region of the field map has opened, as soon as he is there. After the start of the game, this
// is the last region that has opened since his account was made. After a lost connection, it is the last one that has
// opened meanwhile.
#pragma once
#include <cstdint>
#include <optional>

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

    std::optional<std::int64_t> m_player;  // the player who logged in last
    HashSet<ObjID> m_closed;
    Subscription m_checking;
};

}  // namespace game
