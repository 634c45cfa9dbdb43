/*
 * Keeps the plates over world objects: takes them from a reserve of closed ones, lets them follow
 * the camera, sorts them by distance and scales them by zoom. OnPreLoop collects what is in the
 * way before the plates follow the view, and OnPostLoop asks for a new layout if the order has
 * become wrong. Opening and closing pass through OnDisplayActivated and OnDisplayUnactivated,
 * which keep the reserve up to date. The menus of orders are plates too, and share the selected
 * object in GUI_HUDNamePlate::ShowNameObjID.
 */
#include "ui/system/WorldGUIManager.h"

#include <algorithm>
#include <tuple>

#include "core/GameFlow.h"
#include "core/events/Raise.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "ui/hud/GUI_HUDFieldObjectMenu.h"
#include "ui/hud/GUI_HUDFieldObjectSelection.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "ui/hud/GUI_HUDTerritoryNamePlate.h"
#include "ui/hud/GUI_HUDWorldObjectMenu.h"
#include "ui/system/GUIWorkspace.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// Displays of objects

WorldPlates* WorldPlates::Instance() {
    return GUIScene::WorldGUIManager();
}
// Searches from the back, so the plate that closed last is used first. A waiting plate stays in
// the list until it opens: two calls without opening it in between return the same one.
Component* WorldGUIManager::MakeHUD(std::string_view id) {
    const auto waits = [&](const Ref<GUIDisplayBase>& display) { return display && display->PrefabID() == id; };
    const auto found = std::find_if(m_reservedDisplays.rbegin(), m_reservedDisplays.rend(), waits);
    return found == m_reservedDisplays.rend() ? OwnerScene()->CreateDisplay(id, true)
                                              : found->get();  // opening it removes it from the list
}
static BillboardDisplay* OpenedPlate(const IWorldObjUI& object, std::string_view name) {
    for (const auto& hud : object.HUDs()) {
        auto* const plate = dynamic_cast<BillboardDisplay*>(hud.get());
        if (plate && plate->IsOpened() && plate->PrefabID() == name) return plate;
    }
    return nullptr;
}
// An open plate of this name over the object is refreshed with the new parameters, so repeated
// calls don't pile up plates.
void WorldGUIManager::OpenPlate(IWorldObjUI& object, std::string_view name, const Param& param) {
    if (auto* const open = OpenedPlate(object, name)) return open->Refresh(param);
    if (auto* const made = dynamic_cast<BillboardDisplay*>(MakeHUD(name))) made->OpenOver(object, param);
}
void WorldGUIManager::ClosePlate(const IWorldObjUI& object, std::string_view name) {
    if (auto* const open = OpenedPlate(object, name)) open->Close();
}
const Component* WorldGUIManager::FindPlate(const IWorldObjUI& object, std::string_view name) const {
    return OpenedPlate(object, name);
}
void WorldGUIManager::OnDisplayActivated(GUIDisplayBase& display) {
    ForgetReserved(display);
    if (auto* const menu = dynamic_cast<GUI_HUDObjectMenu*>(&display)) m_menu = *menu;
}
void WorldGUIManager::ForgetReserved(const GUIDisplayBase& display) {
    // Also drops entries whose display no longer exists.
    std::erase_if(m_reservedDisplays, [&](const auto& waiting) { return !waiting || waiting.get() == &display; });
}
void WorldGUIManager::OnDisplayUnactivated(GUIDisplayBase& display) {
    // Removing it first keeps a display from being listed twice. One that is terminating isn't
    // kept, since it can't be opened again.
    ForgetReserved(display);
    if (!display.IsTerminating()) m_reservedDisplays.emplace_back(display);
}

void WorldGUIManager::CleanUpAllHUDs() {
    // Gathers the waiting and the open plates in a list of its own first, so that changes to
    // either list during the destruction don't disturb the loop.
    std::vector<Ref<GUIDisplayBase>> displays = std::exchange(m_reservedDisplays, {});
    for (GUIDisplayBase* display : OpenedDisplays()) displays.emplace_back(display);
    for (const auto& display : displays) OwnerScene()->DestroyDisplay(display);
    OwnerScene()->FlushGarbageDisplays();
}

