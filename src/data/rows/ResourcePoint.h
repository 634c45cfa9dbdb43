// Names, pictures and fill levels of the resource points on the field map, and the points that count buff items.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/ObjID.h"

namespace game::Util {

bool IsGoldMine(const ObjID& resource);  // shared by all who gather there
std::string GetTextResourceName(const ObjID& resource, int level);
std::string_view GetTextResourcePortraitName(const ObjID& resource);  // a sprite key; empty for other objects
std::string_view GetTextResourcePortraitName(EnumResourcePoint resource);
std::string GetIsleResourceAmountStateText(std::int64_t max, std::int64_t remain);

EnumItemBuffGroup GetItemBuffGroup(std::uint64_t contentID);        // NONE: the item is in no group
EnumResourcePoint ConvertToResourcePoint(EnumItemBuffGroup group);  // counts the group's items; NonePoint: none does

}  // namespace game::Util
