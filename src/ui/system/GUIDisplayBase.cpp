/*
 * Moves a display through its states: None, Building, Closed, Opening, Opened, Closing and back to
 * Closed, with Terminating as the end. Several tests compare states by their order in
 * eDisplayState, so that order must stay. The hooks run inside Step, which turns an exception into
 * a report and a false result. Open builds on first use, takes the parameter, runs the opening
 * hooks, and then refreshes and draws through RunRefreshed. ApplyVisibleCondition comes last and
 * switches only the root panel, so a hidden display still loops.
 */
#include "ui/system/GUIDisplayBase.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/system/StackTrace.h"
#include "core/system/ZQLogger.h"
#include "engine/Frame.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIManagerBase.h"
#include "ui/system/GUISceneBase.h"
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

// Counters shared by all displays. They are raised before use, so the first number given is 1, and
// 0 means not yet built or not yet opened.
static int s_lastInstance, s_lastOpen;

// Identity and links

void GUIDisplayBase::SetPrefabID(std::string_view id) {
    // An empty id doesn't use up the first call, because the field is still empty afterwards.
    if (m_prefabID.empty()) m_prefabID = id;
}
GUISceneBase* GUIDisplayBase::OwnerScene() const {
    return m_scene;
}
void GUIDisplayBase::SetOwnerScene(GUISceneBase& scene) {
    m_scene = scene;
}
// Null until Wake has found or made the root panel, and also when CheckRootPanel refuses, so
// callers have to test the result.
GUIDisplaySetting* GUIDisplayBase::DisplaySetting() const {
    return m_rootPanel ? m_rootPanel->object().get<GUIDisplaySetting>() : nullptr;
}

void GUIDisplayBase::awake() {
    Wake();
}

// Runs once, from awake or from Build, whichever comes first. Build needs the root panel even if
// the engine hasn't called awake yet.
void GUIDisplayBase::Wake() {
    if (std::exchange(m_woken, true)) return;
    if (m_objectID.value.empty()) m_objectID = object().name;
    if (!CheckRootPanel()) return;
    const auto settings = object().getAll<GUIDisplaySetting>(true);
    if (!settings.empty()) {
        m_rootPanel = settings.front()->object().getOrAdd<Panel>();
        return;
    }
    // The template has no root panel. All controls move into a new one, so that they can be hidden together.
    const auto controls = object().children();
    // The children were listed before this object joins them. Otherwise the loop would make the
    // panel its own parent.
    auto& panel = *new SceneObject("rootPanel", &object());
    panel.layer = object().layer;
    for (SceneObject* control : controls) control->setParent(&panel);
    m_rootPanel = panel.add<Panel>();
    panel.add<GUIDisplaySetting>();
}

// Building, opening, closing

void GUIDisplayBase::AttachDisplayToParentOnPreBuild() {
    const GUIDisplaySetting* setting = DisplaySetting();
    const GUIWorkspaceBase* workspace = m_scene ? m_scene->Workspace() : nullptr;
    if (!setting || !setting->m_attachToWorkspace || !workspace || !workspace->ScreenUIRootPanel()) return;
    object().setParent(&workspace->ScreenUIRootPanel()->object());
}

// Works once per display. The scene and the root panel must be there before the step, since
// attaching and anchoring use both. The object is active while the hooks run, and is switched off
// afterwards even if one of them threw.
void GUIDisplayBase::Build() {
    if (m_state != eDisplayState::None) return;
    if (!m_scene) m_scene = Ref<GUISceneBase>(GUISceneBase::Instance());
    Wake();
    m_instanceID = ++s_lastInstance;
    m_state = eDisplayState::Building;
    const bool built = Step("building", [&] {
        AttachDisplayToParentOnPreBuild();
        object().setActive(true);
        if (m_rootPanel) m_rootPanel->object().setActive(true);
        setEnabled(true);
        // This gives the setting its display, through which it finds the workspace. The check in
        // the next line would find no workspace without it.
        if (auto* setting = DisplaySetting()) setting->InitializeUISystem(*this);
        CheckVisibleCondition(true);
        ProcessPreOnBuild();
        OnBuilt();
        ProcessPostOnBuild();
    });
    object().setActive(false);
    if (built) m_state = eDisplayState::Closed;  // otherwise it can't be opened, and the scene builds a new one
}

