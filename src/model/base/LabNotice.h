// What advisors say in the windows of buildings. In the laboratory it is the progress of the current research, or the
// category in which the player has researched least.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {
class IClientQDTTechTree;

namespace Util {

std::string GetLabNotice(std::string_view prev);  // differs from `prev` if there is another text
std::string GetStorageNotice(std::string_view prev);
std::string GetMarketNotice();  // also for the guild's market and the player's bag

const IClientQDTTechTree* GetClientQDTTechTree(eLabCategory category);  // null: category of commander or guild
std::int64_t GetLabCategoryMaxCount(eLabCategory category);             // the levels of all researches in its tree

}  // namespace Util
}  // namespace game
