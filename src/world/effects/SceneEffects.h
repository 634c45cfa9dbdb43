// Small components that complete the looks of scenes and effects.
#pragma once
#include <vector>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// The circle of a skill's area, which all shaders draw while the skill's effect is shown.
class SkillAreaMaskController final : public Component {
public:
    Setting<float> radius{"radius", 5};
    void onEnable() override { Tell(true); }
    void onDisable() override { Tell(false); }
    void update() override;

private:
    void Tell(bool isOn) const;
};

// Makes the light of a battle map change to another colour and back a few times.
class MapDirectionLightFlickering final : public Component {
public:
    Link<Light> _light{"_light"};
    Setting<Color> _color{"_color", {1, 0, 0, 1}};
    Setting<int> repeatCount{"_repeatCount", 3};
    Setting<float> recoverTime{"_recoverTime", 0.5f};  // seconds for each change
    void PlayLight_Flickering();

private:
    Routine Flicker();
    RoutineHandle m_flicker;
};

// Keeps a flat shadow on the ground, wherever its object is.
class ShadowPlane final : public Component {
public:
    Setting<bool> updateHeightEveryFrame{"updateHeightEveryFrame"};
    Setting<float> groundOffset{"groundOffset", 0.1f};
    void RefresHeight();
    void onEnable() override { RefresHeight(); }
    void lateUpdate() override {
        if (updateHeightEveryFrame) RefresHeight();
    }
};

// Gives the shaders of the field's ground the textures and values that they blend.
class SetFieldTerrainTextures final : public Component {
public:
    Setting<std::string> texture_R{"texture_R"}, texture_G{"texture_G"}, texture_B{"texture_B"};
    Setting<float> _Height0Shift{"_Height0Shift"}, _Height1Shift{"_Height1Shift"}, _Height2Shift{"_Height2Shift"};
    Setting<float> _HeightmapBlending0{"_HeightmapBlending0"}, _HeightmapBlending1{"_HeightmapBlending1"},
        _HeightmapBlending2{"_HeightmapBlending2"};
    Setting<Vec2> _TileUV_R{"_TileUV_R"}, _TileUV_G{"_TileUV_G"}, _TileUV_B{"_TileUV_B"};
    void start() override;
};

// Keeps its object in the middle of its targets, or without any at the field's camera. The field's stage starts it.
class PositionConstraint final : public Component {
public:
    Links<SceneObject> targetNodes{"targetNodes"};
    Setting<bool> keepInitialOffset{"keepInitialOffset"};  // keeps the distance that the object had at first
    Setting<bool> xAxis{"xAxis", true}, yAxis{"yAxis", true}, zAxis{"zAxis", true};
    void SetUpdateState(bool follows);
    static void SetUpdateStates(bool follow);  // for all constraints that exist
    void lateUpdate() override;

private:
    std::optional<Vec3> Center() const;
    std::optional<Vec3> m_offset;
    bool m_follows = false;
};

// While it is enabled, the shaders' ground point is the one that this camera looks at.
class GraphicGroundCam final : public Component {
public:
    Link<Camera> groundCam{"groundCam"};
    void onEnable() override;
    void onDisable() override;
};

// Switches parts of a scene off at graphics qualities that are too low for them.
class GraphicOptimizer final : public Component {
public:
    Setting<bool> QualityLow{"QualityLow", true}, QualityMiddle{"QualityMiddle", true},
        QualityHigh{"QualityHigh", true};
    Links<SceneObject> OperatingGameObjects{"OperatingGameObjects"};
    Links<SceneObject> OperatingScripts{"OperatingScripts"};  // all components of these objects
    Links<Animator> OperatingAnimators{"OperatingAnimators"};
    static inline bool OptimizerOn = true;
    static void ApplyAll();  // after GraphicSetting has changed the quality
    void Refresh() const;
    void onEnable() override { Refresh(); }
};

}  // namespace game
