/*
 * Keeps the player's accounts: works out balances, takes prices, and hands out what he receives.
 * The supplies are spread over several owners, with food in the barrack, oil in the bag, iron in
 * the purse and bought gold in the payments, and the functions here join them into one view.
 * Prices pass through CanPay and then Pay, which takes either the whole price or nothing. Give is
 * the way in for items and resources, passing each to the part that keeps it. CanPay and PayCoins
 * leave their result in hasTooLittle, so the last of these calls determines what it says.
 */
#include "peer/items/Purse.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/INFO_ASSET.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/Clock.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Builder.h"
#include "peer/base/ShootingRange.h"
#include "peer/guild/GuildMarket.h"
#include "peer/guild/GuildYard.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/Price.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/Strength.h"
#include "peer/shop/Payments.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

// What a player starts with. The purse stores just the changes, so raising one of these raises the
// balance of existing players as well.
static constexpr std::int64_t kFirstDollars = 3'000, kFirstGold = 250;

// Gold that the player has bought is kept with the payments.
std::int64_t Gold(Player& me) {
    // After buying 500 and spending 100, the player has 250 + 500 - 100 = 650. Gold received as a
    // reward lowers spentGold, which may therefore be negative.
    return kFirstGold + me.world.payments.Gold(me.id) - me.purse->spentGold;
}

answer::INFO_ASSET Iron(Player& me) {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Iron), .Value = me.purse->iron};
}

// More than a question: it also overwrites hasTooLittle, even if the caller doesn't go on to pay.
// Having exactly the price is enough.
bool CanPay(Player& me, const Price& price) {
    me.purse->hasTooLittle = me.barrack->Food().Value < price.food || me.bag->Oil().Value < price.oil ||
                             me.purse->iron < price.iron || Gold(me) < price.gold ||
                             kFirstDollars + me.purse->gifts < price.dollars;
    return !me.purse->hasTooLittle;
}

// The check covers the five amounts before the first is taken, so a failure leaves nothing half
// paid. A negative amount adds to the balance, which Bring relies on.
bool Pay(Player& me, const Price& price) {
    if (!CanPay(me, price)) return false;
    me.barrack->AddFood(-price.food);
    me.bag->AddOil(-static_cast<int>(price.oil));
    me.purse->iron -= price.iron;
    me.purse->spentGold += price.gold;
    // Dollars have no balance of their own. Spending lowers gifts, which goes below zero once the
    // starting dollars are touched.
    me.purse->gifts -= price.dollars;
    return true;
}

bool Pay(Player& me, const Price& price, const proto::List<proto::INFO_OBJID>& boxes) {
    std::int64_t barrels = 0;
    for (const auto& box : boxes) barrels += Inventory::Holds(box) ? static_cast<std::int64_t>(ObjID(box).Value1()) : 0;
    Price others = price;
    // Checks the price as if the barrels were open already. For 9,000 oil and barrels that bring
    // 2,000, the player needs 7,000 in hand. If he lacks that, the function ends before the
    // barrels are opened, and he keeps them.
    others.oil -= me.bag->OilIn(barrels);
    if (!CanPay(me, others)) return false;
    if (barrels > 0) {
        me.bag->OpenBarrels(barrels);
        me.news.push_back(Changed(me, {.Items = me.bag->Items()}));
    }
    // Takes the full price, not the reduced one, since the oil from the barrels is now part of the
    // balance.
    return Pay(me, price);
}

bool PayCoins(Player& me, std::string_view product, int count) {
    // In the past nothing is charged, and the call succeeds without asking the payments.
    me.purse->hasTooLittle = !IsPast() && !me.world.payments.GiveForCoins(me.id, product, count);
    return !me.purse->hasTooLittle;
}

// When the player wants something at once, gold replaces what he lacks, at the rates in COMMON_CONST_INFO.
Price InGold(Player& me, Price price) {
    // Rounds up, so that even a small lack costs one gold. For 1,250 food with 1,000 held, 250 are
    // lacking: (250 + 99) / 100 = 3 gold, and the food in the price falls to the 1,000 that he
    // has. Dollars aren't replaced. Nothing is paid here, and the player may still have too little
    // gold for the result.
    const auto exchange = [&](std::int64_t& wanted, std::int64_t held, std::int64_t perGold) {
        const std::int64_t lack = std::max<std::int64_t>(wanted - held, 0);
        wanted -= lack;
        price.gold += (lack + perGold - 1) / perGold;
    };
    exchange(price.food, me.barrack->Food().Value, 100);
    exchange(price.oil, me.bag->Oil().Value, 100);
    exchange(price.iron, me.purse->iron, 50);
    return price;
}

bool Spend(Player& me, std::int64_t item) {
    const auto price = me.boosts->PriceOf(item);
    if (!price || !Pay(me, *price)) return false;
    me.boosts->Take(item);
    return true;
}

