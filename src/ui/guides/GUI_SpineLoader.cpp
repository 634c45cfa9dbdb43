/*
 * Creates a character's asset in a lower corner and ties its life to another window. A refresh
 * with a PARAM, or a direct call of Load, follows the target window, replaces the character and
 * sets the camera's shader. When the target closes, this window closes too, which drops the
 * callback and destroys the character.
 */
#include "ui/guides/GUI_SpineLoader.h"

#include "core/content/Defines.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "engine/Renderer.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

std::string_view GUI_SpineLoader::GetSpineName(std::int64_t heroKind) {
    // The first notice line of the hero decides, even if later lines name another asset. The
    // result is a view of the table's text.
    for (const auto& line : CLIENT_NPCNOTICE_DIALOGUE_INFO::Instance().GetNOTICE()) {
        if (line.ShowHeroKIND == heroKind) return line.SpineName;
    }
    return {};
}

void GUI_SpineLoader::OnRefreshed(const Param& param, bool) {
    const PARAM* shown = param.As<PARAM>();
    // A refresh without a PARAM leaves the present character and target as they are.
    if (!shown) return;
    const std::string_view name = shown->spineName.empty() ? GetSpineName(shown->heroKind) : shown->spineName;
    Load(shown->targetDisplay, name, shown->leftRight, shown->shaderKindFromQDT);
}
void GUI_SpineLoader::OnClosed(bool) {
    Follow(nullptr);
    DestroySpine();
}

void GUI_SpineLoader::Follow(GUIDisplayBase* targetDisplay) {
    const Callable<void(GUIDisplayBase&, bool)> closed(this, &GUI_SpineLoader::OnTargetDisplayClosed);
    // The old target is released before m_target changes; otherwise its closing would still close
    // this window. Following the same target twice also leaves just one callback.
    if (m_target) m_target->onClosedCallback.remove(closed);
    m_target = targetDisplay;
    if (m_target) m_target->onClosedCallback.add(closed);
}
void GUI_SpineLoader::OnTargetDisplayClosed(GUIDisplayBase&, bool) {
    Close();
}

static void SetCameraReplacementShader(Camera* camera, GUI_SpineLoader::ShaderType type) {
    if (!camera) return;
    auto& replacement = camera->object().getOrAdd<ReplacementShader>();
    const bool hologram = type == GUI_SpineLoader::ShaderType::HOLOGRAM;
    // Both fields are written for either type, so a normal character doesn't inherit the hologram
    // shader of the one before.
    replacement.shader = hologram ? "Hidden/ZQ/Spine/Skeleton_Replacement(Hologram)" : "";
    replacement.tag = hologram ? "Hologram" : "";
}

bool GUI_SpineLoader::Load(GUIDisplayBase* targetDisplay, std::string_view spineName, bool leftRight,
                           int shaderKindFromQDT) {
    // Kind 1 sets _G_HoloMode to 1 and kind 2 sets it to 0. Other kinds use the normal look and
    // leave that global value alone.
    const bool hologram = shaderKindFromQDT == 1 || shaderKindFromQDT == 2;  // two looks of the same shader
    Follow(targetDisplay);
    if (hologram) globalShaderValues["_G_HoloMode"] = shaderKindFromQDT == 1 ? 1.0f : 0.0f;
    const bool loaded = CreateSpine(spineName, leftRight);
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    if (workspace) {
        SetCameraReplacementShader(workspace->GetUICameraByRenderLayer(Defines::LAYER_UISpine),
                                   hologram ? ShaderType::HOLOGRAM : ShaderType::NORMAL);
    }
    return loaded;
}

bool GUI_SpineLoader::CreateSpine(std::string_view spineName, bool leftRight) {
    // The old character goes first, so there is never more than one, and a failed load leaves the
    // corner empty.
    DestroySpine();
    if (spineName.empty()) return false;
    m_spine = ResourcesEx::Create(GamePath::Spine, spineName);
    if (!m_spine) return false;
    // The horizontal offset is mirrored: 250 from the left root, -250 from the right one.
    SetParent(*m_spine, leftRight ? trBottomLeft : trBottomRight, {leftRight ? 250 : -250, 385, 0});
    m_spine->localScale = {1, 1, 1};
    m_spine->setActive(true);
    // Must be the layer whose camera gets the shader in Load, or the hologram look would miss the
    // character.
    setLayer(*m_spine, Defines::LAYER_UISpine);
    const auto renderers = m_spine->getAll<Renderer>(true);
    if (!renderers.empty()) renderers.front()->sortingOrder = 1;
    return true;
}
void GUI_SpineLoader::DestroySpine() {
    ResourcesEx::Destroy(m_spine);
    m_spine = nullptr;
}
void GUI_SpineLoader::SetShow(bool show) {
    if (m_spine) m_spine->setActive(show);
}

static const Named<GUI_SpineLoader> s_named;

}  // namespace game