// All displays of this manager are plates: only BillboardDisplay names it as its manager.
static const BillboardDisplay& PlateOf(const GUIDisplayBase& display) {
    return static_cast<const BillboardDisplay&>(display);
}
static BillboardDisplay& PlateOf(GUIDisplayBase& display) {
    return static_cast<BillboardDisplay&>(display);
}

// Order

// Compares distances in thousandths, so that plates side by side don't swap places whenever the camera trembles.
bool WorldGUIManager::DisplaysLayoutComparer(const GUIDisplayBase& lower, const GUIDisplayBase& upper) const {
    // Layer counts first, then AlwaysTopInLayer, then the negated distance, which puts the farther
    // plate lower: 12.3456 becomes -12345 and lies below 8.5, which becomes -8500.
    const auto place = [](const GUIDisplayBase& display) {
        return std::tuple(display.DisplayLayerID(), display.AlwaysTopInLayer(),
                          -static_cast<long>(PlateOf(display).worldDistance() * 1000));
    };
    return place(lower) < place(upper);
}

void WorldGUIManager::RepositionDisplays() {
    // Priorities start at 1 and rise in the order of the opened displays. They are set before the
    // base class does its part.
    int priority = 0;
    for (GUIDisplayBase* display : OpenedDisplays()) display->SetDisplayLayerPriority(++priority);
    GUIManager::RepositionDisplays();
}

void WorldGUIManager::OnPreLoop() {
    // The flags start afresh here and have to be complete before the loop below, so that a plate
    // that asks InTheWay() while it follows gets those of this frame.
    m_inTheWay = SniperViewManager::IS_SNIPER_VIEW ? BillboardDisplay::ForSniperView : 0;
    if (m_allianceScreenOpen) m_inTheWay |= BillboardDisplay::ForAllianceScreen;
    if (CheckShowWorldObjectMenu()) {
        m_inTheWay |= BillboardDisplay::ForMenu;
        if (!GameFlow::IsAt(StageType::StageField)) m_inTheWay |= BillboardDisplay::ForMenuAtHome;
    }
    const auto view = View();
    // Without a camera the view is empty, and Follow is called all the same.
    for (GUIDisplayBase* display : OpenedDisplays()) PlateOf(*display).Follow(view);
}
std::optional<CameraView> WorldGUIManager::View() const {
    const auto* const scene = dynamic_cast<const GUIScene*>(OwnerScene());
    const GUIWorkspace* const workspace = scene ? scene->Workspace() : nullptr;
    const Camera* const camera = workspace ? workspace->WorldUICamera() : nullptr;
    return camera ? std::optional<CameraView>(*camera) : std::nullopt;
}

void WorldGUIManager::SetCamera(Camera* camera) {
    const auto* const scene = dynamic_cast<const GUIScene*>(OwnerScene());
    if (scene && scene->Workspace()) scene->Workspace()->SetWorldUICamera(camera);
}
void WorldGUIManager::MakeWayForMap(bool isOpen) {
    // The open map uses the field's scale on every stage. Closing it brings the territory's scale
    // back only on the territory stage.
    const bool isAtHome = !isOpen && GameFlow::IsAt(StageType::StageTerritory);
    SetHUDScaleFactorIndex(isAtHome ? eHUDScaleFactor::TerritoryHUDScale : eHUDScaleFactor::FieldHUDScale);
    if (isOpen) CloseWorldObjectMenu();  // the player comes back to another view
    for (GUIDisplayBase* const plate : OpenedDisplays()) plate->Show(!isOpen);
}

