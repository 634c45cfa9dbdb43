// How the world looks: what the game's own shaders are told for each place and time, and how richly all is drawn. It
// follows the stage by itself; a cutscene or a battle says so:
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

    // Quality. Whoever lets the player choose also keeps his choice: LocalData::Graphic_Quality.
    static void SetGraphicLevel(EnumGraphicQuality quality);
    static void SetGraphicLevelAuto();  // the player's choice, or what suits the phone
    static EnumGraphicQuality CalcGraphicQuality();
    static float EyeReqSpeedLimit();  // units that the view moves in a frame
    static inline Custom_QualitySetting customQualitySetting = Custom_QualitySetting::HIGH;
    static inline AllowedPostEffects allowed;  // of what the phone can take

    // Looks
    static engine::Routine InitShaderAsync();
    static void SetShadowOption(sceneState state, bool force = false);
    static sceneState CurrentState();
    static void RefreshStageSetting();                 // after a cutscene: as the stage wants it
    static void ShowFieldLook();                       // elsewhere, until RefreshStageSetting
    static void FieldSettingPostEnter();               // the field shows models, or icons
    static void SetGroundCam(engine::Camera* camera);  // the shaders' ground is in its middle; null: in the view's
    static engine::Rect FieldScreenRect();      // a little more than the screen: what lies in it is shown on the field
    static bool IsNightNow() { return false; }  // night never comes
    static float ElapsedTime();                 // seconds, as the shaders have it
};

}  // namespace game
