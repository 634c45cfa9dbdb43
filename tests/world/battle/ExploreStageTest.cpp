/*
 * Checks that InitStage derives a stage's direction from the positions of its waves, in the order
 * in which its row lists them.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleManager.h"
#include "world/battle/ExploreStage.h"

namespace game {
namespace {

TEST(ExploreStages, KnowWhichWayTheirWavesLead) {
    LoadSample<COMMON_EXPLOREBATTLE_WAVE_INFO>("[WAVE]\nKIND WavePosIndex\n11 1\n12 2\n13 1");
    LoadSample<COMMON_EXPLOREBATTLE_INFO>("[STAGE]\nKIND Waves\n1 (11,12)\n2 (12,11)\n3 (11,12,13)\n4 (11,99)");
    using enum EnumStageType;
    // Positions 1, 2 lead forward, 2, 1 backward and 1, 2, 1 make a confrontation. Stage 4 names a
    // wave without a row, and stage 5 has no row itself.
    const EnumStageType expected[] = {Forward, Backward, Confrontation, None, None};
    for (int stage = 1; stage <= 5; ++stage) {
        BattleManager::Info().StoryID = ObjID(EnumCategory::Monster, stage);
        ExploreStage::InitStage();
        EXPECT_EQ(ExploreStage::Current().StageType, expected[stage - 1]) << stage;
    }
    BattleManager::Info() = {};
}

}  // namespace
}  // namespace game
