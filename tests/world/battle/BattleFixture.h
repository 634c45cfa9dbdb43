// A client on a server, and a battle library whose course the test decides.
//     Enter({.CombatID = CombatOf(EnumBattle::BATTLE_MONSTER)});
//     Pass(3);
#pragma once
#include "BattleStandIn.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/SessionFixture.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_LOGIN.h"
#include "net/request/BT_BATTLE.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"
#include "world/BattleManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"

namespace game {

struct BattleFixture : SessionFixture {
    static constexpr int kMap = 8;
    const ObjID me{EnumCategory::User, 0, 7}, monster{EnumCategory::Monster, 3, 0};
    const ObjID attackers{ObjID::MakeContentID(EnumCategory::Team, 1, 0, 0)};
    const ObjID defenders{ObjID::MakeContentID(EnumCategory::Team, 2, 0, 0)};
    const ObjID squad{EnumCategory::Squad, 1, 1}, monsters{EnumCategory::Squad, 1, 2};
    const ObjID soldier{EnumCategory::Soldier, 4, 11}, enemy{EnumCategory::Soldier, 5, 12};
    const ObjID march{EnumCategory::FieldTask, 0, 99};

    BattleFixture() {
        StandIn::Restart();
        BattleAPI::Init();
        User::UserBaseData().MyObjID = me;
        LoadSample<COMMON_BATTLE_MAP_INFO>("[TABLE]\nKIND MapVersion\n8 6");
        LoadSample<COMMON_BATTLE_VALUE>(
            "[CONST]\nBATTLE_TIME_SCALE_STEP 1\nBATTLE_TIME_MIN_SCALE 1\nBATTLE_TIME_MAX_SCALE 3\n"
            "[BATTLETYPEOPTION]\nKIND SpeedUpActive\n1 true\n");
    }
    ~BattleFixture() override { BattleManager::Reset(); }

    void Login() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        Asked<proto::GS_LOGIN_REQ>();
    }
    static ObjID CombatOf(EnumBattle type, int subKind = 0) {
        return ObjID(ObjID::MakeContentID(EnumCategory::Combat, type, subKind, kMap), 1);
    }
    request::INFO_COMBAT_TROOP_DATA Troop(const ObjID& team, const ObjID& user, const ObjID& squadID,
                                          const std::vector<ObjID>& units) const {
        request::INFO_COMBAT_SQUAD_DATA fighters{.SquardID = squadID};
        for (const ObjID& unit : units) {
            fighters.EngagedUnits.push_back(
                {.UnitID = unit,
                 .Level = 1,
                 .StatusData = request::INFO_UNIT_STATUS_DATA{.MaxHealth = 100, .UnitCount = 10}});
        }
        return {.TeamID = team, .UserID = user, .SquardData = {fighters}};
    }
    request::INFO_COMBAT_BATTLE_DATA Combat(const ObjID& combat) const {
        return {.BattleEngineVersion = 1,
                .BattleMapFileVersion = 6,
                .FieldWorkerID = march,
                .CombatID = combat,
                .StoryID = monster,
                .Attacker = {Troop(attackers, me, squad, {soldier})},
                .Defender = {Troop(defenders, monster, monsters, {enemy})}};
    }
    static std::vector<std::uint8_t> EnterData(const request::INFO_COMBAT_BATTLE_DATA& combat) {
        return ToBytes(request::BT_BATTLE_ENTER_DATA{.InitData = ToBytes(request::BT_BATTLE_INIT_DATA{combat}),
                                                     .QDTData = ToBytes(request::BT_BATTLE_QDT_DATA{})});
    }
    BattleEntry Entry(const request::INFO_COMBAT_BATTLE_DATA& combat) const {
        BattleEntry entry{.PlayerDBID = 7};
        entry.EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(EnterData(combat));
        return entry;
    }
    void Enter(const request::INFO_COMBAT_BATTLE_DATA& combat) {
        if (!session.IsConnected()) Login();
        StageManager::ChangeStage(StageType::StageBattle, Entry(combat));
        Pass(2);
    }
    static void Pass(double seconds) { engine::pass(seconds, 0.05); }
};

}  // namespace game
