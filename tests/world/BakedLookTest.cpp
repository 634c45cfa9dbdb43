#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "world/graphics/BakedLook.h"

namespace game {
namespace {

struct BakedLooks : testing::Test {
    static BakedLook& Make(const char* name, const char* type) {
        auto& model = *new SceneObject(name);
        auto& animation = model.add<BaseAnimation>();
        animation.clips["run"] = {.length = 1, .loop = true};
        animation.play("run");
        auto& body = model.add<Renderer>();
        body.materials = {{.name = "body", .shader = "Units", .values = {{"RenderType", std::string(type)}}}};
        return model.add<BakedLook>();
    }
    static std::vector<std::string> Materials(const BakedLook& look) {
        std::vector<std::string> names;
        for (const Material& material : look.object().get<Renderer>()->materials) names.push_back(material.name);
        return names;
    }
};

TEST_F(BakedLooks, ShareTheOrderOfTheirName) {
    const auto order = [](const BakedLook& look) { return look.object().get<Renderer>()->sortingOrder; };
    const int first = order(Make("a tank", "Opaque"));
    EXPECT_EQ(order(Make("a jeep", "Opaque")), first + 1);
    EXPECT_EQ(order(Make("a tank", "Opaque")), first);
    EXPECT_EQ(order(Make("a tank", "Glass")), first + 4000);
}

TEST_F(BakedLooks, HaveAnOutlineWhereThereAreMaterialsForIt) {
    BakedLook& look = Make("tank", "Opaque");
    look.singlePassOutlineMat.value = "line";
    look.twoPassOutlineFillMat.value = "fill";
    look.outlineType = BakedLook::Outline::SinglePass;
    step();
    EXPECT_EQ(Materials(look), (std::vector<std::string>{"body", "line"}));
    look.ChangeShader("Ghosts");
    EXPECT_EQ(look.object().get<Renderer>()->materials[0].shader, "Ghosts");
    look.RevertShader();
    EXPECT_EQ(look.object().get<Renderer>()->materials[0].shader, "Units");
    look.outlineType = BakedLook::Outline::TwoPass;
    step();
    EXPECT_EQ(Materials(look), std::vector<std::string>{"body"});
    EXPECT_EQ(look.outlineType.value, BakedLook::Outline::None);
}

TEST_F(BakedLooks, LeaveSomeCopiesBehind) {
    BakedLook& look = Make("tank", "Opaque");
    look.UseMotionTrail = true;
    for (int i = 0; i < 40; ++i) {
        look.object().localPosition.x += 1;
        step(0.02);
    }
    ASSERT_EQ(look.Trail().size(), 7U);
    EXPECT_GT(look.Trail()[1].place.x, look.Trail()[0].place.x + 3) << "now and then";
    look.UseMotionTrail = false;
    step();
    EXPECT_TRUE(look.Trail().empty());
}

TEST_F(BakedLooks, PushOthersAndKeepTheirShadowOnTheGround) {
    SceneObject& pusher = Make("tank", "Opaque").object();
    SceneObject& pushed = Make("grass", "Opaque").object();
    auto& force = pusher.add<ForceCurve>();
    force.clip.value = "run";
    force.x = Curve(2);
    force.target = *pushed.get<BaseAnimation>();
    auto& shadow = (new SceneObject("shadow", &pusher))->add<PlaneShadow>();
    SceneObject& head = *new SceneObject("head", &pusher);
    head.localPosition = {1, 5, 2};
    shadow.followed = Ref<SceneObject>(head);
    step();
    EXPECT_EQ(std::get<Vec4>(pushed.get<Renderer>()->properties["_ForceXYZ"]).x, 2);
    EXPECT_LT(length(shadow.object().position() - Vec3(1, 0.02f, 2)), 0.001f);
    force.setEnabled(false);
    EXPECT_EQ(std::get<Vec4>(pushed.get<Renderer>()->properties["_ForceXYZ"]).x, 0);
}

}  // namespace
}  // namespace game
