/*
 * Creates, finds and removes the views of battle objects. PushBattleObject builds a model under
 * BattleRoot and enters its view in a map by id and, if it has a squad, in that squad's list. The
 * queries read these two indexes, and RemoveBattleObject and ResetBattle clear both, so that a
 * squad doesn't go on listing an object that can't be found by its id. The indexes hold Refs that
 * may have become empty, so a Ref is tested before its view is used.
 */
#include "world/battle/WBattleObjContainer.h"

#include <algorithm>
#include <limits>

#include "core/QDebug.h"
#include "core/TMonoSingleton.h"
#include "data/assets/MakeModel.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "engine/Frame.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObstacle.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleScreen.h"

namespace game {

class BattleRoot final : public TMonoSingleton<BattleRoot> {  // the parent of all views
public:
    HashMap<ObjID, Ref<BattleObject>> views;
    HashMap<ObjID, std::vector<Ref<BattleObject>>> squads;
};
static HashMap<ObjID, Ref<BattleObject>>& Views() {
    return BattleRoot::Instance().views;
}

BattleObject* WBattleObjContainer::FindBattleObject(const ObjID& id) {
    // Without a root there are no views, so the lookup ends before Views() asks for the instance.
    if (!BattleRoot::ValidInstance()) return nullptr;
    const auto view = Views().find(id);
    return view == Views().end() ? nullptr : view->second.get();
}

// std::visit picks one of these overloads by the type held in BattleObjectData. A type added to
// that variant needs its own overload, or PushBattleObject won't compile.
static const ObjID& IDOf(const SQUAD_UNIT_DATA& data) {
    return data.m_UnitID;
}
static const ObjID& IDOf(const MAGICOBJECT_DATA& data) {
    return data.m_MagicID;
}
static const ObjID& IDOf(const STRUCTURE_DATA& data) {
    return data.m_StructID;
}
void WBattleObjContainer::PushBattleObject(const ObjID& teamID, const ObjID& playerID, const ObjID& squadID,
                                           const BattleObjectData& data) {
    const ObjID id = std::visit([](const auto& each) { return IDOf(each); }, data);
    // A duplicate is refused and the first view stays as it is.
    if (FindBattleObject(id)) return QDebug::LogError("Same objID was already added. Kind: {0}", id.KIND());
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(id);
    if (!row) return QDebug::LogError("Can't find a QDT. {0}", id);
    SceneObject& model =
        MakeModel(GamePath::eAssetType::UNIT_BATTLE, row->GetAssetName(), BattleRoot::Instance().object());
    auto& view = model.getOrAdd<BattleObject>();
    // The ids are set before the view is entered and begun; RemoveBattleObject later relies on
    // SquadID to find the list that holds it.
    view.UnitID = id;
    view.TeamID = teamID;
    view.PlayerID = playerID;
    view.SquadID = squadID;
    // An entry whose Ref is empty counts as not found above, so the id may still be in the map. A
    // plain insert would keep that dead entry.
    Views().insert_or_assign(id, Ref<BattleObject>(view));
    if (!squadID.IsEmpty()) BattleRoot::Instance().squads[squadID].emplace_back(view);
    std::visit([&](const auto& each) { view.Begin(*row, each); }, data);
    if (playerID == BattleManager::Info().PlayerID) BattleObstacle::PushVisibleUnit(view);
}

// From now on the object can't be found any more. It leaves the scene at the end of the frame.
void WBattleObjContainer::RemoveBattleObject(const ObjID& id) {
    BattleObject* const view = FindBattleObject(id);
    if (!view) return;
    BattleOrders::Forget(id);
    // Only the entry goes here. The view itself is still needed below for its squad and its row,
    // so it is destroyed last.
    Views().erase(id);
    auto& squads = BattleRoot::Instance().squads;
    const auto squad = squads.find(view->SquadID);
    if (squad != squads.end()) {
        // Drops this view and, on the same pass, Refs whose views are gone already.
        std::erase_if(squad->second, [&](const Ref<BattleObject>& each) { return !each || each == view; });
        // GetSquadIDs lists the keys of this map, so a squad without views must not stay in it.
        if (squad->second.empty()) squads.erase(squad);
    }
    // Only great bosses have the bar at the top of the screen. Hits that were still to be shown are lost with the view,
    // so the bar is emptied here.
    const bool isOnBossBar = view->Row().GetHPBarType() == EnumHPBarType::HPB_BOSSUNIT;
    destroy(view->object());
    if (isOnBossBar) BattleScreen::ShowBossHealth(id, 0);
}
void WBattleObjContainer::ResetBattle() {
    BattleObstacle::Reset();
    if (!BattleRoot::ValidInstance()) return;
    // The map is emptied before the first view is destroyed. The loop walks the old content, so
    // changes to Views() can't disturb it, and the ids can't be found any more.
    for (const auto& [id, view] : std::exchange(Views(), {})) {
        if (view) destroy(view->object());
    }
    BattleRoot::Instance().squads.clear();
}

std::vector<BattleObject*> WBattleObjContainer::GetBattleObjectsOfSquad(const ObjID& squadID) {
    std::vector<BattleObject*> found;
    const auto& squads = BattleRoot::Instance().squads;
    const auto squad = squads.find(squadID);
    if (squad == squads.end()) return found;
    for (const Ref<BattleObject>& view : squad->second) {
        // Dying units stay in the squad's list until they are removed, so they are left out here.
        if (view && !view->IsDying()) found.push_back(view);
    }
    return found;
}
std::vector<ObjID> WBattleObjContainer::GetSquadIDs() {
    std::vector<ObjID> squads;
    for (const auto& [squad, views] : BattleRoot::Instance().squads) squads.push_back(squad);
    return squads;
}
// Returns a separate list of pointers, so callers can filter it or call into the views without
// walking the map itself.
static std::vector<BattleObject*> All() {
    std::vector<BattleObject*> views;
    for (const auto& [id, view] : Views()) {
        if (view) views.push_back(view);
    }
    return views;
}
std::vector<BattleObject*> WBattleObjContainer::FindBattleObjects(const ObjID& teamID,
                                                                  std::span<const EnumCategory> categories,
                                                                  EnumTarget target, bool includeHiding) {
    auto views = All();
    std::erase_if(views, [&](const BattleObject* view) {
        const bool isAlly = view->TeamID == teamID;
        // Any target other than TARGET_All and TARGET_ALLY means enemies. For a view of another
        // team isAlly is false, and the comparison with TARGET_ALLY is false too, so the two agree
        // and the view is meant.
        const bool isMeant = target == EnumTarget::TARGET_All || isAlly == (target == EnumTarget::TARGET_ALLY);
        const bool isOfKind = std::ranges::find(categories, view->UnitID.Category()) != categories.end();
        return !isMeant || !isOfKind || !(includeHiding || (view->IsVisible() && view->IsAttackable()));
    });
    return views;
}

std::optional<Vec3> WBattleObjContainer::GetCenter(std::span<BattleObject* const> views) {
    // No views means no center; this also keeps the division below from dividing by zero.
    if (views.empty()) return {};
    Vec3 sum(0);
    for (const BattleObject* const view : views) sum += view->Position();
    return sum / static_cast<float>(views.size());
}
std::optional<Vec3> WBattleObjContainer::GetCenterPosition(const std::vector<ObjID>& unitIDs) {
    std::vector<BattleObject*> views;
    for (const ObjID& id : unitIDs) {
        // Heroes and ids without a view are skipped and don't count in the average. If nothing
        // remains, GetCenter returns no value.
        BattleObject* const view = id.Category() == EnumCategory::Hero ? nullptr : FindBattleObject(id);
        if (view) views.push_back(view);
    }
    return GetCenter(views);
}
BattleObject* WBattleObjContainer::GetCenterUnit(const ObjID& squadID) {
    const auto views = GetBattleObjectsOfSquad(squadID);
    const auto center = GetCenter(views);
    if (!center) return nullptr;
    // A center exists only if the squad has living views, so min_element has something to point
    // to. Of several equally near units, the first in the list wins.
    return *std::ranges::min_element(views, {},
                                     [&](const BattleObject* view) { return length(view->Position() - *center); });
}

void WBattleObjContainer::ShowAllBattleUnits(bool show) {
    for (BattleObject* const view : All()) view->Show(show);
}
void WBattleObjContainer::SetBattleObjStateToIdle() {
    for (BattleObject* const view : All()) {
        view->ClearSelectEffect();
        const FSM_STATE state = view->State();
        // Views in these states are left to finish them; only their select effect is cleared.
        // Structures are skipped below as well.
        const bool isOnItsWay = state == FSM_STATE::DIE || state == FSM_STATE::FLY || state == FSM_STATE::CREATE ||
                                state == FSM_STATE::DISAPPEAR;
        if (isOnItsWay || view->IsStructure()) continue;
        const auto unit = BattleContainer::Instance().FindUnitData(view->UnitID);
        // The unit's data decides, not the view: a unit may be dead in the data while its view is
        // in some other state than DIE. A unit without data is treated like a living one.
        if (unit && unit->IsDead()) {
            view->SetAnimState(EnumUnitAnimState::ANIMSTATE_DIE_STAND);
        } else {
            view->StopBattle();
        }
    }
}

}  // namespace game
