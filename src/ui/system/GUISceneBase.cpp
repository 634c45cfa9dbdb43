/*
 * Builds UI displays from prefabs, keeps them findable by id, and retires them once they have
 * stayed closed long enough. A display enters m_displays in MakeDisplay, moves to
 * m_garbageDisplays when it is terminated, and its object is destroyed there a little at a time,
 * or at once if asked. A scene claims s_current in awake and is handed to GUIMain in start;
 * creating, opening and closing by id do nothing while another scene is the current one. MainLoop
 * then drives expiry, layout, cameras and the managers. Managers are kept sorted by id: layout
 * walks them upwards, while keys and touches go downwards until one manager takes them.
 */
#include "ui/system/GUISceneBase.h"

#include <algorithm>

#include "core/QDebug.h"
#include "engine/Assets.h"
#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/Screen.h"
#include "engine/Touch.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIManagerBase.h"
#include "ui/system/GUIWorkspaceBase.h"

namespace game {

GUISceneBase* GUISceneBase::Instance() {
    // The scene entered in GUIMain wins over s_current, which covers the time between awake and
    // entering.
    GUISceneBase* const entered = GUIMain::ValidInstance() ? GUIMain::Instance().CurrentScene() : nullptr;
    return entered ? entered : s_current.get();
}
GUIWorkspaceBase* GUISceneBase::Workspace() const {
    return m_workspace;
}

// Managers

GUIManagerBase* GUISceneBase::GetGUIManager(const std::type_info& type) const {
    for (const auto& manager : m_guiManagers) {
        const GUIManagerBase& known = *manager;
        // Compares the dynamic type exactly, so a manager isn't found by the type of its base
        // class.
        if (typeid(known) == type) return manager.get();
    }
    return nullptr;
}
void GUISceneBase::AddManager(std::unique_ptr<GUIManagerBase> manager) {
    manager->SetOwnerScene(*this);
    m_guiManagers.push_back(std::move(manager));
    // The order decides who gets input first and which blocker counts as topmost. Sorting moves
    // only the pointers, so references to managers stay valid; managers with equal ids have no
    // guaranteed order.
    std::ranges::sort(m_guiManagers, {}, [](const auto& each) { return each->ManagerID(); });
}
void GUISceneBase::NotifyManager(GUIManagerBase& manager, GUIDisplayBase* display, const Param& param) {
    if (InstanceIsMine() && param) OnManagerNotify(manager, display, param);
}

// The registry of displays

bool GUISceneBase::RegisterDisplayPrefabPath(std::string_view id, std::string_view path) {
    if (id.empty() || path.empty()) return false;
    // The first registration wins, as emplace leaves an existing entry alone. Registering "A" as
    // "x" and then as "y" logs an error, returns false and keeps "x".
    const auto [known, added] = m_displayPrefabPaths.emplace(id, path);
    if (!added) {
        QDebug::LogError("[RegisterDisplayPrefabPath<{0}>()] Already Registered!\n New: {1}\n Old: {2}", id, path,
                         known->second);
    }
    return added;
}
void GUISceneBase::UnregisterDisplayPrefabPath(std::string_view id) {
    if (const auto known = m_displayPrefabPaths.find(id); known != m_displayPrefabPaths.end()) {
        m_displayPrefabPaths.erase(known);
    }
}
std::string GUISceneBase::GetRegisteredDisplayPrefabPath(std::string_view id) const {
    const auto known = m_displayPrefabPaths.find(id);
    // An empty result can only mean that the id isn't registered, since empty paths are refused on
    // registration.
    return known == m_displayPrefabPaths.end() ? std::string() : known->second;
}

SceneObject* GUISceneBase::LoadPrefab(const std::string& path) {
    return dynamic_cast<SceneObject*>(loadResource(path));
}

GUIDisplayBase* GUISceneBase::MakeDisplay(const std::string& path, std::string_view id) {
    if (path.empty()) {
        QDebug::LogError("[LoadDisplayPrefabFromPath<{0}>()] Empty Path !!", id);
        return nullptr;
    }
    const SceneObject* prefab = LoadPrefab(path);
    if (!prefab) {
        QDebug::LogError("[LoadDisplayPrefabFromPath<{0}>()] Cannot find object !!\n {1}", id, path);
        return nullptr;
    }
    // Tested on the prefab, before cloning, so that a prefab without a display leaves no stray
    // copy behind.
    if (!prefab->get<GUIDisplayBase>()) {
        QDebug::LogError("[LoadDisplayPrefabFromPath<{0}>()] Cannot find display !!\n {1}", id, path);
        return nullptr;
    }
    auto& display = *prefab->clone().get<GUIDisplayBase>();
    // Listed before Build, so that the display can already be found by others while it builds, and
    // because DestroyDisplay ignores displays that aren't listed.
    m_displays.emplace_back(display);
    // CreateDisplayDirectly passes no id; such a display goes by its object's id instead.
    display.SetPrefabID(id.empty() ? std::string_view(display.ObjectID()) : id);
    display.SetOwnerScene(*this);
    display.Build();
    if (display.IsBuilt()) return &display;
    DestroyDisplay(&display);  // building failed, and the reason is logged
    return nullptr;
}

GUIDisplayBase* GUISceneBase::CreateDisplay(std::string_view id, bool forceNew) {
    if (!InstanceIsMine() || id.empty()) return nullptr;
    // With forceNew a second display of the same id may exist. GetDisplay goes on returning the
    // one that was built first.
    GUIDisplayBase* known = forceNew ? nullptr : GetDisplay(id);
    if (known) return known;
    const std::string path = GetRegisteredDisplayPrefabPath(id);
    // An unregistered id serves as its own path.
    return MakeDisplay(path.empty() ? std::string(id) : path, id);
}
GUIDisplayBase* GUISceneBase::CreateDisplayDirectly(std::string_view path) {
    return InstanceIsMine() ? MakeDisplay(std::string(path), "") : nullptr;
}

GUIDisplayBase* GUISceneBase::OpenDisplay(std::string_view id, const Param& param) {
    GUIDisplayBase* display = CreateDisplay(id);
    if (!display) return nullptr;
    // Reported on each call that has a display to open, even if that display is open already.
    FirebaseAnalyticsManager::LogEvent("o_" + std::string(id));
    display->Open(param);
    // Open may end in the display's own destruction, so the pointer is returned only if it
    // survived. Callers must expect null even though the template exists.
    return isAlive(*display) ? display : nullptr;
}

// Skips references whose display is gone. The list is in building order, so the oldest match wins.
template <class Predicate>
static GUIDisplayBase* FirstOf(const std::vector<Ref<GUIDisplayBase>>& displays, Predicate predicate) {
    const auto found = std::ranges::find_if(displays, [&](const auto& d) { return d && predicate(*d); });
    return found == displays.end() ? nullptr : found->get();
}
GUIDisplayBase* GUISceneBase::GetDisplay(std::string_view id) const {
    if (id.empty()) return nullptr;
    return FirstOf(m_displays, [&](const GUIDisplayBase& display) { return display.PrefabID() == id; });
}
GUIDisplayBase* GUISceneBase::GetDisplayByObjectID(std::string_view objectID) const {
    if (objectID.empty()) return nullptr;
    return FirstOf(m_displays, [&](const GUIDisplayBase& display) { return display.ObjectID() == objectID; });
}
GUIDisplayBase* GUISceneBase::GetDisplayByInstanceID(int instanceID) const {
    if (instanceID < 1) return nullptr;
    return FirstOf(m_displays, [&](const GUIDisplayBase& display) { return display.InstanceID() == instanceID; });
}
// Returns a copy, so that loops may destroy displays on the way: DestroyDisplay and
// NotifyDisplayOnDestroy erase from m_displays, which would break a loop over the list itself.
std::vector<GUIDisplayBase*> GUISceneBase::Displays() const {
    std::vector<GUIDisplayBase*> displays;
    for (const auto& display : m_displays) {
        if (display) displays.push_back(display);
    }
    return displays;
}
bool GUISceneBase::IsDisplayOpened(std::string_view id) const {
    const GUIDisplayBase* display = InstanceIsMine() ? GetDisplay(id) : nullptr;
    return display && display->IsOpened();
}

void GUISceneBase::CloseDisplay(std::string_view id) {
    GUIDisplayBase* display = InstanceIsMine() ? GetDisplay(id) : nullptr;
    if (!display) return;
    FirebaseAnalyticsManager::LogEvent("c_" + display->PrefabID());
    // The display stays in m_displays for reuse. CheckClosedDisplaysLifeTime destroys it later,
    // unless it is opened again first.
    display->Close();
}

// Destroying displays

void GUISceneBase::Bury(GUIDisplayBase& display, bool immediatly) {
    // Callers take the display out of m_displays first, so lookups no longer find it while it
    // terminates.
    display.Terminate();
    // The cast to void gives both branches the same type, as the conditional operator needs.
    immediatly ? destroyNow(display.object()) : void(m_garbageDisplays.emplace_back(display));
}
void GUISceneBase::DestroyDisplay(GUIDisplayBase* display, bool immediatly) {
    // Nothing erased means that the display was buried before or isn't this scene's, so a second
    // call can't terminate it twice.
    if (!display || std::erase_if(m_displays, [&](const auto& d) { return d.get() == display; }) == 0) return;
    Bury(*display, immediatly);
}
int GUISceneBase::DestroyAllDisplays(bool immediatly) {
    const auto displays = Displays();
    // Emptied before the first burial, so that a terminating display can't find and use one that
    // is about to go.
    m_displays.clear();
    for (GUIDisplayBase* display : displays) {
        // Burying one display may take others with it, so each is checked again. The returned
        // count still includes those.
        if (isAlive(*display)) Bury(*display, immediatly);
    }
    return static_cast<int>(displays.size());
}
int GUISceneBase::DestroyAllClosedDisplays(const std::function<bool(const GUIDisplayBase&)>& except) {
    int count = 0;
    for (GUIDisplayBase* display : Displays()) {
        // The filter names what to keep: displays for which it returns true are spared.
        if (!display->CollectableAsGarbage() || (except && except(*display))) continue;
        DestroyDisplay(display);
        ++count;
    }
    return count;
}
void GUISceneBase::CleanUpAllDisplays() {
    DestroyAllDisplays(true);
    // Needed even after immediate destruction, for displays that were queued as garbage earlier.
    FlushGarbageDisplays();
}
int GUISceneBase::FlushGarbageDisplays() {
    // Stopped first, so that the routine doesn't work on the list as well; MainLoop starts a new
    // one when there is garbage again.
    m_garbageWork.stop();
    // The list is moved out because NotifyDisplayOnDestroy erases from m_garbageDisplays, which
    // must not happen under this loop.
    const auto garbage = std::exchange(m_garbageDisplays, {});
    for (const auto& display : garbage) {
        if (display) destroyNow(display->object());
    }
    return static_cast<int>(garbage.size());
}
void GUISceneBase::NotifyDisplayOnDestroy(GUIDisplayBase& display) {
    const auto same = [&](const Ref<GUIDisplayBase>& other) { return other.get() == &display; };
    // The display may be in either list, depending on whether it was terminated before its object
    // went.
    std::erase_if(m_displays, same);
    std::erase_if(m_garbageDisplays, same);
}

void GUISceneBase::StartGarbageDisplaysWork() {
    // Called at the end of each MainLoop, so garbage left over while the scene was inactive is
    // picked up later. The handle keeps a second routine from starting beside the first.
    if (!m_garbageWork && !m_garbageDisplays.empty() && active()) m_garbageWork = run(DestroyGarbageDisplays());
}
// Destroys a few displays each second, so that no frame takes long.
Routine GUISceneBase::DestroyGarbageDisplays() {
    // About 16.7 ms of work each second. With displays that take 6 ms each, the watch reads 6, 12
    // and 18 ms, so three go before the pause.
    constexpr double kSlice = 1.0 / 60;
    while (!m_garbageDisplays.empty()) {
        co_await realSeconds(1);
        const Stopwatch watch;
        while (!m_garbageDisplays.empty()) {
            // Copied and popped before the destruction, which may itself change the list. The
            // newest garbage goes first.
            const Ref<GUIDisplayBase> display = m_garbageDisplays.back();
            m_garbageDisplays.pop_back();
            if (display) destroyNow(display->object());
            // Tested after the work, so at least one entry is dealt with in each round, however
            // slow it is.
            if (watch.seconds() > kSlice) break;
        }
    }
}

void GUISceneBase::ExecuteOnLowMemoty() {
    // Ignores the closed lifetime. This only queues the displays, so the flush that follows is
    // what frees them now.
    DestroyAllClosedDisplays();
    FlushGarbageDisplays();
    for (GUIDisplayBase* display : Displays()) display->NotifyLowMemory();
}

// Each frame

void GUISceneBase::MainLoop() {
    CheckDeviceSleepMode();
    // Comes before the layout, so that no work is spent on displays whose time is up.
    CheckClosedDisplaysLifeTime();
    CheckActiveDisplaysLayout();
    CheckWorkspaceState();
    // A manager must not create another one from its MainLoop: adding to m_guiManagers and sorting
    // it would upset this loop.
    for (const auto& manager : m_guiManagers) manager->MainLoop();
    CheckActiveDisplaysLayout();  // for displays that were opened or closed in the loops
    CheckWorkspaceState();
    StartGarbageDisplaysWork();
}

void GUISceneBase::SetActivateDeviceSleep(bool activate) {
    if (!activate) {
        // Forgetting the start time makes the next activation wait the full time again.
        m_deviceSleepSince.reset();
    } else if (!m_deviceSleepSince) {
        // Set only if the wait isn't running, so repeated activation doesn't prolong it.
        m_deviceSleepSince = steadyClock();
    }
}
void GUISceneBase::CheckDeviceSleepMode() {
    if (DeviceSleepManually) return;
    constexpr int kNever = -1, kAsThePhoneIsSet = -2;
    // With a wait of 60 and activation at 100, the screen is still kept awake at 160, since the
    // time must be exceeded, and may sleep just after. A wait of 0 allows it almost at once.
    const bool maySleep = m_waitSecForDeviceSleep >= 0 && m_deviceSleepSince &&
                          steadyClock() - *m_deviceSleepSince > m_waitSecForDeviceSleep;
    screen().sleepTimeout = maySleep ? kAsThePhoneIsSet : kNever;
}

void GUISceneBase::CheckClosedDisplaysLifeTime() {
    for (GUIDisplayBase* display : Displays()) {
        if (!display->CollectableAsGarbage()) continue;
        // A display closed at 20 with a lifetime of 30 goes in the first frame whose time is 50 or
        // more.
        if (frame().realTime - display->ClosedTimeStamp() >= display->ClosedLifeTime()) DestroyDisplay(display);
    }
}

void GUISceneBase::CheckActiveDisplaysLayout() {
    // The request is cleared before the work, so one that is made during the layout holds for the
    // next check.
    const bool all = std::exchange(m_forceCheckAllDisplaysLayout, false);
    for (const auto& manager : m_guiManagers) {
        if (all) manager->SetDirtyDisplaysLayout();
        manager->CheckDisplaysLayout();
    }
}

unsigned GUISceneBase::GetMergedCullingMaskInOpenedDisplays() const {
    unsigned mask = 0;
    for (const GUIDisplayBase* display : Displays()) {
        // Closed displays add nothing; masks 0101 and 0010 of two opened ones give 0111.
        if (display->IsOpened()) mask |= display->RenderCullingMask();
    }
    return mask;
}

void GUISceneBase::ForceCheckWorkspaceState() {
    m_checkWorkspaceState = true;
    CheckWorkspaceState();
}
void GUISceneBase::CheckWorkspaceState() {
    // Without a workspace the flag isn't even read, so the request waits until there is one.
    if (!m_workspace || !std::exchange(m_checkWorkspaceState, false)) return;
    m_workspace->RefreshCameraState(GetMergedCullingMaskInOpenedDisplays());
    GUIDisplayBase* blocker = nullptr;  // the topmost display that keeps input from those below
    for (const auto& manager : m_guiManagers) {
        for (GUIDisplayBase* display : manager->OpenedDisplays()) {
            // Later finds replace earlier ones. As managers come in ascending order of id, a
            // blocker of manager 2 beats one of manager 1.
            if (display->DisplayBlocker()) blocker = display;
        }
    }
    // Both calls are also made with null, when no opened display blocks.
    m_workspace->ActiveBlockerUnderDisplay(blocker, -1);
    m_workspace->ActiveBlockerTextureFillCenter(blocker);
}

void GUISceneBase::NotifyWorkspaceRegionChanged() {
    for (GUIDisplayBase* display : Displays()) display->NotifyWorkspaceRegionChanged();
}

// Input

void GUISceneBase::OnKey(SceneObject*, Key key) {
    if (key != Key::Escape && key != Key::Menu) return;
    // Of managers 1, 2 and 3, 3 is asked first; if 2 takes the key, 1 never hears of it. OnKeyDown
    // runs in either case and learns whether the key was taken.
    const auto taker = std::find_if(m_guiManagers.rbegin(), m_guiManagers.rend(),
                                    [&](const auto& manager) { return manager->NotifyKeyDown(key); });
    OnKeyDown(key, taker != m_guiManagers.rend());
}
void GUISceneBase::OnPress(SceneObject* target, bool pressed) {
    // A press that hit nothing but the fall-through object counts as a press on nothing.
    if (target == UiCamera::fallThrough.get()) target = nullptr;
    // A press on a part of the workspace is reported as one on the scene's own object, so managers
    // needn't know those parts.
    if (target && m_workspace && m_workspace->ContainsInWorkspace(*target)) target = &object();
    const auto taker = std::find_if(m_guiManagers.rbegin(), m_guiManagers.rend(),
                                    [&](const auto& manager) { return manager->NotifyTouched(target, pressed); });
    OnTouched(target, pressed, taker != m_guiManagers.rend());
}

// Lifecycle

void GUISceneBase::awake() {
    GUIMain::CreateInstance();
    if (s_current && s_current.get() != this) {
        // Another scene is current already. The whole object is switched off only if this is its
        // first scene component; otherwise just this component is, to leave the one before it
        // running.
        object().get<GUISceneBase>() == this ? object().setActive(false) : setEnabled(false);
        return;
    }
    // Set before OnBuildScene, so that code run from there can already reach this scene through
    // Instance.
    s_current = *this;
    if (!OnBuildScene()) setEnabled(false);
    if (m_dontDestroyMode) object().setParent(&GUIMain::Instance().object(), Keep::World);
}

void GUISceneBase::start() {
    // Keeps out a scene that lost in awake, and a second entry.
    if (!InstanceIsMine() || m_entered) return;
    const auto workspaces = object().getAll<GUIWorkspaceBase>();
    if (!m_workspace && workspaces.empty()) {
        QDebug::LogError("{0} has no workspace and is never entered", describe());
        return;
    }
    if (!m_workspace) m_workspace = *workspaces.front();
    for (GUIWorkspaceBase* other : workspaces) {
        // Only one workspace may run: the linked one, or else the first found.
        if (other != m_workspace.get()) other->setEnabled(false);
    }
    m_workspace->SetOwnerScene(*this);
    m_workspace->Initialize();
    m_workspace->InitForScene();
    // If either step fails, m_entered stays false.
    if (InitializeUISystem()) m_entered = GUIMain::Instance().EnterScene(this);
}

// Displays are created only on demand. One that was left in the scene's file would stay there for ever.
void GUISceneBase::InitializeDisplaysOnWorkspace() {
    const Panel* screen = m_workspace ? m_workspace->ScreenUIRootPanel() : nullptr;
    if (!screen) return;
    for (GUIDisplayBase* display : screen->object().getAll<GUIDisplayBase>(true)) {
        // Displays that came through MakeDisplay are built, so they survive this sweep.
        if (!display->IsBuilt()) destroyNow(display->object());
    }
}

void GUISceneBase::OnEnterScene() {
    // onDisable may have cleared it since awake.
    if (!s_current) s_current = *this;
    // Without this, the activation below would keep the old start time and the wait would not
    // begin afresh.
    m_deviceSleepSince.reset();
    m_checkWorkspaceState = m_forceCheckAllDisplaysLayout = true;
    InitializeDisplaysOnWorkspace();
    // Highest id first, against the sorted order.
    for (auto manager = m_guiManagers.rbegin(); manager != m_guiManagers.rend(); ++manager) (*manager)->Initialize();
    UiCamera::onAnyKey.add({this, &GUISceneBase::OnKey});
    UiCamera::onAnyPress.add({this, &GUISceneBase::OnPress});
    SetActivateDeviceSleep(true);
}
void GUISceneBase::OnExitScene() {
    // All managers are terminated before any is deleted, so each can still reach the others
    // meanwhile.
    for (const auto& manager : m_guiManagers) manager->Term();
    m_guiManagers.clear();
    UiCamera::onAnyKey.remove({this, &GUISceneBase::OnKey});
    UiCamera::onAnyPress.remove({this, &GUISceneBase::OnPress});
    // Another scene may have taken over by now, and its claim must stay.
    if (s_current.get() == this) s_current = nullptr;
    m_entered = false;
}
void GUISceneBase::onDisable() {
    // A scene that GUIMain still holds as entered is found through Instance even after this.
    if (InstanceIsMine()) s_current = nullptr;
}
void GUISceneBase::onDestroy() {
    // GUIMain may be gone before the scene, hence the first test.
    if (GUIMain::ValidInstance() && GUIMain::Instance().CurrentScene() == this) GUIMain::Instance().ExitScene(this);
}

}  // namespace game
