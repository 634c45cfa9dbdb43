/*
 * Gathers the boosts running for the player from the event schedule, from tasks started with an
 * item and from the season pass into one list of HotTime values, and derives a title, a buff list
 * and a remaining time for each. The fields that are set tell the source: an empty id means the
 * season pass, a task an item, an event a schedule. Title, Buffs and Left therefore test the empty
 * id before anything else, since that entry has neither event nor task. They read the tables and
 * the player's containers again at each call.
 */
#include "model/events/HotTimes.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/typed/AsWritten.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

using enum EnumEventCategory;

std::vector<HotTime> GetHotTimes() {
    std::vector<HotTime> hotTimes;
    constexpr EnumEventCategory kEvents[] = {Event_Hot_Time, Event_GlobalPVP_ChampionBuff, Event_Temporary_Buff};
    for (const ObjID& id : MissionEventManager::Get_VisibleEventList(kEvents)) {
        hotTimes.push_back({id, MissionEventManager::Get_ScheduleObj(id), nullptr});
    }
    for (const auto& task : User::UserTimedTaskManager().Of(EnumAcceleration::ItemBuff)) {
        const ObjID& id = task->TargetObjID;
        // An ItemBuff task can target something else than a hot time, so both the category and a
        // row in the hot time table are asked for.
        const bool isHotTime = id.Category<EnumEventCategory>() == Event_Hot_Time &&
                               COMMON_EVENT_HOT_TIME::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        if (isHotTime) hotTimes.push_back({id, nullptr, task});
    }
    // The entry is left with its defaults, because the empty id is what the other methods
    // recognise as the season pass.
    if (User::SeasonPassHistoryContainer().BuffState()) hotTimes.emplace_back();
    return hotTimes;
}
std::optional<HotTime> FindHotTime(const ObjID& id) {
    const auto hotTimes = GetHotTimes();
    // An empty id finds the season pass while its buff is on. The entry is returned as a copy,
    // since the list ends with this call.
    const auto found = std::ranges::find(hotTimes, id, &HotTime::id);
    return found == hotTimes.end() ? std::nullopt : std::optional(*found);
}

// The research whose buffs a temporary buff event grants.
static const LabRow* ResearchOf(const ScheduleObj& event) {
    const auto* const row = COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(
        static_cast<std::int64_t>(Event_Temporary_Buff), event.GetKIND());
    // The requirement of the event doubles as the link to the research. Without it the callers get
    // null and give an empty title and no buffs.
    if (!row || row->Requirements.IsEmpty()) return nullptr;
    return COMMON_LAB_INFO::Instance().GetTABLE(static_cast<std::int64_t>(row->Requirements.KIND()), 1);
}

std::vector<HotTimeBuff> HotTime::Buffs() const {
    if (id.IsEmpty()) {
        const auto* const season =
            COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(User::SeasonPassHistoryContainer().CurrentSeason());
        return COMMON_EVENT_HOT_TIME::GetHotTimeBuffNameList(season ? season->lstBuffs : List<ObjID>());
    }
    if (event && event->EventCategory == Event_Temporary_Buff) {
        const auto* const research = ResearchOf(*event);
        return COMMON_EVENT_HOT_TIME::GetHotTimeBuffNameList(research ? research->Skills : List<ObjID>());
    }
    // Hot times from an item come here too, with a null event, so the row is looked up by the kind
    // in the id.
    const auto* const run = COMMON_MISSION_EVENT_INFO::Instance().GetMEMBERS(
        static_cast<std::int64_t>(id.KIND()), COMMON_MISSION_EVENT_INFO::DEFAULT_SEQUENCE);
    return COMMON_EVENT_HOT_TIME::GetHotTimeBuffNameList(run ? run->lstBuffs : List<ObjID>());
}

static std::string TitleOfChampion(const ScheduleObj& event) {
    if (!event.Properties_GlobapvpChampionBuff) return {};
    const auto& [name, guildNick] = *event.Properties_GlobapvpChampionBuff;
    return Util::TextFormat("SHOP_HOT_TIME_BUFF_REASON07", Util::MakeNameTagText("", guildNick, name));
}
std::string HotTime::Title() const {
    if (id.IsEmpty()) {
        return Util::TextFormat("COMMON_UI_SEASON_PASS_ELITE_PLUS_TITLE",
                                User::SeasonPassHistoryContainer().CurrentSeason());
    }
    const auto kind = static_cast<std::int64_t>(id.KIND());
    if (event && event->EventCategory == Event_Temporary_Buff) {
        const auto* const research = ResearchOf(*event);
        const auto* const named = research ? COMMON_LAB_INFO::Instance().GetDEFAULT(research->KIND) : nullptr;
        return named ? Util::Text(named->Name) : "";
    }
    // A champion event whose kind has no row of its own goes on to the hot time table below.
    if (event && event->EventCategory == Event_GlobalPVP_ChampionBuff &&
        CLIENT_MISSION_SPECIAL_EVENT::Instance().GetGLOBALPVP_EVENT(kind)) {
        return TitleOfChampion(*event);
    }
    const auto* const row = COMMON_EVENT_HOT_TIME::Instance().GetTABLE(kind);
    if (!row) return {};
    // A user's name in the event replaces the row's own TextParam in the same text. A hot time
    // from an item has no event and takes TextParam.
    const bool isOfPlayer = event && event->Properties_HotTime && !event->Properties_HotTime->UserName.empty();
    return isOfPlayer ? Util::TextFormat(row->NameTextKey, Util::AsWritten(event->Properties_HotTime->UserName))
                      : Util::TextFormat(row->NameTextKey, row->TextParam);
}

std::optional<TimeSpan> HotTime::Left() const {
    if (id.IsEmpty()) {
        // A span of zero or less gives none here, whereas an event that has just ended gives zero
        // below.
        const TimeSpan left = User::SeasonPassHistoryContainer().CalcRemainedTime().second;
        return left > TimeSpan() ? std::optional(left) : std::nullopt;
    }
    if (task) return TimeSpan(UserTimedTaskManager::GetRemainedTime(task.get()));
    return event ? std::optional(MissionEventManager::CalcRemainedTime(event.get())) : std::nullopt;
}

}  // namespace game
