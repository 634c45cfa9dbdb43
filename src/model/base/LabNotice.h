// What advisors say in the windows of buildings. That of the laboratory tells how far the research has come, or what
// the player has researched least.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {
class IClientQDTTechTree;

namespace Util {

std::string GetLabNotice(std::string_view prev);  // not the same as before, if there is more to say
std::string GetStorageNotice(std::string_view prev);

const IClientQDTTechTree* GetClientQDTTechTree(eLabCategory category);  // null for those of commander and guild
std::int64_t GetLabCategoryMaxCount(eLabCategory category);             // the levels of all researches in its tree

}  // namespace Util
}  // namespace game
