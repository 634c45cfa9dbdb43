/*
 * Checks how a unit's clips are played and how their end is reported. The fixture collects the
 * reports in one string, with a plus for a clip that ran to its end and a minus for one that was
 * replaced, so that order and number are checked together. The last test covers baked models,
 * whose mount points and attached things have to follow the clip without an engine animator.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "world/MountPoint.h"
#include "world/UnitAnimator.h"

namespace game {
namespace {

struct UnitAnimations : testing::Test {
    SceneObject& model = *new SceneObject("model");
    std::string told;
    UnitAnimator::Done Tell(const char* name) {
        return [this, name](bool played) { told.append(name).append(played ? "+ " : "- "); };
    }
};

TEST_F(UnitAnimations, TellHowTheyEnded) {
    auto& unit = model.add<UnitAnimator>();
    unit.Engine().clips = {{"shoot", {.length = 1}}, {"walk", {.length = 1, .loop = true}}, {"die", {.length = 2}}};
    EXPECT_TRUE(unit.Play("shoot", 0, 0, Tell("shoot")));
    // Starting the second clip ends the first at once, so its minus is told before any time
    // passes.
    EXPECT_TRUE(unit.Play("die", 0.2f, 0, Tell("die")));
    EXPECT_EQ(told, "shoot- ");
    // The new speed applies to the clip that is already running: 2 seconds at double speed take 1,
    // which lies between 0.9 and 0.9 + 0.2.
    unit.SetSpeed(2);
    pass(0.9);
    EXPECT_EQ(told, "shoot- ");
    pass(0.2);
    EXPECT_EQ(told, "shoot- die+ ");
    EXPECT_TRUE(unit.Play("walk", 0, 0, Tell("walk")));
    pass(3);
    EXPECT_TRUE(unit.Play("shoot"));
    EXPECT_EQ(told, "shoot- die+ ") << "a walk has no end";
    EXPECT_FALSE(unit.Play("fly"));
}

TEST_F(UnitAnimations, WaitWhileTheGameIsPaused) {
    auto& unit = model.add<UnitAnimator>();
    unit.Play("shoot", 0, 0, Tell("shoot"));
    setTimeScale(0);
    pass(3);
    EXPECT_EQ(told, "");
    setTimeScale(2);
    pass(0.3);
    EXPECT_EQ(told, "shoot+ ");
}

TEST_F(UnitAnimations, OfBakedModelsHaveOneLayer) {
    model.add<Animator>();
    (new SceneObject("mesh", &model))->add<BaseAnimation>();
    auto& unit = model.add<UnitAnimator>();
    EXPECT_TRUE(unit.IsBaked());
    // The third argument is the layer. A baked model has layer 0 alone and refuses the rest.
    EXPECT_FALSE(unit.Play("shoot", 0, 1));
    EXPECT_TRUE(unit.Play("shoot"));
}

TEST(UnitAnimator, ABakedModelTakesThingsAlong) {
    SceneObject& model = *new SceneObject("model");
    auto& baked = model.add<BaseAnimation>();
    auto& muzzle = (new SceneObject("muzzle", &model))->add<MountPoint>();
    muzzle.clips.value = {"idle", "shoot"};
    // There is one list for each clip, and six numbers for each frame: a position, then angles.
    // The last frame of "shoot" is (2, 0, 0), turned by 90. Another 90 from the turret moves it to
    // (0, 0, -2) and makes 180 in all, so it faces back.
    muzzle.places.value = {{}, {1, 0, 0, 0, 0, 0, 2, 0, 0, 0, 90, 0}};
    SceneObject& gun = *new SceneObject("gun", &model);
    gun.add<AttachedAnimation>();
    baked.play("shoot");
    step();
    // The gun takes up the model's clip one step late, so its state has no name yet.
    EXPECT_EQ(gun.getOrAdd<BaseAnimation>().state().name, "");
    step();
    EXPECT_EQ(gun.get<BaseAnimation>()->state().name, "shoot");
    baked.RotationAngle = 90;
    pass(0.2);
    EXPECT_NEAR(muzzle.object().localPosition.z, -2, 0.001) << "its last place, turned with the turret";
    EXPECT_NEAR(muzzle.object().forward().z, -1, 0.001) << "it points back";

    auto& legs = model.add<MountPoint>();
    legs.clips.value = {"walk"};
    // The frames go from x = 1 to x = 3, which is 2 for each round. The jump back from 3 to 1 must
    // not count, or the model would stay where it is.
    legs.places.value = {{1, 0, 0, 0, 0, 0, 2, 0, 0, 0, 0, 0, 3, 0, 0, 0, 0, 0}};
    legs.ApplyRootMotion = true;
    baked.RotationAngle = 0;
    baked.clips["walk"] = {.length = 0.1f, .loop = true};
    baked.play("walk");
    pass(0.99, 0.01);
    EXPECT_NEAR(model.localPosition.x, 20, 2) << "two steps in each of ten rounds";
}

}  // namespace
}  // namespace game
