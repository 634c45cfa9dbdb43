// Chooses the units that stand for a march on the field map, and their places in its formation: heroes in front, then
// soldiers, vehicles and aircraft, one for each kind. TroopSetting.h can choose other formations.
#pragma once
#include <vector>

#include "core/Enums.h"

namespace game {
struct FieldTaskObj;

struct TroopUnit {
    EnumCategory category{};
    std::int64_t kind = 0;  // for a march without squads, the march's kind
    int slot = kCenter;
    std::int64_t skin = 0;  // of the whole troop, if it has one: a row of COMMON_CUSTOMIZING_INFO
    bool operator==(const TroopUnit&) const = default;

    static constexpr int kRows = 6, kColumns = 7, kCenter = 3;
    int Row() const { return slot / kColumns; }  // 0 is in front
    int Column() const { return slot % kColumns; }
};

// The march of a rally's leader includes the units of its members on the way to its target.
std::vector<TroopUnit> LineUp(const FieldTaskObj& march);

}  // namespace game
