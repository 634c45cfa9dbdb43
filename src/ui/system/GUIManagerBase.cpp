/*
 * Keeps the open displays in a list, the lowest first: loops run up through it, while keys and
 * touches are offered down from its end. NotifyDisplayActivated only appends a display and marks
 * the layout as dirty; CheckDisplaysLayout later sorts the list and hands out the panel depths.
 * Initialize must come before MainLoop, and keys are refused until the first loop has started.
 * Displays may open, close or destroy others while they are called, so the walks use copies.
 */
#include "ui/system/GUIManagerBase.h"

#include <algorithm>
#include <tuple>

#include "engine/ClassTable.h"
#include "ui/debug/DiagnosticTimer.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUISceneBase.h"

namespace game {

void GUIManagerBase::SetOwnerScene(GUISceneBase& scene) {
    m_scene = scene;
}
GUISceneBase* GUIManagerBase::OwnerScene() const {
    return m_scene;
}
void GUIManagerBase::CheckWorkspace() {
    if (m_scene) m_scene->SetCheckWorkspaceLayout();
}

void GUIManagerBase::Initialize() {
    if (std::exchange(m_isInit, true)) return;
    const DiagnosticTimer timer(plainName(typeid(*this)) + ":Initialize()");
    m_skipKeyDownEventCount = 0;
    m_canCheckKeyDown = false;
    m_firstLoop = m_checkDisplayLayout = true;
    LoadDisplayLayerIDs();
    InitializeUISystem();
    OnInitialized();
}

void GUIManagerBase::Term(bool fromDestroy) {
    if (!m_isInit) return;
    OnTerminating(fromDestroy);
    TerminateUISystem(fromDestroy);
    m_openedDisplays.clear();
    m_canCheckKeyDown = false;
    m_skipKeyDownEventCount = 0;
    m_isInit = false;
}

void GUIManagerBase::LoadDisplayLayerIDs() {
    std::vector<int> ids = ReturnRegisteredDisplayLayerIDs();
    std::ranges::sort(ids);
    for (const int id : ids) {
        // The map's size is the next free number. With 3 layer bits the numbers end at 7, so a
        // ninth distinct id is dropped together with those after it. A duplicate id adds no entry
        // and uses up no number.
        if (static_cast<int>(m_layerIDsIndexer.size()) > MAXVALUE_PANELDEPTH_LAYERID()) return;
        m_layerIDsIndexer.emplace(id, static_cast<int>(m_layerIDsIndexer.size()));
    }
}

std::vector<GUIDisplayBase*> GUIManagerBase::OpenedDisplays() const {
    std::vector<GUIDisplayBase*> opened;
    for (const auto& display : m_openedDisplays) {
        if (display && display->IsOpened()) opened.push_back(display);
    }
    return opened;
}

void GUIManagerBase::MainLoop() {
    if (!m_isInit) return;
    if (std::exchange(m_firstLoop, false)) {
        m_canCheckKeyDown = m_checkDisplayLayout = true;
        OnLoopStart();
    }
    OnPreLoop();
    // Goes through a copy, the lowest display first, because displays open and close others in their loops.
    for (const Ref<GUIDisplayBase>& display : std::vector(m_openedDisplays)) {
        if (display) display->MainLoop();
    }
    OnPostLoop();
}

// Shifts in one part after another, the most significant first, and clamps the numbers so that
// none spills into the part above it. With the main manager's bits, manager 2, layer number 2, not
// on top, depth 5 and priority 1 give 2, 18, 36, 581 and 2325, then 297600 once the 7 internal
// bits are added. A layer that isn't registered counts as number 0.
int GUIManagerBase::CalcDefaultDisplayPanelDepth(const GUIDisplayBase* display) const {
    if (!display) return 0;
    const auto layer = m_layerIDsIndexer.find(display->DisplayLayerID());
    int depth = std::clamp(ManagerID(), 0, MAXVALUE_PANELDEPTH_MANAGERID());
    depth = depth << m_bits.layer | (layer == m_layerIDsIndexer.end() ? 0 : layer->second);
    depth = depth << BITRANGE_PANELDEPTH_TOPINLAYER | static_cast<int>(display->AlwaysTopInLayer());
    depth = depth << m_bits.layerDepth | std::clamp(display->DisplayLayerDepth(), 0, MAXVALUE_PANELDEPTH_LAYERDEPTH());
    depth = depth << m_bits.priority | std::clamp(display->DisplayLayerPriority(), 0, MAXVALUE_PANELDEPTH_PRIORITY());
    return depth << InternalBits();
}

GUIManagerBase::DepthRange GUIManagerBase::CalcAllowablePanelDepth() const {
    // The range is every depth with this manager's id in its top bits: id 2 with 3 manager bits
    // gives 262144 to 393215.
    const int bits = CONST_BITRANGE_TOTAL - m_bits.manager;
    const int lowest = std::clamp(ManagerID(), 0, MAXVALUE_PANELDEPTH_MANAGERID()) << bits;
    return {lowest, lowest + (1 << bits) - 1};
}

// A later field counts only when the earlier ones are equal: in one layer, an always-on-top
// display of depth 0 lies above an ordinary one of depth 9. At equal depth, the larger open stamp
// lies above.
bool GUIManagerBase::DisplaysLayoutComparer(const GUIDisplayBase& lower, const GUIDisplayBase& upper) const {
    const auto place = [](const GUIDisplayBase& display) {
        return std::tuple(display.DisplayLayerID(), display.AlwaysTopInLayer(), display.DisplayLayerDepth(),
                          display.OpenStamp());
    };
    return place(lower) < place(upper);
}

void GUIManagerBase::CheckDisplaysLayout() {
    if (!std::exchange(m_checkDisplayLayout, false)) return;
    // Null entries must go before the sort, because the comparison dereferences both sides.
    std::erase_if(m_openedDisplays, [](const auto& display) { return !display || !display->IsOpened(); });
    std::ranges::stable_sort(
        m_openedDisplays, [&](const auto& lower, const auto& upper) { return DisplaysLayoutComparer(*lower, *upper); });
    RepositionDisplays();
}
void GUIManagerBase::RepositionDisplays() {
    for (GUIDisplayBase* display : OpenedDisplays()) {
        display->SetCurrentDisplayPanelDepth(display->DefaultDisplayPanelDepth());
    }
}

void GUIManagerBase::NotifyDisplayActivated(GUIDisplayBase& display) {
    // A display that was closed by force is still in the list, at its old place.
    std::erase_if(m_openedDisplays, [&](const auto& opened) { return opened.get() == &display; });
    m_openedDisplays.emplace_back(display);
    m_checkDisplayLayout = true;
    CheckWorkspace();
    OnDisplayActivated(display);
}
void GUIManagerBase::NotifyDisplayUnactivated(GUIDisplayBase& display) {
    if (std::erase_if(m_openedDisplays, [&](const auto& opened) { return opened.get() == &display; }) > 0) {
        CheckWorkspace();
    }
    OnDisplayUnactivated(display);
}
void GUIManagerBase::NotifyDisplay(GUIDisplayBase& display, const Param& param) {
    if (!param) return;
    OnDisplayNotify(display, param);
    if (m_scene) m_scene->NotifyManager(*this, &display, param);
}

void GUIManagerBase::CloseAllDisplays(const std::function<bool(const GUIDisplayBase&)>& except) {
    // Closing a display may lead back here, and the inner call then returns at once. Each display
    // is tested again in the loop, since closing one may close or destroy another.
    if (std::exchange(m_closingAll, true)) return;
    for (GUIDisplayBase* display : OpenedDisplays()) {
        if (!isAlive(*display) || !display->IsOpened() || (except && except(*display))) continue;
        display->Close(true);
        NotifyDisplayUnactivated(*display);
    }
    m_closingAll = false;
}
void GUIManagerBase::RedrawAllDisplays() {
    for (GUIDisplayBase* display : OpenedDisplays()) {
        if (isAlive(*display)) display->Redraw();
    }
}

// Two skips need two releases. A surplus release leaves the count at zero, so it can't cancel a
// later skip.
void GUIManagerBase::SetSkipKeyDownEvent(bool skip) {
    m_skipKeyDownEventCount = std::max(0, m_skipKeyDownEventCount + (skip ? 1 : -1));
}

bool GUIManagerBase::NotifyKeyDown(Key pressedKey) {
    if (pressedKey == Key::None || !IsEnableToProcessKeyDown()) return false;
    auto displays = OpenedDisplays();
    for (auto display = displays.rbegin(); display != displays.rend(); ++display) {
        if (!isAlive(**display)) continue;
        const bool used = (*display)->NotifyKeyDown(pressedKey);
        // A display that blocks keys ends the walk even if it has no use for this one; OnKeyDown
        // then gets that display with false.
        if (!used && !(*display)->BlockedKeyInputOnThis()) continue;
        OnKeyDown(pressedKey, *display, used);
        return true;
    }
    OnKeyDown(pressedKey, nullptr, false);
    return false;
}
bool GUIManagerBase::NotifyTouched(SceneObject* target, bool pressed) {
    auto displays = OpenedDisplays();
    // With nothing open, OnTouched isn't called, whereas a key still reaches OnKeyDown with a null
    // display.
    if (displays.empty()) return false;
    for (auto display = displays.rbegin(); display != displays.rend(); ++display) {
        if (!isAlive(**display)) continue;
        const bool used = (*display)->NotifyTouch(target, pressed);
        if (!used && !(*display)->BlockedTouchInputOnThis()) continue;
        OnTouched(target, *display, used);
        return true;
    }
    OnTouched(target, nullptr, false);
    return false;
}

}  // namespace game
