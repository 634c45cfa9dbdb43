// The main screen's bars while nothing changes: a frame with them, and their ticks, which ask the whole model.
#include <benchmark/benchmark.h>

#include "engine/Test.h"
#include "platform/assets/ResourcesEx.h"
#include "ui/system/GUIScene.h"

namespace game {
namespace {

void FrameOfTheMainScreen(benchmark::State& state) {
    reset();
    auto* const scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
    step();
    if (state.range(0)) scene->OpenDefaultMainScreenWindows();
    pass(2);
    for (auto _ : state) step(0.05);  // so that ticks of 0.3 seconds come in every sixth
    reset();
}
BENCHMARK(FrameOfTheMainScreen)->ArgName("bars")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
