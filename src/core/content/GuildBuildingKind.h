// A guild's buildings have numbers among themselves and categories among all contents.
#pragma once
#include "core/Enums.h"

namespace game::Util {

constexpr EnumGuildBuildingKind ConvertCategoryToGuildBuildingKind(EnumCategory category) {
    constexpr int kFirst = static_cast<int>(EnumCategory::GuildControlTower);
    constexpr int kLast = static_cast<int>(EnumCategory::GuildRaidDevice);
    const int number = static_cast<int>(category);
    if (number < kFirst || number > kLast) return EnumGuildBuildingKind::Invalid;
    return static_cast<EnumGuildBuildingKind>(number - kFirst + static_cast<int>(EnumGuildBuildingKind::ControlTower));
}

constexpr bool IsResourceBuilding(EnumGuildBuildingKind kind) {
    return EnumGuildBuildingKind::ResourceFood <= kind && kind <= EnumGuildBuildingKind::ResourceDollar;
}
constexpr bool IsHPBuilding(EnumGuildBuildingKind kind) {  // can be attacked
    return kind == EnumGuildBuildingKind::Headquarters || kind == EnumGuildBuildingKind::ControlTower ||
           kind == EnumGuildBuildingKind::Wall;
}
constexpr bool HasRegion(EnumGuildBuildingKind kind) {  // makes the land around it the guild's
    return kind == EnumGuildBuildingKind::Headquarters || kind == EnumGuildBuildingKind::ControlTower;
}

}  // namespace game::Util
