/*
 * Turns the client's requests about squads, training and veterans into changes of the player's
 * state and the answers that report them. Most handlers that charge follow one order: check
 * everything that can refuse, pay, change the state, then build the answer, so that supplies and
 * reserve are reported as they are afterwards. A refused request gets an empty list of answers.
 * Barrack and Squads don't know each other; the units pass between them here.
 */
#include "peer/troops/TroopAnswers.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_UNIT.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_UNIT.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/Told.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Builder.h"
#include "peer/base/Buildings.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/SeasonHall.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/items/Boosts.h"
#include "peer/items/Price.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/Strength.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/Veterans.h"

namespace peer {

using namespace game;

// Brings finished repairs from the barrack back to the reserve. TakeRepaired hands them over only
// once, so a repeated call joins nothing and returns false.
bool JoinRepaired(Player& me) {
    const auto repaired = me.barrack->TakeRepaired(GameTimeMS(me));
    for (const ObjID& units : repaired) me.squads->Join(units);
    return !repaired.empty();
}

void TellRepaired(Player& me, Answers& answers) {
    // The client hears of the reserve only if units have really come back.
    if (JoinRepaired(me)) answers.push_back(Changed(me, {.Units = me.squads->Reserve()}));
}

// Reports training to whatever counts it. Machines advance missions only, while soldiers also
// count for the first week and the season, whose updates are merged into one notice. Value1 of
// units must hold the number trained.
Answer TellTrained(Player& me, const ObjID& units) {
    const int count = static_cast<int>(units.Value1());
    if (units.Category() != EnumCategory::Soldier) {
        // Whatever is neither soldier nor vehicle counts as aircraft here, so callers must pass
        // only units that a factory makes.
        const auto deed = units.Category() == EnumCategory::Vehicle ? EnumMissionCategory::VehicleProduct
                                                                    : EnumMissionCategory::AirCraftProduct;
        return Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = me.missions->Do(deed, units.KIND(), count)});
    }
    auto missions = me.missions->Do(EnumMissionCategory::SoldierProduct, units.KIND(), count);
    for (const auto& more :
         {me.firstWeek->Train(count, NowMS() / 1000), me.season->Do(SeasonHall::Deed::Train, count)}) {
        missions.insert(missions.end(), more.begin(), more.end());
    }
    return Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions});
}

Answers OnRequest::GS_SQUAD_AUTO_REQ(Player& me, const proto::GS_SQUAD_AUTO_REQ& asked) {
    return {Make(me.squads->Lead(asked))};
}

Answers OnRequest::GS_SQUAD_REGISTER_REQ(Player& me, const proto::GS_SQUAD_REGISTER_REQ& asked) {
    // The request's type picks the overload of Lead: this one adds units to a squad, while the one
    // for GS_SQUAD_AUTO_REQ first returns the squads' old units to the reserve.
    return {Make(me.squads->Lead(asked))};
}

Answers OnRequest::GS_SQUAD_UNREGISTER_REQ(Player& me, const proto::GS_SQUAD_UNREGISTER_REQ& asked) {
    return {Make(me.squads->Relieve(asked))};
}

Answers OnRequest::GS_SQUAD_DEFENCE_REQ(Player& me, const proto::GS_SQUAD_DEFENCE_REQ& asked) {
    return {Make(me.squads->Defend(asked))};
}

Answers OnRequest::GS_BUILDING_PRODUCT_REQ(Player& me, const proto::GS_BUILDING_PRODUCT_REQ& asked) {
    const ObjID unit(asked.ProductID());
    // Units with a factory go to the barrack; every other product is left to the arsenal below.
    if (const auto factory = Barrack::FactoryOf(unit); factory != eBuildingKind::INVALID) {
        const bool isAble = asked.ProductCount() > 0 && Barrack::CanTrain(unit, LevelOf(me, factory));
        const bool isIdle = isAble && !me.barrack->IsBusy(unit);
        // Pay stands last in the condition, so an order that is refused for its count, level or a
        // busy factory costs nothing. The check for a busy factory also protects the running
        // order, which Train would overwrite.
        if (!isIdle || !Pay(me, Barrack::PriceFor(unit, asked.ProductCount()), asked.NeedItemIDs())) return {};
        auto begun = me.barrack->Train(asked, GameTimeMS(me));
        // Train fills in only the building and the task; the supplies are added here, after the
        // payment.
        begun.Asset = Supplies(me);
        return {Make(begun)};
    }
    const auto price = me.arsenal->PriceOf(asked);
    // No price means that the arsenal won't make the product, and nothing is charged.
    if (!price || !Pay(me, *price, asked.NeedItemIDs())) return {};
    auto begun = me.arsenal->Make(asked, GameTimeMS(me), BuffsNow(me));
    begun.Asset = Supplies(me);
    return {Make(begun)};
}

