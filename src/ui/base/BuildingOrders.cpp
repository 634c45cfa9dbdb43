// What each order to a building does. An order that opens a window without parameters needs only the window's name.
#include <algorithm>

#include "core/Enums.h"
#include "core/PlayerMessage.h"
#include "core/Windows.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/BuildingObj.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "requests/Base.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_KeyItemWindow.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/hud/GUI_HUDUnlock.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/player/DetailWindows.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/troops/GUI_BuildinginfoWindow22.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/BuildingCVTO.h"

namespace game {
using enum eBuildingKind;
using enum eWorldObjectOrder;

// Buildings

static void ShowDetails(BuildingCVTO& building) {
    Windows::Open<GUI_BuildingDetailWindow>({.kind = building.buildingKind, .position = building.BuildingPosition()});
}
static void Upgrade(BuildingCVTO& building) {
    if (!building.Building()) return;
    Windows::Open<GUI_BuildingUpgradeWindow>({.buildingPosition = building.BuildingPosition()});
    const std::int64_t step = building.buildingKind == HEAD_QUARTER      ? 100007
                              : building.buildingKind == VEHICLE_FACTORY ? 100008
                                                                         : 0;
    if (step && building.Building()->BuildingLevel == 1) CorvaneTrackerManager::TrackerEventFunnelKpi(step);
}
static void SpeedUp(const BuildingCVTO::Task& task) {
    if (task) GUI_TimedTaskAccelerationPopup::DoOpenByCondition(task->MyObjID);
}
static void SpeedUpMenuTask(BuildingCVTO& building) {
    SpeedUp(building.TaskToSpeedUp());
}
static void Collect(BuildingCVTO& building) {
    SendHandle::SendGS_BUILDING_ASSIGN_REQ(building.buildingKind, building.BuildingPosition());
}

// Production

static void ProduceUnits(BuildingCVTO& building) {
    Windows::Open<GUI_UnitProductWindow>({.buildingKind = building.buildingKind});
}
static void ProduceItems(BuildingCVTO& building) {
    Windows::Open<GUI_KeyItemWindow>({.buildingPosition = building.BuildingPosition()});
}
static void ProduceMissiles(BuildingCVTO& building) {
    if (building.buildingKind == MISSILE_CENTER) Windows::Open("GUI_MissileCenterWindow");
}
static void ShowUnits(BuildingCVTO& building) {
    Windows::Open<GUI_BuildinginfoWindow22>({.buildingKind = building.buildingKind});
}
static void SpeedUpWork(BuildingCVTO& building) {
    const BuildingCVTO::Task work = User::UserTimedTaskManager().First(
        building.OID(), [](const UserTimedTaskObj& task) { return task.AccelerationOfProduct(); });
    switch (building.buildingKind) {
        case BARRACK:
        case VEHICLE_FACTORY:
        case AIRCRAFT_FACTORY:
            if (work) Windows::Open<GUI_UnitProductWindow>({building.buildingKind, work->WorkingKind, true});
            return;
        case MARKET:
        case EQUIPMENT_FACTORY:
        case DEPOT:
            return ProduceItems(building);
        case LAB:
            if (User::UserTimedTaskManager().Contains(building.OID())) {
                Windows::Open<GUI_TacticsLabTechTreeWindow>({.timedTaskHeroAutoSelect = true});
            }
            return;
        case MAINTENANCE:
            return SpeedUpMenuTask(building);
        default:
            return SpeedUp(work);
    }
}

// Heroes

static void ShowHeroes(BuildingCVTO&) {
    if (User::HeroContainer().Repository().empty()) {
        PlayerMessage::Notice(Util::Text("COMMON_UNIT_SLOT_BATTLE_MOVE"), Util::Text("BASE_UI_BAR_DETAIL_DESC_07"));
    } else {
        Windows::Open<GUI_HeroCampWindow2>(GUI_HeroCampWindow2::PARAM());
    }
}

// Battles

static void OpenSuppressions(EnumExploreBattleType type) {
    const auto& contents = Global::ContentStateManager();
    const bool isOpen =
        contents.GetContentStateActive(EnumContentState::EXPLORE_ENTER) &&
        (type == EnumExploreBattleType::Suppression || contents.GetContentStateActive(EnumContentState::EXPLORE_EVENT));
    if (isOpen) {
        Windows::Open<GUI_SuppressionWindow>({type});
    } else {
        PlayerMessage::Toast(Util::Text("COMMON_SYSTEM_MESSAGE_COMINGSOON"));
    }
}

struct BuildingOrder {
    eWorldObjectOrder order;
    void (*give)(BuildingCVTO& building) = nullptr;
    std::string_view window = {};
    bool isLogged = false;   // only for buildings whose look says so
    bool isForHome = false;  // refused on another server
};
static const BuildingOrder kOrders[] = {
    {BuildingInformation, &ShowDetails},
    {.order = UpgradeBuilding, .give = &Upgrade, .isLogged = true},
    {.order = RepairBuilding, .window = "GUI_DurabilityPopup"},
    {WorkAcceleration, &SpeedUpMenuTask},
    {InternalWorkAcceleration, &SpeedUpWork},
    {.order = HeadQuarterBuff, .window = "GUI_BuffPopup"},
    {.order = ProductSoldier, .give = &ProduceUnits, .isLogged = true},
    {.order = ProductHero, .window = "GUI_BarMainWindow"},
    {.order = ProductVehicle, .give = &ProduceUnits, .isLogged = true},
    {ProductAircraft, &ProduceUnits},
    {ProductMissile, &ProduceMissiles},
    {.order = ProductEquipment, .window = "GUI_EquipmentLaboratoryWindow"},
    {ProductAccel, &ProduceItems},
    {ProductHeroExp, &ProduceItems},
    {ProductUpgradeItem, &ProduceItems},
    {SoldierStatus, &ShowUnits},
    {VehicleStatus, &ShowUnits},
    {AircraftStatus, &ShowUnits},
    {.order = ResourceStatus, .window = "GUI_ResourceStorageWindow"},
    {.order = LabOrder, .window = "GUI_TacticsLabWindow"},
    {.order = RaderSearch, .window = "GUI_SearchPopup"},
    {.order = OperationCenter, .window = "GUI_SecretOperationListInfoWindow"},
    {.order = PrisionCamp, .window = "GUI_PrisonCampWindow"},
    {.order = Market, .window = "GUI_MarketWindow"},
    {.order = SecretSafe, .window = "GUI_SecretsafeInfoWindow"},
    {.order = ForgottenLab, .window = "GUI_ForgottenlaboratoryWindow"},
    {.order = GuildMemberBattle, .window = "GUI_GuildMemberBattleWindow"},
    {Customizing, [](BuildingCVTO&) { Windows::Open<GUI_CustomizingWindow>({EnumCustomizingType::IsleSkin}); }},
    {.order = GachaSystem, .window = "GUI_DirectingGachaWindow"},
    {AssignProduct, &Collect},
    {.order = AssignOperation, .window = "GUI_SecretOperationListInfoWindow"},
    {HeroHeal, &ShowHeroes},
    {Imprisoned, &ShowHeroes},
    {.order = AssignBail, .window = "GUI_PrisonCampWindow"},
    {.order = DefenceDeckInfo, .window = "GUI_DefenceBasePopup"},
    {.order = SniperView,
     .give = [](BuildingCVTO&) { SniperViewManager::InitSniperView(); },
     .isLogged = true,
     .isForHome = true},
    {Suppression, [](BuildingCVTO&) { OpenSuppressions(EnumExploreBattleType::Suppression); }},
    {SuppressionEvent, [](BuildingCVTO&) { OpenSuppressions(EnumExploreBattleType::SuppressionEvent); }},
};

void BuildingCVTO::OnOrder(eWorldObjectOrder order) {
    const auto* const known = std::ranges::find(kOrders, order, &BuildingOrder::order);
    if (known == std::end(kOrders)) return;
    if (known->isForHome && RuntimeData::IsInAwayServer()) {
        return PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    }
    if (known->give) known->give(*this);
    if (!known->window.empty()) Windows::Open(known->window);
    if (known->isLogged && Look().isLogged) SendFunnelLog();
}

// A tap on a locked building unlocks it, tells why that isn't possible yet, or leads to the battle that comes first.
void BuildingCVTO::UnlockOrExplain() const {
    const auto building = Building();
    const auto* const row = building ? building->GetDefaultQDT() : nullptr;
    if (!row || (building->BuildingStatus == eBuildingStatus::Enable && IsUnlocked())) return;
    if (const LockNeed need = NeedOf(*row); !need.isMet) {
        if (need.stage && Util::VerifyRequirements(row->RepairHUDRequirements)) {
            Util::GotoSuppressionPopupDirect(need.stage);
        }
        return;
    }
    GUI_HUDUnlock::AskOrExplain(buildingKind, [this] { SendHandle::SendGS_BUILDING_UNLOCK_REQ(buildingKind); });
}

}  // namespace game
