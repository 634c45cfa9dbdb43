// Leads the player to where a mission is done: to a window, a building, a place on the field map.
//     Util::GotoCompleteCondition(mission->KIND(), true);
// A new kind of condition is a row in MissionWays.cpp.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

// By the mission's kind; false when there is none. The first time some play a cutscene instead. The second form doesn't
// follow the mission's guide.
bool GotoCompleteCondition(std::int64_t missionKind, bool showGuide);
bool GotoMissionCompleteCondition(std::int64_t missionKind);

// By what a mission's condition or way names, whoever asks for it.
void GotoCompleteCondition(const ObjID& condition, bool showGuide);
void GotoAction(const ObjID& action, const ObjID& condition, std::int64_t missionKind, bool showGuide);

bool SendChapterMissionStartPacket(std::int64_t missionKind);  // false: it opens no chapter
bool IsBuildingProducing(std::uint64_t buildingKind);          // it makes units
void OpenHeroCamp();                                           // or tells him that he has no hero yet

}  // namespace game::Util
