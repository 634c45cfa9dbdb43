// A level and the step within it, as buildings have them. Tables write both as one number.
//     if (ExLV(castle.BuildingLevel, castle.BuildingSubLevel) >= ExLV(requirement.Value1())) ...
#pragma once
#include <compare>
#include <cstdint>

namespace game {

struct ExLV {
    constexpr ExLV(std::int32_t lv, std::int32_t sublv) : LV(lv), SubLV(sublv) {}
    constexpr explicit ExLV(std::int64_t uniteLV) : ExLV(GetLV(uniteLV), GetSubLV(uniteLV)) {}

    static constexpr std::int64_t MakeUniteLV(std::int64_t lv, std::int64_t sublv) { return lv * 100 + sublv; }
    static constexpr std::int32_t GetLV(std::int64_t uniteLV) { return static_cast<std::int32_t>(uniteLV / 100); }
    static constexpr std::int32_t GetSubLV(std::int64_t uniteLV) { return static_cast<std::int32_t>(uniteLV % 100); }

    constexpr std::int64_t UniteLV() const { return MakeUniteLV(LV, SubLV); }
    constexpr auto operator<=>(const ExLV&) const = default;

    std::int32_t LV, SubLV;
};

}  // namespace game
