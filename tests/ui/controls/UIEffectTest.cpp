#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "engine/Named.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/controls/UIEffect.h"

namespace game {
namespace {

struct TestGlow : Component {};
const Named<TestGlow> s_glow;

using UIEffects = GuiFixture;

TEST_F(UIEffects, StandAsTheTableSays) {
    LoadSample<CLIENT_EFFECT_UI_INFO>(R"(
        [TABLE]
        EffectKey  AssetName  Position  Scale    Rotation
        FX_GLOW    TestGlow   (1,2,3)   (2,2,2)  (0,90,0)
    )");
    SceneObject& root = *new SceneObject("root");
    root.localPosition = {50, 0, 0};
    for (SceneObject* const parent : {&root, static_cast<SceneObject*>(nullptr)}) {
        const SceneObject* const effect = Util::CreateUIEffect("FX_GLOW", parent);
        ASSERT_TRUE(effect);
        EXPECT_EQ(effect->parent() == &root, parent != nullptr);
        EXPECT_EQ(effect->localPosition, Vec3(1, 2, 3));
        EXPECT_EQ(effect->localScale, Vec3(2));
        EXPECT_NEAR(toEuler(effect->localRotation).y, 90, 0.01);
    }
    EXPECT_FALSE(Util::CreateUIEffect("fx_glow", &root));
    EXPECT_FALSE(Util::CreateUIEffect("", &root));
}

}  // namespace
}  // namespace game
