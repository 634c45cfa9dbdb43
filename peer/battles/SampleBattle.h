// A small battle, as a server begins it: a squad of the player attacks a squad of a monster.
#pragma once
#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/ObjID.h"
#include "net/request/INFO_COMBAT.h"
#include "peer/Diary.h"

namespace peer {

struct SampleBattle {
    struct Led {
        game::ObjID hero, soldier;
    };
    static constexpr int kMap = 1, kMapVersion = 1;  // a row of COMMON_BATTLE_MAP_INFO
    static constexpr std::int64_t kHealth = 1'000;
    static constexpr int kEngineVersion = 1;  // of BattleStandIn

    game::ObjID player{game::EnumCategory::User, 0, 7};
    game::ObjID march{game::EnumCategory::FieldTask, 0, 99};
    game::ObjID monster{game::EnumCategory::Monster, 3};
    game::ObjID attackers{game::ObjID::MakeContentID(game::EnumCategory::Team, 1, 0, 0)};
    game::ObjID defenders{game::ObjID::MakeContentID(game::EnumCategory::Team, 2, 0, 0)};
    game::ObjID squad{game::EnumCategory::Squad, 1, 1}, monsters{game::EnumCategory::Squad, 1, 2};
    game::ObjID soldier{game::EnumCategory::Soldier, 1, 11}, enemy{game::EnumCategory::Soldier, 1, 12};
    game::ObjID hero;               // who leads the player's squad; empty: nobody
    std::vector<Led> others;        // further squads of the player, which share the strength of one
    std::int64_t health = kHealth;  // of the player's soldiers
    float damageScale = 0;          // how much harder they hit: 0.2 is 20 %
    bool isHopeless = false;        // the player is the weaker side, and BattleStandIn lets the stronger one win
    double lostByWinner = 0.2;      // part of the winner's health; half as much with a hero, who shortens the fight

    static game::ObjID CombatOf(game::EnumBattle type, int subKind = 0);
    game::request::INFO_COMBAT_BATTLE_DATA Data(const game::ObjID& combat) const;
    void CostWinner(double part);  // sets lostByWinner, so that the winner loses this part of his health
};
// Returns a BT_BATTLE_ENTER_DATA.
std::vector<std::uint8_t> EnterData(const game::request::INFO_COMBAT_BATTLE_DATA& battle);
// A fight that can be replayed. Its number contains everything in which it differs from others.
struct ShownFight {
    // Against Nora, against her outpost, or in the arena. kArena is the first rival there, and the others follow.
    static constexpr std::uint64_t kBase = 0, kOutpost = 1, kArena = 2;
    std::uint64_t player = 0, power = 0;  // power: of the player's squads
    std::uint64_t opponent = kBase;
    std::uint64_t hero = 0;  // kind of the hero who leads them; 0: nobody
    game::ObjID troops{game::EnumCategory::Soldier, 1};
    bool isLost = false;  // only in the arena

    std::uint64_t Number() const;
    static ShownFight Of(std::uint64_t number);
};
// The file of a replay. `name` is the fight's number and ".rplbattle", or ends with ".rplqdt" for the tables to it.
std::vector<std::uint8_t> ReplayFile(std::string_view name, const Diary& diary = Diary());

}  // namespace peer
