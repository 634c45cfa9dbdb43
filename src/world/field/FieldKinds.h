// Which view and which asset stand for what on the field map.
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
    std::string (*asset)(const FieldObjectData& object);  // another one: another model
};

std::span<const FieldKind> FieldKinds();
const FieldKind* FindFieldKind(EnumCategory category);  // null for what has no view yet
std::string BaseCampAsset(int level, int skin);
int VolumeOf(const ObjID& id);  // how many cells a view takes, both ways: at least 1

}  // namespace game
