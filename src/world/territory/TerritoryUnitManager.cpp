/*
 * Fills the places of the home base with models of the player's units, and plays a scene when
 * units are added. Events lead to Refresh, which does nothing outside the base; OnRefresh then
 * calls Stand for each category, which compares what the player owns with the models that already
 * stand. OnAssigned starts MarchOut for each gain, and MarchOut ends with a Refresh that gives the
 * new units their places.
 */
#include "world/territory/TerritoryUnitManager.h"

#include <algorithm>

#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/loading/QdtManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Collider.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "world/WorldPlates.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
using enum EnumCategory;

struct UnitLook {
    float scale = 1;
    int ratio = 1;  // how many new units one model stands for as they march out
    const char* march = "";
};
static UnitLook LookOf(EnumCategory units) {
    using Const = COMMON_CONST_INFO;
    if (units == Soldier) {
        return {Const::INSPECT_SCALE_SOLDIER, Const::INSPECT_RATIO_SOLDIER, "cutscene_unitproduce_soldier"};
    }
    if (units == Vehicle) {
        return {Const::INSPECT_SCALE_VEHICLE, Const::INSPECT_RATIO_VEHICLE, "cutscene_unitproduce_vehicle"};
    }
    return {Const::INSPECT_SCALE_AIRCRAFT, Const::INSPECT_RATIO_AIRCRAFT, "cutscene_unitproduce_aircraft"};
}

// Empty if the unit has no table row or no asset name; Stand and MarchOut both check for that. The
// scale is set after the reset so that the reset can't undo it.
static Ref<UnitAnimator> MakeUnit(const ObjID& unit, SceneObject& place) {
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row || row->GetAssetName().empty()) return {};
    SceneObject& model = MakeModel(GamePath::eAssetType::UNIT_TERRITORY, row->GetAssetName(), place);
    LocalResetTransform(model);
    model.localScale = Vec3(LookOf(unit.Category()).scale);
    if (auto* const touched = GetComponentRecursive<BoxCollider>(model)) touched->setEnabled(false);
    return model.getOrAdd<UnitAnimator>();
}

// The base class must run first, as it enters the view in the list that is refreshed when the
// player enters. The event tells only of later changes of the sniper's view, so its present state
// is applied by hand.
void TerritoryUnitManager::awake() {
    WOViewTerritory::awake();
    Hear(this, &TerritoryUnitManager::OnTask);
    Hear(this, &TerritoryUnitManager::OnAssigned);
    HearAtOnce(this, &TerritoryUnitManager::ShowToSniper, {GameEvent::ID::UI_SNIPERVIEW_OPEN_STATE});
    ShowToSniper();
    HearAtOnce(this, &WOViewTerritory::Refresh, {GameEvent::ID::SQUAD_UPDATE, GameEvent::ID::UNIT_FIRE_DIRECT});
}
// The colliders for bullets are off outside the sniper's view, or they would take the touches of what stands there.
void TerritoryUnitManager::ShowToSniper() {
    for (const auto& part : m_MeshColliderApplayer) {
        if (part) part->EnableTargetCollider(SniperViewManager::IS_SNIPER_VIEW);
    }
}
void TerritoryUnitManager::OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {  // the units' quarters have grown
    const auto kind = static_cast<eBuildingKind>(changed.targetObjID.KIND());
    // KIND is cast before the category is known, so the test for Building below is needed: the
    // same number can mean something else in another category.
    const bool holdsUnits =
        kind == eBuildingKind::INN || kind == eBuildingKind::VEHICLE_GARAGE || kind == eBuildingKind::AIRCRAFT_GARAGE;
    const bool isRaised = changed.taskRemoved && changed.accel == EnumAcceleration::Upgrade;
    // A higher limit makes the same units a smaller share: 50 units fill half of 100, but a
    // quarter of 200.
    if (isRaised && holdsUnits && changed.targetObjID.Category() == Building) Refresh();
}

