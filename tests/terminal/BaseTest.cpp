/*
 * Touches a district through what the terminal reads of the base, and expects the job for the
 * sector's opening battle to be waiting after a pass.
 */
#include "events/jobs/TerritoryJobs.h"
#include "terminal/world/World.h"
#include "world/territory/DistrictCVTO.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

struct SeenBase : TerritoryFixture {};

TEST_F(SeenBase, OffersADistrictThatOpensByAFilm) {
    auto& district = (new SceneObject("district"))->add<DistrictCVTO>();
    district.DistrictNum = 2;
    district.Refresh();
    step();
    const SeenPart base = ReadBase();
    const auto thing = std::ranges::find(base.things, "District", &Thing::ownName);
    // Ends the test here, as the end iterator must not be dereferenced below.
    ASSERT_NE(thing, base.things.end());
    EXPECT_TRUE(thing->touch());
    pass(1);
    EXPECT_TRUE(SubSequentJobManager::Waiting<SubSequentJob_SectorUnlockBattle>());
}

}  // namespace
}  // namespace game
