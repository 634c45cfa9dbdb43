#include "world/battle/BattleAutoConnect.h"

#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "data/shown/LocalizedText.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "net/NetGame.h"
#include "requests/Battles.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"

namespace game {

bool BattleAutoConnect::CanEnterBattle() {
    return BattleAPI::IsAvailable() && !User::ForgottenLabContainer().FieldTaskID.IsEmpty();
}

static bool GoesOn() {  // whether the battle on screen still goes on
    const ObjID& work = BattleManager::Info().FieldWorkID;
    switch (BattleManager::BattleType()) {
        case EnumBattle::BATTLE_MONSTER: {
            const auto kind = static_cast<EnumFieldTaskKind>(work.KIND());
            if (kind == EnumFieldTaskKind::None) return true;  // a practice fight, which belongs to no march
            const auto march = Field::Instance().FieldTaskContainer().GetData(work);
            return march && march->OwnerID == User::ObjID();
        }
        case EnumBattle::BATTLE_FORGOTTON_LAB:
            return User::ForgottenLabContainer().FieldTaskID == work;
        case EnumBattle::BATTLE_GLOBAL_PVP:
            return GlobalPvpBattleManager::Instance().battleFieldTaskID == work;
        case EnumBattle::BATTLE_EXPLORE:
            return User::SuppressionContainer().FieldTaskID == work;
        case EnumBattle::BATTLE_DISTRICT:
        case EnumBattle::BATTLE_TEST:
            return true;
        default:
            return false;
    }
}

static void Enter(const ObjID& work) {
    PlayerMessage::Toast(Util::Text("COMMON_UI_BATTLE_RECONNECTION_NOTICE"));
    SendHandle::SendGS_BATTLE_ENTER_REQ(work, false);
}

// Whether the player has paid for another try of the battle whose result is open, and only the answer was lost.
static bool IsTriedAgain() {
    return BattleManager::IsExploreBattle() && BattleManager::HasResult() &&
           !User::SuppressionContainer().FieldTaskID.IsEmpty();
}

void BattleAutoConnect::Run() {
    if (GameFlow::IsAt(StageType::StageBattle) && !IsTriedAgain()) {
        // The player may still be looking at the result. A replay has the id of a march of long ago.
        if (GoesOn() || BattleManager::HasResult() || BattleManager::IsReplayMode()) {
            NetGame::Instance().SendBackupQueue();
            BattleManager::TellAgain();
        } else {
            GameFlow::GoBack();
        }
    } else if (!BattleAPI::IsAvailable()) {
        return;
    } else if (CanEnterBattle()) {
        Enter(User::ForgottenLabContainer().FieldTaskID);
    } else if (const ObjID& explore = User::SuppressionContainer().FieldTaskID; !explore.IsEmpty()) {
        SendHandle::SendGS_EXPLORE_BATTLE_CONTINUE_REQ(explore);
    } else if (const ObjID& pvp = GlobalPvpBattleManager::Instance().battleFieldTaskID; !pvp.IsEmpty()) {
        Enter(pvp);
    }
}

}  // namespace game
