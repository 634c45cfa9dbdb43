/*
 * Works out in each frame what the player should touch next, and moves the hand there or hides it.
 * FindTarget first rules out the situations in which the hand would disturb, then chooses between
 * the first mission of a chapter, the step's own target and what the step still requires. OnLoop
 * places the hand on the result and picks its look. Only when the hand is on the step's own target
 * does Tell open the notice that belongs to the step, once per step.
 */
#include "ui/missions/GUI_MissionGuide.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/scene/AnimatorExtension.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/missions/Chapter.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/field/SeamlessManager.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void GUI_MissionGuide::OnOpened(const Param&) {
    AnimatorExtension::Play(FocusAnim, "GUI_MissionGuide", false);
}

// When the hand hides or points elsewhere

// Whether a march is already on its way to the monster that the current chapter mission asks for.
static bool IsOnTheWay(const MissionGuideStep& step) {
    using enum EnumFieldTaskState;
    const auto marches = Field::FieldTaskContainer().GetMyData();
    if (marches.empty()) return false;  // the usual case; saves the search below, which would run in each frame
    const auto mission = User::MissionContainer().GetPriorityObj(EnumMissionType::CharpterMission);
    const MissionRow* const row = mission ? mission->TblMissionInfo() : nullptr;
    // A march matters only if the chapter mission is the one this step guides to.
    if (!row || row->GuideKind != step.kind) return false;
    // Only the first monster among the actions counts. A KIND of 0 names no particular one, so no
    // march can be matched with it.
    const auto monster = std::ranges::find(row->GotoAction, EnumCategory::Monster,
                                           [](const ObjID& action) { return action.Category(); });
    if (monster == row->GotoAction.end() || monster->KIND() == 0) return false;
    // These states cover the way there and the wait for the battle. A march in another state
    // doesn't count, so the hand can show again.
    return std::ranges::any_of(marches, [&](const auto& march) {
        const EnumFieldTaskState state = march->FieldTaskState;
        return march->DefenderID.ContentID() == monster->ContentID() &&
               (state == GoToTarget || state == ReadyBattle || state == BattleStartWait || state == BattleThreadWait);
    });
}
static bool IsBarTooFar(const MissionGuideStep& step) {  // zoomed out this far, only icons can be touched
    if (!GameFlow::IsAt(StageType::StageField) || SeamlessManager::LODViewType() != EnumLODViewType::Icon) return false;
    const auto* const bar = GUIScene::Instance()->GetDisplay<GUI_MainBottomMenuBar>();
    return bar && step.GetTargetDisplay(true) == &bar->object();
}

// The button of the chapter's first mission, while none of the chapter's missions is complete.
static const SceneObject* FirstOfChapter() {
    const auto* const popup = GUIScene::Instance()->GetDisplay<GUI_ChapterMissionPopup>();
    if (!popup || !popup->IsOpened()) return nullptr;
    const auto& missions = User::MissionContainer();
    const ChapterRow* const chapter = missions.GetCurChapterMissionGroup();
    if (!chapter || missions.GetCurChapterCompleteMissionCount() > 0) return nullptr;
    for (const ListedMission& mission : MissionsOf(*chapter)) {
        // The mission with Priority 1 decides alone: if it isn't in progress, the search ends
        // without looking at the others.
        if (mission.row->Priority != 1) continue;
        if (mission.id.IsEmpty() || mission.state != EnumMissionState::MissionProcessing) return nullptr;
        const int row = popup->_missionSheet->FindTutorialItem(mission.ContentID());
        const auto* const block = popup->_missionSheet->GetSheetBlockHandler<GUI_ChapterMissionPopup::Block>(row);
        // The row may have no block just now, or its button may be off; the hand then falls back
        // to the step's own target.
        return block && block->card->buttonGoto->active() ? &block->card->buttonGoto->object() : nullptr;
    }
    return nullptr;
}

GUI_MissionGuide::Target GUI_MissionGuide::FindTarget() const {
    const MissionGuideStep* const step = MissionGuideManager::CurrentStep();
    const auto* const lesson = GuiScene()->GetDisplay<GUI_TutorialCutscene>();
    const bool isDisturbed = GameFlow::IsInTutorial() || MissionGuideManager::CheckHideState() ||
                             SniperViewManager::IS_SNIPER_VIEW || MachineGunViewManager::IsOpened() ||
                             GUI_Talk::IS_OPEN() || (lesson && lesson->IsOpened()) || GuildAllianceManager::IsOpen();
    if (!step || isDisturbed || IsOnTheWay(*step)) return {};
    const SceneObject* const first = FirstOfChapter();
    // The button in the chapter popup is no part of the bottom bar, so the zoom of the map matters
    // only without it.
    if (!first && IsBarTooFar(*step)) return {};
    const SceneObject* const ofStep = step->GetTargetInput(true);
    // If both are the same button, the hand counts as being on the step, which allows its look and
    // its notice.
    if (first) return {first, first == ofStep};
    // What the step requires is the last resort. It leaves isOfStep false, so the step isn't
    // explained while the hand points at something else.
    return ofStep ? Target{ofStep, true} : Target{step->GetRequirementTarget()};
}

static bool IsOnScreen(Vec3 place) {
    const GUIWorkspace* const workspace = GUIScene::Instance()->Workspace();
    const Camera* const view = workspace ? workspace->MainCamera() : nullptr;
    // Without a camera nothing can be measured, and the hand is rather shown than hidden.
    if (!view) return true;
    const Vec3 pixel = view->worldToScreen(place);
    const Vec2 size = screenSize();
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x <= size.x && pixel.y <= size.y;
}

void GUI_MissionGuide::OnLoop() {
    const auto [target, isOfStep] = FindTarget();
    const Vec3 at = target ? GUI_TutorialCutscene::SeenAt(*target) : Vec3(0);
    const MissionGuideStep* const step = MissionGuideManager::CurrentStep();
    // step is read only behind the test of target: FindTarget gives no target without a current
    // step. The screen test is for steps in the world, whose place can move out of view with the
    // camera.
    FocusRoot->setActive(target && target->active() && (!step->IsInWorld() || IsOnScreen(at)));
    if (!target) return;
    // Only x and y follow the target; the hand keeps its own depth.
    FocusRoot->setPosition({at.x, at.y, FocusRoot->position().z});
    const bool isStart = isOfStep && step->type == MissionGuideStep::Type::Start;
    Show(_MissionRoot, isStart);
    Show(_ETCRoot, !isStart);
    if (isOfStep) Tell(*step);
}
void GUI_MissionGuide::Tell(const MissionGuideStep& step) {
    const auto* const row = step.Row();
    // emplace both asks and remembers: second is false if the step was already in the set, so the
    // calls from later frames end here. Steps without a notice return before that and aren't
    // recorded. OnOpened doesn't empty the set, so opening the window again repeats nothing.
    if (!row || row->NoticeKind == 0 || !m_told.emplace(step.kind, step.index).second) return;
    // The job is pushed only if the notice did open.
    if (GUI_Talk::OpenNotice(row->NoticeKind)) SubSequentJobManager::Push(SubSequentJob_MissionGuideTalk{});
}

static const Named<GUI_MissionGuide> s_named;

}  // namespace game
