/*
 * Tracks how far an explore battle has come and tells the rest of the game about it. InitStage
 * resets the shared state and derives the stage's direction, then the job notifications update
 * stage, wave and position group and raise an event. A spawning wave that names an animation also
 * starts the boss's entrance on the battle camera.
 */
#include "world/battle/ExploreStage.h"

#include "core/events/Raise.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "events/BattleEvents.h"
#include "story/cutscenes/CutSceneManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleScreen.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"

namespace game {

using WaveRow = COMMON_EXPLOREBATTLE_WAVE_INFO::tagWAVE;

static ExploreStage::State s_state;

const ExploreStage::State& ExploreStage::Current() {
    return s_state;
}
bool ExploreStage::IsExplore() {
    return BattleManager::IsExploreBattle() && s_state.StageState == EnumStageState::STAGE_EXPLORE;
}

std::int64_t ExploreStage::StageKind() {
    return static_cast<std::int64_t>(BattleManager::Info().StoryID.KIND());
}
const COMMON_EXPLOREBATTLE_INFO::tagSTAGE* ExploreStage::StageRow() {
    return COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(StageKind());
}

void ExploreStage::InitStage() {
    // The reset comes first, so a stage without usable waves still drops the last battle's state,
    // including IsBossWave.
    s_state = {};
    const auto* const stage = StageRow();
    if (!stage || stage->Waves.empty()) return;
    const auto& waves = COMMON_EXPLOREBATTLE_WAVE_INFO::Instance();
    const WaveRow *const first = waves.GetWAVE(stage->Waves.front()), *const last = waves.GetWAVE(stage->Waves.back());
    if (!first || !last) return;
    // Only the first and last wave count: positions 1 to 4 are Forward, 4 to 1 Backward, and equal
    // ones Confrontation.
    s_state.StageType = first->WavePosIndex == last->WavePosIndex  ? EnumStageType::Confrontation
                        : last->WavePosIndex < first->WavePosIndex ? EnumStageType::Backward
                                                                   : EnumStageType::Forward;
}

void ExploreStage::CutScenePlay() {
    const auto* const stage = StageRow();
    if (stage && !stage->CutScene.empty()) CutSceneManager::Request_Play_CutScene(stage->CutScene);
}

static const WaveRow* CurrentWave() {
    const auto* const stage = ExploreStage::StageRow();
    // A negative index becomes a huge number in this cast, so the size check rejects it too.
    const auto wave = static_cast<std::size_t>(s_state.WaveIndex);
    return stage && wave < stage->Waves.size() ? COMMON_EXPLOREBATTLE_WAVE_INFO::Instance().GetWAVE(stage->Waves[wave])
                                               : nullptr;
}

// The state is stored before the event is raised, so that listeners who ask Current() see the new
// values.
static void Tell(std::int32_t wave, EnumStageState state, std::int32_t posGroup, bool isStart) {
    s_state.StageState = state;
    s_state.WaveIndex = wave;
    s_state.PosGroupIndex = posGroup;
    Raise(BATTLE_EXPLOREBATTLE_WAVE_NOTIFY{state, wave, posGroup, isStart});
}
void ExploreStage::NotifyStageJobStart(std::int32_t wave, EnumStageState state, std::int32_t posGroup) {
    Tell(wave, state, posGroup, true);
    // CurrentWave reads the index that Tell has just stored, so this can't move above it.
    const WaveRow* const row = state == EnumStageState::STAGE_WAVESPAWN ? CurrentWave() : nullptr;
    if (!row || row->AnimationName.empty()) return;
    auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
    // Without the battle camera the wave isn't marked as a boss wave and no warning appears.
    if (!view) return;
    s_state.IsBossWave = true;
    const auto tell = [](bool isStarted) { Raise(BATTLE_CAM_ANIM_STATE{isStarted}); };
    // Raised before the animation begins, so the start is told ahead of the end, which the
    // animation's callback reports.
    tell(true);
    view->SetCamIndex(row->CamIndex);
    view->SetForceRotation();
    view->CamAnimation_BossAppear(row->AnimationName, [tell] { tell(false); });
    BattleScreen::WarnOfBoss();
}
void ExploreStage::NotifyStageJobEnd(std::int32_t wave, EnumStageState state, std::int32_t posGroup) {
    Tell(wave, state, posGroup, false);
}

}  // namespace game
