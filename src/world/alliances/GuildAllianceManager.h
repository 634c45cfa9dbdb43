// The map of alliances. It covers the stage, as the globe does (world/earth/EarthMap.h), while GUI_GuildAllianceWindow
// is open. The server sends it part by part, as the player looks there. Only alliances near the view have models.
//     GuildAllianceManager::Open({.onGuild = {this, &GUI_X::OnGuild}, .onFreePlace = {this, &GUI_X::OnFreePlace}});
#pragma once
#include "engine/Callable.h"
#include "engine/Math.h"
#include "world/alliances/GuildAlliance.h"

namespace game {

namespace GuildAllianceManager {

struct Visit {
    Callable<void(const GuildData&)> onGuild;                 // a guild was tapped, and is now in the middle
    Callable<void(const GuildAlliance::Place&)> onFreePlace;  // a free place of an alliance was tapped
};
void Open(const Visit& visit);
void Close();  // keeps the known data for a minute
bool IsOpen();
void Clear();                // forgets the known data and the target
inline ObjID TargetGuildID;  // the guild at which the next visit begins

void Choose(GuildAlliance::Place& place);  // as if the player had tapped it

}  // namespace GuildAllianceManager
}  // namespace game
