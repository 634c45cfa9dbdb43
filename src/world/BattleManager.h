// The battle on screen. So far only what others ask of it.
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {
namespace request {
struct INFO_BATTLE_ENTER_DATA;
}

class BattleManager {
public:
    static ObjID FieldWorkID();  // the march that it belongs to; empty without a battle
    static EnumBattle BattleType();
    static EnumCombatState CombatState();
    static bool IsNetworkMode();  // the server fights it too; else it is a replay
    static void CloseBattleUI();

    // What the server has to know to begin one; null while the battle engine isn't ready.
    static const request::INFO_BATTLE_ENTER_DATA* EnterInfo();
};

}  // namespace game
