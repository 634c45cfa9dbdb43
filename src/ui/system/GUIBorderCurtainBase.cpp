/*
 * Finds the curtain widgets below this object by their names, hangs them on an edge panel and
 * stretches them over the margins around the workspace. ResetInstance collects and anchors them,
 * then requests a refresh; update carries it out and disables the component again. The widgets'
 * outer edges are first set from a table and later overwritten with the measured margins, so
 * anchoring has to come before refreshing.
 */
#include "ui/system/GUIBorderCurtainBase.h"

#include "engine/Named.h"
#include "ui/system/GUIScreenInfo.h"
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

// How each curtain is anchored to the edge panel: for each side a fraction of the panel, and an offset in UI units.
struct CurtainAnchors {
    std::string_view name;
    struct {
        float relative;
        int absolute;
    } left, right, bottom, top;
    Pivot pivot;
};
// Indexed by eCurtainSides, so the rows must keep its order. The left curtain, for example,
// reaches from 100 units outside the panel's left edge up to that edge, and 20 units beyond its
// bottom and top. The pivot is the side that touches the panel.
static constexpr CurtainAnchors kCurtains[] = {
    {"leftcurtain", {0, -100}, {0, 0}, {0, -20}, {1, 20}, Pivot::Right},
    {"rightcurtain", {1, 0}, {1, 100}, {0, -20}, {1, 20}, Pivot::Left},
    {"bottomcurtain", {0, -20}, {1, 20}, {0, -100}, {0, 0}, Pivot::Top},
    {"topcurtain", {0, -20}, {1, 20}, {1, 0}, {1, 100}, Pivot::Bottom},
};

void GUIBorderCurtainBase::ResetInstance() {
    if (!m_workspace) m_workspace = Ref<GUIWorkspaceBase>(object().getAbove<GUIWorkspaceBase>());
    m_curtainWidgets = {};
    const auto widgets = object().getAll<Widget>(true);
    for (Widget* widget : widgets) {
        for (std::size_t side = 0; side < _Max; ++side) {
            // Part of a name is enough, in the exact case. If several widgets match one side, the
            // last one found wins.
            if (widget->object().name.find(kCurtains[side].name) == std::string::npos) continue;
            m_curtainWidgets[side] = *widget;
            break;
        }
    }
    // With no widgets below there is nothing to refresh, so the component needs no updates.
    if (widgets.empty()) return setEnabled(false);
    BuildCurtainWidgets();
    SetNeedReposition();
}

void GUIBorderCurtainBase::BuildCurtainWidgets() {
    if (!m_workspace) return;
    // The panel set at run time goes first, then the linked default, then the workspace's root
    // panel.
    Panel* edge = m_currentEdgePanel ? m_currentEdgePanel.get() : m_defaultEdgePanel.get();
    if (!edge) edge = m_workspace->ScreenUIRootPanel();
    if (!edge) return;
    for (std::size_t side = 0; side < _Max; ++side) {
        if (!m_curtainWidgets[side]) continue;
        Widget& widget = *m_curtainWidgets[side];
        widget.object().getOrAdd<BoxCollider>();
        widget.autoResizeCollider = true;
        widget.setAnchor(&edge->object());
        // Comes last, so that an override can change what was set up here.
        OnBuildCutrainWidget(widget, static_cast<eCurtainSides>(side));
    }
}

void GUIBorderCurtainBase::OnBuildCutrainWidget(Widget& target, eCurtainSides side) {
    const CurtainAnchors& place = kCurtains[side];
    const auto hang = [](UIRect::Anchor& anchor, const auto& at) {
        anchor.relative = at.relative;
        anchor.absolute = at.absolute;
    };
    hang(target.leftAnchor, place.left);
    hang(target.rightAnchor, place.right);
    hang(target.bottomAnchor, place.bottom);
    hang(target.topAnchor, place.top);
    target.pivot = place.pivot;
}

void GUIBorderCurtainBase::SetNeedReposition() {
    m_needReposition = true;
    setEnabled(true);
}
void GUIBorderCurtainBase::SetEdgePanel(Panel* panel) {
    if (panel == m_currentEdgePanel.get()) return;
    m_currentEdgePanel = panel;
    BuildCurtainWidgets();
    m_needReposition = true;
}

// Refreshes the curtains in two successive frames after each request, then switches itself off.
void GUIBorderCurtainBase::update() {
    RefreshCurtainsRegion();
    // The first frame takes the flag and stays enabled; the second finds it false and switches
    // off.
    if (!std::exchange(m_needReposition, false)) setEnabled(false);
}

void GUIBorderCurtainBase::RefreshCurtainsRegion() {
    // The spare width is split evenly between both sides: 2400 against 2000 gives 200 each. A
    // spare unit of 1 is rounded down to 0, which hides the curtains.
    const int across = (GUIScreenInfo::LogicalScreenSize.width - GUIScreenInfo::WorkspaceScreenSize.width) / 2;
    const int upright = (GUIScreenInfo::LogicalScreenSize.height - GUIScreenInfo::WorkspaceScreenSize.height) / 2;
    const auto draw = [](const Ref<Widget>& widget, UIRect::Anchor UIRect::*edge, int margin, int outwards) {
        if (!widget) return;
        widget->object().setActive(margin >= 1);
        // Moves only the outer edge, 20 units past the margin. A margin of 200 puts the left
        // curtain's left edge at -220 and the right curtain's right edge at 220.
        if (margin >= 1) (*widget.*edge).absolute = outwards * (margin + 20);
        widget->updateAnchors();
    };
    draw(m_curtainWidgets[leftcurtain], &UIRect::leftAnchor, across, -1);
    draw(m_curtainWidgets[rightcurtain], &UIRect::rightAnchor, across, 1);
    draw(m_curtainWidgets[bottomcurtain], &UIRect::bottomAnchor, upright, -1);
    draw(m_curtainWidgets[topcurtain], &UIRect::topAnchor, upright, 1);
}

static const Named<GUIBorderCurtain> s_named;

}  // namespace game
