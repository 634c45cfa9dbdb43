// Effects in the world: starting 1,000 of them, and a frame while they play.
#include <benchmark/benchmark.h>

#include "engine/Test.h"
#include "tools/TableWriter.h"
#include "world/effects/EffectManager.h"

namespace game {

// Starts from an empty engine and makes a unit for the effects to play on. The rows differ in what
// the benchmarks compare: kind 3 doesn't follow its slot, kinds 1 and 2 do, and kind 2 has a life
// time of 0.
static SceneObject& UnitWithEffects() {
    engine::reset();
    LoadSample<CLIENT_EFFECT_INFO>(R"(
        [TABLE]
        KIND  AssetName      Scale  LifeTime  Follow  SlotName
        3     fx_battle_hit  1      100       FALSE   gun
        1     fx_battle_hit  1      100       TRUE    gun
        2     fx_battle_hit  1      0         TRUE    gun
    )");
    auto& unit = *new SceneObject("unit");
    // The name has to match the SlotName of the rows above.
    new SceneObject("gun", &unit);
    return unit;
}

static void Start1000Effects(benchmark::State& state) {
    SceneObject& unit = UnitWithEffects();
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) EffectManager::PlayEffect(state.range(0), &unit);
        // Stops the effects and lets a frame go by off the clock. Otherwise they would pile up,
        // 1,000 more with each iteration.
        state.PauseTiming();
        EffectManager::StopPlayingEffects();
        step();
        state.ResumeTiming();
    }
    engine::reset();
}
BENCHMARK(Start1000Effects)->ArgName("kind")->Arg(1)->Arg(3)->Unit(benchmark::kMicrosecond);

static void FrameWith1000Effects(benchmark::State& state) {
    SceneObject& unit = UnitWithEffects();
    for (int i = 0; i < 1000; ++i) EffectManager::PlayEffect(state.range(0), &unit);
    step();
    // A tiny step, so that the effects hardly age: even a million frames advance the time by only
    // one second, and the last frame has about as much to do as the first.
    for (auto _ : state) step(1e-6);
    engine::reset();
}
BENCHMARK(FrameWith1000Effects)->ArgName("kind")->Arg(1)->Arg(2)->Arg(3)->Unit(benchmark::kMicrosecond);

}  // namespace game
