// The waves of an explore battle.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game::ExploreStage {

void InitStage();     // the battle is being created
void CutScenePlay();  // its opening
void NotifyStageJobStart(std::int32_t wave, EnumStageState state, std::int32_t posGroup);
void NotifyStageJobEnd(std::int32_t wave, EnumStageState state, std::int32_t posGroup);

}  // namespace game::ExploreStage
