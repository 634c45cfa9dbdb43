/*
 * Answers requests to use, open, craft, exchange, equip, improve and sell what a player owns. A
 * handler usually checks the request, lets the player pay through Purse, changes the parts of
 * Player concerned (bag, boosts, profile, season, prison) and then builds the answer from their
 * new state. That order matters, since Supplies, Belongings and the Items methods report what is
 * there at the moment of the call. An empty list of answers means that the request wasn't met; a
 * few cases send a Refusal with an error code instead.
 */
#include "peer/items/ItemAnswers.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "core/content/BuffValue.h"
#include "net/Error.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_EXCHANGE.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_USE.h"
#include "net/answer/GS_USER.h"
#include "net/answer/GS_VIP.h"
#include "net/answer/INFO_SHIELD.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_EXCHANGE.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_USE.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/PrisonCamp.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Arena.h"
#include "peer/events/SeasonHall.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/player/Buffs.h"
#include "peer/player/Profile.h"
#include "peer/player/Strength.h"

namespace peer {

using namespace game;

// Boosts keeps truces in milliseconds of game time, while the log holds seconds, moved by the
// start of the world. A truce from 60,000 to 3,660,000 thus begins 60 seconds after startTime and
// has an IntervalTime of 3,600.
std::vector<answer::INFO_SHIELD_LOG> ShieldLog(Player& me) {
    std::vector<answer::INFO_SHIELD_LOG> log;
    for (const answer::INFO_TIMEDTASK& truce : me.boosts->Truces()) {
        const std::int64_t begin = truce.BeginTime / 1000, end = truce.EndTime / 1000;  // seconds of game time
        // The entry isn't in the log yet, so the size plus one numbers the entries from 1. The
        // numbers aren't stored anywhere: they follow the order in which Truces lists them at this
        // call.
        log.push_back({.ShieldID = static_cast<std::int64_t>(log.size() + 1),
                       .ShieldKIND = truce.TaskUID,  // the item's kind
                       .BeginTime = me.world.startTime + begin,
                       .EndTime = me.world.startTime + end,
                       .IntervalTime = end - begin,
                       .TaskID = truce.TaskUID,
                       .SubType = truce.SubType});
    }
    return log;
}

static bool IsExposed(Player& me) {  // the player has broken a truce, and can't use another one yet
    return me.boosts->IsExposed(GameTimeMS(me));
}

// Shared by the requests whose answers have the same core but differ in a few fields, so Ack
// chooses the answer's type. An item without a price is unknown to the boosts, and then nothing is
// paid or used. The shield log goes out after whichever boost was used, not just after a shield.
template <class Ack>
static Answers UseBoost(Player& me, std::int64_t item) {
    const auto price = me.boosts->PriceOf(item);
    // Pay takes nothing when it fails, so leaving here keeps both the supplies and the boosts as
    // they were.
    if (!price || !Pay(me, *price)) return {};
    const auto used = me.boosts->Use(item, GameTimeMS(me));
    Ack answer{.Consumption = used.item, .Asset = Supplies(me), .Item = me.boosts->Items()};
    // Checked while compiling: an Ack without this field drops the statement, and so one template
    // serves them all. A misspelt field name would be dropped just as silently.
    if constexpr (requires { answer.TimedTask; }) answer.TimedTask = used.work;
    if constexpr (requires { answer.Lab; }) answer.Lab = LearnedForGood(me);
    return {Make(answer), Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog(me)})};
}

// The range includes both ends. Barrels have to be asked for separately, as the bag knows them by
// its own rule.
static bool IsSupply(const ObjID& item) {  // food, oil, iron, dollars
    return (item.KIND() >= 59'301 && item.KIND() <= 59'307) || Inventory::Holds(item);
}

