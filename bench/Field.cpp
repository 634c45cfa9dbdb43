// An answer to the player's look at the field map, with all that stands there.
#include "model/field/Field.h"

#include <benchmark/benchmark.h>

#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "model/field/FieldObjectContainer.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_SIMPLE.h"
#include "tools/TableWriter.h"

namespace game {

static constexpr int kObjects = 5400;

// Every third place holds a base, the others monsters and resources.
static std::vector<std::uint8_t> Answer() {
    answer::INFO_SIMPLE_GAMEOBJECTS answer;
    for (int i = 0; i < kObjects; ++i) {
        const auto x = static_cast<std::int16_t>(i % 90 * 3), y = static_cast<std::int16_t>(i / 90 * 4);
        answer::INFO_SIMPLE_GAMEOBJECT object{.PosX = x, .PosY = y};
        if (i % 3 == 0) {
            object.GameObjID = ObjID(EnumCategory::IsleUser, 0, i + 1);
            object.Description =
                answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = "A player", .LV = 20, .GuildID = i % 50, .GuildNick = "ABC"};
        } else if (i % 3 == 1) {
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

static void SeeField(benchmark::State& state) {
    LoadSample<COMMON_FIELD_SECTOR_INFO>("[LODTABLE]\nLODKIND SectorVolume\n1 100");
    const std::vector<std::uint8_t> bytes = Answer();
    const std::vector<FieldSector> sectors = FieldSector(1, 1, EnumLODType::LOD_1).Around();
    const bool again = state.range(0) != 0;
    for (auto _ : state) {
        if (!again) {
            state.PauseTiming();
            Field::DestroyInstance();
            FreeDestroyedSingletons();
            state.ResumeTiming();
        }
        const Nested<proto::INFO_SIMPLE_GAMEOBJECTS> objects(bytes);
        Field::FieldObjectContainer().UpsertBySector(EnumLODType::LOD_1, sectors, objects->SimpleGameObjects());
    }
}
BENCHMARK(SeeField)->Arg(0)->ArgName("again")->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace game
