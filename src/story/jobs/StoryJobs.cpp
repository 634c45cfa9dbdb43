/*
 * Plays the parts of the story that interrupt the game: tutorials, mission cutscenes, notices with
 * their talks, and the films or cutscenes of trigger events. The Run methods mostly start
 * something that lives elsewhere and then poll its state or a callback's flag until it is over.
 * For a trigger event the order is talk, film or cutscene, story pages, second talk, rewards, and
 * the completion callback last. Several waits have a second way out, because a job that didn't end
 * would hold up the whole queue.
 */
#include "events/jobs/StoryJobs.h"

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "core/jobs/Coming.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "engine/Cutscene.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/User.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/missions/TutorialContainer.h"
#include "requests/FunnelLog.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/guides/GUI_StoryTelling.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/GUI_VideoFade.h"
#include "ui/video/VideoManager.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {
using engine::Routine;

static Wait Uncovered() {
    return until([] { return !SceneChangeManager::IsFadeScreenOpen(); });
}

// Tutorials

Routine SubSequentJob_PlayingTutorialJobBlock::Run() const {
    // Shows nothing itself; it just occupies the queue while this tutorial is the current one. If
    // another or none is running, the condition holds from the start.
    co_await until([kind = static_cast<std::int64_t>(TutorialKIND)] { return TutorialManager::CurKind() != kind; });
}

// Plays a tutorial. If the player completes it, also waits until the server has counted it.
static Routine PlayTutorial(std::int64_t kind) {
    // A tutorial that didn't start has nothing to wait for, so the routine ends here.
    if (!TutorialManager::PlayFreeTutorial(kind)) co_return;
    co_await until([kind] { return TutorialManager::CurKind() != kind && !TutorialManager::IsReporting(); });
}
static void CloseWindows() {
    GUIScene::Instance()->CloseAllWindowExceptMainScreenWindows();
}

// Plays the machine gun's tutorials: its introduction, then the view along the gun, then the one that ends that view.
static Routine PlayMachineGun(SubSequentJob_FreeTutorail job) {
    using Mode = COMMON_MACHINEGUNMODE;
    const auto& tutorials = User::TutorialContainer();
    if (User::SuppressionContainer().IsFirstBattleStage(Mode::TUTORIAL_START_EXPLOREBATTLE_KIND)) co_return;
    // These two flags choose the step. Not introduced plays the introduction; introduced but not
    // over opens the view with MACINEGUN_TUTORIALKIND; both completed opens it with the job's own
    // kind.
    const bool isIntroduced = tutorials.IsCompleted(Mode::TUTORIAL_START_KIND);
    const bool isOver = tutorials.IsCompleted(Mode::TUTORIAL_END_KIND);
    // Once both are completed, a job for the machine gun tutorial itself has nothing left to play.
    // std::cmp_equal compares by value even if one side is signed and the other unsigned.
    if (isIntroduced && isOver && std::cmp_equal(job.TutorialKIND, Mode::MACINEGUN_TUTORIALKIND)) {
        co_return;
    }
    CloseWindows();
    if (!isIntroduced) {
        // Not awaited: the job is over while the introduction plays, and the view is left to a
        // later job.
        TutorialManager::PlayFreeTutorial(Mode::TUTORIAL_START_KIND);
        co_return;
    }
    // The later views start from the territory. Elsewhere the player is sent home, and the
    // callback queues the job again with a new priority and with the windows to be closed. job is
    // this routine's own copy, so the entry that is running isn't changed.
    if (isOver && !GameFlow::IsAt(StageType::StageTerritory)) {
        job.bCloseWindow = true;
        job.ePriority = SubSequentPriority::MachineGunMode;
        Util::GotoHome([job] { SubSequentJobManager::Push(job); });
        co_return;
    }
    if (isOver) co_await Closed(GUI_Talk::OpenNotice(job.NoticeKIND));
    using View = MachineGunViewManager;
    const std::int64_t kind = isOver ? static_cast<std::int64_t>(job.TutorialKIND) : Mode::MACINEGUN_TUTORIALKIND;
    // Handed over when the view is set up anew. A restart gets no callback, so the waits below
    // also ask IsOpened.
    const Coming<> left;
    View::IsOpened() ? View::ReStartMachinGunView(kind) : View::InitMachiGunView(kind, left);
    // While the end tutorial is still to come, the job doesn't wait for the view to close.
    if (!isOver) co_return;
    const double end = frame().realTime + 5;  // the view opens behind a fade
    // The view isn't open yet, so waiting for its closing right away would end at once. left
    // covers a player who is gone before the opening was noticed, and the deadline a view that
    // doesn't open within five seconds; the next wait then passes straight through.
    co_await until([&] { return left.HasCome() || View::IsOpened() || frame().realTime > end; });
    co_await until([] { return !View::IsOpened(); });
}

