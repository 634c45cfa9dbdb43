// Places a display's panels: which areas of the workspace they are anchored to, how deep they lie, and which objects
// are shown or hidden together with the display. It sits on the display's root panel.
#pragma once
#include "engine/Widgets.h"

namespace game {

class GUIDisplayBase;
class GUIWorkspaceBase;

class GUIDisplaySetting : public Component {
public:
    static constexpr int INCREASE_DEPTH_STEPS_BETWEEN_PANELS = 2;

    Setting<bool> m_attachToWorkspace{"m_attachToWorkspace", true};
    // Panels that cover an area of the workspace, and the id of each one's area; 0 or unknown: the whole screen.
    Links<Panel> m_anchoredPanels{"m_anchoredPanels"};
    Setting<std::vector<int>> m_anchorTargetPanelIDs{"m_anchorTargetPanelIDs"};
    Links<SceneObject> m_activeObjectsWhenActivate{"m_activeObjectsWhenActivate"};
    Links<SceneObject> m_activeObjectsWhenDeactivate{"m_activeObjectsWhenDeactivate"};

    void InitializeUISystem(GUIDisplayBase& parentDisplay);
    GUIDisplayBase* MyParentDisplay() const;
    GUIWorkspaceBase* GetGUIWorkspace() const;

    int LowestPanelDepth() const { return m_lowestPanelDepth; }
    int HighestPanelDepth() const { return m_highestPanelDepth; }
    void RepositionPanelsDepth(int startDepth, bool forceUpdate);
    int RepositionSubPanelsDepth(SceneObject& target, int startDepth);  // returns the highest depth; -1: no panel
    int GetRelativeSubPanelDepth(const Panel* panel) const;

    int RenderLayer();
    unsigned RenderCullingMask();  // the layers of the display's shown panels
    unsigned GetLayerMaskInSubPanels() const;
    bool CheckRenderCullingMask(bool forceRefresh);  // true: it turned a camera on
    void ResetRenderCullingMask() { m_renderCullingMask.reset(); }

    void RefreshChildrenAnchor(bool needResetAnchor);
    static void RefreshTargetAnchor(UIRect* rect, bool needResetAnchor, bool immediatly);
    void ActivateObjects(bool active);

private:
    void CheckAnchoredPanelsToWorkspace();

    Ref<GUIDisplayBase> m_parentDisplay;
    std::optional<int> m_renderLayer;
    std::optional<unsigned> m_renderCullingMask;
    int m_lowestPanelDepth = 0, m_highestPanelDepth = 0;
};

}  // namespace game
