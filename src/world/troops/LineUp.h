// Which units stand for a march on the field map, and where in its formation: heroes in front, then soldiers, vehicles
// and aircraft, one for each kind. GameMain's settings can choose others.
#pragma once
#include <vector>

#include "core/Enums.h"

namespace game {
struct FieldTaskObj;

struct TroopUnit {
    EnumCategory category{};
    std::int64_t kind = 0;  // of a march without squads, the march's own
    int slot = kCenter;
    std::int64_t skin = 0;  // of the whole troop, if it has one: a row of COMMON_CUSTOMIZING_INFO
    bool operator==(const TroopUnit&) const = default;

    static constexpr int kRows = 6, kColumns = 7, kCenter = 3;
    int Row() const { return slot / kColumns; }  // 0 is in front
    int Column() const { return slot % kColumns; }
};

// With those who have joined a rally, while it is on its way there.
std::vector<TroopUnit> LineUp(const FieldTaskObj& march);

}  // namespace game