void TerritoryUnitManager::OnRefresh() {
    Stand(Soldier, *Soldiers, m_soldiers);
    Stand(Aircraft, *Planes, m_aircraft);
    Stand(Vehicle, *Vehicles, m_vehicles);
}
// Gives each kind of unit its models and puts them on the places without gaps. Models from the
// last call are used again where the kind is the same, and those left over are destroyed.
void TerritoryUnitManager::Stand(EnumCategory units, const SceneObject& places, std::vector<Model>& models) {
    HashMap<std::uint64_t, std::int32_t> owned = User::SquadContainer().GetCategoryAllSquadUnit(units, false);
    for (const auto& unit : User::UnitContainer().GetUnits(units)) owned[unit->MyObjID.ContentID()] += unit->Count;

    const auto limit = static_cast<double>(User::BuildingContainer().GetBuildingUnitProductLimit(units));
    const std::size_t all = places.children().size();
    std::vector<Model> before = std::exchange(models, {});
    for (const auto& [content, count] : owned) {
        const double share = limit < 1 ? 0 : count / limit;
        // Rounded down, but at least one: with 10 places and a limit of 1000, 250 units get 2
        // models and 30 units get 1. A limit below 1 also gives each kind one model. Kinds that
        // come after the places have run out get none.
        const auto wanted = static_cast<std::size_t>(std::max(share * static_cast<double>(all), 1.0));
        for (std::size_t i = 0; i < wanted && models.size() < all; ++i) {
            SceneObject& place = *places.children()[models.size()];
            const auto known = std::ranges::find_if(
                before, [&](const Model& each) { return each.animator && each.unit.ContentID() == content; });
            Model model{ObjID(content), {}};
            if (known == before.end()) {
                model.animator = MakeUnit(model.unit, place);
            } else {
                // Taking the model out of the old list keeps it from being used twice, and from
                // being destroyed at the end.
                model = std::exchange(*known, {});
                model.animator->object().setParent(&place);
            }
            // Goes on with the next kind. The place stays free for it, as places are counted by
            // the models that stand.
            if (!model.animator) break;
            // A vehicle or aircraft that is kept isn't told to play again, since its animator was
            // switched off when it was first placed.
            if (known == before.end() || units == Soldier) model.animator->Play(kIdle);
            if (units != Soldier) model.animator->Engine().setEnabled(false);  // they stand still
            models.push_back(model);
        }
    }
    for (const Model& gone : before) {
        if (gone.animator) destroy(gone.animator->object());
    }
}

// The barrack's soldiers have something for the player

bool TerritoryUnitManager::AttachBuildingRewardFx(eBuildingKind building) {
    if (building != eBuildingKind::BARRACK || m_soldiers.empty()) return false;
    // A second call replaces the effect instead of adding another on top.
    DetachBuildingRewardFx(building);
    m_nudge = MakeModel(GamePath::eAssetType::EFFECT, "fx_territory_soldier_nudge", *m_goFxBarrackNudge);
    LocalResetTransform(*m_nudge);
    return true;
}
void TerritoryUnitManager::DetachBuildingRewardFx(eBuildingKind building) {
    if (building != eBuildingKind::BARRACK) return;
    if (const auto nudge = std::exchange(m_nudge, {})) destroy(*nudge);
}

// New units

void TerritoryUnitManager::OnAssigned(const UNIT_ASSIGN_DIRECT& assigned) {
    for (const auto& [unit, pack] : assigned.AssignPacks) {
        // Only gains march: from 120 to 150 is 30 new units, while a loss or no change is skipped.
        // Each pack gets its own routine, so several scenes can run at once.
        const int count = pack.curCount - pack.prevCount;
        if (count > 0 && IsEntered()) run(MarchOut(ObjID(unit.first, unit.second), count));
    }
}
// The unit is taken by value because the routine outlives the message that started it.
Routine TerritoryUnitManager::MarchOut(ObjID unit, int count) {
    constexpr Vec3 kAside{-1024, 0, 0};
    const UnitLook look = LookOf(unit.Category());
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row || row->GetAssetName().empty()) co_return;
    const Ref<SceneObject> scene = MakeModel(GamePath::eAssetType::CUTSCENE, look.march, object());
    scene->setPosition(kAside);

    std::vector<Ref<UnitAnimator>> models;
    // With a ratio of 10, 30 units make 3 models and 4 units still make 1. A ratio below 1 counts
    // as 1, which also avoids a division by zero. The scene's places set the upper limit.
    const auto wanted = static_cast<std::size_t>(std::max(count / std::max(look.ratio, 1), 1));
    for (SceneObject* const place : FindContainNameChildRecursive(scene, "root_")) {
        if (models.size() < wanted) models.push_back(MakeUnit(unit, *place));
    }
    const ObjID puppet(Puppet, unit.Category());
    WorldPlates* const plates = WorldPlates::Instance();
    // The ID holds just the category, so a second scene of the same category opens no plate while
    // the first one's puppet exists.
    if (plates && !models.empty() && !WTerritoryObjContainer::FindTerritoryObject(puppet)) {
        plates->Open(&PuppetView::At(models.front()->object(), puppet),
                     Plate::NewUnits{.Name = Util::Text(row->GetName()),
                                     .Count = count,
                                     .Category = unit.Category(),
                                     .KIND = static_cast<std::int64_t>(unit.KIND())});
    }
    const Ref<Cutscene> cutscene = scene->getOrAdd<Cutscene>();
    cutscene->play();
    if (unit.Category() == Soldier) co_await seconds(0.3);
    for (std::size_t i = 0; i < models.size(); ++i) {
        // The scene can be destroyed during the waits, and its models with it.
        if (!models[i]) break;
        models[i]->Play(kMove, 0.2f);
        // With five soldiers, two start at 0.3 s, two at 1.05 s and the last at 1.8 s. Vehicles
        // and aircraft all start together.
        if (unit.Category() == Soldier && i % 2 == 1) co_await seconds(0.75);  // two by two
    }
    co_await until([cutscene] { return !cutscene || !cutscene->isPlaying(); });
    if (scene) destroy(*scene);
    Refresh();
}

static const Named<TerritoryUnitManager> s_named;

}  // namespace game
