#include "model/missions/MissionGuideStep.h"

#include <algorithm>
#include <utility>

#include "core/EnumNames.h"
#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/tasks/UserTimedTaskManager.h"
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

Type MissionGuideStep::TypeOf(std::string_view name) {
    static constexpr std::pair<std::string_view, Type> kTypes[] = {{"BUTTON", Type::Button},
                                                                   {"SHEET", Type::Sheet},
                                                                   {"WORLDMENU", Type::WorldMenu},
                                                                   {"HUD", Type::HUD},
                                                                   {"UTIL", Type::Util},
                                                                   {"TERRITORY_OBJECT", Type::TerritoryObject},
                                                                   {"HIDE_GUIDE", Type::HideGuide},
                                                                   {"BACKBUTTON", Type::BackButton}};
    const auto* const found = std::ranges::find(kTypes, name, &std::pair<std::string_view, Type>::first);
    if (found != std::end(kTypes)) return found->second;
    if (name != "FIELD_OBJECT" && name != "DEFAULT") QDebug::LogError("Mission Guide Cant Create");
    return Type::Unknown;
}
const gen::CLIENT_MISSION_GUIDE_TABLE* MissionGuideStep::Row() const {
    return index == kStart ? nullptr : CLIENT_MISSION_GUIDE::Instance().GetTABLE(kind, index);
}
ObjID MissionGuideStep::Key() const {
    const auto* const row = Row();
    return row && !row->OBJID.empty() ? row->OBJID[0] : ObjID();
}

// Where it is on the screen

static GUIDisplayBase* FindWindow(const GUIScene& scene, std::string_view name, Type type) {
    if (GUIDisplayBase* const display = scene.GetDisplay(name)) return display;
    if (name.find("GUI_MainBottomMenuBar") == name.npos) return nullptr;
    return scene.GetDisplay(type == Type::BackButton ? "GUI_WindowTitleMenuBar" : "GUI_MainBottomMenuBar");
}
static bool IsOpen(const GUIDisplayBase& display) {
    return display.IsOpened() || display.IsOpening();
}
static GUIDisplayBase* FindDisplay(const MissionGuideStep& step, bool openCheck) {
    const GUIScene* const scene = GUIScene::Instance();
    if (!scene) return nullptr;
    if (step.type == Type::Start) return scene->GetDisplay("GUI_MainBottomMenuBar");
    const auto* const row = step.Row();
    if (!row) return nullptr;
    const ObjID key = step.Key();
    if (step.type == Type::HUD) {
        return scene->FindDisplay<BillboardDisplay>([&](BillboardDisplay& plate) {
            return plate.OwnerObjID().ContentID() == key.ContentID() && (!openCheck || IsOpen(plate)) &&
                   FindChildRecursive(&plate.object(), row->ControllerName);
        });
    }
    if (step.type == Type::WorldMenu) {
        const auto order = ParseEnum<eWorldObjectOrder>(row->OrderType);
        return scene->FindDisplay<GUI_HUDObjectMenu>([&](GUI_HUDObjectMenu& menu) {
            // He is led to the menu of one building, but the same order of another one is as good.
            const bool isMeant = openCheck ? menu.OwnerObjID().ContentID() == key.ContentID()  //
                                           : !menu.OwnerObjID().IsEmpty();
            return order && menu.GetOrderButton(*order) && isMeant;
        });
    }
    return FindWindow(*scene, row->MainKey, step.type);
}
engine::SceneObject* MissionGuideStep::FindAtHome() const {
    ObjID id(Key().ContentID());
    if (id.Category() == EnumCategory::Building) {
        const auto building = User::BuildingContainer().GetBuildingHighest(static_cast<eBuildingKind>(id.KIND()));
        if (!building) return nullptr;
        id = building->MyObjID;
    }
    IWorldObjUI* const view = WorldObjectManager::FindWorldObject(id);
    return view ? &view->object() : nullptr;
}
engine::SceneObject* MissionGuideStep::GetTargetDisplay(bool openCheck) const {
    if (type == Type::TerritoryObject) {
        if (Key().KIND() != 0) return FindAtHome();
        EmptyTerritoryCVTO* const plot = EmptyTerritoryCVTO::GetFrontEmptyKind();
        return plot ? &plot->object() : nullptr;
    }
    if (type == Type::Util || type == Type::HideGuide) return nullptr;
    GUIDisplayBase* const display = FindDisplay(*this, openCheck);
    return display && (!openCheck || IsOpen(*display)) ? &display->object() : nullptr;
}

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
    if (!display || type == Type::TerritoryObject) return display;
    if (type == Type::Start) {
        const auto* const bar = display->get<GUI_MainBottomMenuBar>();
        return bar ? bar->GetValidGuideChapterMissionNoticeBtn() : nullptr;
    }
    if (!row) return nullptr;
    if (type == Type::WorldMenu) {
        const auto order = ParseEnum<eWorldObjectOrder>(row->OrderType);
        auto* const button = order ? display->get<GUI_HUDObjectMenu>()->GetOrderButton(*order) : nullptr;
        return button ? &button->object() : nullptr;
    }
    engine::SceneObject* const control = FindChildRecursive(display, row->ControllerName);
    return type == Type::Sheet ? FindInSheet(*this, control) : control;
}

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

// What he has done already

bool MissionGuideStep::ConfirmTimedTaskJumping() const {
    const auto* const row = Row();
    if (!row || row->TimeTaskJump.size() < 3 || std::ranges::any_of(row->TimeTaskJump, &ObjID::IsEmpty)) return false;
    return ConfirmTimedTaskJumping(row->TimeTaskJump[0], row->TimeTaskJump[1], row->TimeTaskJump[2]);
}
bool MissionGuideStep::ConfirmTimedTaskJumping(const ObjID& target, const ObjID& acceleration, const ObjID& work) {
    return User::UserTimedTaskManager().First(static_cast<EnumAcceleration>(acceleration.KIND()),
                                              [&](const UserTimedTaskObj& task) {
                                                  return task.TargetObjID.ContentID() == target.ContentID() &&
                                                         (target.Category() == EnumCategory::Building ||
                                                          static_cast<std::uint64_t>(task.WorkingKind) == work.KIND());
                                              }) != nullptr;
}
bool MissionGuideStep::IsHidingGuide() const {
    const auto* const row = Row();
    if (!row || Key().Category() != EnumCategory::FieldTask || row->TimeTaskJump.empty()) return false;
    const std::uint64_t target = row->TimeTaskJump[0].ContentID();
    return Field::FieldTaskContainer().Exists(
        [&](const FieldTaskObj& task) { return task.DefenderID.ContentID() == target && Util::IsMyFieldTask(task); });
}

}  // namespace game
