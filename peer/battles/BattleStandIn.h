// Stands in for the battle library where the real one isn't at hand: a shared library, libBattle.so, that exports the
// same entries. By itself it plays a fight between the units in a battle's data. A test can replace this fight, and
// call the client's callbacks whenever it likes:
//     auto& battle = StandIn::Instance();
//     battle.onStep = [&] { StandIn::SetPositionUnit(unit, {5, 0, 7}, false); };
//     EXPECT_EQ(battle.calls.back(), "Battle_FlushOrders");
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "world/battle/BattleRecords.h"

namespace game::StandIn {

struct Battle {
    std::vector<std::string> calls;  // entries that the client has called, without those that it calls in each frame
    std::int32_t replayMode = 0;
    bool exists = false;  // whether there is a manager
    ObjID combat;         // empty: there is none
    std::int64_t frame = 0, frameMS = 50, gameOverFrame = 1200;
    std::uint64_t time = 0;  // from the client's last update
    bool refuses = false;    // fails to create a combat

    std::function<void()> onStep = {};   // called in each frame instead of the fight
    std::function<void()> onBegin = {};  // called after the first unit, while the combat is still being created
    bool isOver = false;
    ObjID winner;
    std::int64_t checkSum = 4711;
    std::int32_t goalType = -1;  // EnumGoalPointType: where the player's units go; -1: nowhere
    Vec3 goal{0, 0, 0};
    int fogWidth = 0, fogHeight = 0;
    std::uint8_t fog = 0xFF;  // value of all its bytes

    std::vector<std::uint8_t> orders;  // what the player has ordered, as it goes to the server
    std::function<void(const std::uint8_t* trigger)> onTrigger = {};  // of a tutorial; gets a BT_BATTLE_TRIGGER_DATA
    std::vector<Vec3> skillPoints;  // start and end of each line, of all skills that were fired
    std::vector<Vec3> skillChoice;  // the same, for heroes who fire by themselves; none: they don't
};
Battle& Instance();
void Restart();  // begins with a new Battle, but keeps the client's callbacks

// The client's callbacks; null until the client has registered them.
#define CALLBACK(name, ...) extern std::int32_t (*name)(__VA_ARGS__);
#define IGNORED(name, answer, ...) CALLBACK(name, __VA_ARGS__)
#define NOTICE(name, ...) extern void (*name)(__VA_ARGS__);
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef IGNORED
#undef NOTICE

}  // namespace game::StandIn
