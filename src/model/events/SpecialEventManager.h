// Answers what windows ask about events that the server describes completely; MissionEventManager.h has the others.
#pragma once
#include <optional>
#include <span>

#include "model/events/SpecialEventScheduleContainer.h"

namespace game::SpecialEventManager {

std::vector<ObjID> Get_SpecialEventList();
bool ExistSpecialEvent();  // whether any of these is visible
std::vector<ObjID> Get_VisibleEventList(std::span<const EnumSpecialEvent> groups);
ObjID GetObjID_SpecialScheduleEvent(EnumSpecialEvent group, std::int64_t kind);  // empty for none

bool Check_VisibleEvent(const ObjID& event);
std::optional<SpecialEventUI> Get_EventClientQDT(const ObjID& event);  // also for achievements
EnumEvent_UIType Get_EventUIType(const ObjID& event);
TimeSpan CalcRemainedTime(const SpecialEventObj& event);  // 0 when it is over
void MoveMissionTarget(const SpecialEventObj& event);     // takes the player where the event's button leads

bool Get_EventCompleteState(const ObjID& event, EnumEvent_UIType type);
int Get_EventRewardCount(const ObjID& event);
int GetAll_EventRewardCount();  // for the event window

}  // namespace game::SpecialEventManager
