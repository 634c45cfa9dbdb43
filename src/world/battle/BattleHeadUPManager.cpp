/*
 * Keeps the SquadLeader plate of each squad on its center unit. The first showing, hiding and
 * delayed updates all lead to ReCalcHUD, which works out the squad's plate afresh from the current
 * state. The shared s_headUps starts switched off, so nothing is shown or hidden before InitHUD or
 * in explore battles, and Clear brings it back to that.
 */
#include "world/battle/BattleHeadUPManager.h"

#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "engine/Timer.h"
#include "world/WorldPlates.h"
#include "world/battle/BattleManager.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {

namespace {
struct HeadUps {
    bool areUsed = false;
    HashSet<ObjID> hidden;                  // squads
    HashMap<ObjID, Subscription> reserved;  // by squad
};
}  // namespace
static HeadUps s_headUps;

void BattleHeadUPManager::Clear() {
    // Without this, a timer from this battle could still call ReCalcHUD in the next one.
    for (auto& [squad, timer] : s_headUps.reserved) timer.end();
    s_headUps = {};
}
void BattleHeadUPManager::InitHUD() {
    s_headUps.areUsed = !BattleManager::IsExploreBattle();
    for (const ObjID& squad : WBattleObjContainer::GetSquadIDs()) ReCalcHUD(squad);
}

// The hero who leads the unit's squad; empty if there is none.
static ObjID HeroOf(const BattleObject& unit) {
    const ObjID hero =
        BattleContainer::Instance().GetHeroID(static_cast<TeamSide>(unit.TeamID.Sx()), unit.PlayerID, unit.SquadID);
    return hero.Category() == EnumCategory::Hero ? hero : ObjID();
}
void BattleHeadUPManager::ReCalcHUD(const ObjID& squadID) {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!s_headUps.areUsed || !plates) return;
    // A hidden squad is treated like one without a center: the loop closes the plate on all its
    // units, and none is opened afterwards.
    BattleObject* const center = IsHide(squadID) ? nullptr : WBattleObjContainer::GetCenterUnit(squadID);
    for (BattleObject* const unit : WBattleObjContainer::GetBattleObjectsOfSquad(squadID)) {
        if (unit != center) plates->Close<Plate::SquadLeader>(unit);
    }
    const ObjID hero = center ? HeroOf(*center) : ObjID();
    if (hero.IsEmpty()) return;
    const bool isOurs = center->TeamID == BattleManager::Info().PlayerTeamID;
    plates->Open(center, Plate::SquadLeader{.hero = hero, .squadID = squadID, .IsPlayer = isOurs});
}
void BattleHeadUPManager::ReserveRecalcHUD(const ObjID& squadID, float seconds) {
    if (!s_headUps.areUsed) return;
    Subscription& timer = s_headUps.reserved[squadID];
    // Calls for one squad with 2 s and then 5 s thus lead to a single update, 5 s after the second
    // call.
    timer.end();
    timer = engine::after(seconds, [squadID] { ReCalcHUD(squadID); });
}

void BattleHeadUPManager::RegistToHide(const ObjID& squadID) {
    // Hiding isn't counted: a second call for the same squad changes nothing, and one
    // RemoveFromHide undoes them all.
    if (s_headUps.areUsed && s_headUps.hidden.insert(squadID).second) ReCalcHUD(squadID);
}
void BattleHeadUPManager::RemoveFromHide(const ObjID& squadID) {
    if (s_headUps.areUsed && s_headUps.hidden.erase(squadID)) ReCalcHUD(squadID);
}
bool BattleHeadUPManager::IsHide(const ObjID& squadID) {
    return s_headUps.hidden.contains(squadID);
}

}  // namespace game