// The order of the cases decides who handles an item: medals, then boosts with a price, then what
// the bag has left, then supplies to buy, and the shooting range gets the rest. A barrel of oil,
// for one, fits two cases: it comes out of the bag while some are left, and is bought after that.
Answers OnRequest::GS_INVEN_USE_RESOURCE_REQ(Player& me, const proto::GS_INVEN_USE_RESOURCE_REQ& asked) {
    // Diaries hold requests from a time when the player paid for what he lacked, whatever the client wanted.
    const bool mayBuy = !asked.UseOnlyInPossession() || IsPast();
    if (Profile::IsMedal(asked.ItemID())) {
        if (me.profile->HasMostHonour()) {
            return {Refusal(ePACKET_ID::GS_INVEN_USE_RESOURCE_ACK,
                            static_cast<int>(proto::Error::E_FIELD_TASK_IMPOSSIBLE_ITEM))};
        }
        // With 20 medals and a request for 50, 30 are lacking and cost 30 times the gold in the
        // item's row. Zero or less means that the player has enough, and nothing is bought. The
        // clamp keeps a huge count from overflowing the price.
        const std::int64_t lacked = std::clamp<std::int64_t>(asked.Count(), 0, 10'000) - me.profile->Medals().Count;
        if (lacked > 0) {  // the player buys the missing ones for gold
            const auto row = SupplyRow(asked.ItemID());
            if (!mayBuy || !row || !Pay(me, {.gold = row->Value("Consumptions", "Resource.5") * lacked})) return {};
            me.profile->AddMedals(static_cast<int>(lacked));
        }
        // Must be read before Use, which can raise the level. The difference tells which rewards
        // are due.
        const int before = me.profile->Honour().LV;
        auto used = me.profile->Use(asked);
        for (const auto& asset : Supplies(me)) used.Asset.push_back(asset);
        Answers answers{Make(used)};
        const auto now = me.profile->Honour();
        if (now.LV == before) return answers;
        // Several levels can be passed at once: going from 3 to 5 gives the rewards of 4 and 5,
        // but not those of 3 again.
        for (const SampleRow& level : SampleRows("COMMON_VIP_INFO", "[TABLE]")) {
            const bool isNew = level.Number("KIND") > before && level.Number("KIND") <= now.LV;
            for (const ObjID& reward : level.Things("VIP_REWARD")) {
                if (isNew) Give(me, reward);
            }
        }
        answers.push_back(Changed(me, {.Items = Belongings(me)}));
        answers.push_back(Make(answer::GS_VIP_UPDATE_NFY{.Info = {now}}));
        return answers;
    }
    if (const auto kind = static_cast<std::int64_t>(ObjID(asked.ItemID()).KIND()); me.boosts->PriceOf(kind)) {
        // Without leave to buy, the player must hold the full count. Otherwise the loop below
        // would pay for the missing ones.
        if (!mayBuy && me.boosts->Held(kind) < asked.Count()) return {};
        std::uint64_t used = 0;
        // Stops at 100, or as soon as Spend fails, so a request may be met in part: if 5 are asked
        // for and the means last for 3, the answer reports 3. cmp_less matters because the counter
        // is unsigned: a plain comparison would turn a negative Count into a huge number, whereas
        // here the loop doesn't run at all.
        for (; std::cmp_less(used, std::min<std::int64_t>(asked.Count(), 100)) && Spend(me, kind); ++used) {
            me.boosts->Refresh(kind);
            if (kind == Boosts::kArenaTicket) me.arena->AddTicket(NowMS() / 1000);
        }
        // Spend failed at the first one, or the count was below 1, so nothing has changed and
        // there is nothing to report.
        if (used == 0) return {};
        auto assets = Supplies(me);
        for (const auto& points : me.boosts->Points()) assets.push_back(points);
        assets.push_back(me.arena->Tickets(NowMS() / 1000));
        return {Make(answer::GS_INVEN_USE_RESOURCE_ACK{
            .Consumption = ObjID(asked.ItemID()).ModValue1(used), .Asset = assets, .Item = me.boosts->Items()})};
    }
    if (me.bag->HasLeft(asked.ItemID())) return {Make(me.bag->Use(asked))};
    if (IsSupply(asked.ItemID())) {  // none in the bag: the player buys some and uses them at once
        if (!mayBuy || !BuySupplies(me, asked.ItemID(), asked.Count())) return {};
        // The cast can't meet a negative number, because BuySupplies has already turned down
        // counts below 1.
        const auto count = static_cast<std::uint64_t>(asked.Count());
        return {Make(answer::GS_INVEN_USE_RESOURCE_ACK{.Consumption = ObjID(asked.ItemID()).ModValue1(count),
                                                       .Asset = Supplies(me)})};
    }
    return {Make(me.range->Load(asked))};
}

Answers OnRequest::GS_INVEN_USE_PACKAGE_REQ(Player& me, const proto::GS_INVEN_USE_PACKAGE_REQ& asked) {
    return {Make(me.bag->Open(asked))};
}

Answers OnRequest::GS_INVEN_USE_BUFF_REQ(Player& me, const proto::GS_INVEN_USE_BUFF_REQ& asked) {
    return UseBoost<answer::GS_INVEN_USE_BUFF_ACK>(me, asked.ItemKIND());
}

Answers OnRequest::GS_INVEN_USE_STATICBUFF_REQ(Player& me, const proto::GS_INVEN_USE_STATICBUFF_REQ& asked) {
    return UseBoost<answer::GS_INVEN_USE_STATICBUFF_ACK>(me, asked.ItemKIND());
}

// One code for both requests that can start a truce, so they refuse in the same way.
static constexpr int kExposed = static_cast<int>(proto::Error::E_ITEM_CANNOT_USE_SHIELD_PVP);

Answers OnRequest::GS_INVEN_USE_SHIELD_REQ(Player& me, const proto::GS_INVEN_USE_SHIELD_REQ& asked) {
    // Has to come before UseBoost, which takes the price at once.
    if (IsExposed(me)) return {Refusal(ePACKET_ID::GS_INVEN_USE_SHIELD_ACK, kExposed)};
    return UseBoost<answer::GS_INVEN_USE_SHIELD_ACK>(me, asked.ItemKIND());
}

// Does the same as UseBoost, but sets the prisoners free in between. It repeats those steps
// because Release may happen only after payment, and yet before the answer lists the prisoners.
Answers OnRequest::GS_USE_SHIELD_AFTER_PAROLE_REQ(Player& me, const proto::GS_USE_SHIELD_AFTER_PAROLE_REQ& asked) {
    const std::int64_t item = asked.KIND();
    if (IsExposed(me)) return {Refusal(ePACKET_ID::GS_USE_SHIELD_AFTER_PAROLE_ACK, kExposed)};
    const auto price = me.boosts->PriceOf(item);
    if (!price || !Pay(me, *price)) return {};
    me.prison->Release();
    const auto used = me.boosts->Use(item, GameTimeMS(me));
    return {Make(answer::GS_USE_SHIELD_AFTER_PAROLE_ACK{.AtkPlunders = me.prison->Prisoners(GameTimeMS(me)),
                                                        .Consumption = used.item,
                                                        .Asset = Supplies(me),
                                                        .Item = me.boosts->Items(),
                                                        .TimedTask = used.work}),
            Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog(me)})};
}