// A call during opening, closing or terminating is ignored. A display that is already open skips
// the whole opening part and is only refreshed.
void GUIDisplayBase::Open(const Param& param) {
    if (IsTerminating() || IsClosing() || IsOpening()) return;
    const bool opening = !IsOpened();
    if (opening) {
        Build();
        if (!IsBuilt()) return;
        // The parameter can be taken only after Build, because OnBuilt registers m_takeParam. It
        // is taken before the state changes, so a display that lacks a needed parameter simply
        // stays Closed.
        const bool given = m_takeParam && m_takeParam(param, true);
        // The time stamp lets the refused display be collected: CollectableAsGarbage wants a value
        // above 0, and a display that was never opened still has 0.
        if (m_needsParam && !given) return void(m_closedTimeStamp = frame().realTime);
        m_state = eDisplayState::Opening;
        m_openStamp = ++s_lastOpen;
        // These resets come before the hooks, so that a CloseAfter, Close or Show(false) called in
        // OnOpened keeps its effect.
        m_closedTimeStamp = m_closingTime = 0;
        m_firstLoop = true;
        m_closeAsked = false;
        m_canShow = true;  // plates are used again, also those that were hidden when they closed
        object().setActive(true);
        if (m_rootPanel) m_rootPanel->object().setActive(true);
        const bool opened = Step("opening", [&] {
            ProcessPreOnOpen();
            if (m_begin) m_begin();
            OnOpened(param.ForOpened());
            onOpenedCallback(*this, param.ForOpened(), true);
            onOpenedOnceCallback(*this, param.ForOpened(), true);
            onOpenedOnceCallback.clear();
            ProcessPostOnOpen();
        });
        if (!IsOpening()) return;  // it was destroyed meanwhile
        if (GUIManagerBase* manager = GuiManager()) manager->NotifyDisplayActivated(*this);
        m_state = eDisplayState::Opened;
        // Close acts only on an opened display. A call during opening therefore just set
        // m_closeAsked, and is carried out here, before anything is refreshed or drawn. A failed
        // opening ends the same way, so OnClosed runs for it too.
        if (!opened || m_closeAsked) return Close();
    }
    if (RunRefreshed(param, opening)) ApplyVisibleCondition();
}

// While m_refreshing is set, Refresh, Redraw and ApplyVisibleCondition return at once, so hooks
// can call them without recursion. The callers apply the visibility afterwards. True means only
// that nothing threw: a hook may still have closed the display.
bool GUIDisplayBase::RunRefreshed(const Param& param, bool opening) {
    m_refreshing = true;
    const bool refreshed = Step("refreshing", [&] {
        // When opening, Open has already taken the parameter and called m_begin, so this is for
        // later refreshes only.
        const bool isGiven = !opening && m_takeParam && m_takeParam(param, false);
        if (isGiven && m_begin) m_begin();
        for (const Callable<void()>& ask : m_requests) {
            // The state is tested before each call, because an earlier one may have closed the
            // display.
            if (IsOpened() && (opening || isGiven)) ask();
        }
        DrawParts();
        if (IsOpened()) OnRefreshed(param.ForRefreshed(), opening);
    });
    m_refreshing = false;
    if (!refreshed) Close();
    return refreshed;
}

void GUIDisplayBase::DrawParts() {
    // Cleared before drawing, so that a DrawSoon called by one of the methods leads to another
    // pass in the next loop.
    m_drawSoon = false;
    for (const Callable<void()>& draw : m_parts) {
        if (IsOpened()) draw();
    }
}

// The exception is null when something other than a std::exception was thrown. The report then
// says "unknown failure".
void GUIDisplayBase::ReportFailure(std::string_view step, const std::exception* failure) const {
    const std::string what = std::string(step) + " of " + describe();
    logFailure(what, failure);
    ZQLogger::ReportLogged(what + ": " + (failure ? failure->what() : "unknown failure") + "\n" +
                           Util::MakeStackTrace(1));
}

void GUIDisplayBase::Refresh(const Param& param) {
    if (IsOpened() && !m_refreshing && RunRefreshed(param, false)) ApplyVisibleCondition();
}

