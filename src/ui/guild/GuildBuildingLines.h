// What a guild's building does, in the lines of ui/base/BuildingLines.h.
//     lines.Show(GuildBuildingLines(building));             // as it stands on the field map, whosever it is
//     lines.Show(GuildBuildingChanges(kind, level + 1));    // what that level will bring
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "ui/base/BuildingLines.h"

namespace game {

std::vector<BuildingLine> GuildBuildingLines(const ObjID& building);
std::vector<BuildingLine> GuildBuildingChanges(EnumGuildBuildingKind kind, std::int64_t nextLevel);

std::uint64_t EffectOf(EnumGuildBuildingKind buffBuilding);  // that it is built for

}  // namespace game
