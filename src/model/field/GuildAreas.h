// Which objects of the field map claim the land around them, how far, and whose land a place is on.
//     if (Util::IsInEnemyGuildArea(x, y, volume, FieldArea::InForce)) ...
#pragma once
#include <optional>

#include "core/EnumsFwd.h"
#include "engine/Math.h"
#include "model/field/AreaMap.h"

namespace game {
struct FieldObjectData;

namespace Util {
int GetVolume(std::uint64_t contentID);  // how many cells a thing takes, both ways
bool IsRegionCreateObject(const ObjID& id);
int GetRegionSize(EnumCategory category, std::int64_t KIND, std::int64_t Level);
int GetRegionSize(const ObjID& id);            // as it stands on the map now
int GetRaidDeviceRegionSize(const ObjID& id);  // where a guild's raid device works

// Where a guild's building may be put: on its own land, off all others', or so that its land meets the guild's.
bool IsRegionCheckCoverGuildBuilding(const ObjID& id);
bool IsRegionCheckbNotOtherOverlap(const ObjID& id);
bool IsRegionCheckOverlapGuildBuilding(const ObjID& id);
bool IsOutpostGuildBuilding(const ObjID& id);

std::optional<FieldArea> AreaOf(const FieldObjectData& object);

// About the ground of an object of so many cells, and the player's guild.
bool IsCoverAllyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
bool IsInEnemyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
std::int64_t GetOverlabEnumyID(int x, int y, int volume, FieldArea::Wanted wanted);  // 0: nobody else's

bool IsOutpostLearnPeriod();  // whether the player's castle is of a level at which outposts are explained
engine::Color GetGuildAreaSymbolColor(std::int64_t guildID);
}  // namespace Util

}  // namespace game
