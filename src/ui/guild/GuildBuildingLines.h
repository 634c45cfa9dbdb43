// Describes what a guild building does, in the lines of ui/base/BuildingLines.h.
//     lines.Show(GuildBuildingLines(building));             // as it stands on the field map, whichever guild owns it
//     lines.Show(GuildBuildingChanges(kind, level + 1));    // what that level will bring
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "ui/base/BuildingLines.h"

namespace game {

std::vector<BuildingLine> GuildBuildingLines(const ObjID& building);
std::vector<BuildingLine> GuildBuildingChanges(EnumGuildBuildingKind kind, std::int64_t nextLevel);

std::uint64_t EffectOf(EnumGuildBuildingKind buffBuilding);  // the effect that the building is built for

}  // namespace game