// Null if the table has no such item, so callers must test it before reading a price.
const SampleRow* SupplyRow(const ObjID& item) {
    return SampleRowOf("COMMON_ITEM_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(item.KIND())}});
}

// The goods go straight to the balances and never become items in the bag. The limits on count are
// checked before multiplying, and payment comes before the first addition.
bool BuySupplies(Player& me, const ObjID& item, std::int64_t count) {
    const auto row = SupplyRow(item);
    if (!row || count < 1 || count > 10'000) return false;
    const auto brings = [&](std::string_view resource) { return row->Value("Properties", resource) * count; };
    if (!Pay(me, {.gold = row->Value("Consumptions", "Resource.5") * count})) return false;
    me.barrack->AddFood(brings("Resource.1"));
    me.bag->AddOil(static_cast<int>(brings("Resource.2")));
    me.purse->iron += brings("Resource.3");
    me.purse->gifts += brings("Resource.4");
    return true;
}

bool IsOf(const ObjID& supplies, EnumResourcePoint kind) {
    // Content ids leave out the amount, so this compares what it is and not how much.
    return supplies.ContentID() == ObjID::MakeContentID(EnumCategory::Resource, kind);
}

// Adds by paying a negative price: 500 iron make a price of -500, and taking that away adds 500. A
// resource of another kind leaves the amounts at zero and changes nothing. Dollars are booked
// directly, so they must stay out of the price, or they would count twice.
void Bring(Player& me, const ObjID& supplies) {
    const std::int64_t amount = supplies.Value1();
    if (IsOf(supplies, EnumResourcePoint::Dollar)) me.purse->gifts += amount;
    Pay(me, {.food = IsOf(supplies, EnumResourcePoint::Food) ? -amount : 0,
             .oil = IsOf(supplies, EnumResourcePoint::Oil) ? -amount : 0,
             .iron = IsOf(supplies, EnumResourcePoint::Iron) ? -amount : 0,
             .gold = IsOf(supplies, EnumResourcePoint::Gold) ? -amount : 0});
}

std::vector<answer::INFO_ASSET> Supplies(Player& me) {
    // What was earned at the guild market today comes first, followed by the balances. Gold and
    // dollars use the same sums as CanPay, so the player sees what he can really spend.
    std::vector<answer::INFO_ASSET> all = me.guildMarket->Earned(Today());
    const std::vector<answer::INFO_ASSET> held{
        me.barrack->Food(),
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GuildGemMineDailyHarvest),
         .Value = GuildYard::kGems * std::ranges::count(me.purse->harvests, Today())},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GuildJoinMovePopup), .Value = me.yard->hasInvited},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::ExploreAccelMissionComplete),
         .Value = me.missions->HasRewardedDeeds()},
        me.bag->Oil(),
        Iron(me),
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Dollar), .Value = kFirstDollars + me.purse->gifts},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Gold), .Value = Gold(me)},
        me.guildMarket->Coins()};
    all.insert(all.end(), held.begin(), held.end());
    return all;
}

// Tries the possible keepers in turn. Resources are settled first, and then the first part that
// accepts the thing ends the search. What nobody keeps is opened, and its contents go through here
// again, so a package may contain another.
void Give(Player& me, const ObjID& thing) {
    const int count = static_cast<int>(thing.Value1());
    if (thing.Category() == EnumCategory::Resource) {
        using enum EnumResourcePoint;
        if (thing.KIND() == static_cast<std::uint64_t>(MissionAchievementPoint)) return me.missions->AddPoints(count);
        if (MissionBook::IsOfDay(static_cast<std::int64_t>(thing.KIND()))) return;  // counted by finished missions
        if (thing.KIND() == static_cast<std::uint64_t>(CommanderOfficerExpPoint)) return me.camp->AddPoints(count);
        if (thing.KIND() == static_cast<std::uint64_t>(CommanderExperiencePoint)) {
            return me.career->Learn(count, NowMS() / 1000);
        }
        return Bring(me, thing);
    }
    if (Profile::IsMedal(thing)) return me.profile->AddMedals(count);
    // The calls stop at the first that returns true, so a thing can't be added twice. A new keeper
    // must return false for what isn't its own.
    if (me.bag->Put(thing) || me.camp->Add(thing) || me.boosts->Add(thing) || me.range->Put(thing)) return;
    if (thing.ContentID() == me.builder->Accelerators().ItemID.ContentID()) return me.builder->AddAccelerators(count);
    if (thing.Category() == EnumCategory::EquipmentReward) {
        // The thing given is a reward that merely names a piece. The row tells which piece it is
        // and at what level.
        const auto piece = SampleRowOf("COMMON_EQUIPMENT_REAWARD_INFO", "[TABLE]",
                                       {{"KIND", static_cast<std::int64_t>(thing.KIND())}});
        if (piece)
            me.bag->AddPiece(static_cast<int>(piece->Number("equipmentKIND")), static_cast<int>(piece->Number("LV")));
        return;
    }
    const auto kind = static_cast<std::int64_t>(thing.KIND());  // a sack of food, say, isn't kept but opened at once
    const auto contents =
        thing.Category() == EnumCategory::Package ? ContentsOfPackage(kind) : Boosts::ContentsOf(kind);
    // Three sacks with 1,000 food each give 3,000 at once.
    for (const ObjID& each : contents)
        Give(me, each.ModValue1(static_cast<std::uint64_t>(each.Value1() * thing.Value1())));
    if (!contents.empty()) return;
    constexpr std::uint64_t kSecondPlane = 959'822;  // both work as soon as they are bought
    if (thing.KIND() == kSecondPlane || thing.KIND() == kSecondBuilder) return;
    if (me.world.log && !IsPast()) me.world.log("lost: nobody keeps item " + std::to_string(thing.KIND()));
}

std::vector<answer::INFO_ITEM> Belongings(Player& me) {
    std::vector<answer::INFO_ITEM> items{me.builder->Accelerators(), me.profile->Medals()};
    for (const auto& more : {me.bag->Items(), me.camp->Items(), me.boosts->Items(), me.range->Items()}) {
        items.insert(items.end(), more.begin(), more.end());
    }
    return items;
}

Inventory::Giver Giver(Player& me) {
    // Holds a reference to the player, so the function mustn't be kept longer than he exists.
    return [&me](const std::vector<ObjID>& things) {
        for (const ObjID& thing : things) Give(me, thing);
    };
}

}  // namespace peer