bool SubSequentJob_FreeTutorail::IsReady() const {
    return !SceneChangeManager::IsChangeScreenDisplayOpen() && !IsAnyOpen({"GUI_ShopWindow", "GUI_Talk"});
}
Routine SubSequentJob_FreeTutorail::Run() const {
    if (bCloseWindow) CloseWindows();
    // The two types exclude each other; any other type does no more than close the windows, if
    // asked to.
    if (StateType == TutorialType::Normal) co_await PlayTutorial(static_cast<std::int64_t>(TutorialKIND));
    if (StateType == TutorialType::MachinGunMode) co_await PlayMachineGun(*this);
}

// Missions

bool SubSequentJob_MissionFirstCutscene::IsReady() const {
    return !VideoManager::IsPlayVideo();
}
Routine SubSequentJob_MissionFirstCutscene::Run() const {
    const auto* const mission = COMMON_MISSION_INFO::Instance().GetTABLE(missionKIND);
    co_await Uncovered();
    if (!mission || mission->FirstCutScene.empty()) co_return;
    if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) plates->CloseWorldObjectMenu();
    // The job ends with the request and doesn't wait for the cutscene. Jobs that carry kNoCutscene
    // are held back by the manager while it runs.
    CutSceneManager::Request_Play_CutScene(mission->FirstCutScene);
}

// The other way round from its neighbours: the job becomes ready when a talk is open, and then
// keeps the queue busy until the talk has closed. Without a talk it goes on waiting.
bool SubSequentJob_MissionGuideTalk::IsReady() const {
    return GUI_Talk::IS_OPEN();
}
Routine SubSequentJob_MissionGuideTalk::Run() const {
    co_await until([] { return !GUI_Talk::IS_OPEN(); });
}

bool SubSequentJob_ChapterMissionStart::IsReady() const {
    return !IsAnyOpen({"GUI_ChapterMissionPopup", "GUI_AccelPopup"});
}
// Not a coroutine: the popup opens during the call itself, and the empty Routine leaves nothing to
// wait for.
Routine SubSequentJob_ChapterMissionStart::Run() const {
    Open<GUI_ChapterMissionPopup>({GUI_ChapterMissionPopup::OpenType::ChapterStart});
    return {};
}

// Notices and trigger events

// Shows the pages of a story, which open behind a fade. A notice without lines to say has no pages either.
static Routine TellStory(std::int64_t notice) {
    auto pages = GUI_StoryTelling::PagesOf(notice);
    if (pages.empty() || GUI_Talk::TalksOf(notice).empty()) co_return;
    // An earlier screen change has to finish before the screen is covered for the pages, or the
    // two would overlap.
    co_await until([] { return !SceneChangeManager::IsChangeScreenDisplayOpen(); });
    co_await SceneChangeManager::Covered();
    co_await Closed(Open<GUI_StoryTelling>({std::move(pages)}));
}
// Shows the trigger event's rewards to the player, then requests them from the server.
static Routine Reward(const ObjID trigger) {
    // The parameter is a copy in the routine's frame, so the id stays valid however long the
    // player looks at the rewards.
    co_await Closed(TriggerEventManager::Instance().ShowRewards(trigger));
    TriggerEventManager::Instance().FinishiShowData(trigger);
}

