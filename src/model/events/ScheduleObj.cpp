/*
 * Fills the schedules of events from records and answers questions about them with the help of the
 * tables. An event for all players takes its missions and properties from the record, while one
 * for a single player takes its missions from a table by its kind. The other methods look up buffs
 * and points at each call, so they depend on the kind, category and serial being set before.
 */
#include "model/events/ScheduleObj.h"

#include "core/time/RealTimer.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_SERVER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_PASS_NEWBIE_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_MISSION.h"
#include "net/proto/INFO_SCHEDULE.h"

namespace game {

// Keeps the order and any duplicates of the kinds.
std::vector<ObjID> MissionIDs(const std::vector<std::uint64_t>& kinds) {
    std::vector<ObjID> ids;
    for (const std::uint64_t kind : kinds) ids.push_back(ObjID(EnumCategory::Mission, kind));
    return ids;
}
std::vector<ObjID> ExChangeItem::GetConsumptions() const {
    std::vector<ObjID> prices;
    for (const ExChangePrice& price : Consumption) prices.push_back(ObjID(price.ContentID, price.Count));
    return prices;
}

// Events for all players

template <class Property>
static void Read(std::optional<Property>& property, const std::string& text) {
    // Text that can't be read as this type leaves the property with its former value.
    if (auto read = Util::JsonToObject<Property>(text)) property = std::move(read);
}
void ServerScheduleObj::SetData(const proto::INFO_MISSION_SCHEDULE& record) {
    // Has to be taken before the properties, as the category decides below which type their text
    // is read into.
    Take(EventCategory, record.GroupID());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Take(DataBaseID, record.DataBaseID());
    Take(Serial, record.Serial());
    Take(FinalReward, record.FinalReward());
    Missions = MissionIDs(Taken<std::vector<std::uint64_t>>(record.Missions()));
    Take(resourcePoint, record.ResourceKIND());
    Take(rewardGroupID, record.RewardGroup());
    Take(rewardKind, record.RewardKIND());
    Take(RewardSequenceID, record.RewardSequenceID());
    Take(subKIND, record.SubKIND());

    const auto text = Taken<std::string>(record.Properties());
    if (text.empty() || text == "null") return;  // the properties stay as they were
    // At most one of the properties is read, and the others keep their values. Exchange and
    // collect events share one type.
    switch (EventCategory) {
        case EnumEventCategory::Event_Item_Drop:
            return Read(Properties, text);
        case EnumEventCategory::Event_Item_Exchange:
        case EnumEventCategory::Event_Item_Collect:
            return Read(Properties_ExChange, text);
        case EnumEventCategory::Event_Hot_Time:
            return Read(Properties_HotTime, text);
        case EnumEventCategory::Event_BonusRewards:
            return Read(Properties_BonusReward, text);
        case EnumEventCategory::Event_GlobalPVP_ChampionBuff:
            return Read(Properties_GlobapvpChampionBuff, text);
        default:
            return;
    }
}

std::int64_t ServerScheduleObj::GetClientKIND() const {
    // Joins both numbers into one: subKIND 12 and Serial 3 give 123. The results stay distinct
    // only while Serial is below 10, as 12 with 13 gives 133, just like 13 with 3.
    if (EventCategory == EnumEventCategory::EventServerLife_Daily) return subKIND * 10 + Serial;
    if (EventCategory == EnumEventCategory::EventServerLife_Ranking) return subKIND;
    return GetKIND();
}
List<ObjID> ServerScheduleObj::GetBuffs() const {
    // A ranking finds its buffs by subKIND alone. The other events need their kind and the Serial
    // of the run. Where a row is missing, the list is empty.
    if (EventCategory == EnumEventCategory::EventServerLife_Ranking) {
        const auto* const ranking = COMMON_MISSION_SERVER_SCHEDULE_INFO::Instance().GetRANKINGMISSION(subKIND);
        return ranking ? ranking->lstBuffs : List<ObjID>();
    }
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    const bool isKnown =
        events.GetTABLE(static_cast<std::int64_t>(EventCategory), GetKIND());  // else the run is another event's
    const auto* const run = isKnown ? events.GetMEMBERS(GetKIND(), Serial) : nullptr;
    return run ? run->lstBuffs : List<ObjID>();
}

// Events for one player

void UserScheduleObj::SetData(const proto::INFO_SCHEDULE& record) {
    // The category is fixed here because GroupID, which holds it for events for all players, holds
    // the EventType in this record. Serial is fixed at 1 too.
    EventCategory = EnumEventCategory::EventUserLife;
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Serial = 1;
    DataBaseID = ObjID(record.ScheduleObjID()).Value1();
    Take(FinalReward, record.FinalReward());
    Properties = ScheduleObjProperty{.InGameBannerID = -1, .TargetGroup = -1, .LvMin = -1, .LvMax = -1};
    const auto* const row = COMMON_MISSION_USER_SCHEDULE_INFO::Instance().GetTABLE(GetKIND());
    // Cleared first, so that a kind without a row ends up with no missions instead of keeping
    // those of an earlier record.
    Missions.clear();
    if (row) Missions.assign(row->Missions.begin(), row->Missions.end());
    Take(State, record.State());
    Take(EventType, record.GroupID());
}
EnumResourcePoint UserScheduleObj::GetResourcePoint() const {
    // Other events for one player have no points of their own, so only the newbie pass is looked
    // up. A pass without a row gives NonePoint as well.
    if (EventType != EnumUserScheduleEvent::NewbiePass) return EnumResourcePoint::NonePoint;
    const auto* const pass = COMMON_PASS_NEWBIE_INFO::Instance().GetEVENTINFO(GetKIND());
    return pass ? static_cast<EnumResourcePoint>(pass->ResourceKIND) : EnumResourcePoint::NonePoint;
}
bool UserScheduleObj::IsRunning() const {
    // The times are in seconds and are multiplied by 1000 for the timer. A span is negative for a
    // time that has passed: 500 seconds after the begin and 500 before the end, the spans are -500
    // s and 500 s, so the event runs. Both ends are included.
    return RealTimer::GetTimeSpanFrom(BeginTime * 1000) <= 0ms && RealTimer::GetTimeSpanFrom(EndTime * 1000) >= 0ms;
}

}  // namespace game
