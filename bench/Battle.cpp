// A frame of a battle in which the battle library moves 1,000 units and lets some of them shoot.
#include <benchmark/benchmark.h>

#include "data/tables/CLIENT_BATTLE_ANIM_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "engine/Frame.h"
#include "peer/battles/BattleStandIn.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {

// Fills the battle once, then measures whole frames. With `moves` 0 the units stand still, so that
// run shows what a frame costs without any calls from the battle library.
static void FightWith1000(benchmark::State& state) {
    constexpr int kUnits = 1000, kShootEach = 20;
    LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Category AssetName\n1 Soldier rifleman");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND\n1 1");
    LoadSample<CLIENT_BATTLE_ANIM_INFO>("[TABLE]\nKIND AnimNamesOld\n1 (idle)\n25 (run)\n34 (shoot)\n44 (shoot_run)");
    BattleAPI::Init();
    std::vector<ObjID> units;
    const ObjID squad(EnumCategory::Squad, 1, 1);
    // The ids are kept in `units`, in order, because the measured loop addresses each unit by its
    // index. emplace_back returns the stored id, so the list and the unit's data get the same one.
    for (int i = 0; i < kUnits; ++i) {
        SQUAD_UNIT_DATA data{};
        data.m_UnitID = units.emplace_back(EnumCategory::Soldier, 1, i + 1);
        data.m_Stat.m_MaxHealth = data.m_Stat.m_TotalHealth = 100;
        WBattleObjContainer::PushBattleObject({}, {}, squad, data);
    }
    // One frame goes by before the measurement, so that what the setup left to do isn't counted in
    // the first measured one.
    engine::step();
    const bool moves = state.range(0) != 0;
    int time = 0;
    for (auto _ : state) {
        ++time;
        for (int i = 0; moves && i < kUnits; ++i) {
            const auto& unit = units[static_cast<std::size_t>(i)];
            // Each frame takes the units one further along the first axis, so no call repeats an
            // old position. The last coordinate is the unit's index, which keeps them in a row.
            StandIn::SetPositionUnit(unit, {static_cast<float>(time), 0, static_cast<float>(i)}, false);
            // Spreads the shots evenly: at time 1 units 19, 39 and so on up to 999 shoot, at time
            // 2 units 18, 38 up to 998. That makes 50 shots in each frame, and one in 20 frames
            // for each unit. Animation 34 is the (shoot) row of the table above.
            if ((i + time) % kShootEach == 0) StandIn::SetUnitAnimState(unit, 34, true);
        }
        engine::step();
    }
    WBattleObjContainer::ResetBattle();
    engine::step();
}
BENCHMARK(FightWith1000)->ArgName("moves")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace game
