/*
 * Saves presets under numbers, restarts, and only then reads them, so that the loads show what was
 * kept beyond the running program.
 */
#include "data/LocalStore.h"
#include "model/troops/SquadPresets.h"

namespace game {
namespace {

struct SquadPresets : LocalStore {};

TEST_F(SquadPresets, OutliveTheProgram) {
    const std::vector squads = {ObjID(EnumCategory::Squad, 3, 70), ObjID(EnumCategory::Squad, 1, 71)};
    EXPECT_TRUE(Util::SavePreset(0, {squads, 5}));
    EXPECT_TRUE(Util::SavePreset(1, {squads}));
    EXPECT_FALSE(Util::SavePreset(1, {{}, 5}));  // the old preset stays
    Restart();
    EXPECT_EQ(Util::LoadPreset(0)->Squrds, squads);
    EXPECT_EQ(Util::LoadPreset(0)->TroopSkinKIND, 5);
    EXPECT_EQ(Util::LoadPreset(1)->Squrds, squads);
    // A preset saved without a skin reads as 0, and the refused save left no trace of its 5.
    EXPECT_EQ(Util::LoadPreset(1)->TroopSkinKIND, 0);
    EXPECT_FALSE(Util::HasPreset(2));
    EXPECT_FALSE(Util::LoadPreset(2));
}

}  // namespace
}  // namespace game
