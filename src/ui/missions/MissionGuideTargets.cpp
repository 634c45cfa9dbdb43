// Finds the target of a mission guide's step on the screen.
#include "core/EnumNames.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/missions/MissionGuideStep.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/territory/EmptyTerritoryCVTO.h"

namespace game {

using Type = MissionGuideStep::Type;

// A guide that names the bottom menu bar may run while that bar doesn't exist. A step for the back
// button then goes to the title bar instead; other missing windows give null.
static GUIDisplayBase* FindWindow(const GUIScene& scene, std::string_view name, Type type) {
    if (GUIDisplayBase* const display = scene.GetDisplay(name)) return display;
    if (name.find("GUI_MainBottomMenuBar") == name.npos) return nullptr;
    return scene.GetDisplay(type == Type::BackButton ? "GUI_WindowTitleMenuBar" : "GUI_MainBottomMenuBar");
}
// A display that is still opening counts, so a target is found before its animation ends.
static bool IsOpen(const GUIDisplayBase& display) {
    return display.IsOpened() || display.IsOpening();
}
// Picks the display by the step's type. With openCheck the HUD plate must be open and the menu
// must belong to the very object meant; for the other types GetTargetDisplay checks the opening
// itself.
static GUIDisplayBase* FindDisplay(const MissionGuideStep& step, bool openCheck) {
    const GUIScene* const scene = GUIScene::Instance();
    if (!scene) return nullptr;
    // Comes before the row is asked for, as this step needs none.
    if (step.type == Type::Start) return scene->GetDisplay("GUI_MainBottomMenuBar");
    const auto* const row = step.Row();
    if (!row) return nullptr;
    const ObjID key = step.Key();
    if (step.type == Type::HUD) {
        // An object can have several plates, so the right one must also contain the control that
        // the row names.
        return scene->FindDisplay<BillboardDisplay>([&](BillboardDisplay& plate) {
            return plate.OwnerObjID().ContentID() == key.ContentID() && (!openCheck || IsOpen(plate)) &&
                   FindChildRecursive(&plate.object(), row->ControllerName);
        });
    }
    if (step.type == Type::WorldMenu) {
        const auto order = ParseEnum<eWorldObjectOrder>(row->OrderType);
        return scene->FindDisplay<GUI_HUDObjectMenu>([&](GUI_HUDObjectMenu& menu) {
            // The guide leads to the menu of one building, but the same order in another building's menu is as good. By
            // the time the guide hears of the touch, that menu has closed.
            const bool isMeant = openCheck ? menu.OwnerObjID().ContentID() == key.ContentID()
                                           : !menu.OwnerObjID().IsEmpty() || menu.LastOrder() == order;
            // An order that can't be parsed matches no menu, and neither does a menu without a
            // button for it.
            return order && menu.GetOrderButton(*order) && isMeant;
        });
    }
    return FindWindow(*scene, row->MainKey, step.type);
}
engine::SceneObject* MissionGuideStep::FindAtHome() const {
    ObjID id(Key().ContentID());
    if (id.Category() == EnumCategory::Building) {
        // The key names only a kind of building, so it is exchanged for the id of the player's
        // highest building of that kind. Without one there is no target.
        const auto building = User::BuildingContainer().GetBuildingHighest(static_cast<eBuildingKind>(id.KIND()));
        if (!building) return nullptr;
        id = building->MyObjID;
    }
    IWorldObjUI* const view = WorldObjectManager::FindWorldObject(id);
    return view ? &view->object() : nullptr;
}
engine::SceneObject* MissionGuideStep::GetTargetDisplay(bool openCheck) const {
    if (type == Type::TerritoryObject) {
        // A key with a kind means an object at home; kind 0 means an empty plot.
        if (Key().KIND() != 0) return FindAtHome();
        EmptyTerritoryCVTO* const plot = EmptyTerritoryCVTO::GetFrontEmptyKind();
        return plot ? &plot->object() : nullptr;
    }
    if (type == Type::Util || type == Type::HideGuide) return nullptr;
    GUIDisplayBase* const display = FindDisplay(*this, openCheck);
    // Checked here for all types, since FindWindow and the start step return displays that may be
    // closed.
    return display && (!openCheck || IsOpen(*display)) ? &display->object() : nullptr;
}

// Goes from the sheet to the item with the key's id, then to its block, then to a button in it. If
// the button isn't found the whole block is the target; an item that is missing or has no block
// gives null. The step must have a row, which GetTargetInput makes sure of.
static engine::SceneObject* FindInSheet(const MissionGuideStep& step, engine::SceneObject* sheetObject) {
    UISheet* const sheet = sheetObject ? sheetObject->get<UISheet>() : nullptr;
    const int place = sheet ? sheet->FindTutorialItem(step.Key().ContentID()) : -1;
    engine::SceneObject* const block = place < 0 ? nullptr : sheet->FindBlockGameObjectAt(place);
    engine::SceneObject* const button = block ? FindChildRecursive(block, step.Row()->SubControllerName) : nullptr;
    return button ? button : block;
}
engine::SceneObject* MissionGuideStep::GetTargetInput(bool openCheck) const {
    engine::SceneObject* const display = GetTargetDisplay(openCheck);
    const auto* const row = Row();
    // An object in the territory is touched itself, so there is no control to look for inside it.
    if (!display || type == Type::TerritoryObject) return display;
    if (type == Type::Start) {
        const auto* const bar = display->get<GUI_MainBottomMenuBar>();
        return bar ? bar->GetValidGuideChapterMissionNoticeBtn() : nullptr;
    }
    // Has to follow the start step, which works without a row; the types below read from it.
    if (!row) return nullptr;
    if (type == Type::WorldMenu) {
        const auto order = ParseEnum<eWorldObjectOrder>(row->OrderType);
        // The display was found as a GUI_HUDObjectMenu, so it has that component.
        auto* const button = order ? display->get<GUI_HUDObjectMenu>()->GetOrderButton(*order) : nullptr;
        return button ? &button->object() : nullptr;
    }
    engine::SceneObject* const control = FindChildRecursive(display, row->ControllerName);
    return type == Type::Sheet ? FindInSheet(*this, control) : control;
}

// Points at the unmet requirement in an open upgrade window while the guide is at its start step.
// This holds only as long as the building named by the constants exists and its level is not above
// the limit, the limit itself included.
engine::SceneObject* MissionGuideStep::GetRequirementTarget() const {
    using Constants = COMMON_CONST_INFO;
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const window = scene ? scene->GetDisplay<GUI_BuildingUpgradeWindow>() : nullptr;
    if (type != Type::Start || !window || !IsOpen(*window)) return nullptr;
    const auto building =
        User::BuildingContainer().FindBuilding(static_cast<eBuildingKind>(int{Constants::UPGRADE_NUDGE_BUILDING_KIND}));
    const bool isLow = building && building->BuildingLevel <= Constants::UPGRADE_NUDGE_BUILDING_LV;
    return isLow ? window->GetRequirementFailObject() : nullptr;
}

}  // namespace game
