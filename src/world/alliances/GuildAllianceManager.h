// The map of alliances. It lies over the stage that the player is in, as the globe does (world/earth/EarthMap.h), while
// GUI_GuildAllianceWindow is open. The server tells of it square by square, as the player looks there; only what is
// near the view stands on it.
//     GuildAllianceManager::Open({.onGuild = {this, &GUI_X::OnGuild}, .onFreePlace = {this, &GUI_X::OnFreePlace}});
#pragma once
#include "engine/Callable.h"
#include "engine/Math.h"
#include "world/alliances/GuildAlliance.h"

namespace game {

namespace GuildAllianceManager {

struct Visit {
    Callable<void(const GuildData&)> onGuild;                 // he has tapped it, and now it is in the middle
    Callable<void(const GuildAlliance::Place&)> onFreePlace;  // of an alliance
};
void Open(const Visit& visit);
void Close();  // what is known of it is kept for a minute
bool IsOpen();
void Clear();                // forgets it, and the target
inline ObjID TargetGuildID;  // where the next visit begins

void Choose(GuildAlliance::Place& place);  // as if he had tapped it

}  // namespace GuildAllianceManager
}  // namespace game
