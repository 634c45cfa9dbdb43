// Controls how the world looks: the values of the game's shaders for each place and time, and the graphics quality. It
// follows the stage by itself; cutscenes and battles set their look:
//     GraphicSetting::SetShadowOption(GraphicSetting::sceneState::CUTSCENE);
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Math.h"
#include "engine/Routine.h"

namespace engine {
class Camera;
}

namespace game {

struct AllowedPostEffects {
    bool chromaticAberration = true, bloom = true, motionBlur = true, screenBlur = true, antiAliasing = true,
         depthOfField = true;
};

class GraphicSetting {
public:
    enum class Custom_QualitySetting { LOW, MIDDLE, HIGH };
    enum class sceneState { TERRITORY, TERRITORY_CUTSCENE, FIELD, BATTLE, BATTLE_RESULT, CUTSCENE, SNIPER, START };

    // Quality. Code that lets the player choose also stores the choice in LocalData::Graphic_Quality.
    static void SetGraphicLevel(EnumGraphicQuality quality);
    static void SetGraphicLevelAuto();  // the player's choice, or what suits the phone
    static EnumGraphicQuality CalcGraphicQuality();
    static float EyeReqSpeedLimit();  // of the view, in units per frame
    static inline Custom_QualitySetting customQualitySetting = Custom_QualitySetting::HIGH;
    static inline AllowedPostEffects allowed;  // at the current quality

    // Looks
    static engine::Routine InitShaderAsync();
    static void SetShadowOption(sceneState state, bool force = false);
    static sceneState CurrentState();
    static void RefreshStageSetting();    // back to the stage's own look, after a cutscene
    static void ShowFieldLook();          // on another stage, until RefreshStageSetting
    static void FieldSettingPostEnter();  // adapts the field's look to models or icons
    // The shaders' ground point is the one that this camera looks at; null: the one that the game's view looks at.
    static void SetGroundCam(engine::Camera* camera);
    static engine::Rect FieldScreenRect();      // the screen and a margin: the field shows the objects within
    static bool IsNightNow() { return false; }  // night never comes
    static float ElapsedTime();                 // seconds, on the shaders' clock
};

}  // namespace game
