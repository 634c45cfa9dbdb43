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
    std::string text;       // display text, not a key
    bool hasClock = false;  // it lasts from BeginTime to EndTime, in game time
    std::int64_t BeginTime = 0, EndTime = 0;
    int number = 0;  // place among those that wait to fight the same target; 0: it doesn't wait
};
SquadActivity ActivityOf(const FieldTaskObj& march);
SquadActivity ActivityAt(const ObjID& host, const ObjID& squad);  // of a squad that is stationed at `host`

// The portrait of the leading hero, or the scouts' picture.
std::string PortraitKeyOf(const FieldTaskObj* march, const std::vector<ObjID>& squads);

}  // namespace game
