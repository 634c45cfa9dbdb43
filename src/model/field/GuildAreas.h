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
int GetVolume(std::uint64_t contentID);  // how many cells wide and deep an object is
bool IsRegionCreateObject(const ObjID& id);
int GetRegionSize(EnumCategory category, std::int64_t KIND, std::int64_t Level);
int GetRegionSize(const ObjID& id);            // at its current level
int GetRaidDeviceRegionSize(const ObjID& id);  // how far a guild's raid device reaches

// Where a guild building can be placed: on its guild's land, off others' land, or where its own land meets its guild's.
bool IsRegionCheckCoverGuildBuilding(const ObjID& id);
bool IsRegionCheckbNotOtherOverlap(const ObjID& id);
bool IsRegionCheckOverlapGuildBuilding(const ObjID& id);
bool IsOutpostGuildBuilding(const ObjID& id);

std::optional<FieldArea> AreaOf(const FieldObjectData& object);

// These ask about the ground of an object that is `volume` cells wide. "Ally" stands for the player's guild.
bool IsCoverAllyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
bool IsInEnemyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
std::int64_t GetOverlabEnumyID(int x, int y, int volume, FieldArea::Wanted wanted);  // 0: nobody else's

bool IsOutpostLearnPeriod();  // whether the player's castle is of a level at which outposts are explained
engine::Color GetGuildAreaSymbolColor(std::int64_t guildID);
}  // namespace Util

}  // namespace game
