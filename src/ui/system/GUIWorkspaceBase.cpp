/*
 * Manages the cameras, touch blockers and layout region that the windows share. Initialize builds
 * a camera list sorted by depth, remembers each layer's culling mask and then creates the
 * blockers; it needs the main camera and the root panel to be set. The camera methods look cameras
 * up in that list, mostly by the layer of the camera's own object, and keep default and temporary
 * masks under the same key. Blockers stay inactive until a display, a blocking id or a hold on
 * world input needs them. Layout changes are requested through a static flag and carried out in
 * lateUpdate, which resizes the region, updates the anchors and tells the scene.
 */
#include "ui/system/GUIWorkspaceBase.h"

#include <algorithm>

#include "core/QDebug.h"
#include "engine/Layers.h"
#include "ui/system/GUIBorderCurtainBase.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUISceneBase.h"
#include "ui/system/ScreenSizeAdjustment.h"

namespace game {

void GUIWorkspaceBase::SetOwnerScene(GUISceneBase& scene) {
    m_scene = scene;
}
GUISceneBase* GUIWorkspaceBase::OwnerScene() const {
    return m_scene;
}
GUIBorderCurtainBase* GUIWorkspaceBase::BorderCurtain() const {
    return m_borderCurtain;
}

void GUIWorkspaceBase::start() {
    // Without an owner scene nothing happens here, and Initialize has to be called once the scene
    // is set. Its own guard makes a second call harmless.
    if (m_scene) Initialize();
}

void GUIWorkspaceBase::Initialize() {
    if (std::exchange(m_inited, true)) return;
    // The list has to exist first: the masks are read from it, and overrides of InitializeUISystem
    // may look up cameras in it.
    CheckUICameraInstances(true);
    // The key is the layer of the camera's object, so cameras should each have a layer of their
    // own. If two share one, the mask of the later camera in the list is kept.
    for (const auto& camera : m_allCameras) m_defaultCullingMasks[camera->object().layer] = camera->cullingMask;
    InitializeUISystem();
}

void GUIWorkspaceBase::InitForScene() {
    const auto curtains = object().getAll<GUIBorderCurtainBase>();
    if (!curtains.empty()) m_borderCurtain = *curtains.front();
    // Passing true leaves out the pass that updates the anchors of everything under the root
    // panel.
    RefreshWorkspaceRegion(true);
}

// Without a root panel no blockers are made. The methods that use them check for null and then do
// nothing.
void GUIWorkspaceBase::InitializeUISystem() {
    if (!m_screenUIRootPanel) {
        QDebug::LogError("[!! Workspace Error !!] Empty Workspace Panel!!");
        return;
    }
    m_screenUIRootPanel->depth = -1;
    m_screenUIRootPanel->clipping = Clipping::ConstrainOnly;
    if (!m_backBlockerPanel) m_backBlockerPanel = Ref<Panel>(MakeBlocker(object()));
    // The other two blockers become siblings of the back blocker. One that comes from the scene
    // must therefore have a parent; one made here is a child of the workspace.
    SceneObject& beside = *m_backBlockerPanel->object().parent();
    m_touchBlockerPanel = MakeBlocker(beside);
    m_worldBlockerPanel = MakeBlocker(beside);
    SetUpBlocker(*m_backBlockerPanel, "__backblocker", -1);
    SetUpBlocker(*m_touchBlockerPanel, "__touchblocker", -1);
    // The world blocker starts far below the other panels, so that it stops touches meant for the
    // world but not those for the windows.
    SetUpBlocker(*m_worldBlockerPanel, "__worldblocker", -10);
}

// A panel whose one widget takes all touches.
Panel& GUIWorkspaceBase::MakeBlocker(SceneObject& parent) {
    auto& made = *new SceneObject("", &parent);
    auto& panel = made.add<Panel>();
    auto& cover = *new SceneObject("cover", &made);
    cover.add<BoxCollider>();
    auto& widget = cover.add<Widget>();
    // The widget is anchored to the panel and the collider follows the widget, so the touch area
    // grows and shrinks with the panel.
    widget.autoResizeCollider = true;
    widget.updateAnchorsOn = AnchorUpdate::OnEnable;
    widget.setAnchor(&made);
    return panel;
}
void GUIWorkspaceBase::SetUpBlocker(Panel& blocker, const char* name, int depth) {
    constexpr int kOverhang = 10;  // beyond the screen on each side
    blocker.object().name = name;
    blocker.depth = depth;
    blocker.clipping = Clipping::ConstrainOnly;
    if (m_mainCamera) {
        setLayer(blocker.object(), m_mainCamera->object().layer);
        // The blocker follows the main camera's view with a margin, so no strip at the edge stays
        // open to touches: a view of 1280 by 720 is covered by 1300 by 740.
        blocker.setAnchor(&m_mainCamera->object(), -kOverhang, -kOverhang, kOverhang, kOverhang);
    }
    blocker.object().setActive(false);
}

// Id 1 is the first entry, and 0 means no area. GetAnchorableTargetPanelID is the inverse and
// returns 0 for null or an unknown panel.
Panel* GUIWorkspaceBase::GetAnchorableTargetPanel(int id) const {
    const bool known = id > 0 && id <= static_cast<int>(m_anchorableTargetPanels.size());
    return known ? m_anchorableTargetPanels[static_cast<std::size_t>(id - 1)].get() : nullptr;
}
int GUIWorkspaceBase::GetAnchorableTargetPanelID(const Panel* panel) const {
    const auto found = std::ranges::find(m_anchorableTargetPanels, panel, &Ref<Panel>::get);
    const bool known = panel && found != m_anchorableTargetPanels.end();
    return known ? static_cast<int>(found - m_anchorableTargetPanels.begin()) + 1 : 0;
}

// Cameras

void GUIWorkspaceBase::CheckUICameraInstances(bool clear) {
    // Clearing also drops the cameras added at runtime. Without it they are kept, and the main and
    // fixed cameras are merged in again.
    if (clear) m_allCameras.clear();
    if (!m_mainCamera) {
        QDebug::LogError("[!! Workspace Error !!] Empty Main Camera!!");
        return;
    }
    std::vector<Ref<Camera>> cameras;
    const auto add = [&](const Ref<Camera>& camera) {
        const bool known = std::ranges::find(cameras, camera.get(), &Ref<Camera>::get) != cameras.end();
        // Skips empty references and duplicates, so a main camera that is also listed as fixed
        // appears once.
        if (camera && !known) cameras.push_back(camera);
    };
    for (const auto& camera : m_allCameras) add(camera);
    add(Ref<Camera>(m_mainCamera.get()));
    for (const auto& camera : m_fixedCameras) add(camera);
    // Lowest depth first. The sort is stable, so cameras of equal depth keep their order, but an
    // index from GetUICameraIndex can change whenever a camera is added or removed.
    std::ranges::stable_sort(cameras, {}, [](const auto& camera) { return camera->depth; });
    m_allCameras = std::move(cameras);
    for (const auto& camera : m_allCameras) {
        // Clearing only the depth keeps the picture of the cameras drawn before; clearing the
        // colour too would wipe it out.
        if (camera->clearMode != ClearMode::Nothing) camera->clearMode = ClearMode::Depth;
        // Lets touches reach all that the camera shows. Bits are only added here, so layers
        // already in the event mask stay.
        if (auto* touches = camera->object().get<UiCamera>()) touches->eventMask |= camera->cullingMask;
    }
}

Camera* GUIWorkspaceBase::GetUICamera(int index) const {
    const bool inside = index >= 0 && index < static_cast<int>(m_allCameras.size());
    return inside ? m_allCameras[static_cast<std::size_t>(index)].get() : nullptr;
}
int GUIWorkspaceBase::GetUICameraIndex(const Camera* camera) const {
    const auto found = std::ranges::find(m_allCameras, camera, &Ref<Camera>::get);
    return !camera || found == m_allCameras.end() ? -1 : static_cast<int>(found - m_allCameras.begin());
}
int GUIWorkspaceBase::GetUICameraRenderLayer(int index) const {
    const Camera* camera = GetUICamera(index);
    return camera ? camera->object().layer : -1;
}
// Returns the first match in the order of the list. For m_allCameras that is the matching camera
// with the lowest depth.
template <class Predicate>
static Camera* FirstOf(const std::vector<Ref<Camera>>& cameras, Predicate predicate) {
    const auto found = std::ranges::find_if(cameras, [&](const auto& camera) { return camera && predicate(*camera); });
    return found == cameras.end() ? nullptr : found->get();
}
Camera* GUIWorkspaceBase::GetUICameraByName(std::string_view name) const {
    return FirstOf(m_allCameras, [&](const Camera& camera) { return camera.object().name == name; });
}
Camera* GUIWorkspaceBase::GetUICameraByRenderLayer(int layer) const {
    return FirstOf(m_allCameras, [&](const Camera& camera) { return camera.object().layer == layer; });
}
Camera* GUIWorkspaceBase::FindUICameraByRenderLayer(int layer) const {
    // Must come before the shift below, since shifting by a negative number is undefined.
    if (layer < 0) return nullptr;
    // Tests the layer's bit in the mask: for layer 5, a mask of 32 matches. If no camera shows the
    // layer, the one whose object is on it is taken, and last the engine's own touch camera for
    // the layer.
    Camera* shows = FirstOf(m_allCameras, [&](const Camera& camera) { return camera.cullingMask >> layer & 1; });
    if (!shows) shows = GetUICameraByRenderLayer(layer);
    if (shows) return shows;
    const UiCamera* other = UiCamera::forLayer(layer);
    return other ? other->object().get<Camera>() : nullptr;
}
bool GUIWorkspaceBase::ContainsFixedCamera(const Camera* camera) const {
    if (!camera) return false;
    return camera == m_mainCamera.get() || FirstOf(m_fixedCameras, [&](const Camera& c) { return &c == camera; });
}
Camera* GUIWorkspaceBase::GetTopMostActivatedUICamera() const {
    Camera* active = FirstOf(m_allCameras, [](const Camera& camera) { return camera.active(); });
    return active ? active : m_mainCamera.get();
}

void GUIWorkspaceBase::EnableAllUICamera(bool show) {
    for (const auto& camera : m_allCameras) {
        // Cameras that show nothing are left as they are. This switches the camera itself, while
        // ActiveAllUICamera switches its whole object.
        if (camera && camera->cullingMask) camera->setEnabled(show);
    }
}
void GUIWorkspaceBase::EnableUICamera(int layer, bool show) {
    if (Camera* camera = GetUICameraByRenderLayer(layer)) camera->setEnabled(show);
}
// Does nothing if the state is already the wanted one. Turning on activates every camera in the
// list, whatever was on before, and while it is off, TurnOnUICameraByCullingMask and
// RefreshCameraState leave the single cameras alone.
void GUIWorkspaceBase::ActiveAllUICamera(bool active) {
    if (std::exchange(m_activeCamera, active) == active) return;
    for (const auto& camera : m_allCameras) {
        if (camera) camera->object().setActive(active);
    }
}

void GUIWorkspaceBase::AddDynamicUICamera(Camera* camera) {
    if (!camera || ContainsUICamera(camera)) return;
    const unsigned mask = camera->cullingMask;
    m_allCameras.emplace_back(camera);
    CheckUICameraInstances(false);
    // The mask at the time of adding becomes the default for this layer, which
    // ResetAllCameraCullingMask and RemoveDynamicUICamera go back to.
    m_defaultCullingMasks[camera->object().layer] = mask;
}
void GUIWorkspaceBase::RemoveDynamicUICamera(Camera* camera) {
    if (!ContainsUICamera(camera)) return;
    std::erase_if(m_allCameras, [&](const auto& known) { return known.get() == camera; });
    // Sorts the rest again. The main and fixed cameras are added back here, so only cameras added
    // at runtime can really leave the list.
    CheckUICameraInstances(false);
    const auto mask = m_defaultCullingMasks.find(camera->object().layer);
    if (mask == m_defaultCullingMasks.end()) return;
    camera->cullingMask = mask->second;
    m_defaultCullingMasks.erase(mask);
}

// Leaves out the main camera, cameras added at runtime and cameras with an empty mask, so their
// objects are not switched by the methods below.
template <class Call>
void GUIWorkspaceBase::ForEachSwitchedCamera(const Call& call) {
    if (!m_activeCamera) return;
    for (const auto& camera : m_allCameras) {
        if (!camera || camera.get() == m_mainCamera.get() || !camera->cullingMask) continue;
        if (ContainsFixedCamera(camera)) call(*camera);
    }
}
unsigned GUIWorkspaceBase::TurnOnUICameraByCullingMask(unsigned mask) {
    unsigned turnedOn = 0;
    ForEachSwitchedCamera([&](Camera& camera) {
        const unsigned layer = 1u << camera.object().layer;
        // Cameras that are already on aren't reported, so a caller can later turn off just its
        // own. With a mask for layers 5 and 6 and the camera of layer 5 already on, the result is
        // 64, the bit of layer 6.
        if (!(mask & layer) || camera.object().active()) return;
        camera.object().setActive(true);
        turnedOn |= layer;
    });
    return turnedOn;
}
void GUIWorkspaceBase::RefreshCameraState(unsigned currentMask) {
    Camera* top = m_mainCamera && m_mainCamera->object().active() ? m_mainCamera.get() : nullptr;
    ForEachSwitchedCamera([&](Camera& camera) {
        camera.object().setActive(currentMask >> camera.object().layer & 1);
        if (camera.object().active() && (!top || camera.depth > top->depth)) top = &camera;
    });
    if (!top) top = m_mainCamera;
    // The border curtain moves to the layer of the active camera with the greatest depth among
    // those considered here, or to the main camera's if none is active.
    if (m_borderCurtain && top) m_borderCurtain->object().layer = top->object().layer;
}

void GUIWorkspaceBase::OverwriteCameraCullingMask(int layer, unsigned mask) {
    Camera* camera = GetUICameraByRenderLayer(layer);
    if (!camera) return;
    // Two overwrites in a row therefore still revert to the first mask: if 3 is replaced by 4 and
    // then by 8, the backup stays 3.
    m_backupCullingMasks.emplace(layer, camera->cullingMask);  // an earlier backup stays
    camera->cullingMask = mask;
}
void GUIWorkspaceBase::RevertOverwrittenCameraCullingMask(int layer) {
    const auto saved = m_backupCullingMasks.find(layer);
    if (saved == m_backupCullingMasks.end()) return;
    if (Camera* camera = GetUICameraByRenderLayer(layer)) camera->cullingMask = saved->second;
    // The backup is dropped even if no camera is on the layer any more, which also lets the loop
    // in RevertOverwrittenAllCameraCullingMask come to an end.
    m_backupCullingMasks.erase(saved);
}
void GUIWorkspaceBase::RevertOverwrittenAllCameraCullingMask() {
    while (!m_backupCullingMasks.empty()) RevertOverwrittenCameraCullingMask(m_backupCullingMasks.begin()->first);
}
bool GUIWorkspaceBase::IsCameraCullingMaskOverwritten(int layer) const {
    return GetUICameraByRenderLayer(layer) && m_backupCullingMasks.contains(layer);
}
void GUIWorkspaceBase::ActiveCameraCullingMask(int layer, unsigned mask, bool active) {
    Camera* camera = GetUICameraByRenderLayer(layer);
    if (!camera) return;
    const auto saved = m_backupCullingMasks.find(layer);
    // While the mask is overwritten, the change goes into the backup, so it shows only after the
    // revert. Turning off 2 in a mask of 6 leaves 4.
    unsigned& shown = saved == m_backupCullingMasks.end() ? camera->cullingMask : saved->second;
    shown = active ? shown | mask : shown & ~mask;
}
void GUIWorkspaceBase::ResetAllCameraCullingMask() {
    for (const auto& [layer, mask] : m_defaultCullingMasks) {
        Camera* camera = GetUICameraByRenderLayer(layer);
        const auto saved = m_backupCullingMasks.find(layer);
        // An overwritten camera keeps its temporary mask, and the default goes into its backup
        // instead.
        if (camera) (saved == m_backupCullingMasks.end() ? camera->cullingMask : saved->second) = mask;
    }
}

// Blockers

void GUIWorkspaceBase::ActiveBlockerUnderDisplay(GUIDisplayBase* display, int relativeDepth) {
    if (!m_backBlockerPanel) return;
    SceneObject& blocker = m_backBlockerPanel->object();
    if (!display) return blocker.setActive(false);
    if (const int layer = display->RenderLayer(); layer >= 0) {
        // The blocker moves to the display's layer, so that the same camera shows both. A negative
        // layer leaves it where it was.
        for (UIRect* part : blocker.getAll<UIRect>(true)) part->object().layer = layer;
    }
    // The offset is relative to the display: -1 with a panel depth of 20 puts the blocker at 19,
    // right behind it.
    m_backBlockerPanel->depth = relativeDepth + display->CurrentDisplayPanelDepth();
    blocker.setActive(true);
}
void GUIWorkspaceBase::ActiveBlockerTextureFillCenter(GUIDisplayBase* display) {
    if (!display || !m_backBlockerPanel || !display->BackBlockerTextureFillCenter()) return;
    const auto pictures = m_backBlockerPanel->object().getAll<TextureWidget>(true);
    if (!pictures.empty()) pictures.front()->fillCenter = false;
}

void GUIWorkspaceBase::AddTouchBlocker(std::string_view blockingID) {
    if (!m_touchBlockerPanel || blockingID.empty()) return;
    // Holds are counted for each id, so one that is added twice must be removed twice, or once
    // with `forceAll`.
    ++m_touchBlockerIDs[std::string(blockingID)];
    m_touchBlockerPanel->object().setActive(true);
}
void GUIWorkspaceBase::RemoveTouchBlocker(std::string_view blockingID, bool forceAll) {
    const auto holder = m_touchBlockerIDs.find(blockingID);
    if (!m_touchBlockerPanel || holder == m_touchBlockerIDs.end()) return;
    if (forceAll || --holder->second < 1) m_touchBlockerIDs.erase(holder);
    // The panel goes off only when the last id is gone. An id that holds nothing is ignored above.
    if (m_touchBlockerIDs.empty()) m_touchBlockerPanel->object().setActive(false);
}
void GUIWorkspaceBase::ClearAllTouchBlockers() {
    m_touchBlockerIDs.clear();
    if (m_touchBlockerPanel) m_touchBlockerPanel->object().setActive(false);
}
bool GUIWorkspaceBase::IsTouchBlockerOn(std::string_view blockingID) const {
    return m_touchBlockerPanel && m_touchBlockerIDs.contains(blockingID);
}
// Not counted, unlike the touch blocker: the last call decides.
void GUIWorkspaceBase::HoldInputToWorld(bool holding) {
    if (m_worldBlockerPanel) m_worldBlockerPanel->object().setActive(holding);
}

bool GUIWorkspaceBase::IsTouchOnControl() const {
    // The fall-through object stands for touches that hit no widget, so it doesn't count as a
    // control.
    return UiCamera::hoveredObject && UiCamera::hoveredObject.get() != UiCamera::fallThrough.get();
}
bool GUIWorkspaceBase::ContainsInWorkspace(const SceneObject& target) const {
    for (const Panel* panel : {m_backBlockerPanel.get(), m_touchBlockerPanel.get(), m_worldBlockerPanel.get()}) {
        if (panel && target.isUnder(panel->object())) return true;
    }
    return m_borderCurtain && target.isUnder(m_borderCurtain->object());
}
void GUIWorkspaceBase::SetTouchBlockerPanelDepth(int depth) {
    // Never below 0, which keeps the blocker above the root panel's initial depth of -1.
    if (m_touchBlockerPanel) m_touchBlockerPanel->depth = std::max(depth, 0);
}
void GUIWorkspaceBase::SetWorldBlockerPanelDepth(int depth) {
    if (m_worldBlockerPanel) m_worldBlockerPanel->depth = std::max(depth, 0);
}
void GUIWorkspaceBase::SetBorderCurtainPanelDepth(int depth) {
    if (m_borderCurtain) m_borderCurtain->SetBorderPanelDepth(std::max(depth, 0));
}

// The region

void GUIWorkspaceBase::lateUpdate() {
    // The flag stays set until there is a scene, so an early request isn't lost.
    if (s_needRefreshRegion && m_scene) RefreshWorkspaceRegion(false);
}
void GUIWorkspaceBase::RefreshWorkspaceRegion(bool fromUpdateAnchors) {
    // Cleared first, so that a request made during the refresh is kept for the next lateUpdate.
    s_needRefreshRegion = false;
    // The order matters: the root panel gets its size first, then the areas and borders are
    // fitted, then the anchors are updated, and the scene hears of it when all is in place.
    OnRefreshWorkspaceRegion();
    RefreshAnchorableTargetPanelsArea();
    if (m_borderCurtain) m_borderCurtain->CheckBordersPosition();
    if (!fromUpdateAnchors && m_screenUIRootPanel) {
        for (UIRect* rect : m_screenUIRootPanel->object().getAll<UIRect>()) rect->updateAnchors();
    }
    if (m_scene) m_scene->NotifyWorkspaceRegionChanged();
}
void GUIWorkspaceBase::RefreshAnchorableTargetPanelsArea() {
    for (const auto& area : m_anchorableTargetPanels) {
        // Areas without a ScreenSizeAdjustment are left to their own anchors.
        auto* adjustment = area ? area->object().get<ScreenSizeAdjustment>() : nullptr;
        if (adjustment) adjustment->CalculateScreenSize();
    }
}
Vec2 GUIWorkspaceBase::SetSize() const {
    return m_screenUIRootPanel ? m_screenUIRootPanel->viewSize() : Vec2();
}
void GUIWorkspaceBase::SetSize(Vec2 size) {
    // An unchanged size is not written again, so the clip region is replaced only when there is
    // something to change.
    if (m_screenUIRootPanel && SetSize() != size) m_screenUIRootPanel->clipRegion = {0, 0, size.x, size.y};
}

}  // namespace game
