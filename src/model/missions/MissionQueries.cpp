// The queries of MissionContainer: what the player should do next, and which rewards wait for him.
#include <algorithm>
#include <map>

#include "core/QDebug.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_MONSTER_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_POINT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionWays.h"
#include "model/player/Requirements.h"
#include "requests/Missions.h"

namespace game {

using Mission = MissionContainer::Mission;
using enum EnumMissionState;

static const MissionRow* RowOf(std::int64_t kind) {
    return COMMON_MISSION_INFO::Instance().GetTABLE(kind);
}

// What the player may see and do

// An unmet mission makes the result false, but a commander or building requirement overwrites whatever came before it.
bool MissionContainer::CheckPreRequirement(std::int64_t kind) const {
    const MissionRow* const row = RowOf(kind);
    // A kind without a row has nothing to ask for, so it counts as met.
    if (!row) return true;
    bool met = true;
    for (const ObjID& requirement : row->Requirements) {
        if (requirement.Category() == EnumCategory::Mission) {
            // A required mission that m_byKind doesn't hold gives no ids, so the loop leaves the
            // result as it was.
            for (const ObjID& id : m_byKind->GetValues(requirement.KIND())) met = met && GetData(id)->IsDone();
        } else if (requirement.Category() == EnumCategory::Commander) {
            const auto level = static_cast<int>(requirement.KIND());
            // A ShowCommanderLevel other than 0 replaces the level in the requirement: with a
            // requirement of 10 and a ShowCommanderLevel of 6, a player at level 7 passes.
            met = User::UserLevel() >= (row->ShowCommanderLevel != 0 ? row->ShowCommanderLevel : level);
        } else if (requirement.Category() == EnumCategory::Building) {
            met = User::BuildingContainer().GetBuildingHighestLevel(static_cast<eBuildingKind>(requirement.KIND())) >=
                  requirement.Value1();
        }
    }
    return met;
}
bool MissionContainer::IsVisibleMission(std::int64_t kind) {
    const MissionRow* const row = RowOf(kind);
    // A ShowCommanderLevel of 0 means that the level alone never makes the mission visible, so the
    // result is false at any level.
    return row && row->ShowCommanderLevel != 0 && User::UserLevel() >= row->ShowCommanderLevel;
}
// Gives the level of the first commander requirement as it stands in the row, without the
// ShowCommanderLevel that CheckPreRequirement prefers. 0 stands both for an unknown mission and
// for one without such a requirement.
int MissionContainer::GetRequirementLevel(std::int64_t kind) {
    const MissionRow* const row = RowOf(kind);
    if (!row) return 0;
    for (const ObjID& requirement : row->Requirements) {
        if (requirement.Category() == EnumCategory::Commander) return static_cast<int>(requirement.KIND());
    }
    return 0;
}
bool MissionContainer::IsClaimable(const ObjID& id) const {
    const Mission mission = GetMission(id.KIND());
    // Completed means that the reward is still to be taken; a finished mission fails here. The
    // prerequisites are checked again because a mission can be completed before they are met.
    return mission && mission->State == MissionCompleted && CheckPreRequirement(mission->KIND());
}

// Lists

static std::vector<Mission> ValuesOf(const std::multimap<std::uint64_t, Mission>& sorted) {
    std::vector<Mission> missions;
    // The map iterates by ascending key, so the mission with the smallest key comes first.
    for (const auto& [key, mission] : sorted) missions.push_back(mission);
    return missions;
}
static std::uint64_t KeyOf(const MissionRow& row) {
    // Priority decides and KIND breaks ties: priority 3 with kind 1200 gives 301200, which comes
    // after priority 2 with kind 99999, or 299999. This order holds as long as kinds stay below
    // 100000.
    return static_cast<std::uint64_t>(row.KIND) + std::uint64_t{row.Priority} * 100'000;
}
std::vector<Mission> MissionContainer::GetMissionsSorted() const {
    std::multimap<std::uint64_t, Mission> sorted;
    for (const auto& [id, mission] : Repository()) {
        const MissionRow* const row = mission->TblMissionInfo();
        // Missions without a row are left out, and of several with the same key only the first one
        // met is kept.
        if (row && !sorted.contains(KeyOf(*row))) sorted.emplace(KeyOf(*row), mission);
    }
    return ValuesOf(sorted);
}
// Returns completed missions first, in the order in which FindMissionsByType gives them, then the
// processing ones sorted by key. Missions in other states, without a row or with unmet
// prerequisites are dropped.
std::vector<Mission> MissionContainer::FindMissionsSortedByType(EnumMissionType type) const {
    std::vector<Mission> missions;
    std::multimap<std::uint64_t, Mission> processing;
    for (const Mission& mission : FindMissionsByType(type)) {
        const MissionRow* const row = mission->TblMissionInfo();
        if (!row || !CheckPreRequirement(row->KIND)) continue;
        if (mission->State == MissionCompleted) missions.push_back(mission);
        if (mission->State != MissionProcessing) continue;
        std::uint64_t key = KeyOf(*row);
        if (type == EnumMissionType::Achievement) {  // achievements nearest to completion come first
            const float missing =
                1 - GetAdjustedProgress(row->KIND, mission->CurrProgressCount, mission->MaxProgressCount);
            // Half of the progress missing adds 500000000, as much as 5000 steps of Priority, so
            // Priority and KIND matter only between achievements that are almost equally far
            // along. Progress beyond 1 counts as nothing missing.
            key += static_cast<std::uint64_t>(static_cast<std::int64_t>(std::max(missing, 0.f) * 1e9f));
        }
        if (!processing.contains(key)) processing.emplace(key, mission);
    }
    std::ranges::copy(ValuesOf(processing), std::back_inserter(missions));
    return missions;
}

// Counts

static bool IsOfAccount(std::int64_t kind) {  // only the account window shows these missions
    return kind == COMMON_CONST_INFO::COMMANDER_CHANGE_PORTRAIT_MISSION ||
           kind == COMMON_CONST_INFO::COMMANDER_ACCOUNT_LINK_MISSION;
}
// Counts missions of one type in one state, leaving out those of the account window. A mission
// whose RewardRequirements name another mission counts only once that one is finished;
// requirements of other categories are ignored here.
int MissionContainer::GetMissionCount(EnumMissionType type, EnumMissionState state, bool checkPreRequirement) const {
    const auto counts = [&](const Mission& mission) {
        const MissionRow* const row = mission->TblMissionInfo();
        return row && mission->State == state && !IsOfAccount(row->KIND) &&
               (!checkPreRequirement || CheckPreRequirement(row->KIND)) &&
               std::ranges::all_of(row->RewardRequirements, [&](const ObjID& required) {
                   return required.Category() != EnumCategory::Mission || IsFinished(required.KIND());
               });
    };
    return static_cast<int>(std::ranges::count_if(FindMissionsByType(type), counts));
}
MissionContainer::Waiting MissionContainer::GetAllCompleteMissionCount() const {
    // Prerequisites are checked for all three numbers, so a completed mission that can't be
    // claimed yet isn't counted. Achievements and daily missions also include the rewards that
    // their own containers report.
    const auto count = [&](EnumMissionType type) { return GetMissionCount(type, MissionCompleted, true); };
    return {.achievements =
                count(EnumMissionType::Achievement) +
                User::PointRewardContainer().GetAllCompletePointRewardCount(
                    EnumResourcePoint::MissionAchievementPoint, COMMON_POINT_REWARD_INFO::DEFAULT_ACHIEVEMENT_KIND),
            .daily = count(EnumMissionType::DailyMission) +
                     User::MissionScheduleContainer().GetAllCompleteEventMissionCount(EnumEventCategory::DailyMission),
            .main = count(EnumMissionType::MainMission)};
}
int MissionContainer::GetChapterCompleteMissionCount() const {
    // Unlike the counts above, this one includes completed chapter missions whose prerequisites
    // aren't met.
    return GetMissionCount(EnumMissionType::CharpterMission, MissionCompleted, false);
}

// Chapters

static const gen::COMMON_MISSION_GROUP_INFO_TABLE* ChapterOf(std::int64_t missionKind) {
    for (const auto& group : COMMON_MISSION_GROUP_INFO::Instance().GetTABLE()) {
        const auto isIt = [&](const ObjID& id) { return static_cast<std::int64_t>(id.KIND()) == missionKind; };
        // The first group that lists the mission wins. The result is null if no group does, so
        // callers have to check it.
        if (std::ranges::any_of(group.Missions, isIt)) return &group;
    }
    return nullptr;
}
const gen::COMMON_MISSION_GROUP_INFO_TABLE* MissionContainer::GetCurChapterMissionGroup() const {
    // GetPriorityObj passes over finished missions, so there is no current group once the whole
    // chapter is finished.
    const Mission mission = GetPriorityObj(EnumMissionType::CharpterMission);
    return mission ? ChapterOf(mission->KIND()) : nullptr;
}
std::int64_t MissionContainer::GetCurChapterMissionGroupID() const {
    // Takes the chapter of the highest mission kind in any state, so unlike
    // GetCurChapterMissionGroup it still gives a chapter when its missions are finished. Without
    // chapter missions, -1 is looked up and normally comes back as the result.
    std::int64_t last = -1;
    for (const Mission& mission : FindMissionsByType(EnumMissionType::CharpterMission)) {
        last = std::max(last, mission->KIND());
    }
    const auto* const group = ChapterOf(last);
    return group ? group->KIND : -1;
}
int MissionContainer::GetCurChapterCompleteMissionCount() const {
    const auto* const group = GetCurChapterMissionGroup();
    if (!group) return 0;
    return static_cast<int>(
        std::ranges::count_if(group->Missions, [&](const ObjID& id) { return IsCompleted(id.KIND()); }));
}
bool MissionContainer::CheckChapterCompleteMission() const {
    // With no chapter missions at all this is true, as all_of is for an empty range.
    return std::ranges::all_of(FindMissionsByType(EnumMissionType::CharpterMission),
                               [](const Mission& mission) { return mission->IsDone(); });
}

// The mission to show first

static constexpr int kShownFirst = 2;  // missions with a lower ShowType are only in lists

Mission MissionContainer::GetCurrentFinalChapterMissionObj() const {
    for (Mission& mission : FindMissionsByType(EnumMissionType::CharpterMission)) {
        const MissionRow* const row = mission->TblMissionInfo();
        if (mission->State != MissionFinished && row && row->ShowType >= kShownFirst && row->RewardType == 1) {
            return std::move(mission);
        }
    }
    return nullptr;
}

Mission MissionContainer::GetPriorityObj(EnumMissionType type) const {
    using enum EnumMissionType;
    // Only these four types have a mission to show first; the others get null.
    if (type != MainMission && type != Achievement && type != DailyMission && type != CharpterMission) return nullptr;
    Mission first;
    int lowest = 0;
    for (Mission& mission : FindMissionsByType(type == Achievement ? SubMission : type)) {
        const MissionRow* const row = mission->TblMissionInfo();
        if (mission->State == MissionFinished || !row || row->ShowType < kShownFirst) continue;
        // Main missions are the only ones held back here for unmet prerequisites, and the account
        // missions among them belong to another window.
        if (type == MainMission && (IsOfAccount(row->KIND) || !CheckPreRequirement(row->KIND))) continue;
        // A reward that can be taken goes before anything that is still to do.
        if (mission->State == MissionCompleted && type != Achievement &&
            (type != CharpterMission || Util::VerifyRequirements(row->RewardRequirements))) {
            // The first one found ends the search, whatever its Priority. An achievement, or a
            // chapter mission whose reward requirements aren't met, doesn't get here and competes
            // by Priority below.
            return std::move(mission);
        }
        // The lowest Priority wins and a tie keeps the earlier mission: of 30, 10 and 10 the
        // second is chosen.
        if (first && row->Priority >= lowest) continue;
        lowest = row->Priority;
        first = std::move(mission);
    }
    return first;
}
EnumMissionState MissionContainer::GetPriorityMissionState(EnumMissionType type) const {
    const Mission mission = GetPriorityObj(type);
    // GetPriorityObj never returns a finished mission, so MissionFinished here means that there is
    // none to show.
    return mission ? mission->State : MissionFinished;
}

std::string MissionContainer::GetMissionSubjectText(const MissionObj* mission) const {
    const MissionRow* const row = mission ? mission->TblMissionInfo() : nullptr;
    // The text is empty when there is no mission or row, no condition to complete, or a
    // prerequisite is unmet.
    if (!row || row->CompleteCondition.IsEmpty() || !CheckPreRequirement(row->KIND)) return {};
    const bool completed = mission->State == MissionCompleted;
    std::string text = Util::Text(row->NameTextKey);
    // Missions with ProgressType 2 show their name without a counter. For others with a maximum of
    // 10 and a current count of 4, the text ends in (4/10) while processing, (10/10) when
    // completed and (0/10) in any other state.
    if (row->ProgressType != 2) {
        const std::int64_t count = completed                             ? mission->MaxProgressCount
                                   : mission->State == MissionProcessing ? mission->CurrProgressCount
                                                                         : 0;
        text += " (" + std::to_string(count) + "/" + std::to_string(mission->MaxProgressCount) + ")";
    }
    return Util::MakeLabelColorBBCodeText(text, static_cast<FONT_COLOR>(completed ? 5 : 0));
}

// Leading the player to where a mission is done

bool MissionContainer::GotoTargetMission(EnumMissionType type) const {
    const Mission mission = GetPriorityObj(type);
    if (!mission) return false;
    // Only this branch can return true, with the result of the reward request. Leading the player
    // to a processing mission still returns false.
    if (mission->State == MissionCompleted) return SendHandle::SendGS_MISSION_REWARD_REQ({mission->MyObjID});
    if (mission->State == MissionProcessing) {
        Util::GotoMissionCompleteCondition(mission->KIND());
        GotoMissionGuid(mission->KIND());
    }
    return false;
}
bool MissionContainer::GotoTargetChapterMission() const {
    const Mission mission = GetPriorityObj(EnumMissionType::CharpterMission);
    if (!mission) return false;
    if (mission->State == MissionCompleted) return SendHandle::SendGS_MISSION_REWARD_REQ({mission->MyObjID});
    if (mission->State == MissionProcessing) {
        Util::GotoCompleteCondition(mission->KIND(), true);
        // Set each time a processing chapter mission is followed, so a target that isn't a monster
        // replaces an earlier talk with an empty text.
        User::RaderSearchContainer().targetTalk = GetTargetTalk(mission->KIND());
        GotoMissionGuid(mission->KIND());
    }
    return false;
}
void MissionContainer::GotoMissionGuid(std::int64_t kind) {
    const MissionRow* const row = RowOf(kind);
    const ObjID target = row && !row->GotoAction.empty() ? row->GotoAction[0] : ObjID();
    // Only the first GotoAction counts. If it names a building that is producing, the guide waits
    // until the player is at home; otherwise, and also without any action, it is asked for at
    // once.
    if (target.Category() == EnumCategory::Building && Util::IsBuildingProducing(target.KIND())) {
        MissionGuideManager::SetFromGoToCurrentAtHome(kind);
    } else {
        MissionGuideManager::SetFromGoToCurrent(kind);
    }
}
std::string MissionContainer::GetTargetTalk(std::int64_t kind) {
    const MissionRow* const row = RowOf(kind);
    const ObjID target = row && !row->GotoAction.empty() ? row->GotoAction[0] : ObjID();
    if (target.Category() != EnumCategory::Monster) return {};
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(target.KIND()));
    // The talk is looked up by the monster's level, not by its kind, so monsters of the same level
    // share it. A missing row at either lookup gives an empty text.
    const auto* const talk = monster ? CLIENT_MONSTER_INFO::Instance().GetTABLE(monster->Level) : nullptr;
    return talk && !talk->SerchTalkTextKey.empty() ? Util::Text(talk->SerchTalkTextKey) : std::string();
}