// Sorts the plates again only if two that the player sees are clearly in the wrong order.
void WorldGUIManager::OnPostLoop() {
    constexpr float kMargin = 1;
    constexpr Rect kAllowableArea{-0.65f, -0.65f, 1.3f, 1.3f};  // a little more than the screen
    const BillboardDisplay* below = nullptr;
    for (const GUIDisplayBase* display : OpenedDisplays()) {
        const BillboardDisplay* const above = &PlateOf(*display);
        const bool together = below && below->DisplayLayerID() == above->DisplayLayerID() &&
                              below->AlwaysTopInLayer() == above->AlwaysTopInLayer();
        // Compares neighbours of the same group only. With the lower plate at distance 10, an
        // upper one at 10.8 may stay, but one at 11.5 calls for sorting. The margin saves a new
        // layout for small shifts, and plates well off the screen don't cause one.
        if (together && below->worldDistance() + kMargin < above->worldDistance() &&
            kAllowableArea.contains(below->viewportPosition()) && kAllowableArea.contains(above->viewportPosition())) {
            return SetDirtyDisplaysLayout();
        }
        below = above;
    }
}

// Size

WorldUIScale WorldUIScaleAt(const CameraZoom& zoom, Vec3 factors) {
    // Blends from the start factor towards the near or the far one. With zoom start 20, min 10,
    // max 40 and factors 1.2, 1, 0.6, a target of 30 gives rate 0.5 and scale 0.8; a target of 15
    // gives scale 1.1 and a zoomRate of -0.5.
    const auto [near, start, far] = std::tuple(factors.x, factors.y, factors.z);
    const bool nearer = zoom.target < zoom.start;
    const float end = nearer ? zoom.min : zoom.max;
    // The first two cases keep the division from having a zero divisor: no zoom gives 0, and a
    // zoom towards an end that equals the start counts as complete.
    const float rate = zoom.target == zoom.start ? 0
                       : end == zoom.start       ? 1
                                                 : clamp01((zoom.target - zoom.start) / (end - zoom.start));
    const float scale = start + ((nearer ? near : far) - start) * rate;
    return {{scale, scale, 1}, nearer ? -rate : rate};
}

const WorldUIScale& WorldGUIManager::GetWorldUIScale() {
    // Stores the current frame and compares the previous one with it, so the scale is worked out
    // once a frame. After a reset m_scaleFrame is empty, which equals no number and forces a new
    // calculation.
    if (std::exchange(m_scaleFrame, frame().number) == frame().number) return m_lastWorldUIScale;
    const auto* scene = dynamic_cast<const GUIScene*>(OwnerScene());
    const GUIWorkspace* workspace = scene ? scene->Workspace() : nullptr;
    // Without a workspace all three factors are 1, so the zoom leaves the scale at 1.
    const Vec3 factors = workspace ? workspace->GetWorldUIScaleFactor(static_cast<int>(m_scaleFactorIndex)) : Vec3(1);
    m_lastWorldUIScale = WorldUIScaleAt(GameCameraController::Zoom(), factors);
    return m_lastWorldUIScale;
}
void WorldGUIManager::SetHUDScaleFactorIndex(eHUDScaleFactor index) {
    m_scaleFactorIndex = index;
    // The kept scale was made with the factors of the old index, so it mustn't serve for the rest
    // of this frame.
    m_scaleFrame.reset();
}
void WorldGUIManager::OnChangeCameraZoom() {
    WorldGUIManager* manager = GUIScene::WorldGUIManager();
    if (!manager) return;
    // Has to come before RefreshLookup, so that a plate that asks for the scale there gets it for
    // the new zoom.
    manager->m_scaleFrame.reset();
    manager->RefreshLookup();
}
void WorldGUIManager::RefreshLookup() {
    const auto view = View();
    if (!view) return;
    for (GUIDisplayBase* display : OpenedDisplays()) PlateOf(*display).LookAtMyCamera(*view);
}

// Menus of orders

static void TellSelection(const ObjID& object) {
    Raise(UI_SHOW_FIELD_SELECT_MENU{object});
}

void WorldGUIManager::OpenTerritoryObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) {
    if (!target) return;
    CloseTerritoryObjectMenu();
    // Without orders no menu opens, but the object still becomes the one in ShowNameObjID.
    if (!orders.empty()) OpenHUD<GUI_HUDWorldObjectMenu>(target, {.operations = orders});
    GUI_HUDNamePlate::ShowNameObjID = target->OID();
}
void WorldGUIManager::CloseTerritoryObjectMenu() {
    if (auto* menu = FindOpenedDisplay<GUI_HUDObjectMenu>()) menu->Close();
}