// The player picks one thing from a box. The choice is matched by content id, so the amount that
// the client sends along plays no part; the amount comes from the box's own contents.
Answers OnRequest::GS_INVEN_USE_SELECTITEM_REQ(Player& me, const proto::GS_INVEN_USE_SELECTITEM_REQ& asked) {
    const ObjID box(asked.ItemID()), wanted(asked.SelectItemID());
    const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(box.KIND()));
    const auto chosen = std::ranges::find(contents, wanted.ContentID(), &ObjID::ContentID);
    // A choice that isn't in the box counts as zero used, and Take isn't called, so the player
    // keeps the box.
    const int used =
        chosen == contents.end() ? 0 : me.boosts->Take(static_cast<std::int64_t>(box.KIND()), asked.Count());
    if (used < 1) return {};
    // Three boxes whose entry has a Value1 of 5 give 15. This comes before the answers, which list
    // supplies and belongings as they are afterwards.
    Give(me, chosen->ModValue1(chosen->Value1() * used));
    return {Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}),
            Make(answer::GS_INVEN_USE_SELECTITEM_ACK{.Consumption = box.ModValue1(static_cast<std::uint64_t>(used))})};
}

Answers OnRequest::GS_INVEN_USE_SEASON_PASS_REQ(Player& me, const proto::GS_INVEN_USE_SEASON_PASS_REQ& asked) {
    const ObjID item(asked.ItemID());
    const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
    const int used = me.boosts->Take(static_cast<std::int64_t>(item.KIND()), asked.Count());
    if (used < 1 || contents.empty()) return {};
    // The first entry of the contents holds the points for one item: two items of 100 points add
    // 200.
    me.season->AddPoints(used * static_cast<int>(contents[0].Value1()));
    return {Make(answer::GS_INVEN_USE_SEASON_PASS_ACK{.Consumption = item.ModValue1(static_cast<std::uint64_t>(used)),
                                                      .Asset = {me.season->Points()},
                                                      .Item = me.boosts->Items()})};
}

