#include "ui/controls/RenderQueueForUI.h"

#include "engine/Named.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "ui/controls/UIDrawcallSocket.h"
#include "world/graphics/ShaderColor.h"

namespace game {

static const Named<RenderQueueForUI> s_queue;
static const Named<RenderQueueForUITargetData> s_target;

void RenderQueueForUI::awake() {
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        auto& receiver = renderer->object().getOrAdd<UIDrawcallReceiver>();
        receiver.m_parentPlug = Ref<UIDrawcallPlug>(Plug);
        receiver.setEnabled(true);  // it fell asleep without a plug
    }
    for (const auto& value : extendShaderParameters.value) {
        const auto number = value.size() == 2 ? readReal(value[1]) : std::nullopt;
        if (number) SpineMaterialOverrideProperties(value[0], static_cast<float>(*number));
    }
    SetSpineOutline(UseOutline);
}
void RenderQueueForUI::start() {
    const auto* const data = object().getAbove<RenderQueueForUITargetData>();
    if (data) Plug->SetRenderQueueOffset(data->renderQueueOffset);
}
void RenderQueueForUITargetData::start() {
    if (target) object().getOrAdd<UIDrawcallSocket>().SetHookingObject(target);
}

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
void RenderQueueForUI::SpineMaterialOverrideProperties(std::string_view name, float value) {
    for (auto* const figure : object().getAll<SkeletonAnimation>(true)) figure->properties[std::string(name)] = value;
}

}  // namespace game
