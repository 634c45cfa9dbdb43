// Sits on the root of an effect or a flat figure inside a window. Everything below it is drawn and clipped like the
// widget that it belongs to. Figures can also be outlined and tinted.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "ui/controls/UIDrawcallPlug.h"

namespace game {

class RenderQueueForUI final : public Component {
public:
    static constexpr Color kDim{0.8f, 0.8f, 0.8f, 1};

    Bound<UIDrawcallPlug> Plug{""};
    Setting<bool> UseOutline{"UseOutline"};
    Setting<Color> OutlineColor{"_OutlineColor", {1, 0.92f, 0.016f, 1}};
    Setting<float> OutlineWidth{"_OutlineWidth", 3};
    // More parameters for the figures' shaders, as names and numbers: [["_PeelSpeed", 2]].
    Setting<std::vector<std::vector<std::string>>> extendShaderParameters{"extendShaderParameters"};

    void SetSpineOutline(bool shown);
    void SetSpineColor(const Color& color);  // white: the figure's own colours
    void SpineMaterialOverrideProperties(std::string_view name, float value);

    void awake() override;
    void start() override;
};

// Sits above a RenderQueueForUI and names the widget that the effect belongs to.
class RenderQueueForUITargetData final : public Component {
public:
    Link<SceneObject> target{"target"};
    Setting<int> renderQueueOffset{"renderQueueOffset"};
    Setting<bool> forceDisableClipping{"forceDisableClipping"};
    void start() override;
};

// Sits beside a figure's RenderQueueForUI and lets the figure peel off while an effect plays.
class SpineOverrideShaderParameters final : public Component {
public:
    static void describe(Class<SpineOverrideShaderParameters>& c);
    Setting<float> peelSpeed{"peelSpeed"};
    Link<SceneObject> fx{"fx"};
    void Peel();
    void Init();  // makes the figure whole again
    void start() override { Peel(); }

private:
    void Tell(float time, float speed) const;
};

// These two draw a text, or a picture of an atlas, among the effects of a window.
class RenderQueueForUIEffectLabel final : public Component {
public:
    Link<Renderer> _renderer{"_renderer"};
    Setting<bool> outline{"outline"};
    Setting<Color> outlineColor{"outlineColor", {0, 0, 0, 1}};
    void awake() override;
    void onEnable() override;
    void onDisable() override;
};
class RenderQueueForUIEffectSprite final : public Component {
public:
    Link<Renderer> _renderer{"_renderer"};
    Setting<std::string> uiAtlas{"uiAtlas"};
    Setting<Vec2> uvScale{"uvScale", {1, 1}}, uvOffset{"uvOffset"};
    void awake() override;
    void onEnable() override;
    void onDisable() override;
};

// For objects in the world that are drawn with a window: keeps their size, whatever the scale of windows.
class RenderQueueSyncFromUIPanel final : public Component {
public:
    Setting<float> FixeScale{"FixeScale", 1};
    Link<Panel> rootPanel{"rootPanel"};
    void lateUpdate() override;

private:
    int m_queue = 3000;
};

}  // namespace game
