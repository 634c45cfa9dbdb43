/*
 * Connects the window system to the real display and to the game world. Screen sizes, safe areas
 * and orientations are copied from the display manager and the engine into the shared fields of
 * GUIScreenInfo, once at initialization and again when the display reports a change. A change only
 * requests a new layout; the base class carries it out later in the frame and calls back here to
 * resize the root panel. The workspace also makes the root panel for the plates over the world,
 * registers the camera that shows them, and converts places in the world into places among the
 * windows.
 */
#include "ui/system/GUIWorkspace.h"

#include <algorithm>

#include "engine/Layers.h"
#include "engine/Named.h"
#include "engine/Screen.h"
#include "platform/device/DisplayDeviceManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIScreenInfo.h"
#include "ui/system/ScreenSizeAdjustment.h"
#include "world/camera/GameCameraController.h"

namespace game {

int GUIWorkspace::GetRenderLayer(UICameraLayer layer) {
    // The enum value is the index into this table, so both must keep the same order and length.
    static constexpr std::string_view kNames[] = {
        "C4",          "UICAM_Floor",    "UI",          "UI_MainMenuGroup", "UI_HighlightGroup", "UICAM_Overlay",
        "UICAM_Video", "UICAM_Tutorial", "UICAM_Spine", "UICAM_System",     "TransparentFX"};
    return layerNumber(kNames[static_cast<std::size_t>(layer)]);
}

// The base class has filled its camera list before it calls this, which the lookup in
// TurnOnDummyDragCamera depends on.
void GUIWorkspace::InitializeUISystem() {
    GUIWorkspaceBase::InitializeUISystem();
    CreateWorldUIRoot();
    auto& changes = DisplayDeviceManager::Instance().onNotifyScreen;
    // Removing the handler before adding it keeps it registered just once, even if this runs
    // again.
    changes.remove({this, &GUIWorkspace::OnNotifyDisplay});
    changes.add({this, &GUIWorkspace::OnNotifyDisplay});
    TurnOnDummyDragCamera(false);
    SetScreenInfos();
}

void GUIWorkspace::CreateWorldUIRoot() {
    if (m_worldUIRootPanel || !OwnerScene()) return;
    auto& root = *new SceneObject("__worlduiroot__", &OwnerScene()->object());
    // A negative layer number is replaced by layer 0.
    root.layer = std::max(GetRenderLayer(UICameraLayer::C4), 0);
    m_worldUIRootPanel = root.add<Panel>();
    m_worldUIRootPanel->depth = -1;
}

// The old camera leaves the list first and gets back the culling mask it had when it was added.
// Null is allowed and just takes the old camera out.
void GUIWorkspace::SetWorldUICamera(Camera* camera) {
    if (camera == m_worldUICamera.get()) return;
    RemoveDynamicUICamera(m_worldUICamera);
    m_worldUICamera = camera;
    AddDynamicUICamera(camera);
}
Vec3 GUIWorkspace::GetWorldUIScaleFactor(int index) const {
    const std::vector<Vec3>& factors = m_WorldUIScaleFactors;
    const bool known = index >= 0 && index < static_cast<int>(factors.size());
    // An index outside the list gives a factor of 1, which leaves the size as it is.
    return known ? factors[static_cast<std::size_t>(index)] : Vec3{1, 1, 1};
}
Camera* GUIWorkspace::GetLowMostActivatedScreenUICamera() const {
    Camera* lowest = MainCamera();
    for (const auto& camera : m_fixedCameras) {
        // Because of <=, a later fixed camera replaces an earlier one of the same depth.
        if (camera && camera->active() && (!lowest || camera->depth <= lowest->depth)) lowest = camera;
    }
    return lowest;
}
void GUIWorkspace::TurnOnDummyDragCamera(bool active) {
    if (Camera* camera = GetUICameraByRenderLayer(GetRenderLayer(UICameraLayer::TransparentFX))) {
        camera->object().setActive(active);
    }
}

// Goes through screen coordinates: `view` projects the place onto the screen, and the main UI
// camera turns that point into a position in its own space. Without a workspace, a main camera or
// a view, the result is the zero vector, which callers can't tell from a real place.
Vec3 GUIWorkspace::PlaceOf(Vec3 placeInWorld, const Camera* view) {
    const GUIScene* const scene = GUIScene::Instance();
    const Camera* const screen = scene && scene->Workspace() ? scene->Workspace()->MainCamera() : nullptr;
    if (!view) view = GameCameraController::GetCurrentCamera();
    return screen && view ? screen->screenToWorld(view->worldToScreen(placeInWorld)) : Vec3(0);
}

// The screen

static void ReadScreen() {
    GUIScreenInfo::ScreenResolution = DisplayDeviceManager::ScreenResolution();
    GUIScreenInfo::ScreenSafeArea = safeArea();
}
// The workspace starts out as large as the whole logical screen, and the UI size is set to match
// it.
static void ReadLogicalScreen() {
    const ScreenSize logical = DisplayDeviceManager::LogicalResolution();
    GUIScreenInfo::LogicalScreenSize = GUIScreenInfo::WorkspaceScreenSize = logical;
    GUIScreenInfo::LogicalSafeArea = DisplayDeviceManager::GetLogicalSafeArea();
    setUiSize({logical.width, logical.height});
}

// Reads everything, while OnNotifyDisplay reads again only what the flags call for. The factory
// and display resolutions are copied only here.
void GUIWorkspace::SetScreenInfos() {
    GUIScreenInfo::FactoryResolution = DisplayDeviceManager::FactoryResolution;
    GUIScreenInfo::DisplayResolution = DisplayDeviceManager::DisplayResolution;
    ReadScreen();
    ReadLogicalScreen();
    GUIScreenInfo::screenOrientation = screen().orientation;
    GUIScreenInfo::deviceOrientation = screen().deviceOrientation;
}

void GUIWorkspace::OnNotifyDisplay(unsigned flags) {
    using Display = DisplayDeviceManager;
    bool changed = false;
    if (flags & (Display::ResolutionChanged | Display::DisplayAspectChanged)) {
        ReadScreen();
        changed = true;
    }
    if (flags & Display::ScreenOrientationChanged) {
        GUIScreenInfo::screenOrientation = screen().orientation;
        // Turning the screen can move the safe area while the resolution stays the same, so the
        // layout is redone only if there is a safe area. A change of the device orientation alone
        // is recorded but causes no new layout.
        changed |= Display::ExistsSafeArea();
    }
    if (flags & Display::DeviceOrientationChanged) GUIScreenInfo::deviceOrientation = screen().deviceOrientation;
    if (!changed) return;
    ReadLogicalScreen();
    // This only sets a flag, so several notifications in one frame lead to a single refresh in
    // lateUpdate.
    NeedRefreshRegion();
}

// Makes the root panel as large as the workspace, unless its layout says something else.
void GUIWorkspace::OnRefreshWorkspaceRegion() {
    const Panel* root = ScreenUIRootPanel();
    if (!root || root->isAnchored() || root->object().get<ScreenSizeAdjustment>()) return;
    const ScreenSize& size = GUIScreenInfo::WorkspaceScreenSize;
    SetSize({size.width, size.height});
}

static const Named<GUIWorkspace> s_named;

}  // namespace game
