#include "core/SceneChangeManager.h"

#include <memory>
#include <utility>

#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/BlockScreen.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/InputBlock.h"
#include "core/TMonoSingleton.h"
#include "engine/Cutscene.h"
#include "engine/Log.h"
#include "events/ClientEvents.h"
#include "net/NetGame.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIScene.h"
#include "ui/video/GUI_ScreenChange.h"
#include "ui/video/VideoManager.h"

namespace game {

using ChangeMode = SceneChangeManager::ChangeMode;

// The routines of the change and the fade that are running.
class ScreenChanges final : public TMonoSingleton<ScreenChanges> {
public:
    Routine Change(ChangeMode mode, ScreenChangeParam param);
    Routine Fade(ScreenChangeParam param);
    Routine HoldTouches(std::function<bool()> isOver);

    RoutineHandle change, fade;
    std::optional<StageType> target;  // of the running change
    bool isFadeOnly = false;
    bool isCovered = false;  // by the latest fade, at least for a moment
};
static LoadingPicture s_loadingPicture;

// Where the player goes

// Whether the player would see a stage that isn't ready, wherever he was going. A battle has a loading screen of its
// own.
static bool IsStageHidden() {
    if (!StageManager::Current() || StageManager::IsUpdateState()) return false;
    return StageManager::NextStage() != StageType::Invalid || !StageManager::IsCurrentStage(StageType::StageBattle);
}
static void ChangeStage(const std::optional<StageType>& target) {
    if (!target || StageManager::IsCurrentStage(*target)) return;
    if (StageManager::NextStage() != *target) StageManager::ChangeStage(*target);
}

void SceneChangeManager::CoverStageChange(StageType from, StageType to) {
    using enum StageType;
    constexpr struct {
        std::optional<StageType> from, to;  // none: any
        ChangeMode mode;
    } kCovers[] = {
        // the first match counts
        {StageBattle, StageEnterGame, ChangeMode::Logo},
        {StageBattle, {}, ChangeMode::Loding},
        {{}, StageBattle, ChangeMode::Loding},
        {StageTerritory, StageField, ChangeMode::Loding},
        {StageTerritory, StageEnterGame, ChangeMode::Logo},
        {StageField, StageTerritory, ChangeMode::Loding},
        {StageCutScene, StageTerritory, ChangeMode::Loding},
    };
    for (const auto& cover : kCovers) {
        if (cover.from.value_or(from) != from || cover.to.value_or(to) != to) continue;
        if (cover.mode == ChangeMode::Logo) return PlayScreenChange(ChangeMode::Logo);
        // The stage takes this screen away itself. What covers its way already doesn't wait for a battle.
        if (!IsChanging() || to == StageBattle) Util::ShowLoadingScreen();
        return;
    }
}

// Until a battle begins, the window that started it stays open, and another tap would pay once more.
Routine ScreenChanges::HoldTouches(std::function<bool()> isOver) {
    const InputHold hold("Battle");
    while (SceneChangeManager::IsFadeScreenOpen() && !(isOver && isOver())) co_await nextFrame();
}
void SceneChangeManager::CoverUntilBattle(EnumBattle battle, std::int64_t stageKind) {
    // The server's answer replaces this fade or closes it. With the connection, the answer is lost, too, even if there
    // is a new connection before the screen is covered.
    const auto isOver = [wasLost = std::make_shared<bool>(false)] {
        *wasLost |= !NetGame::Instance().IsConnected();
        return *wasLost;
    };
    PlayScreenFadeInOut({.m_ConfirmCB = isOver,
                         .m_eTargetStage = StageType::StageBattle,
                         .m_eBattleType = battle,
                         .m_LoadingTextureKIND = stageKind});
}

void SceneChangeManager::PlaySceneChange(ChangeMode mode, StageType stage) {
    if (stage != StageType::StageTerritory && stage != StageType::StageField) return PlayScreenChange(mode);
    if (stage == StageType::StageField && Util::ShowFieldBlock()) return;  // else the screen would stay covered
    const auto go = [stage] { stage == StageType::StageField ? Util::ToField() : Util::BackHome(); };
    PlayScreenChange(mode, {.m_MiddleCB = go, .m_fReduceMiddleStartTime = 0.5f});
}

// What covers the screen

template <class D>
static bool IsShown() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const display = scene ? scene->GetDisplay<D>() : nullptr;
    return display && (display->IsOpened() || display->IsOpening());
}
template <class D>
static void CloseShown() {
    if (IsShown<D>()) GUIScene::Instance()->CloseDisplay<D>();
}

