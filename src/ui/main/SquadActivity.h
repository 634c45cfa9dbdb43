// What the player's squads are doing on the field map, as the squad bar and the status board tell it.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {
struct FieldTaskObj;

struct SquadActivity {
    enum class Icon {
        None = -1,
        IsRunningBattle,
        IsGoToWhere,
        IsSupporting,
        IsResourceCollecting,
        IsComebackHome,
        IsScout,
        IsReadyBattle,
        IsConstructing
    };
    Icon icon = Icon::None;
    std::string text;       // ready to read
    bool hasClock = false;  // it takes from one of these to the other, in game time
    std::int64_t BeginTime = 0, EndTime = 0;
    int number = 0;  // among those that wait to fight the same target; 0: it doesn't wait
};
SquadActivity ActivityOf(const FieldTaskObj& march);
SquadActivity ActivityAt(const ObjID& host, const ObjID& squad);  // of one that is stationed there

// The face of who leads, or the scouts' picture.
std::string PortraitKeyOf(const FieldTaskObj* march, const std::vector<ObjID>& squads);

}  // namespace game
