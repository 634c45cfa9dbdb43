// Converts the kinds of guild buildings to content categories and back, and groups them by their use.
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

constexpr EnumCategory ConvertGuildBuildingKindToCategory(EnumGuildBuildingKind kind) {  // none for the headquarters
    if (kind < EnumGuildBuildingKind::ControlTower || kind > EnumGuildBuildingKind::RaidDevice) return {};
    return static_cast<EnumCategory>(static_cast<int>(kind) - static_cast<int>(EnumGuildBuildingKind::ControlTower) +
                                     static_cast<int>(EnumCategory::GuildControlTower));
}

constexpr bool IsResourceBuilding(EnumGuildBuildingKind kind) {
    return EnumGuildBuildingKind::ResourceFood <= kind && kind <= EnumGuildBuildingKind::ResourceDollar;
}
constexpr bool IsHPBuilding(EnumGuildBuildingKind kind) {  // can be attacked
    return kind == EnumGuildBuildingKind::Headquarters || kind == EnumGuildBuildingKind::ControlTower ||
           kind == EnumGuildBuildingKind::Wall;
}
constexpr bool IsBuffBuilding(EnumGuildBuildingKind kind) {
    return EnumGuildBuildingKind::ArmyHall <= kind && kind <= EnumGuildBuildingKind::MonumentAircraft;
}
constexpr EnumGuildBuildingType ConvertGuildBuildingKindToBuildingType(EnumGuildBuildingKind kind) {
    return IsResourceBuilding(kind) ? EnumGuildBuildingType::Harvest
           : IsHPBuilding(kind)     ? EnumGuildBuildingType::Outpost
           : IsBuffBuilding(kind)   ? EnumGuildBuildingType::Buff
                                    : EnumGuildBuildingType::Normal;
}
constexpr bool HasRegion(EnumGuildBuildingKind kind) {  // claims the land around it for the guild
    return kind == EnumGuildBuildingKind::Headquarters || kind == EnumGuildBuildingKind::ControlTower;
}

constexpr bool IsInFieldActive(EnumGuildBuildingStatus status) {  // the building is in operation
    return status == EnumGuildBuildingStatus::Active || status == EnumGuildBuildingStatus::Upgrading;
}
constexpr bool IsInWorking(EnumGuildBuildingStatus status) {  // the building is being built or upgraded
    return status == EnumGuildBuildingStatus::Constructing || status == EnumGuildBuildingStatus::Upgrading;
}
constexpr bool IsInField(EnumGuildBuildingStatus status) {  // stands on the field map
    return IsInFieldActive(status) || IsInWorking(status);
}

}  // namespace game::Util