// Soldiers and heroes who join at once.
Answers OnRequest::GS_BUILDING_PRODUCT_ASSIGN_REQ(Player& me, const proto::GS_BUILDING_PRODUCT_ASSIGN_REQ& asked) {
    // Heroes don't come from a factory, so they branch off before the count and the level are
    // checked.
    if (ObjID(asked.ProductID()).Category() == EnumCategory::Hero) {
        if (const auto hired = me.camp->Recruit(asked, *me.squads)) return {Make(*hired)};
        return {};
    }
    const int count = asked.ProductCount();
    const ObjID unit(asked.ProductID());
    // A unit that no factory makes is refused here too, since CanTrain finds no row for it.
    if (count < 1 || !Barrack::CanTrain(unit, LevelOf(me, Barrack::FactoryOf(unit)))) return {};
    const std::int64_t seconds = Barrack::SecondsFor(unit, count);
    Price price = Barrack::PriceFor(unit, count);
    // Skipping the wait costs gold, rounded up to whole pieces. If kSecondsForGold were 60, 121
    // seconds would give (121 + 59) / 60 = 3, and 120 seconds 2.
    price.gold = (seconds + Builder::kSecondsForGold - 1) / Builder::kSecondsForGold;
    if (!Pay(me, InGold(me, price))) return {};
    const ObjID units = unit.ModValue1(static_cast<std::uint64_t>(count));
    me.squads->Join(units);
    return {Make(answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{
                .BuildingID = asked.BuildingID(), .Asset = Supplies(me), .Units = me.squads->Reserve()}),
            TellTrained(me, units)};
}

Answers OnRequest::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ(
    Player& me, const proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ& asked) {
    const ObjID unit(static_cast<std::uint64_t>(asked.ProductID()));
    const int count = asked.ProductCount();
    int savers = 0;
    // Each item carries its number in Value1, so two stacks of 3 and 4 make 7 savers.
    for (const auto& item : asked.AccelItem()) savers += static_cast<int>(ObjID(item).Value1());
    const Price price = Barrack::PriceFor(unit, count);
    // The accelerators must cover the whole training time, as there is no order left running to
    // finish the rest. If each saved 60 seconds, 10 would do for 600 seconds but not for 601.
    // CanPay is asked in advance so that no accelerators are spent on units the player can't
    // afford.
    const bool isAble = count > 0 && Barrack::CanTrain(unit, LevelOf(me, Barrack::FactoryOf(unit))) &&
                        CanPay(me, price) && savers * Builder::kSecondsSaved >= Barrack::SecondsFor(unit, count);
    // Comes after all other checks because it uses up the accelerators, and before Pay so that
    // supplies are charged only if there were enough of them. All the savers sent are taken, even
    // if fewer would do.
    if (!isAble || !me.builder->TakeAccelerators(savers)) return {};
    Pay(me, price);
    const ObjID units = unit.ModValue1(static_cast<std::uint64_t>(count));
    me.squads->Join(units);
    return {Make(answer::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK{.BuildingID = asked.BuildingID(),
                                                                        .Asset = Supplies(me),
                                                                        .Item = {me.builder->Accelerators()},
                                                                        .Units = me.squads->Reserve()}),
            TellTrained(me, units)};
}

Answers OnRequest::GS_BUILDING_FIRE_REQ(Player& me, const proto::GS_BUILDING_FIRE_REQ& asked) {
    // Dismiss changes nothing when it returns false, so there is no new reserve to tell.
    if (!me.squads->Dismiss(asked)) return {};
    return {Make(answer::GS_BUILDING_FIRE_ACK{.Units = me.squads->Reserve()})};
}

