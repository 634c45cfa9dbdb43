// Entering the game with a large account, and changing one of its items, which should cost no more than in a small one.
#include <benchmark/benchmark.h>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/loading/ContentSteps.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Bytes = std::vector<std::uint8_t>;

// 5,000 items, 500 heroes, 300 buildings and 2,000 tasks for a size of 100.
Bytes AccountOf(int size) {
    LoadSample<COMMON_BUFF_INFO>(
        "[TABLE]\nKIND Type Recipient BuffTarget Properties\n"
        "10 Passive Own (Soldier) (MaxLife.0:ADD:7)\n");
    // The skill refers to buff 10 by number, so this row and the row of the table above have to
    // agree on it.
    LoadSample<COMMON_BUILDING_INFO>("[TABLE]\nKIND Level SubLevel Skills\n300 1 1 (Buff.10)\n");
    constexpr std::int64_t kNever = 4'000'000'000'000;
    answer::INFO_BASE data;
    // Each loop counts from 1, so no object gets number 0. A size of 1 still gives 50 items, which
    // matters to ChangeOneItem because it picks the item at index 7.
    for (int i = 1; i <= size * 50; ++i) data.Item.push_back({.ItemID = ObjID(EnumCategory::Item, i), .Count = 5});
    for (int i = 1; i <= size * 5; ++i) {
        data.Hero.push_back({.HeroID = ObjID(EnumCategory::Hero, i, i), .LV = 1, .SquadID = i});
    }
    for (int i = 1; i <= size * 3; ++i) {
        data.Building.push_back({.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::FARM, i),
                                 .LV = 1,
                                 .SubLV = 1,
                                 .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)});
    }
    // Task i belongs to item i. There are 20 tasks but 50 items for each unit of size, so every
    // task names an item that is in the account: at size 100, tasks cover items 1 to 2,000 of
    // 5,000.
    for (int i = 1; i <= size * 20; ++i) {
        data.TimedTask.push_back(
            {.TaskUID = i, .GameObjID = ObjID(EnumCategory::Item, i), .EndTime = kNever, .Acceleration = 3});
    }
    return ToBytes(data);
}
// Reads the records where they lie in the bytes, without unpacking them first, so `account` has to
// stay alive while the steps run. The timed tasks are loaded last, after the items that they name.
void Enter(const Bytes& account) {
    const auto& data = *static_cast<const proto::INFO_BASE*>(Root(account));
    using enum EnumUserContents;
    for (const auto content : {Inventory, Building, Hero, TimedTask}) FindContentStep(content)->Load(data);
}

void EnterTheGame(benchmark::State& state) {
    // Built once, outside the loop, so that writing the message isn't measured.
    const Bytes account = AccountOf(100);
    for (auto _ : state) {
        // Without a new User, each iteration after the first would load over objects that are
        // already there. Destroying the old one is kept off the clock.
        state.PauseTiming();
        User::DestroyInstance();
        state.ResumeTiming();
        Enter(account);
    }
    User::DestroyInstance();
}
BENCHMARK(EnterTheGame)->Unit(benchmark::kMillisecond);

void ChangeOneItem(benchmark::State& state) {
    const Bytes account = AccountOf(static_cast<int>(state.range(0)));
    Enter(account);
    // Points into `account`, so the bytes have to outlive the loop. The record is one that Enter
    // has just loaded, so each Upsert meets an item that the container already has.
    const auto& item = static_cast<const proto::INFO_BASE*>(Root(account))->Item()[7];
    for (auto _ : state) User::InventoryContainer().Upsert(item);
    User::DestroyInstance();
}
BENCHMARK(ChangeOneItem)->Arg(100)->Arg(1);

}  // namespace
}  // namespace game