Answers OnRequest::GS_INVEN_USE_CUSTOMIZING_REQ(Player& me, const proto::GS_INVEN_USE_CUSTOMIZING_REQ& asked) {
    const ObjID item(asked.ItemID());
    const auto contents = Boosts::ContentsOf(static_cast<std::int64_t>(item.KIND()));
    // The contents are tested first, so an item that brings nothing isn't taken.
    if (contents.empty() || me.boosts->Take(static_cast<std::int64_t>(item.KIND())) < 1) {
        return {};
    }
    me.profile->Add(contents[0], NowMS());
    // Follows Add, so that the new skin is among the player's before he puts it on. The answer
    // below then reports both the skins and the one worn.
    if (asked.ApplyCustomizing()) me.profile->Wear(static_cast<int>(contents[0].KIND()));
    return {Make(answer::GS_INVEN_USE_CUSTOMIZING_ACK{.Consumption = item.ModValue1(1),
                                                      .Item = me.boosts->Items(),
                                                      .Customizing = me.profile->Skins(),
                                                      .CommanderSkin = {me.profile->Worn()},
                                                      .ApplyCustomizing = asked.ApplyCustomizing()})};
}

Answers OnRequest::GS_CRAFT_ITEM_REQ(Player& me, const proto::GS_CRAFT_ITEM_REQ& asked) {
    const auto iron = me.bag->IronFor(asked);
    // A function rather than a value, because it reads *iron, which may be empty. The condition
    // below calls it only after testing that. Buffs for crafting change the amount from the
    // recipe.
    const auto price = [&] {
        return BuffValue::REQUIREMENT(
            BuffsNow(me).Of(*iron, Buffs::kCraft, EnumBuffCategory::ConsumeResourceProduct, EnumCategory::Craft));
    };
    if (!iron || !Pay(me, {.iron = price()})) return {};
    // IronFor has changed nothing, so the material leaves the bag only here, once the iron is
    // paid. The bag doesn't see all supplies, hence Asset is filled in afterwards.
    auto made = me.bag->Craft(asked);
    made.Asset = Supplies(me);
    return {Make(made)};
}

Answers OnRequest::GS_EXCHANGE_REQ(Player& me, const proto::GS_EXCHANGE_REQ& asked) {
    if (const auto got = me.bag->Exchange(asked)) {
        // Exchange has already counted the trade, but the goods reach the player only through
        // Give.
        Give(me, *got);
        return {Changed(me, {.Assets = Supplies(me)}),
                Make(answer::GS_EXCHANGE_ACK{.Items = Belongings(me), .Assets = me.bag->Trades()})};
    }
    return {};
}

Answers OnRequest::GS_COMMANDER_INVEN_EQUIP_REQ(Player& me, const proto::GS_COMMANDER_INVEN_EQUIP_REQ& asked) {
    if (const auto worn = me.bag->Wear(asked)) return {Make(*worn)};
    return {};
}

Answers OnRequest::GS_COMMANDER_EQUIP_LOCK_REQ(Player& me, const proto::GS_COMMANDER_EQUIP_LOCK_REQ& asked) {
    if (const auto kept = me.bag->Lock(asked)) return {Make(*kept)};
    return {};
}

Answers OnRequest::GS_COMMANDER_EQUIP_AWAKEN_REQ(Player& me, const proto::GS_COMMANDER_EQUIP_AWAKEN_REQ& asked) {
    if (const auto tried = me.bag->Awaken(asked)) {
        return {Make(*tried)};
    }
    return {};
}

Answers OnRequest::GS_COMMANDER_EQUIP_UPGRADE_REQ(Player& me, const proto::GS_COMMANDER_EQUIP_UPGRADE_REQ& asked) {
    const auto& pieces = asked.Equipments();
    auto changed = me.bag->Improve(ObjID(asked.ItemID()), {pieces.begin(), pieces.end()});
    // Improve reports pieces that have changed or are gone, so an empty list can only mean that it
    // did nothing.
    if (changed.empty()) return {};
    return {Make(answer::GS_COMMANDER_EQUIP_UPGRADE_ACK{.Equipments = std::move(changed)})};
}

Answers OnRequest::GS_INVEN_SELL_EQUIP_REQ(Player& me, const proto::GS_INVEN_SELL_EQUIP_REQ& asked) {
    const auto& pieces = asked.Equipments();
    const auto sold = me.bag->Sell({pieces.begin(), pieces.end()});
    if (!sold) return {};
    return {Make(*sold)};
}

}  // namespace peer