double MissionContainer::GetEventMissionPointByResourceType(EnumResourcePoint resource) {
    using Points = COMMON_MISSION_POINT_INFO;
    switch (resource) {
        case EnumResourcePoint::Food:
            return Points::RESOURCE_VALUE_FOOD_PER_POINT;
        case EnumResourcePoint::Oil:
            return Points::RESOURCE_VALUE_OIL_PER_POINT;
        case EnumResourcePoint::Iron:
            return Points::RESOURCE_VALUE_IRON_PER_POINT;
        case EnumResourcePoint::Dollar:
            return Points::RESOURCE_VALUE_DOLLAR_PER_POINT;
        default:
            // Other resources are worth 0, so a caller that divides by the result has to check it
            // first.
            return 0;
    }
}

// Achievements

float MissionContainer::GetAdjustedProgress(std::int64_t kind, std::int64_t current, std::int64_t max) {
    // Progress is measured from the goal of the previous achievement. With goals of 100 and then
    // 300, a count of 150 gives (150 - 100) / (300 - 100) = 0.25 instead of 0.5. A count below the
    // previous goal makes the result negative.
    const std::int64_t before = COMMON_MISSION_INFO::Instance().GetPrevAchievementKind(kind);
    if (const MissionRow* const row = before > 0 ? RowOf(before) : nullptr) {
        current -= row->CompleteCondition.Value2();
        max -= row->CompleteCondition.Value2();
    }
    // Two equal goals leave a range of 0, which counts as no progress instead of dividing by zero.
    return max == 0 ? 0 : static_cast<float>(current) / static_cast<float>(max);
}
std::pair<float, const MissionRow*> MissionContainer::GetHighestProgressAcheivement() const {
    std::pair<float, const MissionRow*> best;
    for (const Mission& mission : FindMissionsByType(EnumMissionType::Achievement)) {
        if (mission->State != MissionProcessing) continue;
        const float progress =
            GetAdjustedProgress(mission->KIND(), mission->CurrProgressCount, mission->MaxProgressCount);
        // best starts at 0 with a null row, so an achievement without progress is never chosen and
        // the row stays null if none qualifies. Of equal values the first is kept.
        if (progress < 1 && progress > best.first) best = {progress, mission->TblMissionInfo()};
    }
    return best;
}

bool MissionContainer::CanReceiveAccountLinkReward() const {
    return GetState(COMMON_CONST_INFO::COMMANDER_ACCOUNT_LINK_MISSION) == MissionCompleted;
}
void MissionContainer::ReceiveAccountLinkReward() const {
    const Mission mission = GetMission(COMMON_CONST_INFO::COMMANDER_ACCOUNT_LINK_MISSION);
    // Sends the request in whatever state the mission is, so ask CanReceiveAccountLinkReward
    // first.
    if (mission) SendHandle::SendGS_MISSION_REWARD_REQ({mission->MyObjID});
}

}  // namespace game
