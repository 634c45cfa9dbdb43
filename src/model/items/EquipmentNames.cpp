/*
 * Puts together display names from the tables, with an empty string wherever a needed row is
 * missing. There are two ways to name equipment: GetEquipmentName passes on the tier and whether
 * the piece is the commander's, while GetEquipmentNameLV appends the text for a level.
 * GetObjIDName picks the table by category and hands equipment to GetEquipmentNameLV.
 */
#include "model/items/EquipmentNames.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ACCELERATOR_INFO.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"

namespace game::Util {

std::string GetEquipmentName(const ObjID& piece) {
    const auto owned = User::EquipInventoryContainer().GetData(piece);
    if (!owned) return {};
    // The look is searched by the wearer's kind, so a hero's piece can be named differently
    // depending on who wears it. For a commander's piece no hero is looked up, and an empty ID is
    // used instead.
    const ObjID hero = owned->IsCommanderEquip ? ObjID() : User::HeroContainer().GetEquipmentOwnerHero(piece);
    const auto* const look =
        CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(owned->Kind(), static_cast<std::int64_t>(hero.KIND()));
    return look ? GetEquipmentName(look->Name, owned->IsCommanderEquip, owned->Tier) : "";
}
std::string GetEquipmentName(std::int64_t kind, std::int64_t heroKind) {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, heroKind);
    // No level is given here, so the row of the lowest one supplies the tier and the commander
    // flag. Both are the same at each level of a kind.
    const auto lowest = COMMON_ITEM_EQUIP_INFO::Instance().TryGetMinLevel(kind);
    const auto* const row = lowest ? COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, *lowest) : nullptr;
    return look && row ? GetEquipmentName(look->Name, row->IsCommanderEquip(), row->Tier) : "";
}
std::string GetEquipmentNameLV(const ObjID& piece) {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.KIND()), 0);
    if (!look) return {};
    const std::string level = MakeEquipmentLVText(piece.Value1(), true);
    // The space is added only together with a level text, so that a plain name doesn't end in a
    // blank.
    return level.empty() ? Text(look->Name) : Text(look->Name) + " " + level;
}
std::string GetObjIDName(const ObjID& item) {
    const auto kind = static_cast<std::int64_t>(item.KIND());
    // Generic because the tables return rows of different types; they need only a Name. A null row
    // gives an empty string.
    const auto nameOf = [](const auto* row) { return row ? Text(row->Name) : std::string(); };
    switch (item.Category()) {
        case EnumCategory::Resource:
            return nameOf(CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Item:
            return nameOf(COMMON_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Equipment:
            // Value1 is read as the level here, so an ID that carries something else in it would
            // get the wrong level name.
            return GetEquipmentNameLV(item);
        case EnumCategory::Treasure:
        case EnumCategory::Element:
            return nameOf(COMMON_TREASURE_INFO::Instance().GetDEFAULT(kind));
        case EnumCategory::Accelerator:
            return nameOf(CLIENT_ACCELERATOR_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
            return nameOf(COMMON_PACKAGE_INFO::Instance().GetTABLE(kind));
        default:
            return {};
    }
}
std::string GetEquipmentSetBuffName(std::int64_t setGroup, std::int64_t tier) {
    const auto* const row = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetDEFAULT(setGroup, tier);
    return row ? Text(row->Name) : "";
}

}  // namespace game::Util
