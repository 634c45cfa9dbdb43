// What the game server answers about buildings, and the work that goes on there.
#include <algorithm>

#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Builder.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/base/Laboratory.h"
#include "peer/base/Plots.h"
#include "peer/events/Adverts.h"
#include "peer/items/Boosts.h"
#include "peer/items/Purse.h"
#include "peer/player/Strength.h"
#include "peer/shop/ShopAnswers.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_BUILDING_CONSTRUCT_REQ(Player& me, const proto::GS_BUILDING_CONSTRUCT_REQ& asked) {
    const auto built = me.plots->Build(asked, GameTimeMS(me));
    if (!built) return {};
    // Levels are stored by building id, so without this the new building would take over the level
    // of an earlier one with the same id. After it, the level reads 1.
    me.builder->Forget(built->BuildingID);
    return {Make(answer::GS_BUILDING_CONSTRUCT_ACK{.BuildingID = built->BuildingID, .Building = {*built}})};
}

// Asks the price, takes the payment, then begins the work. Payment comes last among the
// conditions, so a refused upgrade costs nothing, and a refusal is answered with an empty list.
Answers OnRequest::GS_BUILDING_UPGRADE_REQ(Player& me, const proto::GS_BUILDING_UPGRADE_REQ& asked) {
    const int builders = Has(me, "builder") ? 2 : me.boosts->Builders(GameTimeMS(me));
    const auto price = me.builder->PriceOf(asked, GameTimeMS(me), builders, BuffsNow(me));
    // Work done at once is paid with the whole price turned into gold; otherwise supplies are
    // taken, with the items the request names.
    if (!price || !(asked.RightNow() ? Pay(me, InGold(me, *price)) : Pay(me, *price, asked.NeedItemIDs()))) return {};
    auto begun = me.builder->Upgrade(asked, GameTimeMS(me), BuffsNow(me));
    // Read after paying, so the client sees what is left.
    begun.Asset = Supplies(me);
    return {Make(begun)};
}

Answers OnRequest::GS_BUILDING_DESTROY_REQ(Player& me, const proto::GS_BUILDING_DESTROY_REQ& asked) {
    const ObjID building(asked.BuildingID());
    const auto isAtIt = [&](const answer::INFO_TIMEDTASK& work) { return work.GameObjID == building; };
    // A building can't be torn down while its upgrade runs. Work leaves out tasks that are over,
    // so a finished upgrade does not block this.
    if (std::ranges::any_of(me.builder->Work(GameTimeMS(me)), isAtIt)) return {};
    const auto begun = me.plots->TearDown(building, GameTimeMS(me));
    if (!begun) return {};
    return {Make(answer::GS_BUILDING_DESTROY_ACK{.BuildingID = building, .TimedTask = {*begun}})};
}

Answers OnRequest::GS_BUILDING_DESTROY_CANCEL_REQ(Player& me, const proto::GS_BUILDING_DESTROY_CANCEL_REQ& asked) {
    const ObjID building(asked.BuildingID());
    const auto stopped = me.plots->Keep(building, GameTimeMS(me));
    if (!stopped) return {};
    return {Make(answer::GS_BUILDING_DESTROY_CANCEL_ACK{.BuildingID = building, .TimedTask = {*stopped}})};
}

// The same steps as for an upgrade, with the laboratory setting the price and doing the work.
Answers OnRequest::GS_BUILDING_LEARN_REQ(Player& me, const proto::GS_BUILDING_LEARN_REQ& asked) {
    const auto price = me.laboratory->PriceOf(asked, GameTimeMS(me), BuffsNow(me));
    if (!price || !(asked.RightNow() ? Pay(me, InGold(me, *price)) : Pay(me, *price, asked.NeedItemIDs()))) return {};
    auto begun = me.laboratory->Learn(asked, GameTimeMS(me), BuffsNow(me));
    begun.Asset = Supplies(me);
    return {Make(begun)};
}

