// What pieces of equipment are called: "Titan Helmet", with the level's name "Titan Helmet Rare".
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game::Util {

std::string GetEquipmentName(const ObjID& piece);  // that the player has; as his hero calls it
std::string GetEquipmentName(std::int64_t kind, std::int64_t heroKind = 0);
std::string GetEquipmentNameLV(const ObjID& piece);  // with its level in Value1
std::string GetObjIDName(const ObjID& item);         // of whatever can lie in the player's bag; empty for the rest
std::string GetEquipmentSetBuffName(std::int64_t setGroup, std::int64_t tier);

}  // namespace game::Util
