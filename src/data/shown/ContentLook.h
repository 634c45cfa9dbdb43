// Names and pictures of contents of any kind: a resource, an item, a hero ...
//     Util::SetIcon(sprCost, ObjID(EnumCategory::Resource, EnumResourcePoint::Gold));
#pragma once
#include <string>
#include <string_view>

#include "core/ObjID.h"

namespace engine {
class Sprite;
}

namespace game::Util {

std::string GetNameFrom(const ObjID& content);  // "(Lab.7)" for what has no name
inline std::string GetNameFrom(EnumCategory category, auto kind) {
    return GetNameFrom(ObjID(category, kind));
}
std::string GetEquipmentName(std::string_view nameKey, bool isCommanderEquip, int tier);
std::string MakeEquipmentLVText(std::int64_t level, bool colored);

// Sprite keys; empty if the content has none.
std::string_view GetIconSpriteKey(std::uint64_t contentID);
inline std::string_view GetIconSpriteKey(EnumCategory category, auto kind) {
    return GetIconSpriteKey(ObjID::MakeContentID(category, kind));
}
std::string_view GetItemSpriteName(std::uint64_t contentID);  // only for items, resources and packages
void SetIcon(engine::Sprite* target, const ObjID& content);   // does nothing if the content has no icon

}  // namespace game::Util
