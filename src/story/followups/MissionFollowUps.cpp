/*
 * Answers progress in missions, tutorials and stages with toasts, flying rewards, log entries and
 * queued jobs. Completed missions are announced first from the changed data; when a reward is
 * received, it either flies at once or goes into a job, and a trigger event may follow. The
 * machine gun tutorials form a chain in which a cleared battle queues the first lesson and the
 * completed lesson queues the next. The functions share the queue of SubSequentJobManager, which
 * is also searched to see whether a reward is already being shown.
 */
#include <algorithm>

#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "requests/FunnelLog.h"
#include "story/followups/FollowUps.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/territory/TerritoryCutSceneManager.h"

namespace game {

// Searches the whole season table, so a mission counts if any row names it, whichever season that
// row belongs to.
static bool IsOfSeasonPass(std::uint64_t mission) {
    return std::ranges::any_of(COMMON_PASS_SEASON_INFO::Instance().GetTABLE(), [mission](const auto& row) {
        return static_cast<std::uint64_t>(row.MissionKIND) == mission;
    });
}
static bool ShowsUsualMissions() {  // only after a certain chapter mission
    return User::MissionContainer().IsCompleted(
        static_cast<std::uint64_t>(COMMON_CONST_INFO::CHAPTER_MISSION_KIND_FOR_MISSION_NOTICE_UI_ON));
}
void followups::TellCompletedMissions(const DATA_BASE_INFO_MISSION& changed) {
    std::string message;  // only the last completed chapter mission gets a toast
    for (const auto& [kind, isRemoved] : changed.updatedItemDic) {
        // A removed entry is not looked up; it gives a null mission and is passed over like one
        // without a table row.
        const auto mission = isRemoved ? nullptr : User::MissionContainer().GetMission(kind);
        const MissionRow* const row = mission ? mission->TblMissionInfo() : nullptr;
        if (!row) continue;
        const bool isCompleted = mission->State == EnumMissionState::MissionCompleted;
        // Used in the default case alone: a mission that is reported as completed again, without
        // having been in progress before, gets no second toast or log entry.
        const bool wasUnderWay = changed.SeekState(kind) == EnumMissionState::MissionProcessing;
        const std::string name(Util::Text(row->NameTextKey));
        // Inside this switch, break goes on to the funnel log below, while continue moves to the
        // next mission and leaves the log out. Take care which of the two a new case uses.
        switch (mission->MissionType) {
            case EnumMissionType::SeasonPass:
                if (!isCompleted) continue;
                // A completed pass mission that isn't in the season table gets no toast but is
                // still logged.
                if (IsOfSeasonPass(kind)) ToastMessage::Show(name, ToastMessage::PASS_MISSION_CLEAR_TOAST);
                break;
            case EnumMissionType::GuildFestival:
                if (!isCompleted) continue;
                ToastMessage::ShowFirst(Util::Text("COMMON_MESSAGE_FESTIVAL_COMPLETE_MISSION"));
                break;
            default:
                if (!isCompleted || !wasUnderWay || row->ShowType == 0) continue;
                if (mission->MissionType == EnumMissionType::CharpterMission) {
                    message = Util::TextFormat("MISSION_COMPLETE", name);
                } else if (!ShowsUsualMissions()) {
                    // Until the chapter mission asked for in ShowsUsualMissions is completed,
                    // other missions of the default case are neither announced nor logged.
                    continue;
                }
        }
        Util::SendFunnelLog(ObjID(EnumCategory::Mission, kind, static_cast<std::uint64_t>(mission->State)));
    }
    // Shown after the loop, so that a later chapter mission can still replace the message.
    if (!message.empty()) ToastMessage::ShowFirst(message);
}

// Lets the mission's resources fly from its notice in the menu bar, unless an open window has shown them already.
static void FlyResources(const MissionRow& mission, EnumMissionType type) {
    const GUIScene* const scene = GUIScene::Instance();
    // The notice is where the flight starts, so a missing scene, a closed bar or a bar without a
    // notice for this type ends the function quietly.
    const auto* const bar = scene ? scene->GetDisplay<GUI_MainBottomMenuBar>() : nullptr;
    const SceneObject* const notice = bar && bar->IsOpened() ? bar->GetValidMissionNotice(type) : nullptr;
    if (!notice || IsAnyOpen({"GUI_MissionWindow", "GUI_ChapterMissionPopup", "GUI_EventWindow"})) return;
    for (const ObjID& reward : mission.Rewards) {
        if (reward.Category() == EnumCategory::Resource) GUI_ResourceDirector::ReserveResourceDirector(reward, notice);
    }
}

void followups::FlyMissionRewards(const UI_MISSION_REWARD_RECEIVE& received) {
    using enum EnumMissionType;
    const bool isUsual = received.type == MainMission || received.type == SubMission ||
                         received.type == CharpterMission || received.type == EventPeriod ||
                         received.type == EventServerLife;
    // Other mission types get a null row here and leave before anything is logged or flown.
    const MissionRow* const row = isUsual ? COMMON_MISSION_INFO::Instance().GetTABLE(received.KIND) : nullptr;
    if (!row) return;
    constexpr std::int64_t kAdverts = 6000;
    std::vector<std::int64_t> byAdvert;
    // Matches the ten kinds 8015, 8025 and so on up to 8105; 8020 fails the test on the last
    // digit. For these the log also carries 1 or 0 for whether the reward came by an advert, while
    // for other kinds the list stays empty.
    if (8015 <= received.KIND && received.KIND <= 8105 && received.KIND % 10 == 5) {
        CorvaneTrackerManager::TrackerEventFunnelKpi(kAdverts);
        byAdvert = {received.IsADReward ? 1 : 0};
    }
    Util::SendFunnelLog(ObjID(EnumCategory::Mission, received.KIND, 1), byAdvert);

    // A waiting hero piece job stands for a reward that is being presented elsewhere. If it
    // matches one of this mission's rewards, nothing flies and no trigger event is started, though
    // the funnel log has been sent already.
    const auto pieces = SubSequentJobManager::AllWaiting<SubSequentJob_GetHeroPiece>();
    const auto isShown = [&](const ObjID& reward) {
        return std::ranges::any_of(pieces, [&](const auto* piece) { return piece->isMatchTargetID(reward); });
    };
    if (std::ranges::any_of(row->Rewards, isShown)) return;
    std::vector<ObjID> items;
    for (const ObjID& reward : row->Rewards) {
        const bool isItem = reward.Category() == EnumCategory::Item || reward.Category() == EnumCategory::Element;
        if (isItem) items.push_back(reward);
    }
    const auto isMission = [](const ObjID& reward) { return reward.Category() == EnumCategory::Mission; };
    // A reward that is itself a mission makes the items wait their turn in the job queue. The
    // return also skips the flight of resources and the trigger event.
    if (std::ranges::any_of(row->Rewards, isMission)) {
        SubSequentJobManager::Push(SubSequentJob_RewardItem{.RewardItems = items, .fWaitEndDirectorTime = 0.5f});
        return;
    }
    GUI_RewardItemDirector::ReserveResourceDirector(items, {.immediately = true});
    FlyResources(*row, received.type);
    const bool isTriggered = TriggerEventManager::Instance().UpdateClientTriggerEvent(
        EnumMissionCategory::MissionComplete, received.KIND, {}, StageType::Invalid);
    // Must come after the trigger update, since that call may open the very popup that is looked
    // for here.
    GUIScene* const scene = GUIScene::Instance();
    // A trigger event that only brings rewards has opened this popup already.
    const bool isTold = IsAnyOpen({"GUI_BoxPackagePopup"});
    if (isTriggered && scene && !isTold) scene->CloseAllWindowExceptMainScreenWindows();
}

// The machine gun's tutorials: a battle leads to the first lesson, the lesson to the mode itself, and the return of a
// hero's troop to the end.
static void Teach(std::int64_t kind, SubSequentJob_FreeTutorail job) {
    // The job comes by value, so callers fill in just the options they need and the kind is set in
    // this one place.
    job.TutorialKIND = static_cast<std::uint64_t>(kind);
    SubSequentJobManager::Push(job);
}
void followups::BeginMachineGun(const DATA_BASE_INFO_SUPPRESSION_CLEAR& cleared) {
    const std::int64_t lesson = COMMON_MACHINEGUNMODE::TUTORIAL_START_KIND;
    // A Kind of 0 starts no lesson, even if the constant it is compared with were 0.
    const bool isFirstTime = cleared.Kind != 0;  // whatever the stage
    if (!isFirstTime || cleared.Kind != COMMON_MACHINEGUNMODE::TUTORIAL_START_EXPLOREBATTLE_KIND ||
        User::TutorialContainer().IsCompleted(lesson)) {
        return;
    }
    // The completed check above keeps a player who clears the battle again from getting this
    // lesson twice.
    Teach(lesson, {.bCloseWindow = true});
    HistoryManager::Instance().ClearUIStack();
}
void followups::GoOnWithMachineGun(const DATA_BASE_INFO_TUTORIAL& changed) {
    // The three checks are independent, so a change that completes several of these tutorials has
    // the effect of each.
    if (changed.IsCompleted(static_cast<std::uint64_t>(COMMON_TUTORIAL_INFO::FIRST_TUTORIAL_KIND))) {
        CorvaneTrackerManager::TrackerEventGamePlayStart();
    }
    if (changed.IsCompleted(static_cast<std::uint64_t>(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND))) {
        TerritoryCutSceneManager::RefreshTrucks();
    }
    // This is the lesson that BeginMachineGun queued; its completion leads on to the mode's own
    // tutorial.
    if (changed.IsCompleted(static_cast<std::uint64_t>(COMMON_MACHINEGUNMODE::TUTORIAL_START_KIND))) {
        Teach(COMMON_MACHINEGUNMODE::MACINEGUN_TUTORIALKIND,
              {.StateType = SubSequentJob_FreeTutorail::TutorialType::MachinGunMode});
    }
}
// Tests nothing itself, so each call queues one more closing tutorial. The caller has to decide
// when the troop's return calls for it.
void followups::EndMachineGun() {
    constexpr std::int64_t kTalk = 309;
    Teach(COMMON_MACHINEGUNMODE::MACINEGUN_TUTORIALEND_KIND,
          {.StateType = SubSequentJob_FreeTutorail::TutorialType::MachinGunMode,
           .NoticeKIND = kTalk,
           .ePriority = SubSequentPriority::MachineGunMode});
}

void followups::CloseGlobalPvp() {
    GUIScene* const scene = GUIScene::Instance();
    for (const char* const window : {"GUI_GlobalPvpBattleWindow", "GUI_GlobalPvpBattleReadyWindow",
                                     "GUI_GlobalPvPMarketWindow", "GUI_GlobalPvpBattleListWindow"}) {
        if (scene) scene->CloseDisplay(window);
    }
}

void followups::FollowStage() {
    MissionGuideManager::StageChangeCheck();
    // The guide is checked on whatever stage is entered, but the marks for collecting are worked
    // out for the territory alone.
    if (GameFlow::IsAt(StageType::StageTerritory)) MissionEventManager::CalcCollectEventNewMark();
}

}  // namespace game
