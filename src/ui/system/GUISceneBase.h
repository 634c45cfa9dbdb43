// Owns the displays of the running scene. Builds each on first use, reuses it while it lives, and destroys those that
// have stayed closed for longer than their closed lifetime.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "ui/system/GUIDisplayBase.h"

namespace game {

class GUIWorkspaceBase;

// Holds managers by ownership but displays only by reference: their objects belong to the engine,
// and a reference may turn empty, so each use of the lists tests it. The class templates turn a
// class into its id with DisplayID and pass on to the versions that take a string. A derived scene
// hooks in through the protected virtual methods.
class GUISceneBase : public Component {
public:
    // When set, awake moves the scene's object under GUIMain's, keeping its place in the world.
    Setting<bool> m_dontDestroyMode{"m_dontDestroyMode", false};
    Setting<int> m_waitSecForDeviceSleep{"m_waitSecForDeviceSleep", -1};  // seconds; negative: the screen stays awake
    Link<SceneObject> m_uiRootObject{"m_uiRootObject"};
    bool DeviceSleepManually = false;  // true: other code controls whether the screen may sleep

    static GUISceneBase* Instance();
    // False for a scene that found another one current in awake.
    bool InstanceIsMine() const { return Instance() == this; }
    GUIWorkspaceBase* Workspace() const;

    // The managers, sorted by id.
    const std::vector<std::unique_ptr<GUIManagerBase>>& GuiManagers() const { return m_guiManagers; }
    GUIManagerBase* GetGUIManager(const std::type_info& type) const;
    template <class Manager>
    Manager* GetGUIManager() const {
        // Needs no checked cast, because the lookup matches the exact type; null stays null.
        return static_cast<Manager*>(GetGUIManager(typeid(Manager)));
    }
    template <class Manager>
    Manager& CreateGUIManager() {
        // At most one manager of each class exists in a scene, so calling this again is harmless.
        if (Manager* known = GetGUIManager<Manager>()) return *known;
        auto made = std::make_unique<Manager>();
        // Taken before the move, after which made is null.
        Manager& manager = *made;
        AddManager(std::move(made));
        return manager;
    }

    // A display's id is its class's name, and also the path of its template unless another one is registered.
    bool RegisterDisplayPrefabPath(std::string_view id, std::string_view path);
    void UnregisterDisplayPrefabPath(std::string_view id);
    std::string GetRegisteredDisplayPrefabPath(std::string_view id) const;

    GUIDisplayBase* CreateDisplay(std::string_view id, bool forceNew = false);  // null: there is no such template
    GUIDisplayBase* CreateDisplayDirectly(std::string_view path);               // always a new one, from this path
    GUIDisplayBase* OpenDisplay(std::string_view id, const Param& param = {});
    GUIDisplayBase* GetDisplay(std::string_view id) const;
    GUIDisplayBase* GetDisplayByObjectID(std::string_view objectID) const;
    GUIDisplayBase* GetDisplayByInstanceID(int instanceID) const;
    bool IsDisplayOpened(std::string_view id) const;
    void CloseDisplay(std::string_view id);
    // An unknown id gives null, which the other overload ignores. The object is queued as garbage,
    // not destroyed at once.
    void DestroyDisplay(std::string_view id) { DestroyDisplay(GetDisplay(id)); }
    void DestroyDisplay(GUIDisplayBase* display, bool immediatly = false);
    virtual int DestroyAllDisplays(bool immediatly);
    // Returns how many were terminated; their objects may live on for a while as garbage.
    int DestroyAllClosedDisplays(const std::function<bool(const GUIDisplayBase&)>& except = {});
    void CleanUpAllDisplays();
    // Destroys everything in the queue now, without spreading the work over time.
    int FlushGarbageDisplays();

