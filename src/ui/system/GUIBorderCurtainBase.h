// Covers the margins between the edges of the screen and the workspace, if there are any.
#pragma once
#include <array>

#include "engine/Widgets.h"

namespace game {

class GUIWorkspaceBase;

class GUIBorderCurtainBase : public Component {
public:
    // The values are indexes into m_curtainWidgets, and _Max is its size.
    enum eCurtainSides { leftcurtain, rightcurtain, bottomcurtain, topcurtain, _Max };
    Link<Panel> m_defaultEdgePanel{"m_defaultEdgePanel"};

    Panel* CurrentEdgePanel() const { return m_currentEdgePanel; }
    void SetEdgePanel(Panel* panel);
    // Even reading the depth adds a Panel to the object if it has none.
    int BorderPanelDepth() const { return object().getOrAdd<Panel>().depth; }
    void SetBorderPanelDepth(int depth) { object().getOrAdd<Panel>().depth = depth; }
    void SetNeedReposition();
    void CheckBordersPosition() { SetNeedReposition(); }
    virtual void ResetInstance();
    virtual void RefreshCurtainsRegion();

    void awake() override { ResetInstance(); }
    void update() override;

protected:
    virtual void OnBuildCutrainWidget(Widget& target, eCurtainSides side);

private:
    void BuildCurtainWidgets();

    Ref<GUIWorkspaceBase> m_workspace;
    // Overrides m_defaultEdgePanel while it is set.
    Ref<Panel> m_currentEdgePanel;
    // A side without a matching widget stays empty and is skipped.
    std::array<Ref<Widget>, _Max> m_curtainWidgets;
    // Tells update to stay enabled for one more frame; update itself clears it.
    bool m_needReposition = false;
};

class GUIBorderCurtain final : public GUIBorderCurtainBase {};

}  // namespace game
