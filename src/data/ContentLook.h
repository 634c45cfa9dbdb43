// What a piece of content is called and how it looks: a resource, an item, a hero ...
#pragma once
#include <string>

#include "core/ObjID.h"

namespace engine {
class Sprite;
}

namespace game::Util {

std::string GetNameFrom(const ObjID& content);
std::string GetEquipmentName(std::string_view nameKey, bool isCommanderEquip, int tier);
std::string MakeEquipmentLVText(std::int64_t level, bool colored);
void SetIcon(engine::Sprite* target, const ObjID& content);

}  // namespace game::Util