void GUIDisplayBase::Redraw() {
    if (!IsOpened() || m_refreshing) return;
    // The first flag blocks nested refreshes, the second lets the Draws methods tell a redraw from
    // a refresh through IsRedrawing.
    m_refreshing = m_redrawing = true;
    const bool drawn = Step("drawing", [&] { DrawParts(); });
    m_refreshing = m_redrawing = false;
    drawn ? void(ApplyVisibleCondition()) : Close();
}

void GUIDisplayBase::MainLoop() {
    if (!IsOpened()) return;
    const bool looped = Step("loop", [&] {
        if (std::exchange(m_firstLoop, false)) OnLoopStart();
        // OnLoopStart may have closed the display, so the state is tested again.
        if (IsOpened()) OnLoop();
        if (m_drawSoon) DrawParts();
    });
    if (!looped || (ClosesByItself() && frame().realTime >= m_closingTime)) Close();
}
void GUIDisplayBase::CloseAfter(double seconds) {
    // Called at time 100 with 3 seconds, this gives 103, and the first loop at or after 103 closes
    // the display. Zero or a negative number cancels an earlier call.
    m_closingTime = seconds > 0 ? frame().realTime + seconds : 0;
}

// The state becomes Closing first, so Open and Close calls from the hooks do nothing. Each hook
// has its own Step: if one throws, the next ones still run and the display still gets to Closed.
void GUIDisplayBase::Close(bool forced) {
    if (IsOpening()) m_closeAsked = true;
    if (!IsOpened()) return;
    m_state = eDisplayState::Closing;
    m_closedTimeStamp = frame().realTime;
    Step("closing", [&] { ProcessPreOnClose(forced); });
    Step("closing", [&] { OnClosed(forced); });
    onClosedCallback(*this, forced);
    onClosedOnceCallback(*this, forced);
    onClosedOnceCallback.clear();
    Step("closing", [&] { ProcessPostOnClose(forced); });
    if (!IsClosing()) return;   // it was destroyed meanwhile
    object().setActive(false);  // ends its routines
    if (m_scene) m_scene->SetCheckWorkspaceLayout();
    // A forced close doesn't tell the manager.
    GUIManagerBase* manager = forced ? nullptr : GuiManager();
    if (manager) manager->NotifyDisplayUnactivated(*this);
    m_state = eDisplayState::Closed;
}

void GUIDisplayBase::Terminate() {
    // These are the states None, Terminating and Building: a display that was never fully built
    // gets no ending hooks, and a second call does nothing.
    if (m_state < eDisplayState::Closed) return;
    onOpenedCallback.clear();
    onOpenedOnceCallback.clear();
    onClosedCallback.clear();
    onClosedOnceCallback.clear();
    onNotifyCallback.clear();
    m_state = eDisplayState::Terminating;
    Step("ending", [&] {
        ProcessPreOnTerminate();
        OnTerminated();
        ProcessPostOnTerminate();
    });
    // onDestroy leads here too, when the object may no longer be alive.
    if (isAlive(object())) object().setActive(false);
    if (GUIManagerBase* manager = GuiManager()) manager->NotifyDisplayUnactivated(*this);
}

void GUIDisplayBase::onDestroy() {
    if (GUIMain::IsShutdownDone()) return;
    Terminate();
    if (m_scene) m_scene->NotifyDisplayOnDestroy(*this);
}

// Showing

void GUIDisplayBase::Show(bool show) {
    if (IsTerminating()) return;
    // Only a change has an effect. On a closed display it is just noted, and the next opening sets
    // it back to true.
    if (std::exchange(m_canShow, show) != show) ApplyVisibleCondition();
}

bool GUIDisplayBase::ApplyVisibleCondition() {
    if (!IsOpened() || m_refreshing) return false;
    bool visible = false;
    // If the condition throws, visible is still false, so the panel is hidden before the display
    // closes.
    const bool decided = Step("showing", [&] { visible = m_canShow && IsVisibleCondition(); });
    if (m_rootPanel && m_rootPanel->object().activeSelf() != visible) m_rootPanel->object().setActive(visible);
    if (visible) {
        CheckVisibleCondition(false);
        if (!Step("showing", [&] { RefreshIfVisible(); })) Close();
    } else if (!decided) {
        Close();
    }
    return visible;
}

