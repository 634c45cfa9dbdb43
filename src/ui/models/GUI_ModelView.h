// Shows a hero, a unit, a missile or a skin as a model inside a window. The player can turn and zoom it:
//     auto* const view = GUI_ModelViewManager::LoadFromQDT(*this, ObjID(EnumCategory::Hero, m_param.hero));
//     if (view) view->PlayAnimationSequence();
// The view is destroyed when its window closes.
#pragma once
#include "engine/Bound.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "world/UnitAnimator.h"
#include "world/effects/KeptEffect.h"

namespace game {

class GUIDisplayBase;

struct ModelAsset {
    std::string root;         // the frame around the model, one for each kind of model
    std::string group, name;  // of the model itself
};

// The parts that every frame has. A template may say where each of them is.
class ModelViewRoot : public Component {
public:
    Bound<Camera> ViewCamera{"Camera"}, BG{"BG"};  // BG draws what is behind the model
    Bound<SceneObject> DM_FX{"DM_FX"}, Effect_Point{"Effect_Point"}, DM_FX_RareGrade{"DM_FX_RareGrade"};
    Bound<BoxCollider> TouchArea{"TouchArea"};
    Bound<Animator> Animation{""};
};

// A component of a template of lights. Tells how the camera looks at the model.
class GUI_Light : public Component {
public:
    Setting<Vec3> camPosition{"camPosition", {0, 0, -3412}};
    Setting<float> camAngleWidth{"camAngleWidth", 30};  // degrees; half the height for an orthographic camera
    void SetPointLightRange() const;                    // on narrower screens the point light reaches less far
    void ResetPointLightRange() const;
    void awake() override;

private:
    Light* PointLight() const;
    float m_pointLightRange = 0;  // range in the template
};

// A component of a model's template, one for each window or district where the model stands differently.
class ModelViewParam : public Component {
public:
    Setting<std::string> GUI_Name{"GUI_Name"};  // the window's class
    Setting<std::int64_t> districtKind{"districtKind"};
    Setting<Vec3> Position{"Position"}, Rotation{"Rotation"}, Scale{"Scale", Vec3(1)};
    Setting<bool> isOrthographic{"isOrthographic"};
    Setting<float> FieldOfView{"FieldOfView", 1}, OrthoSize{"OrthoSize", 1};
};

class GUI_ModelView final : public Component {
public:
    static constexpr std::string_view kWindows = "UI_Model", kTalks = "UICAM_Tutorial";  // the layers of views

    struct PARAM {
        bool show = true;
        Vec3 modelPosition{0, 0, 0}, modelScale{1, 1, 1};
        Quat modelRotation{1, 0, 0, 0};
        bool touchEnable = false;
        Vec3 touchAreaSize{0, 0, 0}, touchAreaPosition{0, 0, 0};
        int cameraDepth = 11;
        bool isInRealTime = false;  // moves even while the game's time stands still
        bool isHologram = false;
        bool useBlackBG = false;
        std::string lightSettingPrefabName = {};  // empty: the model's own lights, if it has any
        float zoomMax = 1.5f;                     // the nearest view, as a field of view in degrees
        float zoomMin = 25;        // no limit; below 20, each step of a zoom also goes nearer by the difference
        std::int64_t qdtKind = 0;  // row of CLIENT_MODELVIEW_TRANSFORM_INFO, for portrait mode
    };

    // Can be called again to show another model or frame, or to place the model anew.
    void Load(GUIDisplayBase& display, const ModelAsset& asset, PARAM param, std::string_view layer = kWindows);
    SceneObject& Model() const { return *m_model; }
    ModelViewRoot& Root() const { return *m_root; }
    Camera& ModelCamera() const { return *m_root->ViewCamera; }  // its `target` may be a texture of the window
    SceneObject& Lights() const { return *m_lights; }
    void SetLights(SceneObject& lights) { destroy(*std::exchange(m_lights, lights)); }
    const GUIDisplayBase* Display() const { return m_display.get(); }
    int index = 0;                    // number among the views of its window
    std::uint64_t controlDataID = 0;  // its entry in GUI_ModelViewManager::CameraControlData