Answers OnRequest::GS_BUILDING_HARVEST_REQ(Player& me, const proto::GS_BUILDING_HARVEST_REQ& asked) {
    const std::int64_t now = GameTimeMS(me);
    // One time is used for the whole harvest, so reaping, the reported update time and the list of
    // fields agree.
    const Harvest harvest = me.plots->Reap(*me.builder, now);
    const bool wantsMore = asked.UseAdBonus();
    // The advert is only taken when the request wants the bonus, so a plain harvest does not use
    // it up. If none is there, the harvest still goes through, undoubled: 300 food stay 300
    // instead of becoming 600.
    const auto advert = wantsMore ? me.adverts->TakeDoubling() : std::nullopt;
    const int times = advert ? 2 : 1;
    me.barrack->AddFood(harvest.food * times);
    me.purse->iron += harvest.iron * times;
    me.purse->gifts += harvest.dollars * times;
    // Supplies must be read after the harvest was added above. The update time is sent in seconds,
    // unlike the game time.
    answer::GS_BUILDING_HARVEST_ACK answer{
        .Asset = Supplies(me), .UpdateTime = now / 1'000, .UseAdBonus = advert.has_value()};
    // Every building the plots report is listed, whether or not it yielded something.
    for (const auto& field : me.plots->All(now)) answer.BuildingID.push_back(field.BuildingID);
    if (!advert) return {Make(answer)};
    auto adverts = me.adverts->All();  // the client forgets those that are missing here
    adverts.push_back(*advert);
    return {Make(answer), Make(answer::GS_ADVERTISE_REFRESH_NFY{.AdvertiseReward = std::move(adverts)})};
}

Answers OnRequest::GS_BUILDING_SUPPLY_REWARD_REQ(Player& me, const proto::GS_BUILDING_SUPPLY_REWARD_REQ&) {
    constexpr std::int64_t kInterval = 10 * 60 * 1'000;
    // A request before the time is up gets no answer and leaves the timer alone.
    if (GameTimeMS(me) < me.grounds->nextSupply) return {};
    // The ten minutes count from this request and not from when the supply was due, so waiting
    // longer does not save up rewards. It is set before AirStrip reads it for the answer.
    me.grounds->nextSupply = GameTimeMS(me) + kInterval;
    auto rewards = SampleRows("COMMON_BUILDING_SUPPLY_PLANE_INFO", "[TABLE]").front().Things("Rewards");
    const std::uint64_t planes = Has(me, "plane") ? 2 : 1;
    // The raised amount is written back into the list, so the answer shows what was given: 500
    // become 1'000 with the second plane.
    for (ObjID& reward : rewards) Give(me, reward = reward.ModValue1(reward.Value1() * planes));
    return {Make(answer::GS_BUILDING_SUPPLY_REWARD_ACK{
        .Buildings = {AirStrip(me)}, .Asset = Supplies(me), .Item = Belongings(me), .Rewards = rewards})};
}

Answers OnRequest::GS_BUILDING_PRODUCT_CANCEL_REQ(Player& me, const proto::GS_BUILDING_PRODUCT_CANCEL_REQ& asked) {
    const ObjID building(asked.BuildingID());
    // The order is found by its building, which is enough because a building kind has one order at
    // most.
    const auto stopped = me.arsenal->Stop(building);
    if (!stopped) return {};
    return {Make(answer::GS_BUILDING_PRODUCT_CANCEL_ACK{.BuildingID = building, .TimedTask = {*stopped}})};
}

Answers OnRequest::GS_BUILDING_CASTLE_REPAIR_REQ(Player& me, const proto::GS_BUILDING_CASTLE_REPAIR_REQ&) {
    if (!Pay(me, {.gold = 20})) return {};  // the price in COMMON_BUILDING_CASTLE_INFO
    // Has to be set before Headquarters is called, which reads it to show full walls.
    me.builder->isRepaired = true;
    return {Make(answer::GS_BUILDING_CASTLE_REPAIR_ACK{.Building = {Headquarters(me)}, .Asset = Supplies(me)})};
}

// Repairs like the paid request, but takes nothing, so no supplies are sent.
Answers OnRequest::GS_BUILDING_CASTLE_FREEREPAIR_REQ(Player& me, const proto::GS_BUILDING_CASTLE_FREEREPAIR_REQ&) {
    me.builder->isRepaired = true;
    return {Make(answer::GS_BUILDING_CASTLE_FREEREPAIR_ACK{.Building = {Headquarters(me)}})};
}

Answers OnRequest::GS_TIMEDTASK_ACCELERATION_REQ(Player& me, const proto::GS_TIMEDTASK_ACCELERATION_REQ& asked) {
    answer::INFO_TIMEDTASK* const work = FindWork(me, asked.TaskUID());
    // A task that is over is refused before Pay, or gold would be spent on nothing.
    const bool isOver = !work || work->EndTime <= GameTimeMS(me);
    if (isOver || !Pay(me, {.gold = Builder::GoldIn(asked)})) return {};
    // The task found above is handed over, since it may belong to a part that the builder can't
    // search.
    auto done = me.builder->SpeedUp(asked, GameTimeMS(me), work);
    done.Asset = Supplies(me);
    Answers answers{Make(done)};
    // The task may be over now, so its results are told in the same reply. This can remove the
    // task from its list, so `work` must not be used afterwards.
    TellReady(me, answers);
    return answers;
}

Answers OnRequest::GS_TIMEDTASK_FINISH_REQ(Player& me, const proto::GS_TIMEDTASK_FINISH_REQ& asked) {
    const std::int64_t task = asked.TaskUID(), now = GameTimeMS(me);
    answer::INFO_TIMEDTASK* const work = FindWork(me, task);
    if (!work) return {};
    // Cut to whole seconds and then to whole tens: 47.9 seconds left become 47 and cost 4 gold. A
    // task already over gives 0 and is free.
    const std::int64_t left = std::max<std::int64_t>(work->EndTime - now, 0) / 1'000;
    if (!Pay(me, {.gold = left / Builder::kSecondsForGold})) return {};  // the last seconds cost nothing
    // The earlier time is kept, so finishing a task that is over does not move its end.
    work->EndTime = std::min<std::int64_t>(work->EndTime, now);
    Answers answers{
        Make(answer::GS_TIMEDTASK_FINISH_ACK{.TimeStamp = now, .Asset = Supplies(me), .TimedTask = {*work}})};
    // Comes after the answer was made, because collecting the result may remove the task that
    // `work` points to.
    TellReady(me, answers);
    return answers;
}

}  // namespace peer
