// The main screen's bars while nothing changes: a frame in which all of them refresh, for which they query the whole
// model. Measured for a new player and for a rich one.
#include <benchmark/benchmark.h>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/assets/ResourcesEx.h"
#include "engine/Test.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "platform/shop/PaymentManager.h"
#include "ui/system/GUIScene.h"

namespace game {
namespace {

// Takes the way of a real answer: the message is turned into bytes, and the handler registered for
// its protocol reads them. The bytes have to live until the handler returns.
template <class Message>
void Receive(const Message& message) {
    const auto bytes = ToBytes(message);
    OnRecvHandle::Find(Message::kProtocol)(Root(bytes), nullptr);
}

void BeRich() {
    const std::int64_t now = GameTimer::Now().count(), soon = now + 3'600'000;
    answer::GS_BASE_ASSET_UPDATE_NFY assets{
        .Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER), .LV = 30, .Status = 2}}};
    for (int i = 1; i <= 2000; ++i) {
        assets.Items.push_back({.ItemID = ObjID(EnumCategory::Item, i, i), .Count = 1});
        assets.NewMarks.push_back({.NewMarkID = ObjID(EnumNewMark::Item, i, i), .Value = 1});
        // Spreads the 2,000 tasks over 300 building kinds, so that each has six or seven. The
        // first five tasks are upgrades, the other 1,995 production.
        assets.TimedTask.push_back(
            {.TaskUID = i,
             .GameObjID = ObjID(EnumCategory::Building, i % 300, i),
             .BeginTime = now,
             .EndTime = soon,
             .Acceleration = static_cast<std::int16_t>(i > 5 ? EnumAcceleration::Product : EnumAcceleration::Upgrade)});
        // Every tenth round adds a squad, 200 in all, each with the same host.
        if (i % 10 == 0) {
            assets.Squads.push_back(
                {.GameObjID = ObjID(EnumCategory::Squad, 0, i), .HostID = ObjID(EnumCategory::IsleUser, 0, 9)});
        }
    }
    Receive(assets);
    PaymentManager::SetReadyStore(true);
    for (int kind = 1; kind <= 300; ++kind) {
        ExEventPackageInfo event;
        event.EndTime = RealTimer::UtcNow() + std::chrono::hours(1);
        // Spreads 300 packages over 101 groups: 1, 102 and 203 share group 1, while 101 and 202
        // fall into group 0. So most groups hold several packages.
        const ServerShopPackageInfoEx row{.CASHPACK_KIND = kind, .SUB_GROUP_CODES = {{kind % 101, 0}}};
        const UserFlashSaleInfoGet sale{.EndTime_UTC = event.EndTime};
        PaymentManager::PackageShop().Add({.row = row, .event = &event, .flashSale = &sale});
    }
}

void TickOfTheMainScreen(benchmark::State& state) {
    reset();
    auto* const scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
    step();
    // Comes before the windows are opened, so that they open on the full model.
    if (state.range(1)) BeRich();
    // Without the bars only the bare scene is measured. The difference between the two runs is
    // what the bars cost, once for the new player and once for the rich one.
    if (state.range(0)) scene->OpenDefaultMainScreenWindows();
    // Lets time pass first, so that opening the windows isn't counted.
    pass(2);
    for (auto _ : state) step(1);  // a frame of a whole second, so that each includes their periodic work
    // The scene is cleared before the shop and the model that its windows query. Clearing those
    // matters too: otherwise the next run, perhaps that of a new player, would start with the rich
    // one's data.
    reset();
    PaymentManager::Reset();
    User::DestroyInstance();
}
// The order of the names is that of state.range(0) and state.range(1) above.
BENCHMARK(TickOfTheMainScreen)
    ->ArgNames({"bars", "rich"})
    ->Args({0, 0})
    ->Args({1, 0})
    ->Args({0, 1})
    ->Args({1, 1})
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