    template <class D>
    D* CreateDisplay(bool forceNew = false) {
        // Null also when the template holds a display of another class. That display has been
        // built nonetheless and stays listed under this id.
        return dynamic_cast<D*>(CreateDisplay(DisplayID<D>(), forceNew));
    }
    template <class D>
    D* OpenDisplay(const Param& param = {}) {
        // As above, null doesn't prove that nothing was opened.
        return dynamic_cast<D*>(OpenDisplay(DisplayID<D>(), param));
    }
    // The display of exactly this class, else the first that derives from it.
    template <class D>
    D* GetDisplay() const {
        // D may be a plain interface, such as IMainMenuBar, that isn't a component. It has no
        // display id to look up, so only the search below applies.
        if constexpr (std::is_base_of_v<Component, D>) {
            if (D* exact = dynamic_cast<D*>(GetDisplay(DisplayID<D>()))) return exact;
        }
        return FindDisplay<D>([](const D&) { return true; });
    }
    template <class D, class Predicate>
    D* FindDisplay(Predicate predicate) const {
        for (const auto& display : m_displays) {
            // An empty reference yields null here and is skipped like a display of the wrong
            // class.
            D* found = dynamic_cast<D*>(display.get());
            if (found && predicate(*found)) return found;
        }
        return nullptr;
    }
    template <class D, class Predicate>
    std::vector<D*> FindAllDisplays(Predicate predicate) const {
        // The result keeps the order of building and may be empty.
        std::vector<D*> all;
        for (const auto& display : m_displays) {
            D* found = dynamic_cast<D*>(display.get());
            if (found && predicate(*found)) all.push_back(found);
        }
        return all;
    }
    template <class D>
    bool IsDisplayOpened() const {
        return IsDisplayOpened(DisplayID<D>());
    }
    template <class D>
    void CloseDisplay() {
        CloseDisplay(DisplayID<D>());
    }
    template <class D>
    void DestroyDisplay() {
        DestroyDisplay(DisplayID<D>());
    }
    std::vector<GUIDisplayBase*> Displays() const;

    void NotifyManager(GUIManagerBase& manager, GUIDisplayBase* display, const Param& param);
    void NotifyDisplayOnDestroy(GUIDisplayBase& display);
    void NotifyWorkspaceRegionChanged();
    // Only marks the work, so many calls within a frame cost one check. ForceCheckWorkspaceState
    // does it at once.
    void SetCheckWorkspaceLayout() { m_checkWorkspaceState = true; }
    void ForceCheckWorkspaceState();
    void SetForceCheckAllDisplaysLayout() { m_forceCheckAllDisplaysLayout = true; }
    // Says that the wait has begun, not that the screen may sleep already.
    bool ActivateDeviceSleep() const { return m_deviceSleepSince.has_value(); }
    void SetActivateDeviceSleep(bool activate);
    void ExecuteOnLowMemoty();

    virtual void OnEnterScene();
    virtual void OnExitScene();
    virtual void MainLoop();

    void awake() override;
    void start() override;
    void onDisable() override;
    void onDestroy() override;

protected:
    // Called from awake; returning false disables the scene.
    virtual bool OnBuildScene() { return true; }
    // Called from start once the workspace is ready; returning false leaves the scene unentered.
    virtual bool InitializeUISystem() { return true; }
    virtual unsigned GetMergedCullingMaskInOpenedDisplays() const;
    virtual SceneObject* LoadPrefab(const std::string& path);
    // Called for Escape and Menu only, after the managers; used tells whether one of them took the
    // key.
    virtual void OnKeyDown(Key /*key*/, bool /*used*/) {}
    // The target is null for a press on nothing, and the scene's own object for one inside the
    // workspace.
    virtual void OnTouched(SceneObject* /*target*/, bool /*pressed*/, bool /*used*/) {}
    virtual void OnManagerNotify(GUIManagerBase&, GUIDisplayBase*, const Param&) {}

private:
    void AddManager(std::unique_ptr<GUIManagerBase> manager);
    GUIDisplayBase* MakeDisplay(const std::string& path, std::string_view id);
    void Bury(GUIDisplayBase& display, bool immediatly);
    void InitializeDisplaysOnWorkspace();
    void CheckDeviceSleepMode();
    void CheckClosedDisplaysLifeTime();
    void CheckActiveDisplaysLayout();
    void CheckWorkspaceState();
    void StartGarbageDisplaysWork();
    Routine DestroyGarbageDisplays();
    void OnKey(SceneObject* object, Key key);
    void OnPress(SceneObject* object, bool pressed);

    // Shared by all scenes. The first to awake holds it until it is disabled or exits.
    static inline Ref<GUISceneBase> s_current;

    Ref<GUIWorkspaceBase> m_workspace;
    std::vector<std::unique_ptr<GUIManagerBase>> m_guiManagers;
    std::vector<Ref<GUIDisplayBase>> m_displays;         // in the order in which they were built
    std::vector<Ref<GUIDisplayBase>> m_garbageDisplays;  // terminated; their objects are destroyed bit by bit
    // From id to path. std::less<> allows lookups by string_view without building a string.
    std::map<std::string, std::string, std::less<>> m_displayPrefabPaths;
    // When the wait for sleep began; empty while sleep is switched off.
    std::optional<double> m_deviceSleepSince;
    RoutineHandle m_garbageWork;
    // The first two start as true, so the first check covers everything.
    bool m_checkWorkspaceState = true, m_forceCheckAllDisplaysLayout = true, m_entered = false;
};

}  // namespace game
