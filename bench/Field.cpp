// The field map: taking in the server's answer with all objects that the player looks at, and a frame that shows them.
#include "model/field/Field.h"

#include <benchmark/benchmark.h>

#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "data/tables/CLIENT_SEAMLESS_HUD_INFO.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "engine/Test.h"
#include "model/field/FieldObjectContainer.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_SIMPLE.h"
#include "tools/TableWriter.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/WorldGUIManager.h"
#include "world/WorldObjectManager.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"

namespace game {

// Gives 60 full rows of 90 places in Answer().
static constexpr int kObjects = 5400;

// Every third place holds a base, the others monsters and resources.
static std::vector<std::uint8_t> Answer() {
    answer::INFO_SIMPLE_GAMEOBJECTS answer;
    for (int i = 0; i < kObjects; ++i) {
        // Walks the places row by row, 3 apart in x and 4 apart in y: object 91 is at (3, 4), the
        // last one at (267, 236). Since 90 is a multiple of 3, each column holds a single kind of
        // object, and there are 1,800 of each kind.
        const auto x = static_cast<std::int16_t>(i % 90 * 3), y = static_cast<std::int16_t>(i / 90 * 4);
        answer::INFO_SIMPLE_GAMEOBJECT object{.PosX = x, .PosY = y};
        if (i % 3 == 0) {
            object.GameObjID = ObjID(EnumCategory::IsleUser, 0, i + 1);
            object.Description =
                answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = "A player", .LV = 20, .GuildID = i % 50, .GuildNick = "ABC"};
        } else if (i % 3 == 1) {
            // The number i + 1 runs on through all three kinds, so no two objects share it and
            // none has 0.
            object.GameObjID = ObjID(EnumCategory::Monster, i % 40, i + 1);
            object.Description = answer::INFO_SIMPLE_DESC_MONSTER{};
        } else {
            object.GameObjID = ObjID(EnumCategory::IsleResource, i % 5, i + 1);
            object.Description = answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{.LV = 3};
        }
        answer.SimpleGameObjects.push_back(std::move(object));
    }
    return ToBytes(answer);
}

// With `again` 0 each iteration fills an empty field. With 1 the field stays, so the same answer
// comes in over objects that are already known, as when the player keeps looking at one place.
static void SeeField(benchmark::State& state) {
    LoadSample<COMMON_FIELD_SECTOR_INFO>("[LODTABLE]\nLODKIND SectorVolume\n1 100");
    const std::vector<std::uint8_t> bytes = Answer();
    const std::vector<FieldSector> sectors = FieldSector(1, 1, EnumLODType::LOD_1).Around();
    const bool again = state.range(0) != 0;
    for (auto _ : state) {
        if (!again) {
            state.PauseTiming();
            // Getting rid of the old field takes both calls: the first destroys the instance, the
            // second frees what was destroyed. Both are off the clock, so only taking in the
            // answer is measured.
            Field::DestroyInstance();
            FreeDestroyedSingletons();
            state.ResumeTiming();
        }
        // Opened inside the loop, so that the cost of opening the nested message counts too. It
        // reads from `bytes`, which are made once.
        const Nested<proto::INFO_SIMPLE_GAMEOBJECTS> objects(bytes);
        Field::FieldObjectContainer().UpsertBySector(EnumLODType::LOD_1, sectors, objects->SimpleGameObjects());
    }
}
BENCHMARK(SeeField)->Arg(0)->ArgName("again")->Arg(1)->Unit(benchmark::kMillisecond);

// `frame` 0 only finds out which objects need a view, as each frame does; 1 also moves plates and units.
static void ShowField(benchmark::State& state) {
    // Builds a complete view of the field: the UI scene, the tables, a fresh model, the camera,
    // the field's root and at last the objects. Only then does it measure.
    reset();
    auto* const scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
    step();
    LoadSample<COMMON_FIELD_SECTOR_INFO>("[LODTABLE]\nLODKIND SectorVolume\n1 100");
    LoadSample<CLIENT_FIELD_SETTING>("[CONST]\nSEAMLESS_CULLING_UI_OVERLAP  0.02");
    // Two rows for bases at the same level, which differ in Cond_Owner. Both show the icon and the
    // plate.
    LoadSample<CLIENT_SEAMLESS_HUD_INFO>(R"(
        [SEAMSET]
        Kind  ShowLevel  Category  Cond_Owner  Show_Icon  Show_Headup
        1     2          IsleUser  1           true       true
        2     2          IsleUser  2           true       true)");
    // Drops the objects that SeeField or an earlier run left behind, which would otherwise be
    // shown too.
    Field::DestroyInstance();
    FreeDestroyedSingletons();
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    auto& view = GameCameraController::Find<CamComponent_Seamless>();
    const auto zoom = static_cast<float>(state.range(1));
    // Start and end of the opening zoom are made equal, so that the camera has no way to travel.
    // This has to be done before the camera is turned on below.
    view.Tuning.stageStartFromZoom = view.Tuning.stageStartToZoom = zoom;
    view.Tuning.zoomMax = SeamlessManager::ZoomMax;
    GameCameraController::TurnOnCamera<CamComponent_Seamless>();
    // Close to the middle of the places from Answer(), which reach from 0 to 267 and from 0 to
    // 236, so that there are objects on all sides.
    GameCameraController::SetPosition({130, 0, 120});
    SeamlessManager::RefreshLOD(zoom);
    scene->Workspace()->SetWorldUICamera(GameCameraController::GetCamera(CameraLayerType::C1));
    auto& field = (new SceneObject("field"))->add<FieldRoot>();
    // The container is a component of the child "objects", so the root has to be added before it
    // can be looked up.
    auto& views = *field.object().find("objects")->get<WFieldObjContainer>();
    const std::vector<std::uint8_t> bytes = Answer();
    const Nested<proto::INFO_SIMPLE_GAMEOBJECTS> objects(bytes);
    Field::FieldObjectContainer().UpsertBySector(EnumLODType::LOD_1, {}, objects->SimpleGameObjects());
    // Lets the views appear before the measurement, so that making them isn't part of it.
    for (int i = 0; i < 100; ++i) step();
    // Reports how many views there are at this zoom, without which the times for different zooms
    // can't be compared.
    state.counters["views"] = views.Count();
    // `frame` is the same through the whole run, so the choice adds next to nothing: 1 measures a
    // whole engine frame, 0 just the container's own update.
    for (auto _ : state) state.range(0) ? step() : views.update();
    reset();
}
BENCHMARK(ShowField)->ArgNames({"frame", "zoom"})->ArgsProduct({{0, 1}, {27, 50, 200}})->Unit(benchmark::kMillisecond);

}  // namespace game
