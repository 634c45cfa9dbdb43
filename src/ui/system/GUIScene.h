// Opens and closes all windows:
//     Open<GUI_BuildingUpgradeWindow>({.buildingPosition = building.BuildingPosition()});
//     GUIScene::Instance()->CloseDisplay<GUI_BuildingUpgradeWindow>();
// It hands server messages and game events on to the open displays, and hides and shows whole groups of them.
#pragma once
#include "ui/system/GUIManager.h"
#include "ui/system/GUISceneBase.h"

namespace game {

namespace MessageBoxDefine {
struct Feedback;
}
class GUIWorkspace;
class GUI_ToastMessageGadget;
class MessageBoxDisplay;
class WorldGUIManager;

class GUIScene final : public GUISceneBase {
public:
    static GUIScene* Instance();  // null when there is none
    static game::MainGUIManager* MainGUIManager();
    static game::SystemGUIManager* SystemGUIManager();
    static game::WorldGUIManager* WorldGUIManager();
    GUIWorkspace* Workspace() const;

    bool FullScreenMode() const { return m_fullScreenMode; }
    void RefreshAll();

    // The main screen; see GUISceneMainScreen.cpp.
    static Routine LoadDefaultMainScreenWindows();
    void OpenDefaultMainScreenWindows();
    void CloseDefaultMainScreenWindows();
    void CloseAllWindowExceptMainScreenWindows();
    bool ShownDefaultMainScreenWindow() const { return m_shownDefaultMainScreenWindow; }
    void DisaapearMainMenuGroup(bool bIsInstance);
    void AppearMainMenuGroup(bool bIsInstance);  // true: also if they could slide away, but haven't
    bool DisAppearMainMenuGroup() const { return m_disAppearMainMenuGroup; }

    // Message boxes and toasts. They queue up until InitMessageControlSystem is called.
    void InitMessageControlSystem();
    void ResetMessageControlSystem();
    MessageBoxDisplay* CreateMessageBoxDisplay(std::string_view id);
    GUI_ToastMessageGadget* CreateToastMessageDisplay(std::string_view id);
    static void ShutDown();  // after removing all messages
    int DestroyAllDisplays(bool immediatly) override;

    // A group stays hidden while any key holds it. Keys are counted: each Hide needs a Show with the same key.
    void HideUIGroup(std::string_view key);
    void ShowUIGroup(std::string_view key);
    void HideMainMenuGroup(std::string_view key);
    void ShowMainMenuGroup(std::string_view key);
    void ShowMainMenuGroup();  // releases all keys
    bool FindHiddenMainMenuGroup(std::string_view key) const { return m_hiddenMainMenu.contains(key); }
    void HideHUDGroup(std::string_view key, bool bIsInSniper = false);
    void ShowHUDGroup(std::string_view key, bool bIsInSniper = false);
    bool HiddenUIGroup() const { return !m_hiddenUIs.empty(); }
    bool HiddenMainMenuGroup() const { return !m_hiddenMainMenu.empty(); }
    bool HiddenHUDs() const { return !m_hiddenHUDs.empty(); }

    void OnPacketReceived(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error);
    void OnEventDispatched(std::string_view eventID, const EventParam& param);
    void OnEventUpdated(const EventIDs& eventIDs);

protected:
    bool OnBuildScene() override;
    bool InitializeUISystem() override;
    unsigned GetMergedCullingMaskInOpenedDisplays() const override;
    SceneObject* LoadPrefab(const std::string& path) override;
    void OnManagerNotify(GUIManagerBase& manager, GUIDisplayBase* display, const Param& param) override;

private:
    using HiddenGroup = std::map<std::string, int, std::less<>>;
    static bool Hide(HiddenGroup& group, std::string_view key);  // true: it is the first key
    static bool Show(HiddenGroup& group, std::string_view key);  // true: it was the last key
    template <class Call>
    void TellManagers(const Call& call);
    void OnMessageBox(const MessageBoxDefine::Feedback& answer);

    HiddenGroup m_hiddenUIs, m_hiddenMainMenu, m_hiddenHUDs;
    bool m_shownDefaultMainScreenWindow = false, m_disAppearMainMenuGroup = false, m_fullScreenMode = false;
};

// Null when there is no scene, no such window, or when it closed itself at once.
template <std::derived_from<GUIDisplayBase> D, std::same_as<Param> P>
D* Open(const P& param) {
    GUIScene* scene = GUIScene::Instance();
    D* display = scene ? scene->OpenDisplay<D>(param) : nullptr;
    return display && display->IsOpened() ? display : nullptr;
}
template <std::derived_from<GUIDisplayBase> D>
D* Open() {
    return Open<D>(Param());
}
template <std::derived_from<GUIDisplayBase> D>
D* Open(typename D::PARAM param) {
    return Open<D>(Param(std::move(param)));
}

}  // namespace game
