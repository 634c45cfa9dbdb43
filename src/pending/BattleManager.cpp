/*
 * Answers questions about the current battle with neutral values, after a call to NotBuilt.
 */
#include "world/BattleManager.h"

#include "core/Enums.h"
#include "pending/NotBuilt.h"

namespace game {

BattleInfo& BattleManager::Info() {
    NotBuilt("BattleManager::Info");
    // The result is a reference, so the object must outlive the call. All callers share this one,
    // and what one writes into it the next one sees.
    static BattleInfo none;
    return none;
}
EnumBattle BattleManager::BattleType() {
    NotBuilt("BattleManager::BattleType");
    return {};
}
EnumCombatState BattleManager::CombatState() {
    NotBuilt("BattleManager::CombatState");
    return EnumCombatState::None;
}
bool BattleManager::IsNetworkMode() {
    NotBuilt("BattleManager::IsNetworkMode");
    return false;
}

}  // namespace game