bool SubSequentJob_NPCNotice::IsReady() const {
    return !VideoManager::IsPlayVideo();
}
Routine SubSequentJob_NPCNotice::Run() const {
    // Without lines the whole job ends here, including the cutscene and the reward step.
    if (GUI_Talk::TalksOf(npcNoticeKIND).empty()) co_return;
    co_await TellStory(npcNoticeKIND);
    if (!szCutsceneName.empty()) {
        // Noted before the request, since the cutscene may lead away from this stage. The frame in
        // between lets the request take effect; without it the condition could still hold from
        // before, and the talk would open too early.
        const StageType stage = GameFlow::Stage();
        CutSceneManager::Request_Play_LargeScale_CutScene(szCutsceneName, true, true);
        co_await nextFrame();
        co_await until([stage] { return GameFlow::IsAt(stage) && GameFlow::HasEntered(); });
    }
    Wait said = Closed(GUI_Talk::OpenNotice(npcNoticeKIND));
    Util::SendFunnelLog(ObjID(EnumCategory::TriggerEvent, TriggerKIND));
    co_await said;
    // Pushed after the talk has closed. The advert can't start before this job has ended, and its
    // own Run decides whether it is due.
    if (npcNoticeKIND == CLIENT_NPCNOTICE_DIALOGUE_INFO::CONST_SPECIAL_ADPOPUP_KIND) {
        SubSequentJobManager::Push(SubSequentJob_Advertise{EnumAdvertiseType::SpecialReward});
    }
    // With a TriggerKIND of 0, or a trigger the container doesn't hold, the reward step is left
    // out.
    const auto trigger = TriggerKIND ? User::TriggerEventContainer().FindByContentID(TriggerKIND) : nullptr;
    if (trigger) co_await Reward(trigger->MyObjID);
}

static const auto* RowOfTrigger(std::uint64_t kind) {
    return COMMON_TRIGGEREVENT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
}
bool SubSequentJob_TriggerCutScene::IsReady() const {
    // The values of the table's ShowStage column: 1 asks for the territory, 2 for the field, 3 for
    // either. A missing row is read as 0, which asks for no stage, so the job leaves the queue and
    // Run ends it.
    enum ShowStage { Territory = 1, Field, TerritoryAndField };
    const auto* const row = RowOfTrigger(m_TriggerKIND);
    const int stage = row ? row->ShowStage : 0;
    const bool isAtHome = GameFlow::IsAt(StageType::StageTerritory);
    const bool isOnField = GameFlow::IsAt(StageType::StageField);
    if (VideoManager::IsPlayVideo()) return false;
    if (stage == Territory) return isAtHome;
    if (stage == Field) return isOnField;
    // With 3 in a battle, all three terms are false and the job waits. With 0 the first term is
    // true wherever the player is.
    return stage != TerritoryAndField || isAtHome || isOnField;
}

