/*
 * Connects the game to the UI: it creates the display managers, subscribes to packets, events,
 * camera input and holds, and passes packets and events on to the managers and their displays. It
 * also tracks three groups that can be hidden, each with holders counted by key, and turns their
 * state into culling masks for the workspace's cameras. The Windows functions at the end let other
 * code reach displays by name; without a scene they do nothing, or return null or false.
 */
#include "ui/system/GUIScene.h"

#include "core/InputBlock.h"
#include "core/Windows.h"
#include "core/events/GameEventHandler.h"
#include "core/jobs/Held.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Named.h"
#include "net/NetGame.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/WorldGUIManager.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/SniperViewManager.h"

namespace game {

using Layer = GUIWorkspace::UICameraLayer;

GUIScene* GUIScene::Instance() {
    // Null if there is no scene or it is of another type, so the callers below test the result.
    return dynamic_cast<GUIScene*>(GUISceneBase::Instance());
}
game::MainGUIManager* GUIScene::MainGUIManager() {
    return Instance() ? Instance()->GetGUIManager<game::MainGUIManager>() : nullptr;
}
game::SystemGUIManager* GUIScene::SystemGUIManager() {
    return Instance() ? Instance()->GetGUIManager<game::SystemGUIManager>() : nullptr;
}
game::WorldGUIManager* GUIScene::WorldGUIManager() {
    const GUIScene* const scene = Instance();
    return scene ? scene->GetGUIManager<game::WorldGUIManager>() : nullptr;
}
GUIWorkspace* GUIScene::Workspace() const {
    return dynamic_cast<GUIWorkspace*>(GUISceneBase::Workspace());
}

bool GUIScene::OnBuildScene() {
    InitializeUIDrawcallSettings();
    GameCameraController::OnDragStartProceEvent.add({this, &GUIScene::DisaapearMainMenuGroup});
    GameCameraController::onChangeZoom.add({*this, [](float) { WorldGUIManager::OnChangeCameraZoom(); }});
    // The key makes this hold one holder among others: its release brings the main menu back only
    // if no other key still hides it.
    Held::Changed.add({*this, [this](Hold hold, bool held) {
                           static constexpr std::string_view kKey = "Held";
                           if (hold == Hold::Touches) Util::BlockInput(kKey, held);
                           if (hold == Hold::MainMenu) held ? HideMainMenuGroup(kKey) : ShowMainMenuGroup(kKey);
                       }});
    return true;
}

bool GUIScene::InitializeUISystem() {
    // The order of creation matters, because TellManagers walks the list from its end.
    CreateGUIManager<game::WorldGUIManager>();
    const auto main = CreateGUIManager<game::MainGUIManager>().CalcAllowablePanelDepth();
    CreateGUIManager<game::SystemGUIManager>();
    if (GUIWorkspace* workspace = Workspace()) {
        // The main manager's range is 262144 to 393215. The curtain takes its top, the touch
        // blocker takes 393216, which is the lowest depth of the system manager, and the world
        // blocker takes 262143, just below the range.
        workspace->SetBorderCurtainPanelDepth(main.maxDepth);
        workspace->SetTouchBlockerPanelDepth(main.maxDepth + 1);
        workspace->SetWorldBlockerPanelDepth(main.minDepth - 1);
    }
    auto& hub = GameEventHandler::Instance();
    hub.Dispatcher().AttachWholeListener({this, &GUIScene::OnEventDispatched}, eEventPriority::Lowest);
    hub.Updater().AttachWholeListener({this, &GUIScene::OnEventUpdated}, eEventPriority::Lowest);
    NetGame::Instance().AddPostPacketReceiver({this, &GUIScene::OnPacketReceived},
                                              NetGame::ePacketReceiverPriority::UILevel);
    return true;
}

SceneObject* GUIScene::LoadPrefab(const std::string& path) {
    return ResourcesEx::Load<SceneObject>(GamePath::UI, path);
}

// Joins the layers of the open displays that are attached to the workspace. A display without a
// setting adds nothing, and the result is 0 if none qualifies.
unsigned GUIScene::GetMergedCullingMaskInOpenedDisplays() const {
    unsigned mask = 0;
    for (const GUIDisplayBase* display : Displays()) {
        const auto* setting = display->DisplaySetting();
        if (display->IsOpened() && setting && setting->m_attachToWorkspace) mask |= display->RenderCullingMask();
    }
    return mask;
}

// Messages and events reach the system's displays first, and those over the world last.
template <class Call>
void GUIScene::TellManagers(const Call& call) {
    for (std::size_t i = GuiManagers().size(); i-- > 0;) {
        if (auto* manager = dynamic_cast<GUIManager*>(GuiManagers()[i].get())) call(*manager);
    }
}
void GUIScene::OnPacketReceived(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error) {
    TellManagers([&](GUIManager& manager) { manager.NotifyGamePacketReceived(protocol, packet, error); });
}
void GUIScene::OnEventDispatched(std::string_view eventID, const EventParam& param) {
    TellManagers([&](GUIManager& manager) { manager.NotifyGameEventDispatched(eventID, param); });
}
void GUIScene::OnEventUpdated(const EventIDs& eventIDs) {
    TellManagers([&](GUIManager& manager) { manager.NotifyGameEventUpdated(eventIDs); });
}

// Only a full-screen notice has an effect here, and the last one wins, whichever display sent it.
void GUIScene::OnManagerNotify(GUIManagerBase&, GUIDisplayBase*, const Param& param) {
    if (const auto* notice = param.As<FullScreenParam>()) m_fullScreenMode = notice->fullScreen;
}
void GUIScene::RefreshAll() {
    for (const auto& manager : GuiManagers()) manager->RedrawAllDisplays();
}

// Hidden groups

bool GUIScene::Hide(HiddenGroup& group, std::string_view key) {
    if (key.empty()) return false;
    // True tells the caller that the group has just become hidden and the masks must change. If A
    // hides twice and then B once, only A's first call returns true.
    const bool first = group.empty();
    ++group[std::string(key)];
    return first;
}
bool GUIScene::Show(HiddenGroup& group, std::string_view key) {
    // True only when the last holder lets go: after two hides by A and one by B, it takes all
    // three releases. An unknown key changes nothing, so a surplus release can't undo another
    // key's hold.
    const auto holder = group.find(key);
    if (holder == group.end() || --holder->second > 0) return false;
    group.erase(holder);
    return group.empty();
}

static void TakeLayersFrom(GUIWorkspace& workspace, Layer camera, std::initializer_list<Layer> layers) {
    const int number = GUIWorkspace::GetRenderLayer(camera);
    const Camera* const found = workspace.GetUICameraByRenderLayer(number);
    if (!found) return;
    // Starts from the camera's present mask and clears one bit per layer: 14 without layer 2
    // becomes 14 & ~4 = 10. Negative layer numbers are left out, because shifting by them is
    // undefined.
    unsigned mask = found->cullingMask;
    for (const Layer layer : layers) {
        if (const int taken = GUIWorkspace::GetRenderLayer(layer); taken >= 0) mask &= ~(1u << taken);
    }
    workspace.OverwriteCameraCullingMask(number, mask);
}
// Groups share cameras, so each camera first gets all its layers back, and then loses those that are still hidden.
static void ShowWhatNobodyHides(const GUIScene& scene) {
    GUIWorkspace* const workspace = scene.Workspace();
    if (!workspace) return;
    for (const Layer camera : {Layer::UI, Layer::UICAM_Floor, Layer::C4}) {
        workspace->RevertOverwrittenCameraCullingMask(GUIWorkspace::GetRenderLayer(camera));
    }
    if (scene.HiddenMainMenuGroup()) TakeLayersFrom(*workspace, Layer::UI, {Layer::UI_MainMenuGroup});
    if (scene.HiddenUIGroup()) {
        // The main menu's layer is taken here too, because it shares this camera and must vanish
        // with the rest of the UI even while its own group is shown.
        TakeLayersFrom(*workspace, Layer::UI, {Layer::UI, Layer::UI_MainMenuGroup});
        TakeLayersFrom(*workspace, Layer::UICAM_Floor, {Layer::UICAM_Floor});
    }
    // An empty mask leaves this camera no layer to draw, so there is no need to take layers away
    // one by one.
    if (scene.HiddenHUDs()) workspace->OverwriteCameraCullingMask(GUIWorkspace::GetRenderLayer(Layer::C4), 0);
}

void GUIScene::HideUIGroup(std::string_view key) {
    if (Hide(m_hiddenUIs, key)) ShowWhatNobodyHides(*this);
}
void GUIScene::ShowUIGroup(std::string_view key) {
    if (Show(m_hiddenUIs, key)) ShowWhatNobodyHides(*this);
}

void GUIScene::HideMainMenuGroup(std::string_view key) {
    if (Hide(m_hiddenMainMenu, key)) ShowWhatNobodyHides(*this);
}
void GUIScene::ShowMainMenuGroup(std::string_view key) {
    if (!Show(m_hiddenMainMenu, key)) return;
    AppearMainMenuGroup(true);
    ShowWhatNobodyHides(*this);
}
void GUIScene::ShowMainMenuGroup() {
    // Drops all holders at once, whatever their counts. One that releases its key later finds no
    // entry and changes nothing.
    if (std::exchange(m_hiddenMainMenu, {}).empty()) return;
    ShowWhatNobodyHides(*this);
    AppearMainMenuGroup(true);
}

void GUIScene::HideHUDGroup(std::string_view key, bool bIsInSniper) {
    // The sniper marks change only with the call that hides the group first or shows it last; the
    // flag of a holder in between isn't used.
    if (!Hide(m_hiddenHUDs, key)) return;
    ShowWhatNobodyHides(*this);
    if (bIsInSniper) SniperViewManager::SniperHeadupMarkEnable(false);
}
void GUIScene::ShowHUDGroup(std::string_view key, bool bIsInSniper) {
    if (!Show(m_hiddenHUDs, key)) return;
    ShowWhatNobodyHides(*this);
    if (bIsInSniper) SniperViewManager::SniperHeadupMarkEnable(true);
}

int GUIScene::DestroyAllDisplays(bool immediatly) {
    m_fullScreenMode = false;
    m_hiddenHUDs.clear();  // destroyed windows don't show again what they have hidden
    // Must follow the clearing, because it reads the groups. The UI and main menu groups keep
    // their holders, so their layers are taken away again.
    ShowWhatNobodyHides(*this);
    return GUISceneBase::DestroyAllDisplays(immediatly);
}

// The functions of core/Windows.h

GUIDisplayBase* Windows::Open(std::string_view name) {
    return Open(name, Param());
}
GUIDisplayBase* Windows::Open(std::string_view name, const Param& param) {
    GUIScene* const scene = GUIScene::Instance();
    GUIDisplayBase* const display = scene ? scene->OpenDisplay(name, param) : nullptr;
    // A display that exists but isn't open after the call is returned as null, so callers can
    // treat any result as an open window.
    return display && display->IsOpened() ? display : nullptr;
}
GUIDisplayBase* Windows::Find(std::string_view name) {
    const GUIScene* const scene = GUIScene::Instance();
    GUIDisplayBase* const display = scene ? scene->GetDisplay(name) : nullptr;
    return display && display->IsOpened() ? display : nullptr;
}
void Windows::Close(std::string_view name) {
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay(name);
}
void Windows::CloseAll() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseAllWindowExceptMainScreenWindows();
}
// Holders are counted, so each hide needs a show with the same key.
void Windows::HideMainMenu(std::string_view key, bool isHidden) {
    GUIScene* const scene = GUIScene::Instance();
    if (scene) isHidden ? scene->HideMainMenuGroup(key) : scene->ShowMainMenuGroup(key);
}
void Windows::HidePlates(std::string_view key, bool isHidden, bool isInSniper) {
    GUIScene* const scene = GUIScene::Instance();
    if (scene) isHidden ? scene->HideHUDGroup(key, isInSniper) : scene->ShowHUDGroup(key, isInSniper);
}
void Windows::BringMainMenuBack() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->AppearMainMenuGroup(false);
}
void Windows::OpenMainScreen() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->OpenDefaultMainScreenWindows();
}
bool Windows::IsMainScreenOpen() {
    const GUIScene* const scene = GUIScene::Instance();
    return scene && scene->ShownDefaultMainScreenWindow();
}

static const Named<GUIScene> s_named;

}  // namespace game
