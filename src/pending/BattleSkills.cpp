// The skills of a battle.
#include "pending/NotBuilt.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

// Init, Update and Reset keep no state, so their order makes no difference here.
void BattleSkillManager::Init() {
    NotBuilt("BattleSkillManager::Init");
}
void BattleSkillManager::Update() {
    NotBuilt("BattleSkillManager::Update");
}
void BattleSkillManager::Reset() {
    NotBuilt("BattleSkillManager::Reset");
}
// Answers true, unlike the other two queries: automatic skills count as paused, which fits
// RequestUseAutoSkill refusing each request.
bool BattleSkillManager::IsPauseCombatAutoSkill() {
    NotBuilt("BattleSkillManager::IsPauseCombatAutoSkill");
    return true;
}
// False means that no skill was started, whichever unit asks.
bool BattleSkillManager::RequestUseAutoSkill(const ObjID&) {
    NotBuilt("BattleSkillManager::RequestUseAutoSkill");
    return false;
}
bool BattleSkillManager::HasSkillData() {
    NotBuilt("BattleSkillManager::HasSkillData");
    return false;
}
void BattleSkillManager::ClearSkillController(float) {
    NotBuilt("BattleSkillManager::ClearSkillController");
}

}  // namespace game