void WorldGUIManager::OpenFieldObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) {
    if (!target) return;
    // Has to come first: it clears ShowNameObjID and reports the end of the old selection, while
    // the lines below set and report the new one.
    CloseFieldObjectMenu();
    OpenHUD<GUI_HUDFieldObjectSelection>(target);
    if (!orders.empty()) OpenHUD<GUI_HUDFieldObjectMenu>(target, {.operations = orders});
    GUI_HUDNamePlate::ShowNameObjID = target->OID();
    TellSelection(target->OID());
}
void WorldGUIManager::CloseFieldObjectMenu() {
    if (auto* selection = FindOpenedDisplay<GUI_HUDFieldObjectSelection>()) selection->Close();
    CloseTerritoryObjectMenu();
    // The same event reports the start and the end of a selection. ShowNameObjID is already
    // cleared when the end is reported, which tells the two apart. If nothing was selected, no
    // event goes out.
    const ObjID selected = std::exchange(GUI_HUDNamePlate::ShowNameObjID, {});
    if (!selected.IsEmpty()) TellSelection(selected);
}
void WorldGUIManager::CloseWorldObjectMenu() {
    GameFlow::IsAt(StageType::StageField) ? CloseFieldObjectMenu() : CloseTerritoryObjectMenu();
}

// The selection mark counts as a menu here. A field object without orders therefore still has an
// open menu for IsOpenedWorldObjectMenu, and the mark moves together with the menu.
std::vector<BillboardDisplay*> WorldGUIManager::OpenedMenus() const {
    std::vector<BillboardDisplay*> menus;
    for (GUIDisplayBase* display : OpenedDisplays()) {
        const bool isMenu = dynamic_cast<GUI_HUDObjectMenu*>(display) ||
                            dynamic_cast<GUI_HUDFieldObjectSelection*>(display);  // exists only on the field map
        if (isMenu) menus.push_back(static_cast<BillboardDisplay*>(display));
    }
    return menus;
}
bool WorldGUIManager::IsOpenedWorldObjectMenu(const ObjID& owner) const {
    // An empty ID is refused first, as it would otherwise match a menu that has no owner.
    return !owner.IsEmpty() &&
           std::ranges::any_of(OpenedMenus(), [&](const auto* menu) { return menu->OwnerObjID() == owner; });
}
bool WorldGUIManager::IsOpenedWorldObjectTerritoryNamePlate(const ObjID& owner) const {
    return !owner.IsEmpty() && std::ranges::any_of(OpenedDisplays(), [&](GUIDisplayBase* display) {
        const auto* plate = dynamic_cast<GUI_HUDTerritoryNamePlate*>(display);
        return plate && plate->OwnerObjID() == owner;
    });
}
void WorldGUIManager::SetPositionWorldObjectMenu(Vec3 position) {
    // Each menu keeps its own offset from the common position.
    for (BillboardDisplay* menu : OpenedMenus()) menu->object().setPosition(position + menu->relativePosition());
}
void WorldGUIManager::SetCheckWorldPosition(bool always) {
    for (BillboardDisplay* menu : OpenedMenus()) menu->alwaysCheckWorldPosition = always;
}
bool WorldGUIManager::CheckShowWorldObjectMenu() const {
    // Closing doesn't clear m_menu, so CheckVisibleCondition is also asked of a menu that is
    // waiting in the reserve.
    return m_menu && m_menu->CheckVisibleCondition();
}
GUI_HUDObjectMenu* WorldGUIManager::FindObjectMenuDisplay(eWorldObjectOrder order) const {
    for (BillboardDisplay* display : OpenedMenus()) {
        auto* menu = dynamic_cast<GUI_HUDObjectMenu*>(display);
        // The selection mark fails the cast and is passed over, since only menus have order
        // buttons.
        if (menu && menu->GetOrderButton(order)) return menu;
    }
    return nullptr;
}

}  // namespace game
