// Answers what windows ask about live events: which there are, how they look, and what awaits the player there. The
// category of an event's id is Mission for the server's schedules, Schedule for the player's own, and Achievement for
// achievements. For events that the server describes completely, use SpecialEventManager.h.
#pragma once
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "data/loading/Rows.h"

namespace game {
struct IQDTEventData;
struct ScheduleObj;

namespace MissionEventManager {

using Schedule = Ptr<const ScheduleObj>;

// Finding events
std::vector<ObjID> Get_SpecialEventList();  // of the event window
bool ExistSpecialEvent();                   // whether any of these is visible
std::vector<ObjID> Get_VisibleEventList(EnumEventCategory category);
std::vector<ObjID> Get_VisibleEventList(std::span<const EnumEventCategory> categories);
std::vector<ObjID> Get_PassEventList(EnumPassCategory category);
std::vector<ObjID> Get_ExChangeEventList();
Schedule Get_ScheduleObj(const ObjID& event);  // null also for achievements
Schedule GetScheduleByHarborEvent(std::int64_t kind);
ObjID isProcessingBattlePassEvent(EnumResourcePoint points);  // the pass that counts these points; empty: none
Schedule GetExChangeEventSchedule(EnumEventCategory category);
bool CheckExChangeEvent(const ObjID& event);
bool isBattlePassEvent(EnumEventCategory category);
bool isCollectEvent(EnumEventCategory category);
bool isHarborEventType(EnumEventCategory category);
bool IsSquareTabType(EnumEventCategory category);
EnumEvent_UIType EventCategory_To_Event_UIType(EnumEventCategory category);
EnumEventCategory Event_UIType_To_EventCategory(EnumEvent_UIType type);
EnumSpecialEvent EventCategory2SpecialEvent(EnumEventCategory category);

// Appearance
bool Check_VisibleEvent(const ObjID& event);
const IQDTEventData* Get_EventClientQDT(const ObjID& event);                    // null for none
std::pair<EnumEvent_UIType, std::int32_t> Get_EventUIType(const ObjID& event);  // its page, and its tab's group
bool IsPageOfEventWindow(EnumEvent_UIType type);  // the other types have windows of their own
std::int64_t Get_RankingKind(const ScheduleObj* schedule);
List<ObjID> Get_EventBuff(const ScheduleObj* schedule);
TimeSpan CalcRemainedTime(const ScheduleObj* schedule);  // 0 when it is over
void MoveMissionTarget(const ScheduleObj* schedule);     // takes the player where the event's button leads
void MoveToTarget(const ObjID& condition, const ObjID& event);

// Progress
bool CheckAllMissionComplete(std::span<const ObjID> missions);  // then the player can claim the final reward
bool AreAllRewarded(std::span<const ObjID> missions);
bool Get_EventCompleteState(const ObjID& event, EnumEvent_UIType type);
bool Get_MissionsCompleteState(const ScheduleObj* schedule);
bool Get_PointRewardCompleteState(const ScheduleObj* schedule);
List<ObjID> GetFinalReward(const ScheduleObj* schedule);
bool CheckMissionFinalRewardComplete(const ScheduleObj* schedule);

// Rewards and marks
int Get_EventRewardCount(const ObjID& event);
int GetAll_EventRewardCount();
ObjID Get_NewMark(const ObjID& event);  // empty for none
int GetAll_NewEventCount();
bool CanExchange(const ScheduleObj* schedule);

struct NewUserMissions {
    int RewardCount = 0;
    bool CompleteState = true;
};
NewUserMissions Get_NewUserMissionRewardCount(EnumUserScheduleEvent type, EnumResourcePoint points);

// New marks of exchange events: set when the player enters his base and can pay for something, until he looks.
void CalcCollectEventNewMark();
bool PopCollectEventNewMark(const ObjID& event);
bool CheckCollectEventNewMark(const ObjID& event);

std::string CalcPriceDiscountEventValue(std::uint64_t target, std::uint64_t effect);  // "-20%", from events only
bool VerifyEventTarget(const ObjID& event, EnumCategory category, std::int64_t kind,
                       bool isRally);  // whether beating the target counts

}  // namespace MissionEventManager
}  // namespace game
