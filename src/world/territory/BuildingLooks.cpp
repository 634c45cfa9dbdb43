/*
 * Holds the table of what sets each kind of building apart and answers two questions from it.
 * LookOf finds the line of a kind, or a plain default for kinds that have none. MenuOf turns such
 * a line into the list of orders for a tap, depending on whether a task can be sped up at that
 * moment. Nothing here changes after the start or knows about a single building, so the state of a
 * task has to come from the caller.
 */
#include "world/territory/BuildingLooks.h"

#include <algorithm>

#include "core/Enums.h"

namespace game {
using enum eBuildingKind;
using enum eWorldObjectOrder;

// Several kinds share these animations, though each has its own effect number.
static constexpr std::string_view kAircraftFire = "fx_territory_aircraftfactory_damage";
static constexpr std::string_view kVehicleFire = "fx_territory_vehiclefactory_damage";

// One line for each kind; the order of the lines has no meaning, but the fields must follow the
// order of the struct. A field that is left out keeps its default, such as no fire, Rest::Never
// and SpeedUp::Upgrade. A line with a fire also needs a fireState, because BuildingCVTO builds the
// names of the animations from it: "fx_territory_inn_damage" becomes
// "fx_territory_inn_damage_idle" and "fx_territory_inn_damage_end".
static const BuildingLook kLooks[] = {
    {.kind = HEAD_QUARTER,
     .menu = {UpgradeBuilding, HeadQuarterBuff, Customizing, SniperView},
     .fire = 11002,
     .fireState = "fx_territory_headquarter_damage",
     .isCollected = true,
     .isLogged = true,
     .burnsInTutorial = true},
    {.kind = LAB, .menu = {UpgradeBuilding, LabOrder}, .fire = 11021, .fireState = kAircraftFire, .rest = Rest::Idle},
    {.kind = EMBASSY, .menu = {UpgradeBuilding}, .fire = 11022, .fireState = kVehicleFire, .isCollected = true},
    {.kind = MARKET,
     .menu = {UpgradeBuilding, Market, ProductHeroExp},
     .rest = Rest::IdleWithoutProducts,
     .isCollected = true},
    {.kind = RADARBASE, .menu = {UpgradeBuilding, RaderSearch}, .idleState = "idle_1"},
    {.kind = MISSILE_CENTER, .menu = {UpgradeBuilding, ProductMissile}},
    {.kind = SECRETSAFE, .menu = {UpgradeBuilding, SecretSafe}},
    {.kind = FORGOTTENLAB,
     .menu = {ForgottenLab},
     .fire = 11023,
     .fireState = "fx_territory_forgottenlab_damage",
     .speedUp = SpeedUp::Nothing},
    {.kind = BAR, .menu = {ProductHero}, .isCollected = true},
    {.kind = HEROCAMP, .menu = {UpgradeBuilding, GachaSystem, ProductHero, DefenceDeckInfo}, .isLogged = true},
    {.kind = OPERATIONCENTER,
     .menu = {UpgradeBuilding, OperationCenter, Suppression},
     .fire = 11024,
     .fireState = kVehicleFire,
     .isCollected = true},
    {.kind = EQUIPMENT_FACTORY,
     .menu = {UpgradeBuilding, ProductEquipment, ProductUpgradeItem},
     .fire = 11025,
     .fireState = kVehicleFire,
     .rest = Rest::IdleWithoutProducts,
     .isCollected = true},
    {.kind = POWCAMP, .menu = {UpgradeBuilding, PrisionCamp}, .fire = 11026, .fireState = kVehicleFire},
    {.kind = SCRIPTORIUM, .menu = {Scriptorium}, .isSilent = true, .speedUp = SpeedUp::Nothing},
    {.kind = BARRACK,
     .menu = {UpgradeBuilding, ProductSoldier},
     .fire = 11027,
     .fireState = kAircraftFire,
     .rest = Rest::IdleWithoutGoods,
     .isCollected = true,
     .isLogged = true},
    {.kind = GUN_FACTORY,
     .menu = {UpgradeBuilding, ProductMissile},
     .isCollected = true,
     .isSilent = true,
     .speedUp = SpeedUp::AnyTask},
    {.kind = INN, .menu = {UpgradeBuilding, SoldierStatus}, .fire = 11028, .fireState = "fx_territory_inn_damage"},
    {.kind = VEHICLE_FACTORY,
     .menu = {UpgradeBuilding, ProductVehicle},
     .fire = 11003,
     .fireState = kVehicleFire,
     .rest = Rest::IdleWithoutGoods,
     .isCollected = true,
     .isLogged = true,
     .burnsInTutorial = true,
     .product = "fx_territory_vehiclefactory"},
    {.kind = AIRCRAFT_FACTORY,
     .menu = {UpgradeBuilding, ProductAircraft},
     .fire = 11004,
     .fireState = kAircraftFire,
     .rest = Rest::IdleWithoutGoods,
     .isCollected = true,
     .burnsInTutorial = true,
     .product = "fx_territory_aircraftfactory"},
    {.kind = VEHICLE_GARAGE, .menu = {UpgradeBuilding, VehicleStatus}, .fire = 11029, .fireState = kVehicleFire},
    {.kind = AIRCRAFT_GARAGE, .menu = {UpgradeBuilding, AircraftStatus}, .fire = 11030, .fireState = kAircraftFire},
    {.kind = MAINTENANCE, .speedUp = SpeedUp::AnyTask},
    {.kind = FARM, .menu = {UpgradeBuilding}, .isLogged = true, .speedUp = SpeedUp::AnyTask},
    {.kind = OILREFINERY, .menu = {UpgradeBuilding}, .isLogged = true, .speedUp = SpeedUp::AnyTask},
    {.kind = IRONWORKS, .menu = {UpgradeBuilding}, .isLogged = true, .speedUp = SpeedUp::AnyTask},
    {.kind = BANK, .menu = {UpgradeBuilding}, .isLogged = true, .speedUp = SpeedUp::AnyTask},
    {.kind = DEPOT,
     .menu = {UpgradeBuilding, ResourceStatus, ProductAccel},
     .rest = Rest::IdleWithoutProducts,
     .isCollected = true,
     .isLogged = true},
};

// The reference points to static data, so it may be kept. An unlisted kind gets an object with
// defaults only, and its menu then holds just the information.
const BuildingLook& LookOf(eBuildingKind kind) {
    static const BuildingLook other;
    // A plain search through a short array. If a kind were entered twice, the first line would
    // win.
    const auto* const found = std::ranges::find(kLooks, kind, &BuildingLook::kind);
    return found == std::end(kLooks) ? other : *found;
}

// The speedUp field is not read here; the caller has to weigh it before it passes speedsUp. For
// MARKET, false gives BuildingInformation, UpgradeBuilding, Market, ProductHeroExp, and true gives
// BuildingInformation, WorkAcceleration, Market, ProductHeroExp.
std::vector<eWorldObjectOrder> MenuOf(const BuildingLook& look, bool speedsUp) {
    std::vector<eWorldObjectOrder> menu{BuildingInformation};
    if (speedsUp) menu.push_back(WorkAcceleration);
    for (const eWorldObjectOrder order : look.menu) {
        // These orders can't be given while the task runs. RADARBASE has no others, so with
        // speedsUp its menu is only the information and the acceleration.
        const bool waits = order == UpgradeBuilding || order == RaderSearch;
        if (!speedsUp || !waits) menu.push_back(order);
    }
    return menu;
}

}  // namespace game
