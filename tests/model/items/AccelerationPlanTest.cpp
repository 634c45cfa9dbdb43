/*
 * Checks how held items are chosen to cover a need: accelerators for a span of time, and resource
 * boxes for an amount of a resource. The fixture defines a few item kinds, Have sends their counts
 * as the server would, and the planning functions read them from the inventory. Accelerators are
 * judged by the order and size of the steps in the plan, boxes by which ones are returned and how
 * many of them.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_ITEM_INFO.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/items/AccelerationPlan.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourceBoxes.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Accelerators : testing::Test {
    // Times are in seconds and negative, as they shorten a task: -600 is ten minutes, -3600 an
    // hour. For an upgrade the cases below spend kinds 1, 2 and 3, but not 4.
    Accelerators() {
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type         Properties
            1     ACCELERATOR  (Accelerator.1:ADD:-600)
            2     ACCELERATOR  (Accelerator.1:ADD:-3600)
            3     ACCELERATOR  (Accelerator.7:ADD:-3600)
            4     ACCELERATOR  (Accelerator.2:ADD:-3600)
            8     RESOURCE     (Resource.1:100)
            9     RESOURCE     (Resource.2:100)
            11    RESOURCE     (Resource.3:1000)
            12    RESOURCE     (Resource.3:100))");
    }
    // Kinds that aren't named keep the count they had. A count of 0 must be sent to take away what
    // an earlier call gave.
    static void Have(std::initializer_list<std::pair<int, int>> items) {
        answer::GS_BASE_ASSET_UPDATE_NFY message;
        for (const auto& [kind, count] : items) {
            message.Items.push_back({.ItemID = ObjID(EnumCategory::Item, kind, kind), .Count = count});
        }
        Receive(message);
    }
    // Writes the steps in the order of the plan as count, x, kind: "2x2 3x1" is two of kind 2,
    // then three of kind 1.
    static std::string Plan(int minutes) {
        std::string text;
        for (const auto& step : PlanAcceleration(EnumAcceleration::Upgrade, minutes * 60).steps) {
            text += (text.empty() ? "" : " ") + std::to_string(step.Count()) + "x" + std::to_string(step.ItemID.KIND());
        }
        return text;
    }
};

TEST_F(Accelerators, AreSpentWithLittleWaste) {
    // The cases run on one inventory, so their order matters: "too few" relies on kind 1 having
    // been set to 0 before it. 150 minutes are 2 * 60 + 3 * 10. Without small ones a third hour is
    // spent for the last 30 minutes, as a step of its own. Of 65 minutes, 5 remain after one hour,
    // and an item of ten minutes covers them better than another hour.
    const struct {
        const char* name;
        std::initializer_list<std::pair<int, int>> items;
        int minutes;
        const char* plan;
    } cases[] = {
        {"large ones, then small ones", {{1, 20}, {2, 10}}, 150, "2x2 3x1"},
        {"only large ones", {{1, 0}, {2, 3}}, 150, "2x2 1x2"},
        {"too few", {{2, 2}}, 150, "2x2"},
        {"those for just this work first", {{2, 2}, {3, 1}}, 120, "1x3 1x2"},
        {"the smallest that covers the rest", {{1, 1}, {2, 2}, {3, 0}}, 65, "1x2 1x1"},
        {"none for other work", {{1, 0}, {2, 0}, {4, 9}}, 60, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Have(c.items);
        EXPECT_EQ(Plan(c.minutes), c.plan);
    }
    Have({{2, 3}});
    // Kinds 1 and 3 are still at 0 here, so three items of an hour cover 150 minutes and give 180.
    const AccelerationPlan plan = PlanAcceleration(EnumAcceleration::Upgrade, 150 * 60);
    EXPECT_EQ(plan.Seconds(), 180 * 60);
    ASSERT_EQ(plan.Items().size(), 1u);  // the item is twice in the plan, but requested once
    EXPECT_EQ(plan.Items()[0].Value1(), 3);
}

TEST_F(Accelerators, BoxesMakeUpForWhatIsLackingAlone) {
    Give(EnumResourcePoint::Food, 950);
    Have({{8, 1}});
    const auto supply = Util::GetResourceSupply(EnumResourcePoint::Food, 1000);
    EXPECT_EQ(supply.held, 950);
    EXPECT_EQ(supply.inBoxes, 100);
    // 950 held and 100 in the box make 1050, so an amount that is met exactly counts as enough.
    EXPECT_TRUE(supply.IsEnough(1050));
    const ContentValue food(EnumCategory::Resource, EnumResourcePoint::Food, 50);
    const ContentValue oil(EnumCategory::Resource, EnumResourcePoint::Oil, 50);
    // A need that can't be met makes the whole result test false, even if boxes cover the other
    // needs. No needs at all give a valid but empty list.
    EXPECT_EQ(Util::FindBoxes({{food}})->size(), 1u);
    EXPECT_FALSE(Util::FindBoxes({{food, oil}}));  // no box makes up for the oil
    EXPECT_TRUE(Util::FindBoxes({})->empty());
}

TEST_F(Accelerators, BoxesFitAnAmount) {
    Have({{11, 2}, {12, 7}});
    auto boxes = User::InventoryContainer().GetAllResourceItem(EnumResourcePoint::Iron);
    // Puts kind 11 with its 1000 before kind 12 with its 100, so that the test doesn't depend on
    // the order of the inventory.
    std::ranges::sort(boxes, {}, [](const auto& box) { return box->MyObjID.KIND(); });
    // In the result the last part of the ID is the number of boxes to open, not the number of the
    // item. For 1350 that is 1 * 1000 + 4 * 100 = 1400, as three small ones would leave 50
    // uncovered.
    const ObjID large(EnumCategory::Item, 11, 1), small(EnumCategory::Item, 12, 4);
    EXPECT_EQ(Util::FitBoxes(boxes, 1350), (std::vector{small, large}));
    // He has 2 * 1000 + 7 * 100 = 2700, far less than asked, and still gets both kinds back
    // instead of nothing.
    EXPECT_EQ(Util::FitBoxes(boxes, 100'000).size(), 2u);  // all boxes that there are
}

}  // namespace
}  // namespace game
