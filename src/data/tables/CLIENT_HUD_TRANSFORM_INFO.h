// Where name plates, menus, bars and marks float over an object of the field map or the territory: by its content, else
// by its category.
#pragma once
#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_HUD_TRANSFORM_INFO.h"

namespace game {

// GetPosition returns the offset of an attach point; zero if the row doesn't have that point.
struct ContentHUDRow final : gen::CLIENT_HUD_TRANSFORM_INFO_TABLE {
    engine::Vec3 GetPosition(eHUDMirroredTransform point) const;
};
struct CategoryHUDRow final : gen::CLIENT_HUD_TRANSFORM_INFO_DEFAULT {
    engine::Vec3 GetPosition(eHUDMirroredTransform point) const;
};

class CLIENT_HUD_TRANSFORM_INFO final : public gen::CLIENT_HUD_TRANSFORM_INFO<ContentHUDRow, CategoryHUDRow> {};

}  // namespace game
