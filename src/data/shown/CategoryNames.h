// Names for whole kinds of things, as in "Upgrade time of buildings".
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game::Util {

std::string GetNameFrom(EnumBuffCategory what);
std::string GetNameFrom(EnumCategory objects);
std::string GetNameFrom(EnumBuffCategory what, EnumCategory objects);
std::string GetNameFrom(EnumResourcePoint points);               // empty for unknown ones
std::string_view GetFormatOfMeasureFrom(EnumBuffCategory what);  // a text's key, or "{0}"

std::string GetRewardNameFrom(const ObjID& reward);                  // with its amount; empty if it can't be a reward
std::string GetLabName(std::int64_t kind);                           // of a research
std::string ChatRoleTitle(std::int64_t role, bool colored = false);  // "[General]", before a player's name

std::string_view GetPortraitSpriteKey(EnumCategory category, std::int64_t kind);  // heroes and units; else empty
std::string GetPortraitFrom(EnumCategory category, std::int64_t kind);            // the same, or "(Lab.7)"

}  // namespace game::Util
