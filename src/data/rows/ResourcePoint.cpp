/*
 * Turns resource ids, buff item groups and fill levels into what the client shows, by lookups in
 * data tables and in one fixed list. Lookups that find nothing give an empty text, NONE or
 * NonePoint rather than an error, except for the resource name, which falls back to its numbers.
 * GetItemBuffGroup and ConvertToResourcePoint form a chain: an item's group comes first, then the
 * point that counts this group.
 */
#include "data/rows/ResourcePoint.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_FIELD_RESOURCE_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_BUFF_GROUP_INFO.h"

namespace game::Util {

// Category and kind must both match, so an object of another category with the same kind number is
// no gold mine.
bool IsGoldMine(const ObjID& resource) {
    return resource.ContentID() == ObjID::MakeContentID(EnumCategory::IsleResource, EnumResourcePoint::Gold);
}
// Without a row for this kind and level, or with an empty name in it, the result is the category
// and kind as numbers: category 7, kind 3 gives "7.3".
std::string GetTextResourceName(const ObjID& resource, int level) {
    const auto kind = static_cast<std::int64_t>(resource.KIND());
    const auto* const row = COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, level);
    if (row && !row->Name.empty()) return Text(row->Name);
    return *Format("{0}.{1}", static_cast<std::uint32_t>(resource.Category()), kind);
}

struct Portrait {
    EnumResourcePoint resource;
    std::string_view spriteKey;
};
constexpr Portrait kPortraits[] = {
    {EnumResourcePoint::Food, "SPR_FIELD_RESOURCE_ROUND_01"},
    {EnumResourcePoint::Oil, "SPR_FIELD_RESOURCE_ROUND_02"},
    {EnumResourcePoint::Iron, "SPR_FIELD_RESOURCE_ROUND_03"},
    {EnumResourcePoint::Dollar, "SPR_FIELD_RESOURCE_ROUND_04"},
    {EnumResourcePoint::Gold, "SPR_FIELD_RESOURCE_ROUND_05"},
};
// The category is checked before the cast because kinds of other categories can have the same
// numbers as resource points.
std::string_view GetTextResourcePortraitName(const ObjID& resource) {
    if (resource.Category() != EnumCategory::IsleResource) return {};
    return GetTextResourcePortraitName(static_cast<EnumResourcePoint>(resource.KIND()));
}
std::string_view GetTextResourcePortraitName(EnumResourcePoint resource) {
    const auto* const portrait = std::ranges::find(kPortraits, resource, &Portrait::resource);
    return portrait == std::end(kPortraits) ? std::string_view() : portrait->spriteKey;
}

std::string GetIsleResourceAmountStateText(std::int64_t max, std::int64_t remain) {
    // The rate is in ten-thousandths, rounded down: 1 of 3 gives 3333. The product is formed in
    // 128 bits because a large remain times 10,000 could overflow 64. A max of 0 counts as rate 0
    // instead of a division by zero.
    const auto rate = max ? static_cast<__int128>(remain) * 10'000 / max : 0;
    for (const auto& state : CLIENT_FIELD_RESOURCE_INFO::Instance().GetAMOUNTSTATE()) {
        // The lower bound belongs to a state and the upper doesn't, so adjoining states never both
        // match. A full point has rate 10,000 and needs a state whose RateMax is above that.
        if (state.RateMin <= rate && rate < state.RateMax) return Text(state.Name);
    }
    return {};
}

// If an item is in several groups, the last one counts.
EnumItemBuffGroup GetItemBuffGroup(std::uint64_t contentID) {
    EnumItemBuffGroup group = EnumItemBuffGroup::NONE;
    for (const auto& row : COMMON_ITEM_BUFF_GROUP_INFO::Instance().GetTABLE()) {
        if (std::ranges::find(row.ItemList, contentID, &ObjID::ContentID) != row.ItemList.end()) {
            // No early exit here, or the first group would count instead of the last.
            group = static_cast<EnumItemBuffGroup>(row.TabGroup);
        }
    }
    return group;
}
EnumResourcePoint ConvertToResourcePoint(EnumItemBuffGroup group) {
    switch (group) {
        case EnumItemBuffGroup::Shield:
            return EnumResourcePoint::ItemBuffShield;
        case EnumItemBuffGroup::ScoutShield:
            return EnumResourcePoint::ItemBuffScoutShield;
        case EnumItemBuffGroup::SquadMovespeed:
            return EnumResourcePoint::ItemBuffSquadMoveSpeed;
        case EnumItemBuffGroup::CommanderExp:
            return EnumResourcePoint::ItemBuffCommanderExp;
        case EnumItemBuffGroup::HeroExp:
            return EnumResourcePoint::ItemBuffHeroExp;
        case EnumItemBuffGroup::UnitAttack:
            return EnumResourcePoint::ItemBuffUnitAttack;
        case EnumItemBuffGroup::UnitDefense:
            return EnumResourcePoint::ItemBuffUnitDefense;
        case EnumItemBuffGroup::UnitHealth:
            return EnumResourcePoint::ItemBuffUnitHealth;
        // Takes in NONE, which items without a group have, and table values that no case names.
        default:
            return EnumResourcePoint::NonePoint;
    }
}

}  // namespace game::Util
