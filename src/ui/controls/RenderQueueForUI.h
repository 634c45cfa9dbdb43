// On the root of an effect or a flat figure inside a window. All below it is drawn and cut like the widget that it
// belongs to; figures can also be outlined and tinted.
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
    // Names and numbers that the figures' shaders get besides: [["_PeelSpeed", 2]].
    Setting<std::vector<std::vector<std::string>>> extendShaderParameters{"extendShaderParameters"};

    void SetSpineOutline(bool shown);
    void SetSpineColor(const Color& color);  // white: as it is
    void SpineMaterialOverrideProperties(std::string_view name, float value);

    void awake() override;
    void start() override;
};

// Above it: says which widget that is.
class RenderQueueForUITargetData final : public Component {
public:
    Link<SceneObject> target{"target"};
    Setting<int> renderQueueOffset{"renderQueueOffset"};
    Setting<bool> forceDisableClipping{"forceDisableClipping"};
    void start() override;
};

}  // namespace game
