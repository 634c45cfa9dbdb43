// Leads the player to where a mission is done: to a window, a building, a place on the field map.
//     Util::GotoCompleteCondition(mission->KIND(), true);
// A new kind of condition is a row in MissionWays.cpp.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

// Lead to where a mission is done; false when there is no such mission. The first time, some missions play a cutscene
// instead. The second function doesn't follow the mission's guide.
bool GotoCompleteCondition(std::int64_t missionKind, bool showGuide);
bool GotoMissionCompleteCondition(std::int64_t missionKind);

// Lead to where a condition is met or an action is done, not only for missions.
void GotoCompleteCondition(const ObjID& condition, bool showGuide);
void GotoAction(const ObjID& action, const ObjID& condition, std::int64_t missionKind, bool showGuide);

bool SendChapterMissionStartPacket(std::int64_t missionKind);  // false: the mission opens no chapter
bool IsBuildingProducing(std::uint64_t buildingKind);          // it is making units now
void OpenHeroCamp();                                           // or tells the player that he has no hero yet

}  // namespace game::Util
