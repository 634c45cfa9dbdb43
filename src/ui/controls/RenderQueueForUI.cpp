/*
 * Makes effects and spine figures draw as part of a window, and passes shader values on to those
 * figures. RenderQueueForUI gives its plug to the renderers below it on awake; on start, the
 * target data above it shifts the plug's queue and hooks a socket to the target. The peel
 * component drives the RenderQueueForUI beside it, while the label and sprite components only
 * prepare and switch their own renderer. The panel sync works by itself, after each frame's
 * updates.
 */
#include "ui/controls/RenderQueueForUI.h"

#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "ui/controls/UIDrawcallSocket.h"
#include "world/graphics/ShaderColor.h"

namespace game {

static const Named<RenderQueueForUI> s_queue;
static const Named<RenderQueueForUITargetData> s_target;
static const Named<SpineOverrideShaderParameters> s_peeling;
static const Named<RenderQueueForUIEffectLabel> s_label;
static const Named<RenderQueueForUIEffectSprite> s_sprite;
static const Named<RenderQueueSyncFromUIPanel> s_sync;

void RenderQueueForUI::awake() {
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        auto& receiver = renderer->object().getOrAdd<UIDrawcallReceiver>();
        receiver.m_parentPlug = Ref<UIDrawcallPlug>(Plug);
        receiver.setEnabled(true);  // it has disabled itself for lack of a plug
    }
    // A row counts only if it is a pair whose second entry reads as a number; others are skipped.
    for (const auto& value : extendShaderParameters.value) {
        const auto number = value.size() == 2 ? readReal(value[1]) : std::nullopt;
        if (number) SpineMaterialOverrideProperties(value[0], static_cast<float>(*number));
    }
    // Comes after the extra parameters, so an "_OutlineWidth" among them is overwritten by the
    // outline settings.
    SetSpineOutline(UseOutline);
}
void RenderQueueForUI::start() {
    const auto* const data = object().getAbove<RenderQueueForUITargetData>();
    if (data) Plug->SetRenderQueueOffset(data->renderQueueOffset);
}
void RenderQueueForUITargetData::start() {
    if (target) object().getOrAdd<UIDrawcallSocket>().SetHookingObject(target);
}

// A width of 0 hides the outline; the colour is written either way.
void RenderQueueForUI::SetSpineOutline(bool shown) {
    UseOutline = shown;
    SpineMaterialOverrideProperties("_OutlineWidth", shown ? float(OutlineWidth) : 0);
    const Color& color = OutlineColor;
    for (auto* const figure : object().getAll<SkeletonAnimation>(true)) {
        figure->properties["_OutlineColor"] = ToVec4(color);
    }
}
void RenderQueueForUI::SetSpineColor(const Color& color) {
    for (auto* const figure : object().getAll<SkeletonAnimation>(true)) {
        figure->properties["_Color"] = ToVec4(color);
    }
}
// Reaches the figures that exist at the time of the call; one added later needs another call.
void RenderQueueForUI::SpineMaterialOverrideProperties(std::string_view name, float value) {
    for (auto* const figure : object().getAll<SkeletonAnimation>(true)) figure->properties[std::string(name)] = value;
}

void SpineOverrideShaderParameters::describe(Class<SpineOverrideShaderParameters>& c) {
    // Peel answers to this string and not to its own name, so senders depend on the string.
    c.message<&SpineOverrideShaderParameters::Peel>("TestFunction");
    c.message<&SpineOverrideShaderParameters::Init>("Init");
}
void SpineOverrideShaderParameters::Tell(float time, float speed) const {
    auto* const queue = object().get<RenderQueueForUI>();
    if (!queue) return;
    queue->SetSpineOutline(true);
    queue->SpineMaterialOverrideProperties("_PeelStartTime", time);
    queue->SpineMaterialOverrideProperties("_PeelSpeed", speed);
    if (fx) fx->setActive(false);
}
void SpineOverrideShaderParameters::Peel() {
    Tell(static_cast<float>(frame().time), peelSpeed);
    if (fx) fx->setActive(true);  // restarts the effect
}
// Puts the start of the peeling a second ahead and its speed at 0. The effect stays off, since
// Tell hides it.
void SpineOverrideShaderParameters::Init() {
    Tell(static_cast<float>(frame().time) + 1, 0);
}

static void Switch(const Ref<Renderer>& renderer, bool isOn) {
    if (renderer) renderer->setEnabled(isOn);
}
void RenderQueueForUIEffectLabel::awake() {
    if (!_renderer) _renderer = Ref<Renderer>(object().get<Renderer>());
    if (!_renderer || _renderer->materials.empty()) return;
    // Only the first material is changed; the renderer keeps any others as they are.
    Material& material = _renderer->materials.front();
    material.shader = "Hidden/ZQ/Fx/Base(UILabel)";
    material.values["_OUTLINE"] = outline ? 1 : 0;
    material.values["_OutlineColor"] = ToVec4(outlineColor);
}
void RenderQueueForUIEffectLabel::onEnable() {
    Switch(_renderer, true);
}
void RenderQueueForUIEffectLabel::onDisable() {
    Switch(_renderer, false);
}
void RenderQueueForUIEffectSprite::awake() {
    if (!_renderer || uiAtlas->empty()) return;
    const Vec2 scale = uvScale, offset = uvOffset;
    // Replaces the whole list of materials. "_MainTex_ST" holds the scale in its first two numbers
    // and the offset in the last two.
    _renderer->materials = {{.name = "UIEffect Sprite",
                             .shader = "Hidden/ZQ/Fx/Base(UISprite)",
                             .values = {{"_MainTex", uiAtlas.value}, {"_MainTex_ST", Vec4(scale, offset)}}}};
}
void RenderQueueForUIEffectSprite::onEnable() {
    Switch(_renderer, true);
}
void RenderQueueForUIEffectSprite::onDisable() {
    Switch(_renderer, false);
}

void RenderQueueSyncFromUIPanel::lateUpdate() {
    const SceneObject* root = &object();
    while (root->parent()) root = root->parent();
    // Cancels the root's scale: a FixeScale of 1 under a root of 0.5 gives 2. An object without a
    // parent is left alone, as it would divide by its own scale and change every frame.
    if (root != &object()) object().localScale = Vec3(FixeScale) / root->localScale;
    // This runs every frame, so the materials are written only when the panel's queue has changed.
    if (!rootPanel || rootPanel->startingRenderQueue == m_queue) return;
    m_queue = rootPanel->startingRenderQueue;
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        for (Material& material : renderer->materials) material.renderQueue = m_queue;
    }
}

}  // namespace game
