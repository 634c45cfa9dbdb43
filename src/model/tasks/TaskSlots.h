// The slots where the player's builders, researchers and troops work: how many he has, which are taken or new.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct UserTimedTaskObj;

enum class OpenedSlot { Troop = 1, Building = 2, Outpost = 3 };   // KIND of the mark that a new slot gets
enum class SecurityType { NONE, SNIPER, BOMB, MACHINEGUN, END };  // ways in which the player himself defends his base

namespace Util {

std::vector<Ptr<const UserTimedTaskObj>> RunningUpgrades();  // of buildings, without those that gold has just ended
std::vector<Ptr<const UserTimedTaskObj>> RunningResearches();
int GetBuildingSlotCount();
int GetOutpostSlotCount();
std::vector<ObjID> OpenedSlotMarks(OpenedSlot kind);  // of slots whose animation the player hasn't seen yet
inline constexpr double kSlotUnlockSeconds = 3.02;    // length of that animation

int CountSecurity(SecurityType type);  // how many wait for the player; 0 while he is on another server

}  // namespace Util
}  // namespace game