bool SceneChangeManager::IsChangeScreenOpen(ChangeMode mode) {
    switch (mode) {
        case ChangeMode::Logo:
            return IsShown<GUI_ScreenChange_Logo>();
        case ChangeMode::Cutscene:
            return CutSceneManager::IsRunning();
        case ChangeMode::Video:
            return VideoManager::IsPlayVideo();
        case ChangeMode::Loding:
            return GUIScene::Instance() && GUIScene::Instance()->IsDisplayOpened(Util::PATH_LOADINGBLOCKSCREEN);
        case ChangeMode::None:
            break;
    }
    return false;
}
bool SceneChangeManager::IsFadeScreenOpen() {
    return !GUIMain::IsDoingShutdown() && IsShown<GUI_ScreenChange_Fade>();
}
bool SceneChangeManager::IsFadeOnly() {
    return ScreenChanges::ValidInstance() && ScreenChanges::Instance().fade && ScreenChanges::Instance().isFadeOnly;
}
bool SceneChangeManager::IsChangeScreenDisplayOpen() {
    return IsShown<GUI_ScreenChange_Fade>() || IsShown<GUI_ScreenChange_Logo>();
}
bool SceneChangeManager::IsChanging() {
    return ScreenChanges::ValidInstance() && ScreenChanges::Instance().change;
}
bool SceneChangeManager::IsRunningSceneChanege(StageType target) {
    return IsChanging() && ScreenChanges::Instance().target == target;
}
void SceneChangeManager::CloseAll_ScreenChange() {
    CloseShown<GUI_ScreenChange_Fade>();
    CloseShown<GUI_ScreenChange_Logo>();
}
void SceneChangeManager::Reset() {
    if (!ScreenChanges::ValidInstance()) return;
    ScreenChanges::Instance().change.stop();
    ScreenChanges::Instance().fade.stop();
    CloseAll_ScreenChange();
}

LoadingPicture SceneChangeManager::FadeParam() {
    return s_loadingPicture;
}
static void Remember(const ScreenChangeParam& param) {
    s_loadingPicture = {param.m_eBattleType.value_or(s_loadingPicture.m_eBattleType),
                        param.m_LoadingTextureKIND.value_or(s_loadingPicture.m_LoadingTextureKIND)};
}

// How a change runs

static constexpr double kUsualLength = 2, kPatience = 2;  // seconds

// Plays one of a display's animations, so that a routine can wait for its end. Without a display it is over at once.
struct Animation {
    using Play = void (GUI_ScreenChange::*)(PlayDone);
    Animation(const Ref<GUI_ScreenChange>& display, Play play) {
        if (!display) return;
        *m_isOver = false;
        (display.get()->*play)([isOver = m_isOver](bool) { *isOver = true; });
    }
    bool IsOver() const { return *m_isOver; }

private:
    std::shared_ptr<bool> m_isOver = std::make_shared<bool>(true);
};

// Calls a callback. If that fails, the routine goes on, so that the screen is uncovered again.
static void Call(const std::function<void()>& callback) {
    if (callback) engine::guarded("a change of the screen", callback);
}

static double LengthOf(ChangeMode mode, const Ref<GUI_ScreenChange>& logo) {
    if (mode == ChangeMode::Logo && logo) return logo->GetCurrentAnimatorClipLength();
    if (const Cutscene* const cutscene = mode == ChangeMode::Cutscene ? CutSceneManager::CurCutScene() : nullptr) {
        return cutscene->length;
    }
    const VideoPlayer* const film =
        mode == ChangeMode::Video && VideoManager::ValidInstance() ? VideoManager::Instance().CurrentVideo() : nullptr;
    return film && film->length() > 0 ? film->length() : kUsualLength;
}
static Wait UntilOr(double limit, std::function<bool()> ready) {
    return until(
        [end = frame().realTime + limit, ready = std::move(ready)] { return frame().realTime > end || ready(); });
}
// Waits until `early` seconds before the screen is covered. If the animation isn't longer than that, waits for its end.
static Wait UntilCovered(const Animation& covering, double length, double early) {
    if (length > early) return realSeconds(length - early);
    return UntilOr(kPatience, [covering] { return covering.IsOver(); });
}

void SceneChangeManager::PlayScreenChange(ChangeMode mode, PARAM param) {
    if (GUIMain::IsDoingShutdown()) return;
    ScreenChanges& now = ScreenChanges::Instance();
    if (now.change) return;
    Remember(param);
    now.target = param.m_eTargetStage;
    now.change = now.run(now.Change(mode, std::move(param)));
}

