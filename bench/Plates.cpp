// Name plates over 500 objects of the field map: a frame with them, and opening one plate for object after object.
#include <benchmark/benchmark.h>

#include "data/assets/ResourcesEx.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/WorldGUIManager.h"

namespace game {
namespace {

// As little as an object needs to carry a plate: an id, which MakeThings sets after adding the
// component and before any plate is opened.
struct MeasuredThing final : IWorldObjUI {
    ObjID id;
    ObjID OID() const override { return id; }
};
// A plate with two labels, which are bound by name and which the benchmarks never fill. So it is
// the plate itself that is measured, not the making of texts.
class GUI_MeasuredPlate final : public BillboardDisplay {
public:
    Bound<Label> lblName{"lblName"}, lblLevel{"lblLevel"};
    GUI_MeasuredPlate() : BillboardDisplay(eHUDMirroredTransform::NamePlate, ForMenu) {}
};
const Named<GUI_MeasuredPlate> s_plate;

// Builds the UI scene, a world camera that looks down at the origin, and the objects. It starts
// with a reset, so each benchmark gets exactly 500 of them.
std::vector<MeasuredThing*> MakeThings() {
    reset();
    auto* const scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
    step();
    auto& camera = (new SceneObject("world camera"))->add<Camera>();
    camera.object().setPosition({0, 100, -100});
    camera.object().lookAt({0, 0, 0});
    scene->Workspace()->SetWorldUICamera(&camera);
    std::vector<MeasuredThing*> things;
    for (int i = 0; i < 500; ++i) {
        things.push_back(&(new SceneObject("thing"))->add<MeasuredThing>());
        things.back()->id = ObjID(EnumCategory::IsleUser, 1, i + 1);
        // Places them in rows of 30 around the point that the camera looks at: x runs from -15 to
        // 14, z from -8 to 8. The last one, 499, is at (4, 0, 8).
        things.back()->object().setPosition({static_cast<float>(i % 30) - 15, 0, static_cast<float>(i / 30) - 8});
    }
    return things;
}

void FrameOf500Objects(benchmark::State& state) {
    const auto things = MakeThings();
    for (MeasuredThing* thing : things) {
        // With `plates` 0 none is opened, and the frame shows the cost of the scene and its
        // objects alone. Opening happens before the loop and isn't measured.
        if (state.range(0)) GUIScene::WorldGUIManager()->OpenHUD<GUI_MeasuredPlate>(thing);
    }
    for (auto _ : state) step();
    reset();
}
BENCHMARK(FrameOf500Objects)->ArgName("plates")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void PlateServesAnotherObject(benchmark::State& state) {
    const auto things = MakeThings();
    WorldGUIManager& manager = *GUIScene::WorldGUIManager();
    std::size_t next = 0;
    for (auto _ : state) {
        // Closes each plate at once, so that they don't pile up, and goes on to another object
        // each time. The index starts over after 500.
        manager.OpenHUD<GUI_MeasuredPlate>(things[next++ % things.size()])->Close();
    }
    reset();
}
BENCHMARK(PlateServesAnotherObject)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
