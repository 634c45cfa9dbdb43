// Tells effects inside windows their place in the drawing order, and the area to which panels clip them.
#include <algorithm>
#include <map>

#include "ui/controls/RenderQueueForUI.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "ui/controls/UIDrawcallSocket.h"

namespace game {

// Made by FeedbackDrawcallPlug and read by FeedbackDrawcallReceiver. Code between them knows it
// only as an IUIDrawcallParameter.
struct UIDrawcallPlugParameter final : IUIDrawcallParameter {
    int FinalRenderQueue = 0;
    // Empty if no panel clips the effect; this also selects the shader's form.
    std::optional<Vec4> ClippingArea;  // left, bottom, right, top in world coordinates
};

// Walks from the effect up to the root and intersects the areas of all panels with soft or texture
// clipping. For example, (0, 0, 10, 10) inside (4, -2, 20, 6) leaves (4, 0, 10, 6). Null data
// doesn't stop the walk; only forceDisableClipping does.
static std::optional<Vec4> ClippingAreaOf(const SceneObject& effect) {
    const auto* const data = effect.getAbove<RenderQueueForUITargetData>();
    std::optional<Vec4> area;
    if (data && data->forceDisableClipping) return area;
    for (const SceneObject* at = &effect; at; at = at->parent()) {
        const auto* const panel = at->get<Panel>();
        if (!panel || (panel->clipping != Clipping::Soft && panel->clipping != Clipping::Texture)) continue;
        const auto corners = panel->worldCorners();
        // Corners 0 and 2 are opposite each other and serve as left bottom and right top.
        const Vec4 own(corners[0].x, corners[0].y, corners[2].x, corners[2].y);
        area = !area ? own
                     : Vec4(std::max(area->x, own.x), std::max(area->y, own.y), std::min(area->z, own.z),
                            std::min(area->w, own.w));
    }
    return area;
}

static UIDrawcallPlug::Parameter FeedbackDrawcallPlug(UIDrawcallPlug& plug) {
    constexpr int kUsualQueue = 3000;
    // Without a socket the previous parameter is kept.
    if (!plug.TargetSocket()) return plug.parameter;
    const auto parameter = std::make_shared<UIDrawcallPlugParameter>();
    const int queue = plug.TargetSocket()->CurRenderQueue() + plug.RenderQueueOffset();
    // A socket without a widget reports -1. With an offset of 0 the sum stays negative, and the
    // usual queue is used instead.
    parameter->FinalRenderQueue = queue < 0 ? kUsualQueue : queue;
    parameter->ClippingArea = ClippingAreaOf(plug.object());
    return parameter;
}

// Each shader of the game's effects has two forms for windows: "Hidden/ZQ/Fx/UIBase(Burn)" and "…UIClip(Burn)".
static std::string ShaderInWindow(const std::string& shader, bool isClipped) {
    static constexpr std::string_view kKinds[] = {"(Burn)",   "(Distortion)", "(Rotation)",
                                                  "(UVFlow)", "(UISprite)",   "(UILabel)"};
    const std::string form = isClipped ? "ZQ/Fx/UIClip" : "ZQ/Fx/UIBase";
    // The result is written back to the material, so later notices meet names that are already in
    // the wanted form; these stay as they are.
    if (shader.empty() || shader.find(form) != shader.npos) return shader;
    for (const std::string_view kind : kKinds) {
        // When clipped, "Hidden/ZQ/Fx/Base(Burn)" becomes "Hidden/ZQ/Fx/UIClip(Burn)". A name that
        // matches no kind gets the plain form below.
        if (shader == "Hidden/ZQ/Fx/Base" + std::string(kind)) return "Hidden/" + form + std::string(kind);
    }
    return "Hidden/" + form;
}

static void FeedbackDrawcallReceiver(const UIDrawcallPlug::Parameter& given, std::vector<Material>& materials) {
    constexpr int kAboveAll = 4000;  // for shaders that distort all that was drawn before
    // The cast gives null for a missing parameter or one of another type, and the materials are
    // then left alone.
    const auto* const parameter = dynamic_cast<const UIDrawcallPlugParameter*>(given.get());
    if (!parameter) return;
    for (Material& material : materials) {
        const bool distortsScreen = material.shader.find("ScreenDistortion") != material.shader.npos;
        material.renderQueue = distortsScreen ? kAboveAll : parameter->FinalRenderQueue;
        material.shader = ShaderInWindow(material.shader, parameter->ClippingArea.has_value());
        if (parameter->ClippingArea) material.values["_ClipArea"] = *parameter->ClippingArea;
    }
}

// Until this has run both workers are null: plugs send notices without building a parameter, and
// receivers change no material.
void InitializeUIDrawcallSettings() {
    UIDrawcallPlug::SetExternalWorker(&FeedbackDrawcallPlug);
    UIDrawcallReceiver::SetExternalWorker(&FeedbackDrawcallReceiver);
}

}  // namespace game