    void SetVisible(bool show) {  // set by the window that owns the view
        m_param.show = show;
        object().setActive(show && !m_isHidden);
    }
    void SetHidden(bool hidden) {  // hides the view even if the window shows it
        m_isHidden = hidden;
        SetVisible(m_param.show);
    }
    void SetDistrict(std::int64_t districtKind);  // places the model as its ModelViewParam for this district says

    // Changes a shader value of the model until it is reset.
    void SetModelMaterialProperty(std::string_view property, float value);
    void ResetModelMaterialProperty(std::string_view property = {});  // empty: resets all

    // ModelViewTouch.cpp: turning and zooming
    enum CONTROL_MODE : unsigned { NONE = 0, MOVE_Y = 2, ROTATE_X = 4, ZOOM = 32, ALL = 63 };
    void SetControlMode(unsigned mode) { m_controlMode = mode; }
    Callable<void()> onClick;
    Setting<float> rotate_spd{"rotate_spd", 900};  // degrees a second
    Setting<float> perspectiveZoomSpeed{"perspectiveZoomSpeed", 0.01f}, orthoZoomSpeed{"orthoZoomSpeed", 0.01f};
    void RotateXModel(bool toTheLeft);  // call in each frame to keep turning
    void SetPortraitMode();             // moves the camera close to the face, or back
    bool IsPortrait() const { return m_isPortrait; }
    void ResetPortraitTransform();
    void ResetModelTransform();
    void ResetCameraTransform();

    // ModelViewShow.cpp: animations and effects
    enum class AnimationType { None, Spawn, Idle, Repeat, Injury, Prison, Labor, Recover, Levelup, Gradeup_Start };
    bool PlayAnimation(std::string_view state, float blendSeconds = 0, UnitAnimator::Done done = {});
    void PlayAnimation(AnimationType type, AnimationType next = AnimationType::None, float blendSeconds = 0);
    void PlayAnimationSequence();  // the model comes, stands, and then moves about
    float GetAnimationStateLength(AnimationType type) const;
    AnimationType GetCurrentAnimationType() const;
    void PlayEffect(std::string_view name);  // replaces the last effect; empty: none
    void PlayRecoverEffect() { PlayEffect("fx_ui_recovery"); }
    void PlayLevelupEffect() { PlayEffect("fx_ui_herolevelup"); }
    void PlayGradeupStartEffect() { PlayGradeup("gui_modelview_hero_grade_start"); }
    void PlayGradeupEndEffect() { PlayGradeup("gui_modelview_hero_grade_end"); }
    void StopGradeupEffect();
    void PlayModelViewAnimation(std::string_view partOfRoot, std::string_view state);
    void PlayRareGradeEffect(int rareGrade, float offsetX);  // 1 to 4; other values: none
    void StopRareGradeEffect() { m_rareGrade.Hide(); }

    void update() override;
    void onDisable() override { m_fingers.clear(); }  // so that lifting a finger meanwhile isn't a tap

private:
    void MakeRoot(const std::string& name);
    void TakeModel(const ModelAsset& asset);
    void MakeLights(const std::string& model);
    void PlaceModel(const ModelViewParam* place);
    void SetPerspective(float degrees);  // on narrow screens, the view is as wide as at 16:9
    void ApplyLight();

    SceneObject* FindPart(std::string_view name) const;
    bool IsTouched(Vec2 point) const;
    void Turn(Vec2 moved);
    void Zoom(float pixels);

    void PlayGradeup(std::string_view state);
    Routine PlayNext(AnimationType type, double after, AnimationType last, double afterThat);

    Ref<GUIDisplayBase> m_display;
    Ref<ModelViewRoot> m_root;
    Ref<SceneObject> m_model, m_lights;
    PARAM m_param;
    int m_layer = 0;

    struct Changed {
        Ref<Renderer> renderer;
        std::size_t material;
        std::string property;
        float before;
    };
    std::vector<Changed> m_changed;

    struct Finger {
        Vec2 at, moved;
        bool began = false;
        int id = 0;
    };
    std::vector<Finger> m_fingers;
    enum class Axis { None, X, Y } m_axis = Axis::None;
    bool m_isHidden = false, m_isTouched = false, m_isPortrait = false, m_touchInPortrait = false;
    float m_nearestInPortrait = 1.5f, m_farthestInPortrait = 25;
    unsigned m_controlMode = NONE;

    RoutineHandle m_next;
    KeptEffect m_rareGrade;
    std::string m_effect;
};

}  // namespace game
