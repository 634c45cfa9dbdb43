/*
 * Checks that a counter leaves out resources whose icons are still flying towards it. HeldBack
 * sums what is on its way: a reserved flight adds its amount and takes it back when its last icon
 * lands or the director closes. Effects may also be collected first and started together by
 * PlayEffects.
 */
#include "engine/Named.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/main/ResourceEffectManager.h"

namespace game {
namespace {

class GUI_RichWindow final : public WindowDisplay {};
const Named<GUI_RichWindow> s_window;

using PointType = ResourcePointTopMenuBar::PointType;

struct ResourceFlights : GameFixture {  // with 1,100 food, of which 100 are new, below a bar that counts them
    ResourceFlights() {
        Give(EnumResourcePoint::Food, 1100);
        Open<GUI_WindowTitleMenuBar>({.targetDisplay = *Open<GUI_RichWindow>()});
    }
    // The amount travels as the last part of the object ID.
    static ObjID Food(int amount) { return ObjID(EnumCategory::Resource, EnumResourcePoint::Food, amount); }
    static std::int64_t Held() { return HeldBack::Of(PointType::Food); }
    bool IsFlying() const { return scene->IsDisplayOpened<GUI_ResourceDirector>(); }
};

TEST_F(ResourceFlights, TheCounterWaitsForTheLastIcon) {
    GUI_ResourceDirector::ReserveResourceDirector(Food(100), nullptr);
    EXPECT_EQ(Held(), 100);
    pass(0.5);
    // Of these 5,000 just 1,000 can be held back, because 1,100 is all the player has and the
    // first flight already holds 100. That is why 1,000 remain when the first has landed.
    GUI_ResourceDirector::ReserveResourceDirector(Food(5000), nullptr);
    EXPECT_EQ(Held(), 1100);  // not more than the player has
    pass(1.1);
    EXPECT_EQ(Held(), 1100);  // the first two icons have landed, but not the last one
    pass(0.2);
    EXPECT_EQ(Held(), 1000);
    pass(0.5);
    EXPECT_FALSE(HeldBack::Any());
    EXPECT_FALSE(IsFlying());
}

// Without this release the counter would stay too low for good.
TEST_F(ResourceFlights, WhatIsClosedMeanwhileHoldsNothingBack) {
    GUI_ResourceDirector::ReserveResourceDirector(Food(100), nullptr);
    pass(0.5);
    scene->CloseDisplay<GUI_ResourceDirector>();
    EXPECT_FALSE(HeldBack::Any());
}

TEST_F(ResourceFlights, SomeWaitUntilTheirListCloses) {
    SceneObject& first = *new SceneObject("first");
    SceneObject& second = *new SceneObject("second");
    // Moved away from `first`, because a second effect from the same place is ignored.
    second.localPosition = {50, 0, 0};
    ResourceEffectManager::AddResourceEffect(first, Food(100));
    ResourceEffectManager::AddResourceEffect(first, Food(200));  // ignored: one effect starts there already
    ResourceEffectManager::AddResourceEffect(second, Food(300));
    ResourceEffectManager::AddResourceEffect(*new SceneObject("card"), ObjID(EnumCategory::Item, 7, 1));
    EXPECT_FALSE(HeldBack::Any());
    ResourceEffectManager::PlayEffects();
    // 100 + 300: the 200 from the first place were ignored.
    EXPECT_EQ(Held(), 400);
    // The first call has emptied the list, so playing again must not hold anything twice.
    ResourceEffectManager::PlayEffects();
    EXPECT_EQ(Held(), 400);
}

}  // namespace
}  // namespace game