Answers OnRequest::GS_BUILDING_ADVANCE_REQ(Player& me, const proto::GS_BUILDING_ADVANCE_REQ& asked) {
    const int kind = static_cast<int>(ObjID(static_cast<std::uint64_t>(asked.ContentID())).KIND());
    // Limits the count before it is narrowed to int. A negative count becomes 0 and is refused
    // below.
    const auto count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, 1'000'000));
    // Stays 0 if the table has no row for this kind, which then means that these soldiers can't be
    // advanced.
    std::int64_t gold = 0;
    for (const SampleRow& row : SampleRows("COMMON_UNIT_SOLDIER_INFO", "[ADVANCE]")) {
        if (row.Number("KIND") == kind) gold = row.Value("Consumptions", "Resource.5");
    }
    // The reserve must be checked here, because Promote itself doesn't do it. At 3 gold each,
    // advancing 50 soldiers costs 150.
    const bool isAble = gold > 0 && count > 0 && me.squads->CountOf(kind) >= count;
    if (!isAble || !Pay(me, {.gold = gold * count})) return {};
    return {Make(answer::GS_BUILDING_ADVANCE_ACK{.Units = me.squads->Promote(kind, count), .Asset = Supplies(me)})};
}

Answers OnRequest::GS_BUILDING_REWARD_REQ(Player& me, const proto::GS_BUILDING_REWARD_REQ& asked) {
    const bool isBarrack = ObjID(asked.BuildingID()).KIND() == static_cast<std::uint64_t>(eBuildingKind::BARRACK);
    const auto rewards =
        isBarrack ? me.barrack->Drill(LevelOf(me, eBuildingKind::BARRACK), GameTimeMS(me)) : std::vector<ObjID>();
    // Empty both for other buildings and when no drill is due. A drill restarts the barrack's
    // timer, so a second request right after it gets nothing.
    if (rewards.empty()) return {};
    me.told->isIdle = false;
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_BUILDING_REWARD_ACK{
        .Buildings = {BarrackNow(me)}, .Asset = Supplies(me), .Item = Belongings(me), .Rewards = rewards})};
}

Answers OnRequest::GS_INVEN_USE_UNIT_REQ(Player& me, const proto::GS_INVEN_USE_UNIT_REQ& asked) {
    const ObjID item(asked.ItemID());
    const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
    const int used = me.boosts->Take(static_cast<std::int64_t>(item.KIND()), asked.Count());
    if (used < 1 || contents.empty()) return {};
    // Reckons with the number really taken, not the one asked for: a pack of 20 soldiers, used 3
    // times, brings 60.
    me.squads->Join(contents[0].ModValue1(contents[0].Value1() * used));
    return {Make(answer::GS_INVEN_USE_UNIT_ACK{.Consumption = item.ModValue1(static_cast<std::uint64_t>(used)),
                                               .Item = me.boosts->Items(),
                                               .Unit = me.squads->Reserve()})};
}

Answers OnRequest::GS_UNIT_STAT_ENHANCE_REQ(Player& me, const proto::GS_UNIT_STAT_ENHANCE_REQ& asked) {
    const auto row = SampleRowOf("COMMON_UNIT_BUFF_INFO", "[REQUIREMENTTABLE]",
                                 {{"KIND", static_cast<std::int64_t>(Veterans::UnitsOf(asked))}});
    // The castle's level decides whether units may be improved at all. Without a row or with too
    // low a castle, no price is asked for and the request ends below.
    const bool mayImprove = row && CastleLevel(me) >= row->Value("Requirement", "Building.1");
    const auto price = mayImprove ? me.veterans->PriceOf(asked) : std::nullopt;
    if (!price || !Pay(me, {.iron = *price})) return {};
    auto improved = me.veterans->Improve(asked);
    improved.Asset = Supplies(me);
    Answers answers{Make(improved)};
    // Asked after Improve, since an improvement may open sockets. The second answer is sent only
    // if some did.
    if (const auto opened = me.veterans->OpenSockets(); !opened.UnitSocket.empty()) answers.push_back(Make(opened));
    return answers;
}

Answers OnRequest::GS_UNIT_SOCKET_CHANGE_REQ(Player& me, const proto::GS_UNIT_SOCKET_CHANGE_REQ&) {
    // A player without sockets is refused before Pay, so he loses no iron.
    if (me.veterans->Sockets().empty() || !Pay(me, {.iron = me.veterans->PriceOfExchange()})) return {};
    me.veterans->Exchange();
    // The acknowledgement carries only the sockets, so the iron spent is told in a second answer.
    return {Make(answer::GS_UNIT_SOCKET_CHANGE_ACK{.UnitSocket = me.veterans->Sockets()}),
            Changed(me, {.Assets = Supplies(me)})};
}

}  // namespace peer
