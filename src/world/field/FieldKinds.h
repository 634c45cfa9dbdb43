// The view and the asset for each category of objects on the field map.
#pragma once
#include <span>
#include <string>

#include "core/EnumsFwd.h"

namespace engine {
class SceneObject;
}

namespace game {
class WOViewField;
class ObjID;
struct FieldObjectData;

struct FieldKind {
    EnumCategory category;
    WOViewField& (*addView)(engine::SceneObject& model);
    std::string (*asset)(const FieldObjectData& object);  // when it changes, the object gets a new model
};

std::span<const FieldKind> FieldKinds();
const FieldKind* FindFieldKind(EnumCategory category);  // null: the category has no view yet
std::string BaseCampAsset(int level, int skin);
std::string HeroAsset(const ObjID& hero);  // the model of such units as the hero leads, or an empty text
int VolumeOf(const ObjID& id);             // cells along each side of a view's ground, at least 1

}  // namespace game
