/*
 * Flies won rewards over the screen and closes their window when the last has gone, unless the
 * caller wants to close it himself. Rewards handed to ReserveResourceDirector or brought by a
 * reward box gather in one window, which shows up to 15 at a time and then the rest.
 * RewardFlights::PlaceOf gives each its place and its moment of leaving. The tests move the clock
 * with pass() and count the tiles still there.
 */
#include "data/tables/COMMON_ITEM_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/items/GUI_BoxReward.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_MainRightMenuBar.h"

namespace game {
namespace {

using Director = GUI_RewardItemDirector;

struct FlyingRewards : GuiFixture {
    FlyingRewards() { LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n7 Steel"); }
    static std::vector<ObjID> Items(int count) {
        return std::vector(std::size_t(count), ObjID(EnumCategory::Item, 7, 1));
    }
    bool IsOpen() const { return scene->IsDisplayOpened<Director>(); }
    int Shown() const {
        const auto* const window = scene->GetDisplay<Director>();
        return window ? static_cast<int>(window->object().getAll<GUI_ItemSlotWrapper>().size()) : 0;
    }
};

// Five fit in a row, 120 apart, and each row is centred: five start at -240, the two below at -60.
// They leave from right to left, the upper row first, hence 4321065.
TEST_F(FlyingRewards, StandInRowsAndLeaveOneByOne) {
    const auto place = [](int index, int count) { return RewardFlights::PlaceOf(index, count, true); };
    EXPECT_EQ(place(0, 1).position, Vec3(0, -60, 0));
    EXPECT_FLOAT_EQ(place(0, 1).leaves, 0.4f);
    std::vector<std::pair<float, int>> order;
    for (int i = 0; i < 7; ++i) order.emplace_back(place(i, 7).leaves, i);
    std::ranges::sort(order);
    std::string leaving;
    for (const auto& [time, index] : order) leaving += std::to_string(index);
    EXPECT_EQ(leaving, "4321065");
    EXPECT_NEAR(place(0, 7).position.x, -240, 0.01);
    EXPECT_NEAR(place(0, 7).position.y, 12, 0.01);
    EXPECT_NEAR(place(5, 7).position.x, -60, 0.01);
    EXPECT_NEAR(place(5, 7).position.y, -108, 0.01);
}

TEST_F(FlyingRewards, ShowPageAfterPageAndCloseTheWindow) {
    // Resources fly in another window.
    EXPECT_FALSE(Director::ReserveResourceDirector({ObjID(EnumCategory::Resource, 1, 500)}));
    EXPECT_FALSE(IsOpen());
    // One more than the 15 of a page, so that a second page is needed.
    ASSERT_TRUE(Director::ReserveResourceDirector(Items(16)));
    pass(1.6);
    EXPECT_EQ(Shown(), 15);
    pass(2.1);  // the first page has gone, the last reward follows alone
    EXPECT_EQ(Shown(), 1);
    pass(1);
    EXPECT_FALSE(IsOpen());
}

TEST_F(FlyingRewards, StayForWhoWantsToCloseThemHimself) {
    int shown = 0;
    // With these options the window stays open after 10 s, and onShown has run once for each of
    // the two rewards. The next batch closes by itself, so the choice isn't carried over.
    Director* const window =
        Director::ReserveResourceDirector(Items(2), {.immediately = true, .onShown = [&] { ++shown; }});
    pass(10);
    EXPECT_EQ(shown, 2);
    EXPECT_TRUE(IsOpen());
    window->Close();
    ASSERT_TRUE(Director::ReserveResourceDirector(Items(1)));  // nothing is left of the last rewards
    step();
    EXPECT_EQ(Shown(), 1);
    pass(2);
    EXPECT_FALSE(IsOpen());
}

TEST_F(FlyingRewards, ComeOutOfSeveralBoxes) {
    for (const int count : {2, 1}) {
        Open<GUI_BoxReward>({.rewards = Items(count)});
        pass(0.5);
    }
    pass(1);
    EXPECT_EQ(Shown(), 3) << "the second was opened before the first had shown anything";
    pass(5);
    for (const int count : {2, 1}) {
        const Ref box = Open<GUI_BoxReward>({.rewards = Items(count)});
        // Closed before any time has passed, the first box must take its 2 rewards with it,
        // leaving 1 of 3.
        if (count == 2) box->Close();
    }
    pass(1.5);
    EXPECT_EQ(Shown(), 1) << "he has closed the first";
}

TEST_F(FlyingRewards, GoIntoTheBagWhereTheMenuShowsOne) {
    auto& bar = *Open<GUI_MainRightMenuBar>();
    const auto& bag = bar.GetShortCutSlot(GUI_MainRightMenuBar::eCategory::Inventory);
    Director& window = *Director::ReserveResourceDirector(Items(1));
    pass(0.45);  // it leaves after 0.4 s
    // Taken now, while the tile exists; 0.5 s later it must be at the bag, and soon after that the
    // window is closed.
    const SceneObject& tile = window.object().getAll<GUI_ItemSlotWrapper>().front()->object();
    pass(0.5);
    EXPECT_NEAR(glm::distance(tile.position(), bag.goRoot->position()), 0, 1);
    pass(0.2);
    EXPECT_FALSE(IsOpen());
}

}  // namespace
}  // namespace game