struct HiddenTutorial {  // hides the tutorial's window while a film plays
    // Brings the window back however the film ends, also when the routine is stopped halfway.
    ~HiddenTutorial() { Show(true); }
    void Show(bool isShown) const {
        if (window && window->IsOpened()) window->object().setActive(isShown);
    }
    Ref<GUI_TutorialCutscene> window = GUIScene::Instance()->GetDisplay<GUI_TutorialCutscene>();
};
// Plays the film during a change to another stage or, for StageType::Invalid, on the spot. Both
// ways get the same callbacks. The number logged is 1 if the player closed the film and 0
// otherwise.
static Routine PlayFilm(std::string file, StageType stage, std::function<void(std::int64_t how)> log) {
    constexpr float kUntilItCanBeClosed = 2;
    // Copies share one state: onExit calls its own copy, and the waits below see it through this
    // one.
    const Coming<> over;
    // Shared rather than copied, because the destructor has an effect: with plain copies in the
    // callbacks, the first copy to be destroyed would show the window again in the middle of the
    // film.
    const auto tutorial = std::make_shared<HiddenTutorial>();
    const auto onEndReached = [log] {
        VideoManager::Instance().Stop(false);
        GUIScene::Instance()->CloseDisplay<GUI_VideoClose>();
        log(0);
    };
    // Called with a delay of 2, so the tutorial stays visible and the film can't be closed until
    // then.
    const auto onAction = [tutorial] {
        tutorial->Show(false);
        Open<GUI_VideoClose>();
    };
    const auto onExit = [over, log](bool isClosedByPlayer) {
        over();
        log(isClosedByPlayer ? 1 : 0);
    };
    if (stage != StageType::Invalid) {
        SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Video,
                                             {.m_eTargetStage = stage,
                                              .m_FileName = file,
                                              .m_ExitCB = onExit,
                                              .m_EndReached = onEndReached,
                                              .m_OnAction = onAction,
                                              .m_fActionDelayTime = kUntilItCanBeClosed});
        // The end of the stage change also ends the wait, in case onExit isn't called.
        co_await until([&] { return over.HasCome() || !SceneChangeManager::IsRunningSceneChanege(stage); });
    } else {
        VideoPlaySetting film = VideoPlaySetting::OfStory(file);
        film.TurnOnSkipDrop = true;
        film.onEndReached = onEndReached;
        film.onAction = onAction;
        film.ActionDelayTime = kUntilItCanBeClosed;
        film.onExitAction = onExit;
        const bool isPlaying = VideoManager::Instance().Play(std::move(film));
        // If Play refuses the film, the wait ends at once. A film that has stopped without calling
        // onExit ends it too.
        co_await until([&] { return over.HasCome() || !isPlaying || !VideoManager::IsPlayVideo(); });
    }
}
static Routine PlayCutscene(std::string file, StageType stage, std::function<void(std::int64_t how)> log) {
    const Coming<> over;
    const bool isHere = stage == StageType::Invalid;
    // What is logged depends on the place: on the spot an exit gives 1 and a stop 2, during a
    // stage change they give 0 and 1.
    const auto onExit = [over, log, isHere] {
        over();
        log(isHere ? 1 : 0);
    };
    const CutsceneCalls calls{.onExit = onExit, .onStop = [log, isHere] { log(isHere ? 2 : 1); }};
    // Holds copies of everything it uses, since a stage change calls it later, as its middle step.
    const auto play = [file, calls, over] {
        // The file's name decides how it is played: one that contains "tutorial" takes the other
        // request. If that is refused, over is called by hand, as on the spot the wait below has
        // no other way out.
        if (file.find("tutorial") == file.npos) {
            CutSceneManager::Request_Play_Addtive_CutScene(file, calls);
        } else if (!CutSceneManager::Request_Play_CutScene(file, calls)) {
            over();
        }
    };
    if (isHere) {
        play();
    } else {
        SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Cutscene,
                                             {.m_MiddleCB = play, .m_eTargetStage = stage});
    }
    co_await until([&] {
        // During a stage change the cutscene may not have begun yet, so it counts as lost when
        // neither the change nor a cutscene is running any more. On the spot this stays false.
        const bool isLost =
            !isHere && !SceneChangeManager::IsRunningSceneChanege(stage) && !CutSceneManager::IsRunningAboveTutorial();
        return over.HasCome() || isLost;
    });
}

Routine SubSequentJob_TriggerCutScene::Run() const {
    const auto* const row = RowOfTrigger(m_TriggerKIND);
    if (!row) co_return;
    const auto log = [kind = m_TriggerKIND](std::int64_t how) {
        Util::SendFunnelLog(ObjID(EnumCategory::TriggerEvent, kind), {how});
    };
    co_await Uncovered();
    if (row->KIND == COMMON_TRIGGEREVENT_INFO::TRIGGER_NEW_TUTORIAL_EMILY) {
        co_await until([] { return !IsAnyOpen({"GUI_DirectingGachaWindow"}); });
    }
    co_await Closed(GUI_Talk::OpenNotice(m_PrevNoticeKIND));
    // Both functions have the same signature, so the table's flag picks one and the call below
    // serves for either.
    const auto play = row->VideoPlay ? &PlayFilm : &PlayCutscene;
    co_await play(std::string(row->CutScene), m_eStage, log);
    // The film or cutscene being over doesn't mean that the screen is clear; the talk would
    // otherwise open under the fade.
    co_await until([] { return !IsAnyOpen({"GUI_VideoFade"}) && !SceneChangeManager::IsFadeScreenOpen(); });

    co_await TellStory(m_NpcNoticeKIND);
    co_await Closed(GUI_Talk::OpenNotice(m_NpcNoticeKIND));
    const auto trigger =
        User::TriggerEventContainer().FindByContentID(ObjID::MakeContentID(EnumCategory::TriggerEvent, m_TriggerKIND));
    if (trigger) co_await Reward(trigger->MyObjID);
    // Comes after all the waits, so whoever queued the job hears of it when the rewards have been
    // dealt with. A missing trigger skips the rewards but not this call.
    m_fnCompleted(true);
}

}  // namespace game
