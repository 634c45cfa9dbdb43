// The waves of an explore battle, as the battle library reports them.
#pragma once
#include <cstdint>

#include "core/Enums.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"

namespace game::ExploreStage {

struct State {
    EnumStageState StageState = EnumStageState::STAGE_NONE;
    std::int32_t WaveIndex = -1, PosGroupIndex = -1;
    EnumStageType StageType = EnumStageType::None;  // which way the squads go from wave to wave
    bool IsBossWave = false;
};
const State& Current();
std::int64_t StageKind();  // the stage that is being fought
const COMMON_EXPLOREBATTLE_INFO::tagSTAGE* StageRow();
bool IsExplore();  // the squads are between two waves, and nobody fights

void InitStage();     // call it while the battle is being created
void CutScenePlay();  // plays the stage's opening, if it has one
void NotifyStageJobStart(std::int32_t wave, EnumStageState state, std::int32_t posGroup);
void NotifyStageJobEnd(std::int32_t wave, EnumStageState state, std::int32_t posGroup);

}  // namespace game::ExploreStage
