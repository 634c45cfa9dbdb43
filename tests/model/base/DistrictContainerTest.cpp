/*
 * Checks what a district unlocks and how it is shown as its state changes. States arrive as server
 * updates through Set, while the container's answers also depend on the player's buildings. A
 * completed district unlocks its buildings and, unless events are locked, queues a job that other
 * code can wait for.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "events/jobs/TerritoryJobs.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "net/answer/GS_DISTRICT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Districts : testing::Test {
    Districts() {
        LoadSample<COMMON_DISTRICT_INFO>(R"(
            [DISTRICT]
            KIND  Requirement   ConstructBuilding
            1     -             (Building.2)(Building.901)
            2     (Building.2:3)    (Building.903)
            3     (Building.2:9)  -
        )");
    }
    static void Set(std::int32_t kind, EnumDistrictState state) {
        Receive(
            answer::GS_DISTRICT_UPDATE_NFY{.District = {{.KIND = kind, .State = static_cast<std::int32_t>(state)}}});
    }
    static DistrictContainer& All() { return User::DistrictContainer(); }
};

TEST_F(Districts, AnOpenOneUnlocksWhatLiesInIt) {
    // Processing isn't enough to unlock anything; the same question is answered differently once
    // the district is completed.
    Set(1, EnumDistrictState::DistrictProcessing);
    EXPECT_FALSE(All().CheckUnlockBuilding(eBuildingKind::LAB, 0));
    Set(1, EnumDistrictState::DistrictCompleted);
    EXPECT_TRUE(All().CheckUnlockBuilding(eBuildingKind::LAB, 0));
    EXPECT_TRUE(All().CheckUnlockBuilding(eBuildingKind::FARM, 901));  // unlocked by its place, not by its kind
    EXPECT_FALSE(All().CheckUnlockBuilding(eBuildingKind::FARM, 903));
    EXPECT_TRUE(All().CheckUnlockObject(ObjID(EnumCategory::Building, 901)));
    // The number 901 counts only together with the Building category.
    EXPECT_FALSE(All().CheckUnlockObject(ObjID(EnumCategory::Hero, 901)));
}

TEST_F(Districts, TellHowTheyAreToBeShown) {
    const auto view = [](std::uint64_t kind) { return All().GetDistrictViewState(kind); };
    // Under the lock the state changes but no job is queued, so the district shows as DEACTIVE.
    All().LockGameEvent([] { Set(1, EnumDistrictState::DistrictCompleted); });  // as when the player enters the game
    EXPECT_EQ(view(1), DistrictView::DEACTIVE);
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_District>());
    EXPECT_EQ(view(2), DistrictView::LOCK);
    EXPECT_EQ(All().GetCanUnlockDistrict(), 0u);

    // This meets (Building.2:3) but not the level 9 that district 3 asks for, so 2 is the one that
    // can be unlocked.
    Build(eBuildingKind::LAB, 3);
    EXPECT_EQ(All().GetCanUnlockDistrict(), 2u);
    // The same state again, now outside the lock, queues the job for district 1 that is still the
    // last one below.
    Set(1, EnumDistrictState::DistrictCompleted);
    EXPECT_EQ(view(2), DistrictView::FLICK);
    Set(2, EnumDistrictState::DistrictProcessing);
    EXPECT_EQ(view(2), DistrictView::LOCK);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_District>().back()->DistrictKIND, 1u) << "it isn't open";
    Set(2, EnumDistrictState::DistrictCompleted);
    EXPECT_EQ(view(2), DistrictView::UNLOCK);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_District>().back()->DistrictKIND, 2u);
}

}  // namespace
}  // namespace game