void GUIDisplayBase::CheckVisibleCondition(bool prework) {
    if (auto* setting = DisplaySetting()) {
        // A pending region change is enough by itself; the culling mask is then left to a later
        // call.
        const bool moved = setting->m_attachToWorkspace && m_needUpdateRegion;
        if (moved || setting->CheckRenderCullingMask(prework)) setting->RefreshChildrenAnchor(prework);
    }
    m_needUpdateRegion = false;
}

void GUIDisplayBase::NotifyWorkspaceRegionChanged() {
    if (IsTerminating()) return;
    // A display that isn't open keeps this mark, and CheckVisibleCondition catches up when it is
    // next shown.
    m_needUpdateRegion = true;
    if (!IsOpened()) return;
    auto* setting = DisplaySetting();
    if (setting && setting->m_attachToWorkspace) setting->RefreshChildrenAnchor(false);
    if (!Step("a new region", [&] { OnChangedWorkspaceRegion(); })) Close();
    m_needUpdateRegion = false;
}
void GUIDisplayBase::NotifyLowMemory() {
    // The result isn't used: a failure here is reported, but doesn't close the display.
    Step("low memory", [&] { OnLowMemory(); });
}

// Order among the open displays

void GUIDisplayBase::SetAlwaysTopInLayer(bool top) {
    if (m_alwaysTopInLayer == top) return;
    m_alwaysTopInLayer = top;
    GUIManagerBase* manager = IsOpened() ? GuiManager() : nullptr;
    if (manager) manager->SetDirtyDisplaysLayout();
}
void GUIDisplayBase::SetDisplayLayerPriority(int priority) {
    const GUIManagerBase* manager = GuiManager();
    // Without a manager the upper limit is 0, so any priority becomes 0.
    m_displayLayerPriority = std::clamp(priority, 0, manager ? manager->MAXVALUE_PANELDEPTH_PRIORITY() : 0);
}
int GUIDisplayBase::DefaultDisplayPanelDepth() const {
    const GUIManagerBase* manager = GuiManager();
    return manager ? manager->CalcDefaultDisplayPanelDepth(this) : 0;
}
int GUIDisplayBase::CurrentDisplayPanelDepth() const {
    const auto* setting = DisplaySetting();
    return setting ? setting->LowestPanelDepth() : 0;
}
void GUIDisplayBase::SetCurrentDisplayPanelDepth(int depth) {
    if (auto* setting = DisplaySetting()) setting->RepositionPanelsDepth(depth, false);
}
int GUIDisplayBase::CurrentDisplayHighestPanelDepth() const {
    const auto* setting = DisplaySetting();
    return setting ? setting->HighestPanelDepth() : 0;
}
void GUIDisplayBase::RepositionSubPanelsDepth() {
    auto* setting = IsOpened() ? DisplaySetting() : nullptr;
    // Forced, because the start depth is the same as before and the call would otherwise be
    // skipped, leaving newly added panels unsorted.
    if (setting) setting->RepositionPanelsDepth(CurrentDisplayPanelDepth(), true);
}
int GUIDisplayBase::RenderLayer() const {
    auto* setting = DisplaySetting();
    return setting ? setting->RenderLayer() : -1;
}
unsigned GUIDisplayBase::RenderCullingMask() const {
    auto* setting = DisplaySetting();
    return setting ? setting->RenderCullingMask() : 0;
}

// Input and notices

bool GUIDisplayBase::NotifyKeyDown(Key pressedKey) {
    // Stays false if the hook throws, so the key counts as unused. The display stays open.
    bool used = false;
    if (IsOpened() && UseAnyKeyInput()) Step("a key", [&] { used = OnKeyDown(pressedKey); });
    return used;
}
bool GUIDisplayBase::NotifyTouch(SceneObject* target, bool pressed) {
    bool used = false;
    if (IsOpened() && UseAnyTouchInput()) Step("a touch", [&] { used = OnTouched(target, pressed); });
    return used;
}
void GUIDisplayBase::InvokeNotifyEvent(const Param& param) {
    if (IsOpening() || IsOpened()) onNotifyCallback(*this, param);
}
void GUIDisplayBase::InvokeNotifyToParent(const Param& param) {
    GUIManagerBase* manager = IsTerminating() ? nullptr : GuiManager();
    if (manager) manager->NotifyDisplay(*this, param);
}

}  // namespace game
