/*
 * Puts units into a window and lets them fire at a dummy without end. InitTroopController chooses
 * between the skin's object and the ordinary units, then calls Fight on each agent below it. Fight
 * makes a new model only if the unit has changed or the model is gone, and then starts one of two
 * firing routines, which use the shared model and unit ID until they are stopped.
 */
#include "world/troops/TroopModel.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/CLIENT_MODELVIEW_TRANSFORM_INFO.h"
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "world/troops/FieldTroopEffectManager.h"
#include "world/troops/FieldUnits.h"

namespace game {

static const Named<DisplayUnitAgent> s_unit;
static const Named<TroopModelAgent> s_agent;
static const Named<TroopModelController> s_controller;

// The receiver is exactly three levels above this object. If the model is hung deeper or higher,
// taps reach a different object; with fewer than three parents they are dropped.
void DisplayUnitAgent::OnClick() {
    SceneObject* shows = &object();
    for (int above = 0; above < 3 && shows; ++above) shows = shows->parent();
    if (shows) shows->send("OnClick");
}

// Which unit

static std::int64_t BestUnit(eBuildingKind factory, EnumCategory category) {
    // Products of kinds 3, 7 and 5 in the wanted category give 7. Without the building or its row
    // the list is empty, and the result is 0.
    const auto building = User::BuildingContainer().FindBuilding(factory);
    const BuildingRow* const row = building ? building->GetQDT() : nullptr;
    std::int64_t best = 0;
    for (const ObjID& product : row ? row->Products : List<ObjID>()) {
        if (product.Category() == category) best = std::max(best, static_cast<std::int64_t>(product.KIND()));
    }
    return best > 0 ? FieldUnitID(category, best, WhoseUnit::Player) : 0;  // a drone
}
bool TroopModelAgent::ChangeUnit(std::int64_t skinKind) {
    const auto wanted = [&]() -> std::int64_t {
        switch (unitType) {
            case UnitType::Veh:
                return BestUnit(eBuildingKind::VEHICLE_FACTORY, EnumCategory::Vehicle);
            case UnitType::Sol:
                return BestUnit(eBuildingKind::BARRACK, EnumCategory::Soldier);
            case UnitType::Air:
                return BestUnit(eBuildingKind::AIRCRAFT_FACTORY, EnumCategory::Aircraft);
            case UnitType::TroopSkin:
                return skinKind;
            default:
                return 0;
        }
    }();
    // The new ID is stored in any case. The check for the model matters on the first call: a
    // wanted ID of 0 equals the initial one, yet there is still a model to make.
    return std::exchange(m_unitID, wanted) != wanted || !m_model;
}

void TroopModelAgent::Place(SceneObject& model) {
    if (unitType == UnitType::TroopSkin) {
        model.localPosition = Vec3(0);
        model.localRotation = Quat(1, 0, 0, 0);
        model.localScale = Vec3(1);
        return;
    }
    // The first row that fits unitIndex decides. If none does, the model stays as it was made.
    for (const auto& row : CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetTABLE()) {
        const bool isIt = row.WindowID == "GUI_CustomizingWindow" && row.Category == EnumCategory::Customizing &&
                          row.UnitKind == static_cast<std::uint64_t>(unitIndex.value);
        if (!isIt) continue;
        model.localPosition = row.Position;
        model.localRotation = fromEuler(row.Rotation);
        object().localScale = row.Scale;
        return;
    }
}
void TroopModelAgent::MakeUnit() {
    // Has to come before the model is destroyed, since the routines play animations and look for
    // muzzles on it.
    stopRoutines();  // also ends the shots of the last unit
    if (m_model) destroyNow(*m_model);
    SceneObject& model =
        unitType == UnitType::TroopSkin ? MakeTroopSkin(m_unitID, object()) : MakeFieldUnit(m_unitID, object());
    SetLayersRecursively(model, layerNumber("UI_Model"));
    Place(model);
    // Play uses the animator without a check, so each model must get one here.
    model.getOrAdd<UnitAnimator>();
    m_model = model;
}

// How it fights

void TroopModelAgent::Fight(std::int64_t skinKind) {
    if (ChangeUnit(skinKind)) MakeUnit();
    // MakeUnit has already stopped everything if the unit changed. For an unchanged unit this line
    // is needed, or two firing routines would run side by side.
    m_fight.stop();
    const bool isShip = unitType == UnitType::TroopSkin && m_unitID == kBattleshipSkin;
    m_fight = run(isShip ? FireSalvos() : FireByTurns());
}

void TroopModelAgent::Play(std::string_view animation) {
    if (m_model) m_model->get<UnitAnimator>()->Play(animation, 0.2f);
}
void TroopModelAgent::Shoot() {
    const FieldShot shot = m_model ? PickShot(m_unitID, *m_model) : FieldShot();
    if (!shot.row || !shot.muzzle) return;
    Play(shot.row->AttackAni);
    constexpr float kNear = 1.25f, kScatter = 0.3f;
    const Vec3 from = shot.muzzle->position(), target = dummyTarget ? dummyTarget->position() : Vec3(0);
    const float distance = length(target - from);
    // At a distance of 2 the shot flies 1.65 to 2.45 along the muzzle's direction; below kNear it
    // misses the distance by 0.25 at most, so that it doesn't end far off a close target.
    const float far = distance < kNear ? RandomBetween(0, 0.5f) - 0.25f : RandomBetween(0, 0.8f) - 0.35f;
    Vec3 end = from + normalize(shot.muzzle->forward()) * (distance + far);
    end += Vec3(RandomBetween(-kScatter, kScatter), 0, RandomBetween(-kScatter, kScatter));
    // Set last, so that shots land at the target's height even if the muzzle points up or down.
    end.y = target.y;
    FieldTroopEffectManager::PlayEffect(*shot.row, *shot.muzzle, end, this);
}

Routine TroopModelAgent::FireByTurns() {
    const FireRhythm rhythm(unitType == UnitType::TroopSkin ? m_unitID : 0);
    Play("attack_idle");
    co_await nextFrame();
    for (;;) {
        // Comes before Shoot, which replaces it with the shot's own AttackAni if it finds a shot
        // and a muzzle.
        Play("attack");
        Shoot();
        co_await seconds(rhythm.Attack());
        Play("attack_idle");
        co_await seconds(rhythm.Idle());
    }
}
Routine TroopModelAgent::FireSalvos() {
    // The muzzle is picked anew for each salvo, and the routine ends once the model or a muzzle is
    // missing. The wait for FireSalvo is the only pause in this loop.
    while (const Ref<SceneObject> muzzle = m_model ? PickShot(m_unitID, *m_model).muzzle : nullptr) {
        Play("attack");
        co_await FireSalvo(muzzle);
        Play("attack_idle");
    }
}

void TroopModelController::InitTroopController(std::int64_t skinKind) {
    // An unknown skin changes nothing: what was shown before stays and goes on firing.
    if (!COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(skinKind)) return;
    const bool isDefault = skinKind == COMMON_CUSTOMIZING_INFO::DEFAULT_TROOPSKIN_KIND;
    if (unitsGO) unitsGO->setActive(isDefault);
    if (skinGO) skinGO->setActive(!isDefault);
    // Comes after the switch above, because an agent that gets disabled stops its routines. Only
    // agents of type TroopSkin use skinKind; the others show what the player's factories can make.
    for (TroopModelAgent* const agent : object().getAll<TroopModelAgent>()) agent->Fight(skinKind);
}

}  // namespace game
