/*
 * Checks how the graphics follow the device and the scene: the quality picked from its scores, the
 * part of the field that is drawn, the report of a lacking texture, and shadows, fog and sky per
 * scene state. The tests write straight into the engine's global device, screen, chip and shader
 * values, call GraphicSetting, and read the same globals back. Because that state is shared, the
 * order of calls inside a test matters.
 */
#include <gtest/gtest.h>

#include "data/local/LocalData.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/GraphicsChip.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "engine/Test.h"
#include "world/graphics/GraphicSetting.h"

namespace game {
namespace {
using namespace engine;

TEST(GraphicSetting, SuitsThePhoneUntilThePlayerChooses) {
    using enum EnumGraphicQuality;
    // A graphics score of 10000 isn't enough for HIGH: with a total of 20 it gives MID, although 9
    // with a total of 5 gives HIGH. Little memory outweighs good scores, as the last row shows.
    const struct {
        float graphics, total;
        int memoryMB;
        EnumGraphicQuality quality;
    } cases[] = {
        {3, 20, 4096, LOW},     {5.9f, 5, 4096, MID},       {9, 5, 4096, HIGH},
        {10000, 20, 4096, MID}, {10000, 10000, 4096, HIGH}, {9, 30, 2048, LOW},
    };
    for (const auto& c : cases) {
        device().graphicsScore = c.graphics;
        device().totalScore = c.total;
        device().memoryMB = c.memoryMB;
        EXPECT_EQ(GraphicSetting::CalcGraphicQuality(), c.quality) << c.graphics << " " << c.total;
    }
    device().platform = Platform::IPhone;  // iPhones aren't measured
    EXPECT_EQ(GraphicSetting::CalcGraphicQuality(), MID);
    LocalData::Graphic_Quality = MID;
    GraphicSetting::SetGraphicLevelAuto();
    EXPECT_EQ(LocalData::Graphic_Quality, MID);
    EXPECT_EQ(screen().quality, 1);
    EXPECT_FLOAT_EQ(GraphicSetting::EyeReqSpeedLimit(), 0.25f);
}

TEST(GraphicSetting, ShowsALittleMoreThanTheScreenOfTheField) {
    setScreenSize({1920, 1080});
    const Rect shown = GraphicSetting::FieldScreenRect();
    // Left and right get the same margin, 0.32 of 1920: 614.4 + 1920 + 614.4 = 3148.8. The height
    // is uneven: 806.4 + 1080 + 225.792 = 2112.192.
    EXPECT_NEAR(shown.x, -614.4, 0.01);
    EXPECT_NEAR(shown.y, -806.4, 0.01);
    EXPECT_NEAR(shown.width, 3148.8, 0.01);
    EXPECT_NEAR(shown.height, 2112.192, 0.01);
}

struct Starter : Component {};
TEST(GraphicSetting, ReportsOnceThatThePhoneLacksATexture) {
    auto& starter = (new SceneObject("starter"))->add<Starter>();
    // The chip that has the textures goes first and must leave the flag down, so that it is the
    // second run that raises it.
    for (const bool lacks : {false, true}) {
        graphicsChip.hasHalfFloatTextures = !lacks;
        starter.run(GraphicSetting::InitShaderAsync());
        pass(0.2);
        EXPECT_EQ(LocalData::SentSupportRGBAHalf, lacks);
    }
    // The chip is global, so the default is put back for later tests.
    graphicsChip = {};
}

TEST(GraphicSetting, ShadowsOfACutsceneReachItsNearestActor) {
    GraphicSetting::SetShadowOption(GraphicSetting::sceneState::CUTSCENE);
    step();
    EXPECT_GT(screen().shadowDistance, 30000) << "there is none";
}

TEST(GraphicSetting, TellsTheShadersOnceWhereTheyAre) {
    using State = GraphicSetting::sceneState;
    GraphicSetting::SetShadowOption(State::BATTLE);
    EXPECT_EQ(globalShaderValues["_G_InTerritory"], ShaderValues::mapped_type(0.0f));
    EXPECT_EQ(screen().shadowDistance, 220);
    GraphicSetting::SetShadowOption(State::SNIPER);
    EXPECT_EQ(globalShaderValues["_G_EnvCustomFogSetting"], ShaderValues::mapped_type(Vec4(15, 35, 0.5f, 45)));
    // A mark to see whether anything is written: asking for SNIPER again leaves the 1 alone, while
    // the forced call brings back 500.
    screen().shadowDistance = 1;
    GraphicSetting::SetShadowOption(State::SNIPER);
    EXPECT_EQ(screen().shadowDistance, 1);
    GraphicSetting::SetShadowOption(State::SNIPER, true);
    EXPECT_EQ(screen().shadowDistance, 500);
    GraphicSetting::SetShadowOption(State::BATTLE);
    // Sky and fog height are set by hand so that the change to TERRITORY has something to clear.
    screen().skybox = "sky_of_a_battle";
    globalShaderValues["_G_SkyFog_Height"] = 7.0f;
    GraphicSetting::SetShadowOption(State::TERRITORY);
    EXPECT_EQ(screen().skybox, "");
    EXPECT_EQ(globalShaderValues["_G_SkyFog_Height"], ShaderValues::mapped_type(0.0f));
}

}  // namespace
}  // namespace game
