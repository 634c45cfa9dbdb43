// A client that is connected to a server, and a battle library that does what the test says.
//     Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
//     Pass(3);
#pragma once
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/SessionFixture.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_LOGIN.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/battles/SampleBattle.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {

// Joins a connected client with the data of a sample battle. The constructor prepares what a
// battle is checked against on entry; the connection is made later, by Login or by the first
// Enter.
struct BattleFixture : SessionFixture, peer::SampleBattle {
    BattleFixture() {
        StandIn::Restart();
        BattleAPI::Init();
        // Has to be the sample's player, since a battle without the user among its fighters is
        // refused.
        User::UserBaseData().MyObjID = player;
        LoadSample<COMMON_BATTLE_MAP_INFO>("[TABLE]\nKIND MapVersion\n1 1");
        // The speed goes 1, 2, 3 and back to 1, and only in battles of kind 1, the one kind with a
        // row here.
        LoadSample<COMMON_BATTLE_VALUE>(
            "[CONST]\nBATTLE_TIME_SCALE_STEP 1\nBATTLE_TIME_MIN_SCALE 1\nBATTLE_TIME_MAX_SCALE 3\n"
            "[BATTLETYPEOPTION]\nKIND SpeedUpActive\n1 true\n");
    }
    ~BattleFixture() override { BattleManager::Reset(); }

    // Sets both flags by hand once the login has settled; a battle doesn't begin until both are
    // true.
    void Login() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        Asked<proto::GS_LOGIN_REQ>();
        Until([&] { return !session.Requests().BlocksTouches(); });
        RuntimeData::GameServerLogined = RuntimeData::NetDataStateInfo.GameStarted = true;
    }
    BattleEntry Entry(const request::INFO_COMBAT_BATTLE_DATA& combat) const {
        BattleEntry entry{.PlayerDBID = 7};
        entry.EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(peer::EnterData(combat));
        return entry;
    }
    // Logs in only when there is no connection, so a test can call Login first and then change the
    // flags. The 2 seconds count towards the fight.
    void Enter(const request::INFO_COMBAT_BATTLE_DATA& combat) {
        if (!session.IsConnected()) Login();
        StageManager::ChangeStage(StageType::StageBattle, Entry(combat));
        Pass(2);
    }
    static void Pass(double seconds) { engine::pass(seconds, 0.05); }
};

}  // namespace game
