// The places where the player's builders, researchers and troops work: how many he has, which are taken, which are new.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct UserTimedTaskObj;

enum class OpenedSlot { Troop = 1, Building = 2, Outpost = 3 };   // the kind of a new place's mark
enum class SecurityType { NONE, SNIPER, BOMB, MACHINEGUN, END };  // how he can defend his base himself

namespace Util {

std::vector<Ptr<const UserTimedTaskObj>> RunningUpgrades();  // of buildings; not those that gold has just ended
std::vector<Ptr<const UserTimedTaskObj>> RunningResearches();
int GetBuildingSlotCount();
int GetOutpostSlotCount();
std::vector<ObjID> OpenedSlotMarks(OpenedSlot kind);  // until the player has seen their animation
inline constexpr double kSlotUnlockSeconds = 3.02;    // that this takes

int CountSecurity(SecurityType type);  // that wait for him; none while he is on another server

}  // namespace Util
}  // namespace game
