#include "model/items/EquipmentNames.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"

namespace game::Util {

std::string GetEquipmentName(const ObjID& piece) {
    const auto owned = User::EquipInventoryContainer().GetData(piece);
    if (!owned) return {};
    const ObjID hero = owned->IsCommanderEquip ? ObjID() : User::HeroContainer().GetEquipmentOwnerHero(piece);
    return GetEquipmentName(owned->Kind(), static_cast<std::int64_t>(hero.KIND()));
}
std::string GetEquipmentName(std::int64_t kind, std::int64_t heroKind) {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, heroKind);
    const auto lowest = COMMON_ITEM_EQUIP_INFO::Instance().TryGetMinLevel(kind);
    const auto* const row = lowest ? COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, *lowest) : nullptr;
    return look && row ? GetEquipmentName(look->Name, row->IsCommanderEquip(), row->Tier) : "";
}
std::string GetEquipmentNameLV(const ObjID& piece) {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.KIND()), 0);
    if (!look) return {};
    const std::string level = MakeEquipmentLVText(piece.Value1(), true);
    return level.empty() ? Text(look->Name) : Text(look->Name) + " " + level;
}
std::string GetEquipmentSetBuffName(std::int64_t setGroup, std::int64_t tier) {
    const auto* const row = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetDEFAULT(setGroup, tier);
    return row ? Text(row->Name) : "";
}

}  // namespace game::Util
