// Names of equipment: "Titan Helmet", or with the name of its level "Titan Helmet Rare".
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game::Util {

std::string GetEquipmentName(const ObjID& piece);  // of a piece that the player has; may depend on its wearer
std::string GetEquipmentName(std::int64_t kind, std::int64_t heroKind = 0);
std::string GetEquipmentNameLV(const ObjID& piece);  // the piece has its level in Value1
std::string GetObjIDName(const ObjID& item);         // of anything that can be in the player's bag; else empty
std::string GetEquipmentSetBuffName(std::int64_t setGroup, std::int64_t tier);

}  // namespace game::Util
