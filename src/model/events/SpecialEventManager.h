// The events that the server describes completely, as windows show them beside the others (MissionEventManager.h).
#pragma once
#include <optional>
#include <span>

#include "model/events/SpecialEventScheduleContainer.h"

namespace game::SpecialEventManager {

std::vector<ObjID> Get_SpecialEventList();
bool ExistSpecialEvent();  // with something to see
std::vector<ObjID> Get_VisibleEventList(std::span<const EnumSpecialEvent> groups);
ObjID GetObjID_SpecialScheduleEvent(EnumSpecialEvent group, std::int64_t kind);  // empty for none

bool Check_VisibleEvent(const ObjID& event);
std::optional<SpecialEventUI> Get_EventClientQDT(const ObjID& event);  // of achievements, too
EnumEvent_UIType Get_EventUIType(const ObjID& event);
TimeSpan CalcRemainedTime(const SpecialEventObj& event);  // 0 when it is over
void MoveMissionTarget(const SpecialEventObj& event);     // to where its button leads

bool Get_EventCompleteState(const ObjID& event, EnumEvent_UIType type);
int Get_EventRewardCount(const ObjID& event);
int GetAll_EventRewardCount();  // of the event window

}  // namespace game::SpecialEventManager
