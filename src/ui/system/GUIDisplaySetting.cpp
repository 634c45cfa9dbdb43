/*
 * Fits the panels of one display into the workspace: their anchors, their depths, and the layers
 * that the cameras must draw. InitializeUISystem has to come first, since the workspace is found
 * through the parent display and its scene; until then the anchoring and camera steps do nothing.
 * The depth range is remembered from the last repositioning. The render layer and the culling mask
 * are computed when first needed and then kept, but CheckRenderCullingMask computes the mask anew.
 */
#include "ui/system/GUIDisplaySetting.h"

#include <algorithm>

#include "engine/Named.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUISceneBase.h"
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

void GUIDisplaySetting::InitializeUISystem(GUIDisplayBase& parentDisplay) {
    // The first display stays the parent, and later calls change nothing.
    if (m_parentDisplay) return;
    m_parentDisplay = parentDisplay;
    CheckAnchoredPanelsToWorkspace();
}

GUIDisplayBase* GUIDisplaySetting::MyParentDisplay() const {
    return m_parentDisplay;
}
GUIWorkspaceBase* GUIDisplaySetting::GetGUIWorkspace() const {
    const GUISceneBase* scene = m_parentDisplay ? m_parentDisplay->OwnerScene() : nullptr;
    return scene ? scene->Workspace() : nullptr;
}

void GUIDisplaySetting::CheckAnchoredPanelsToWorkspace() {
    if (!m_attachToWorkspace) return;
    object().getOrAdd<Panel>();
    const GUIWorkspaceBase* workspace = GetGUIWorkspace();
    if (!workspace) return;
    for (std::size_t i = 0; i < m_anchoredPanels.size(); ++i) {
        Panel* panel = m_anchoredPanels[i];
        if (!panel || !panel->canBeAnchored() || panel->isAnchored()) continue;  // anchors from the template stay
        // The two lists are matched by index, and a missing ID counts as 0. Three panels with the
        // single ID 2 get the areas 2, 0 and 0.
        const int areaID = i < m_anchorTargetPanelIDs->size() ? m_anchorTargetPanelIDs.value[i] : 0;
        const Panel* area = workspace->GetAnchorableTargetPanel(areaID);
        // An area that the workspace doesn't have is replaced by its whole screen panel.
        if (!area) area = workspace->ScreenUIRootPanel();
        if (area) panel->setAnchor(&area->object());
    }
}

void GUIDisplaySetting::RepositionPanelsDepth(int startDepth, bool forceUpdate) {
    if (!forceUpdate && startDepth == m_lowestPanelDepth) return;
    m_highestPanelDepth = RepositionSubPanelsDepth(object(), startDepth);
    // A result of -1 means that there were no panels. The old start depth is kept then, so that a
    // later call isn't skipped as unchanged.
    if (m_highestPanelDepth >= 0) m_lowestPanelDepth = startDepth;
}

// Closes the gaps between depths but keeps their order. With a step of S and a start of 100, the
// depths 0, 0, 3, 7 become 100, 100, 100+S, 100+2S. Returns the highest depth given.
int GUIDisplaySetting::RepositionSubPanelsDepth(SceneObject& target, int startDepth) {
    std::vector<Panel*> panels = target.getAll<Panel>(true);
    if (panels.empty()) return -1;
    std::ranges::stable_sort(panels, {}, &Panel::depth);
    int before = panels.front()->depth, next = startDepth;
    for (Panel* panel : panels) {  // panels that shared a depth still do
        if (panel->depth != before) next += INCREASE_DEPTH_STEPS_BETWEEN_PANELS;
        // Stores the new depth and keeps the old one, which the next panel is compared with.
        before = std::exchange(panel->depth, next);
    }
    return next;
}

int GUIDisplaySetting::GetRelativeSubPanelDepth(const Panel* panel) const {
    return panel ? panel->depth - m_lowestPanelDepth : -1;
}

int GUIDisplaySetting::RenderLayer() {
    if (!m_renderLayer) m_renderLayer = object().layer;
    return *m_renderLayer;
}

unsigned GUIDisplaySetting::RenderCullingMask() {
    if (!m_renderCullingMask) m_renderCullingMask = GetLayerMaskInSubPanels();
    return *m_renderCullingMask;
}

unsigned GUIDisplaySetting::GetLayerMaskInSubPanels() const {
    unsigned mask = 0;
    // One bit for each layer in use: panels on the layers 5 and 8 give 32 + 256 = 288.
    for (const Panel* panel : object().getAll<Panel>()) mask |= 1u << panel->object().layer;
    return mask;
}

// True only if the workspace reports cameras that it turned on, after a changed mask or a forced
// check. The first call counts as a change, as there is no earlier mask, unless RenderCullingMask
// was asked before.
bool GUIDisplaySetting::CheckRenderCullingMask(bool forceRefresh) {
    const std::optional<unsigned> before = m_renderCullingMask;
    m_renderCullingMask = GetLayerMaskInSubPanels();
    if (m_renderCullingMask == before && !forceRefresh) return false;
    GUIWorkspaceBase* workspace = GetGUIWorkspace();
    return workspace && workspace->TurnOnUICameraByCullingMask(*m_renderCullingMask) != 0;
}

void GUIDisplaySetting::RefreshChildrenAnchor(bool needResetAnchor) {
    for (UIRect* rect : object().getAll<UIRect>(true)) RefreshTargetAnchor(rect, needResetAnchor, false);
}

void GUIDisplaySetting::RefreshTargetAnchor(UIRect* rect, bool needResetAnchor, bool immediatly) {
    if (!rect || !rect->isAnchored()) return;
    // Rects that update on every frame need no help, and inactive ones set to OnEnable catch up
    // when they are enabled.
    if (!immediatly) {
        if (rect->updateAnchorsOn == AnchorUpdate::OnUpdate) return;
        if (rect->updateAnchorsOn == AnchorUpdate::OnEnable && !rect->active()) return;
    }
    if (needResetAnchor) rect->resetAnchors();
    rect->updateAnchors();
}

// The two lists are switched in opposite ways: false hides the first and shows the second. Empty
// entries are skipped.
void GUIDisplaySetting::ActivateObjects(bool active) {
    for (const auto& shown : m_activeObjectsWhenActivate) {
        if (shown) shown->setActive(active);
    }
    for (const auto& hidden : m_activeObjectsWhenDeactivate) {
        if (hidden) hidden->setActive(!active);
    }
}

static const Named<GUIDisplaySetting> s_named;

}  // namespace game
