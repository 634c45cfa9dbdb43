// Converts between content categories and the separate enums for resources, units and recipes. A value without a
// counterpart becomes None.
#pragma once
#include "core/Enums.h"

namespace game::Util {

constexpr EnumCategory ConvertToCategory(EnumResourcePoint resource) {  // food, oil, iron and dollars
    const bool isKnown = EnumResourcePoint::Food <= resource && resource <= EnumResourcePoint::Dollar;
    constexpr int kShift = static_cast<int>(EnumCategory::Food) - static_cast<int>(EnumResourcePoint::Food);
    return isKnown ? static_cast<EnumCategory>(static_cast<int>(resource) + kShift) : EnumCategory::NoneCategory;
}
constexpr EnumResourcePoint ConvertToResourcePoint(EnumCategory resource) {
    const bool isKnown = EnumCategory::Food <= resource && resource <= EnumCategory::Dollar;
    constexpr int kShift = static_cast<int>(EnumCategory::Food) - static_cast<int>(EnumResourcePoint::Food);
    return isKnown ? static_cast<EnumResourcePoint>(static_cast<int>(resource) - kShift) : EnumResourcePoint::NonePoint;
}
constexpr bool IsBattlePowerResourcePoint(EnumResourcePoint point) {  // a part of the player's power
    return EnumResourcePoint::BattlePowerCommander <= point && point <= EnumResourcePoint::BattlePowerLab;
}

constexpr EnumCategory ConvertUnitTypeToCategory(EnumUnitType type) {
    switch (type) {
        case EnumUnitType::Unit_DeltaForce:
        case EnumUnitType::Unit_Sniper:
        case EnumUnitType::Unit_Manpad:
            return EnumCategory::Soldier;
        case EnumUnitType::Unit_Vehicle:
            return EnumCategory::Vehicle;
        case EnumUnitType::Unit_Aircraft:
            return EnumCategory::Aircraft;
        case EnumUnitType::Unit_Artillery:
            return EnumCategory::Artillery;
        default:
            return EnumCategory::NoneCategory;
    }
}

constexpr bool IsCraftItemType(EnumCraftType type) {  // a recipe for items, not for equipment
    return EnumCraftType::CraftItem <= type && type <= EnumCraftType::CraftItem_KeyHeroExp;
}
constexpr EnumCategory GetCraftBuffCategory(EnumCraftType type) {  // the category whose buffs apply to the recipe
    switch (type) {
        case EnumCraftType::CraftItem:
            return EnumCategory::Item;
        case EnumCraftType::CraftItem_KeyResource:
            return EnumCategory::KeyResource;
        case EnumCraftType::CraftItem_KeyEquip:
            return EnumCategory::KeyEquip;
        case EnumCraftType::CraftItem_KeyHeroExp:
            return EnumCategory::KeyHeroExp;
        default:
            return EnumCategory::NoneCategory;
    }
}

}  // namespace game::Util
