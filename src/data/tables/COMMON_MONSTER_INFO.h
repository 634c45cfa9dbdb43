// Monsters of the field map: what attacking each takes and gives, and how it looks.
#pragma once
#include <functional>

#include "data/tables/base/COMMON_MONSTER_INFO.h"

namespace game {

class COMMON_MONSTER_INFO final : public gen::COMMON_MONSTER_INFO {
public:
    EnumMonsterType GetMonsterType(std::int64_t KIND) const {
        const tagTABLE* const monster = GetTABLE(KIND);
        return monster ? static_cast<EnumMonsterType>(monster->Type) : EnumMonsterType::Invalid;
    }
    bool IsEmpire(std::int64_t KIND) const { return GetMonsterType(KIND) == EnumMonsterType::Empire; }

    // Players fight the monsters of a type one after the other, by their levels. Null when there is none (left).
    const tagTABLE* GetFirstLevelMonsterData(EnumMonsterType type) const;
    const tagTABLE* GetNextLevelMonsterData(std::int64_t KIND) const;

    void ForeachAssetNames(const std::function<void(std::string_view)>& visit) const;  // each name once
};

}  // namespace game
