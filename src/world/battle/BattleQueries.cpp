/*
 * Answers questions about where units stand, and keeps no state of its own. The selection comes
 * from BattleOrders, the living units from BattleContainer, and positions from the battle objects
 * that WBattleObjContainer has for them. A unit without such an object is left out of the centres
 * and distances. Missing results are returned as null, an empty optional or an empty ID, so
 * callers must check before they use them.
 */
#include "world/battle/BattleQueries.h"

#include <algorithm>
#include <limits>

#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {

// The square of the distance, which is enough for comparing and saves the root: points 3 and 4
// apart along two axes give 25, not 5. Don't compare it with a plain length.
static float Apart(Vec3 a, Vec3 b) {
    return dot(a - b, a - b);
}
static std::vector<BattleObject*> ViewsOf(std::span<const ObjID> units) {
    std::vector<BattleObject*> views;
    for (const ObjID& id : units) {
        // The result can be shorter than `units`, so its indices don't match theirs.
        if (BattleObject* const view = WBattleObjContainer::FindBattleObject(id)) views.push_back(view);
    }
    return views;
}
static std::vector<BattleObject*> SelectedViews() {
    std::vector<BattleObject*> views;
    for (const ObjID& squad : BattleOrders::SelectedSquads()) {
        const auto more = ViewsOf(BattleContainer::Instance().GetPlayerLiveUnitIDs(squad));
        views.insert(views.end(), more.begin(), more.end());
    }
    return views;
}
static BattleObject* Nearest(Vec3 goal, std::span<BattleObject* const> views) {
    const auto nearest =
        std::ranges::min_element(views, {}, [&](const BattleObject* view) { return Apart(view->Position(), goal); });
    // An empty list gives the end iterator, which mustn't be dereferenced. Of several equally near
    // units, the first wins.
    return nearest == views.end() ? nullptr : *nearest;
}

std::optional<Vec3> BattleQueries::FindSelectedCenterPosition() {
    return WBattleObjContainer::GetCenter(SelectedViews());
}
std::optional<Vec3> BattleQueries::FindTargetPosition() {
    const BattleObject* const target = WBattleObjContainer::FindBattleObject(BattleOrders::Current().targetID);
    return target ? std::optional(target->Position()) : std::nullopt;
}
BattleObject* BattleQueries::GetNearestUnitByCategory(EnumTarget target, std::span<const EnumCategory> categories) {
    auto views = WBattleObjContainer::FindBattleObjects(BattleManager::Info().PlayerTeamID, categories, target, true);
    // Dying units still have a battle object, but aren't offered as the nearest.
    std::erase_if(views, [](const BattleObject* view) { return view->IsDying(); });
    return Nearest(FindSelectedCenterPosition().value_or(Vec3(0)), views);
}
BattleObject* BattleQueries::GetDefenderPositionNearby(std::span<const EnumCategory> categories) {
    // The centre is tested here because GetNearestUnitByCategory would otherwise measure from the
    // origin.
    if (categories.empty() || !FindSelectedCenterPosition()) return nullptr;
    return GetNearestUnitByCategory(EnumTarget::TARGET_ENEMY, categories);
}
std::optional<BattleQueries::SquadPlace> BattleQueries::GetNearestAttackerSquadUnits(Vec3 goal) {
    std::optional<SquadPlace> nearest;
    for (const auto& hero : BattleContainer::Instance().GetPlayerSquadHeros(BattleManager::GetPlayerTeamSide(),
                                                                            BattleManager::Info().PlayerID)) {
        auto units = BattleContainer::Instance().GetPlayerLiveUnitIDs(hero->SquadID);
        const auto center = WBattleObjContainer::GetCenter(ViewsOf(units));
        // Squads with no unit shown have no centre and are passed over. The comparison is strict,
        // so of two equally near squads the later one is kept.
        if (!center || (nearest && Apart(*center, goal) > Apart(nearest->position, goal))) continue;
        nearest = SquadPlace{std::move(units), *center};
    }
    return nearest;
}
BattleQueries::NearestUnits BattleQueries::GetNearestUnit(Vec3 goal, std::span<const ObjID> units) {
    const auto views = ViewsOf(units);
    const BattleObject* const unit = Nearest(goal, views);
    NearestUnits nearest{.unit = unit ? unit->UnitID : ObjID()};
    // Starts at infinity so that the first fighting pair is taken. This search is separate from
    // the one above: the attacker needn't be the unit nearest to `goal`. With squared distances
    // 25, 9 and 9, the third pair is returned.
    float least = std::numeric_limits<float>::infinity();
    for (const BattleObject* const view : views) {
        ObjID targetID;
        if (!BattleAPI::Battle_GetTargetUnitID(&BattleManager::Info().CombatID, &view->UnitID, &targetID)) continue;
        const BattleObject* const target = WBattleObjContainer::FindBattleObject(targetID);
        const float apart = target ? Apart(view->Position(), target->Position()) : least;
        if (!target || apart > least) continue;
        least = apart;
        nearest.attacker = view->UnitID;
        nearest.defender = targetID;
    }
    return nearest;
}
std::optional<Vec3> BattleQueries::GetNearestUnitPoint(Vec3 goal, const ObjID& squadID) {
    const BattleObject* const unit = Nearest(goal, WBattleObjContainer::GetBattleObjectsOfSquad(squadID));
    return unit ? std::optional(unit->Position()) : std::nullopt;
}

bool BattleQueries::HasArrivedSelectedSquad() {
    if (BattleOrders::SelectedSquads().empty()) return false;
    const auto views = SelectedViews();
    const auto moving = std::ranges::count_if(views, [](const BattleObject* view) { return view->IsMoving; });
    // Half is rounded down: of 5 units 2 may still move, of 4 also 2. One unit waiting for its
    // order is enough for false, since it stands still only because it hasn't started.
    return std::ranges::none_of(views, [](const BattleObject* view) { return view->IsWaitingOrder; }) &&
           moving <= std::ssize(views) / 2;
}

}  // namespace game
