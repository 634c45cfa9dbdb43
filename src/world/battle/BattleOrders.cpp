/*
 * Keeps the player's selection in battle and turns touches into marks, voices and commands to the
 * server API. One static Selection holds the chosen squad or all squads, the touched unit and the
 * target, and the other functions read it. SelectUnit is the entry for a touch: the player's own
 * unit selects its squad, an enemy becomes the target and is attacked. When units leave, Forget
 * and RemovePlayerUnit clear what still refers to them.
 */
#include "world/battle/BattleOrders.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "events/BattleEvents.h"
#include "net/RuntimeData.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/SoundManager.h"

namespace game {

static BattleOrders::Selection s_selected;
const BattleOrders::Selection& BattleOrders::Current() {
    return s_selected;
}
void BattleOrders::Reset() {
    // Only lastUnitID outlives a reset.
    s_selected = {.lastUnitID = s_selected.lastUnitID};
}

static BattleContainer& Units() {
    return BattleContainer::Instance();
}
static const ObjID& Me() {
    return BattleManager::Info().PlayerID;
}

bool BattleOrders::IsSelected(const ObjID& squadID) {
    // An empty ID never matches by itself, or it would count as selected whenever no squad is
    // chosen.
    return s_selected.allSquads || (!squadID.IsEmpty() && s_selected.squadID == squadID);
}
std::vector<ObjID> BattleOrders::SelectedSquads() {
    std::vector<ObjID> squads;
    if (!s_selected.squadID.IsEmpty()) squads.push_back(s_selected.squadID);
    if (!s_selected.allSquads) return squads;
    for (const auto& hero : Units().GetPlayerSquadHeros(BattleManager::GetPlayerTeamSide(), Me())) {
        squads.push_back(hero->SquadID);
    }
    return squads;
}

// Heroes themselves have no mark.
static void MarkSquad(const ObjID& squadID, bool isSelected, bool focus = false) {
    const BattleObject* inFocus = nullptr;
    // Only living units are marked, and the first one with an object becomes the camera's focus.
    for (const ObjID& id : Units().GetPlayerLiveUnitIDs(squadID)) {
        BattleObject* const view =
            id.Category() == EnumCategory::Hero ? nullptr : WBattleObjContainer::FindBattleObject(id);
        if (!view) continue;
        isSelected ? view->SetEffectSelected(EnumBattleSelectEffectType::Attacker) : view->ClearSelectEffect();
        if (!inFocus) inFocus = view;
    }
    if (focus && inFocus) GameCameraController::SetTargetPos(inFocus->Position());
}
static void TellSelected(const ObjID& squadID) {
    Raise(BATTLE_HERO_SELECTED{squadID, false});
}

void BattleOrders::ClearPlayerSelected(bool keepUnit) {
    // The marks must go before the fields are cleared, because SelectedSquads reads those fields.
    for (const ObjID& squad : SelectedSquads()) MarkSquad(squad, false);
    s_selected.allSquads = false;
    s_selected.squadID = {};
    if (!keepUnit) s_selected.unitID = {};
}
void BattleOrders::SelectPlayerSquad(const ObjID& squadID, bool focus) {
    // Choosing the selected squad again keeps its touched unit; another squad drops it.
    ClearPlayerSelected(IsSelected(squadID));
    // A squad without living units leaves nothing selected, as the old selection is already
    // cleared.
    if (Units().GetPlayerLiveUnitCount(squadID) == 0) return;
    s_selected.squadID = squadID;
    MarkSquad(squadID, true, focus);
    PlayVoice(EnumHeroVoice::BattleSelect);
}
void BattleOrders::SelectAllPlayerSquad() {
    ClearPlayerSelected();
    // This must follow the clearing, which resets it, and precede SelectedSquads, which lists all
    // squads only when it is set.
    s_selected.allSquads = true;
    std::vector<ObjID> squads = SelectedSquads();
    std::erase_if(squads, [](const ObjID& squad) { return Units().GetPlayerLiveUnitCount(squad) == 0; });
    for (const ObjID& squad : squads) MarkSquad(squad, true);
    PlayVoice(EnumHeroVoice::BattleSelect);
    // With a single squad left, choosing all is announced like choosing that one.
    if (squads.size() == 1) TellSelected(squads.front());
}
void BattleOrders::SelectTargetUnitID(const ObjID& unitID) {
    // Touching the same target again leaves its mark alone and only repeats the voice.
    if (unitID != s_selected.targetID) {
        if (BattleObject* const old = WBattleObjContainer::FindBattleObject(s_selected.targetID))
            old->ClearSelectEffect();
        s_selected.targetID = unitID;
        BattleObject* const view = WBattleObjContainer::FindBattleObject(unitID);
        if (view) view->SetEffectSelected(EnumBattleSelectEffectType::Defender);
    }
    if (!unitID.IsEmpty()) PlayVoice(EnumHeroVoice::Attack);
}

bool BattleOrders::SelectUnit(BattleObject& unit) {
    // While a skill waits for a unit to be chosen, the touch belongs to the skill and must not
    // change the selection.
    const bool isForSkill =
        BattleSkillManager::HasSkillData() && BattleSkillManager::GetInvokeType() == EnumInvokeType::INVOKE_SELECT_UNIT;
    if (unit.IsDying() || isForSkill) return false;
    if (unit.PlayerID == Me()) {
        SelectPlayerSquad(unit.SquadID, false);
        // These are set after SelectPlayerSquad, which may clear unitID.
        s_selected.unitID = s_selected.lastUnitID = unit.UnitID;
        unit.SetEffectSelected(EnumBattleSelectEffectType::Attacker);
        TellSelected(unit.SquadID);
    } else if (unit.TeamID != BattleManager::Info().PlayerTeamID) {
        s_selected.lastUnitID = unit.UnitID;
        SelectTargetUnitID(unit.UnitID);
        Attack(unit.UnitID);
    }
    return true;
}

// Orders. Outside of explore battles units fight on their own: RuntimeData::BattleCommandable is false.

static bool HasSelected() {
    return s_selected.allSquads || !s_selected.squadID.IsEmpty();
}
void BattleOrders::MoveTo(float x, float z) {
    const ObjID& combat = BattleManager::Info().CombatID;
    if (!RuntimeData::BattleCommandable || !BattleManager::IsPlaying() || combat.IsEmpty() || !HasSelected()) return;
    BattleAPI::Battle_Command_MoveUnit(&combat, &Me(), &s_selected.squadID, x, z);
    for (const auto& hero : Units().GetPlayerSquadHeros(BattleManager::GetPlayerTeamSide(), Me())) {
        for (const ObjID& id : Units().GetPlayerLiveUnitIDs(hero->SquadID)) {
            if (BattleObject* const view = WBattleObjContainer::FindBattleObject(id)) view->IsWaitingOrder = true;
        }
    }
    PlayVoice(EnumHeroVoice::Move);
}
void BattleOrders::Attack(const ObjID& unitID) {
    const ObjID& combat = BattleManager::Info().CombatID;
    if (!BattleManager::IsPlaying() || combat.IsEmpty() || unitID.IsEmpty()) return;
    // In explore battles only the preferred target is sent, so no squad has to be selected.
    // Elsewhere the order needs both a selection and units that take commands.
    if (BattleManager::IsExploreBattle()) {
        BattleAPI::Battle_Command_SetPlayerFirstTarget(&combat, &Me(), &unitID);
    } else if (RuntimeData::BattleCommandable && HasSelected()) {
        BattleAPI::Battle_Command_AttackUnit(&combat, &Me(), &s_selected.squadID, &unitID);
    }
}

void BattleOrders::PlayVoice(EnumHeroVoice voice, bool fromSelected) {
    const TeamSide side = BattleManager::GetPlayerTeamSide();
    ObjID speaker = s_selected.squadID;
    // Without a single chosen squad, a random living one with a valid index speaks. If there is
    // none, the speaker is empty.
    if (!fromSelected || s_selected.allSquads) {
        auto squads = Units().GetLiveSquadIDList(side, Me());
        std::erase_if(squads, [side](const ObjID& squad) {
            return !BattleContainer::IsValidSquadIndex(Units().FindSquadIndex(side, squad));
        });
        speaker = squads.empty() ? ObjID() : squads[RandomBelow(squads.size())];
    }
    const ObjID hero = Units().GetHeroID(side, Me(), speaker);
    if (!hero.IsEmpty()) {
        SoundManager::Play_BattleCV(static_cast<std::int64_t>(hero.KIND()), voice, s_selected.allSquads);
    }
}

// Units that leave

void BattleOrders::Forget(const ObjID& unitID) {
    if (unitID == s_selected.unitID) ClearPlayerSelected();
    // An empty ID clears the mark and the target without a voice.
    if (unitID == s_selected.targetID) SelectTargetUnitID({});
}
void BattleOrders::RemovePlayerUnit(const ObjID& unitID) {
    if (unitID == s_selected.unitID) s_selected.unitID = {};
    if (unitID == s_selected.targetID) s_selected.targetID = {};
    // The data is fetched before the unit is removed, since its squad is still needed below.
    const auto unit = Units().FindUnitData(unitID);
    Units().RemoveUnit(unitID);
    if (!unit || unit->SquadID.IsEmpty()) return;
    // The selection and the skill controller stay as long as the squad has someone alive. Only the
    // loss of its last unit clears them.
    if (Units().IsAliveSquad(unit->Side(), unit->PlayerID.DatabaseID(), unit->SquadID)) return;
    if (unit->SquadID == s_selected.squadID) ClearPlayerSelected();
    if (BattleSkillManager::GetSquadID() == unit->SquadID) BattleSkillManager::ClearSkillController();
}

}  // namespace game
