// Which objects of the field map claim the land around them, how far, and whose land a place is on.
//     if (Util::IsInEnemyGuildArea(x, y, volume, FieldArea::InForce)) ...
#pragma once
#include <optional>

#include "core/EnumsFwd.h"
#include "model/field/AreaMap.h"

namespace game {
struct FieldObjectData;

namespace Util {
int GetVolume(std::uint64_t contentID);  // how many cells a thing takes, both ways
bool IsRegionCreateObject(const ObjID& id);
int GetRegionSize(EnumCategory category, std::int64_t KIND, std::int64_t Level);
int GetRegionSize(const ObjID& id);            // as it stands on the map now
int GetRaidDeviceRegionSize(const ObjID& id);  // where a guild's raid device works
std::optional<FieldArea> AreaOf(const FieldObjectData& object);

// About the ground of an object of so many cells, and the player's guild.
bool IsCoverAllyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
bool IsInEnemyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted);
std::int64_t GetOverlabEnumyID(int x, int y, int volume, FieldArea::Wanted wanted);  // 0: nobody else's
}  // namespace Util

}  // namespace game
