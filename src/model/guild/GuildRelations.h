// What other parts of the game ask about the player's guild: who and what belongs to it.
#pragma once
#include <cstdint>
#include <string>

#include "core/ObjID.h"

namespace game::GuildRelations {

bool IsMember(std::uint64_t userID);              // of the player's guild
bool IsBuildingInField(const ObjID& buildingID);  // a building of the player's guild that stands on the field map
bool IsMyAlliance(std::int64_t guildID);          // the guild above the player's own, or one right below it
bool IsUserOverlapInGuildRegion();                // the player's base lies in the guild's region
std::string MyGuildNick();

}  // namespace game::GuildRelations
