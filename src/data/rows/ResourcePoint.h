// How the resource points of the field map are called, shown and how full they are, and the points of other contents.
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

EnumItemBuffGroup GetItemBuffGroup(std::uint64_t contentID);        // NONE for an item of no group
EnumResourcePoint ConvertToResourcePoint(EnumItemBuffGroup group);  // that counts its items; NonePoint: none does

}  // namespace game::Util