Routine ScreenChanges::Change(ChangeMode mode, ScreenChangeParam param) {
    const bool isStory = mode == ChangeMode::Cutscene || mode == ChangeMode::Video;
    Ref<GUI_ScreenChange> logo;
    if (mode == ChangeMode::Logo) logo = Open<GUI_ScreenChange_Logo>();
    if (mode == ChangeMode::Loding) Util::ShowLoadingScreen();
    if (isStory) ChangeStage(param.m_eTargetStage);
    const Animation covering(logo, &GUI_ScreenChange::PlayAnimation_Begine);
    co_await UntilCovered(covering, LengthOf(mode, logo), param.m_fReduceMiddleStartTime);
    Call(param.m_MiddleCB);
    co_await UntilOr(kPatience, [&] { return covering.IsOver(); });

    if (logo) logo->PlayAnimation_Run();
    if (!isStory && !param.m_MiddleCB) ChangeStage(param.m_eTargetStage);  // m_MiddleCB decides itself where to go
    if (mode == ChangeMode::Video) {
        VideoPlaySetting film = VideoPlaySetting::OfStory(param.m_FileName);
        film.TurnOnSkipDrop = true;
        film.onEndReached = param.m_EndReached;
        film.onAction = param.m_OnAction;
        film.ActionDelayTime = param.m_fActionDelayTime;
        film.onExitAction = param.m_ExitCB;
        VideoManager::Instance().Play(std::move(film));
    }
    co_await nextFrame();
    while ((!isStory && IsStageHidden()) || (param.m_ConfirmCB && !param.m_ConfirmCB())) co_await nextFrame();

    if (isStory) {
        co_await UntilOr(kPatience, [mode] { return SceneChangeManager::IsChangeScreenOpen(mode); });
        co_await UntilOr(LengthOf(mode, logo) + 1, [mode] { return !SceneChangeManager::IsChangeScreenOpen(mode); });
    } else if (mode == ChangeMode::Logo) {
        const Animation uncovering(logo, &GUI_ScreenChange::PlayAnimation_Update);
        co_await UntilOr(3, [&] { return uncovering.IsOver(); });
    } else if (StageManager::IsUpdateState()) {
        Util::ClearLoadingScreen();  // the stage has done it, unless this change has led to none
    }
    Call(param.m_EenCB);
    if (logo) logo->Close();
}

void SceneChangeManager::PlayScreenFadeInOut(PARAM param) {
    if (GUIMain::IsDoingShutdown()) return;
    Remember(param);
    ScreenChanges& now = ScreenChanges::Instance();
    now.fade.stop();
    CloseShown<GUI_ScreenChange_Fade>();
    now.isFadeOnly = param.m_bFadeInOnly;
    now.isCovered = false;
    const bool leadsToBattle = param.m_eTargetStage == StageType::StageBattle;
    const auto isOver = param.m_ConfirmCB;
    now.fade = now.run(now.Fade(std::move(param)));
    if (leadsToBattle && IsFadeScreenOpen()) now.run(now.HoldTouches(isOver));
}

Wait SceneChangeManager::Covered(std::function<bool()> mayBeUncovered) {
    PlayScreenFadeInOut({.m_ConfirmCB = std::move(mayBeUncovered)});
    return until([] { return ScreenChanges::Instance().isCovered || !IsFadeScreenOpen(); });
}

Routine ScreenChanges::Fade(ScreenChangeParam param) {
    const Ref<GUI_ScreenChange> display = Open<GUI_ScreenChange_Fade>();
    const Animation covering(display, &GUI_ScreenChange::PlayAnimation_Begine);
    const double length = display ? display->GetCurrentAnimatorClipLength() : 0;
    co_await UntilCovered(covering, length, param.m_fReduceMiddleStartTime);
    isCovered = true;
    Call(param.m_MiddleCB);
    co_await UntilOr(kPatience, [&] { return covering.IsOver(); });
    if (display) display->PlayAnimation_Run();
    co_await nextFrame();

    if (!param.m_bFadeInOnly) {
        // A stage that is being entered may wait for a story, whose fade has to open.
        const auto isLeaving = [] { return StageManager::NextStage() != StageType::Invalid; };
        while (isLeaving() || (param.m_ConfirmCB && !param.m_ConfirmCB())) co_await nextFrame();
        const Animation uncovering(display, &GUI_ScreenChange::PlayAnimation_Update);
        co_await UntilOr(3, [&] { return uncovering.IsOver(); });
        Call(param.m_EenCB);
    }
    if (display) display->Close();
}

}  // namespace game
