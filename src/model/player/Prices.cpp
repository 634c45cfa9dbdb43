/*
 * Calculates prices, compares them with what the player has, and converts amounts to gold or to
 * boxes from the inventory. Table prices come as ObjID, with the amount for one piece in Value1;
 * ConvertConsumptions turns them into ContentValue totals, which the weight and buff functions
 * then change in place. Every check reads the current stock through AmountOf and reserves nothing,
 * so two prices checked apart can both count on the same stock.
 */
#include "model/player/Prices.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <ranges>

#include "core/text/Number.h"
#include "data/rows/IQDT.h"
#include "data/rows/ResourcePoint.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_BUFF_GROUP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"

namespace game::Util {

// Only meaningful for content of the category Resource; for an item the cast gives an unrelated
// value, so callers check the category as well.
static EnumResourcePoint ResourceOf(std::uint64_t contentID) {
    return static_cast<EnumResourcePoint>(ObjID::GetKIND(contentID));
}
// How much the player has of a resource or an item.
static std::int64_t AmountOf(std::uint64_t contentID) {
    return ObjID::GetCategory(contentID) == EnumCategory::Resource
               ? User::ResourcePointContainer().GetAmount(ResourceOf(contentID))
               : User::InventoryContainer().GetItemCount(contentID);
}
static bool IsItem(EnumCategory category) {
    return category == EnumCategory::Item || category == EnumCategory::Package;
}
// Battle power can't be spent, and the commander's points are only spent on his abilities.
static bool IsNeverSpent(EnumResourcePoint kind) {
    return (kind >= EnumResourcePoint::BattlePowerCommander && kind <= EnumResourcePoint::BattlePowerLab) ||
           IsCommanderSpecialPointType(kind);
}
// Relies on the enum order from Food to Dollar. A kind added between them would also need a rate
// in AssetToGold, or its lack would cost 0 gold.
bool CanExchangeToGold(EnumResourcePoint kind) {
    return kind >= EnumResourcePoint::Food && kind <= EnumResourcePoint::Dollar;
}

// Gives the total for `count` pieces after buffs. Buffs apply to the whole product, so rounding
// happens once and not for each piece. Resources outside Food to Dollar and categories other than
// Item keep the table's price.
std::int64_t CalcConsumption(const BuffQuery& query, const ObjID& consumption, int count) {
    if (count < 1) return 0;
    const std::int64_t base = consumption.Value1() * count;
    const auto& buffs = User::CUserBuffManager();
    BuffValue buff;
    if (consumption.Category() == EnumCategory::Resource) {
        const EnumResourcePoint kind = ResourceOf(consumption.ContentID());
        if (!CanExchangeToGold(kind)) return base;
        // A query for resources in general is narrowed to this kind first. The value found is then
        // handed to the general lookup below, so that both take part in the price.
        if (ObjID::GetKIND(query.effect) == static_cast<std::uint64_t>(EnumCategory::Resource)) {
            BuffQuery ofKind = query;
            ofKind.effect = ObjID::MakeKIND(query.effect, kind);
            buff = buffs.GetBuffValue(ofKind);
        }
    } else if (consumption.Category() != EnumCategory::Item) {
        return base;
    }
    buff = buffs.GetBuffValue(query, buff);
    return buff.IsEmpty() ? base : BuffValue::REQUIREMENT(buff.Buff(static_cast<double>(base)));
}

// Returns how much is missing, never a negative number: 500 needed with 300 held gives 200, and
// with 800 held gives 0. Categories other than Resource and Item can't be lacking here. The query
// matters for resources only.
std::int64_t VerifyConsumption(const BuffQuery& query, const ObjID& consumption, int count) {
    if (count < 1 || consumption.Value1() == 0) return 0;
    const bool isResource = consumption.Category() == EnumCategory::Resource;
    if (!isResource && consumption.Category() != EnumCategory::Item) return 0;
    const std::int64_t need = isResource ? CalcConsumption(query, consumption, count) : consumption.Value1() * count;
    return std::max<std::int64_t>(need - AmountOf(consumption.ContentID()), 0);
}

bool VerifyConsumptions(const BuffQuery& query, std::span<const ObjID> consumptions, int count,
                        std::vector<std::pair<ObjID, std::int64_t>>* lacks) {
    bool enough = true;
    for (const ObjID& consumption : consumptions) {
        const std::int64_t lack = VerifyConsumption(query, consumption, count);
        if (lack < 1) continue;
        enough = false;
        // Without a list one lack settles the answer. With a list the loop goes on, so that the
        // caller sees every lack; entries are appended to what the list already holds.
        if (!lacks) break;
        lacks->emplace_back(consumption, lack);
    }
    return enough;
}

// With `lacked`, true doesn't mean that the player has everything. A lack of Food to Dollar is
// written there and passes, since gold can cover it: 500 food with 300 held adds 200 and returns
// true. Without the list the same price fails. Missing items or gold fail either way.
bool VerifyConsumptionNew(const ContentValue& price, std::vector<ContentValue>* lacked) {
    if (!price.IsValid()) return false;
    const bool isResource = price.Category() == EnumCategory::Resource;
    if (!isResource && !IsItem(price.Category())) return true;
    if (isResource && IsNeverSpent(ResourceOf(price.ContentID))) return true;
    const std::int64_t amount = AmountOf(price.ContentID);
    if (amount >= price.Value) return true;
    if (!lacked || !isResource || !CanExchangeToGold(ResourceOf(price.ContentID))) return false;
    lacked->emplace_back(price.ContentID, price.Value - amount);
    return true;
}
bool VerifyConsumptionsNew(std::span<const ContentValue> prices, std::vector<ContentValue>* lacked) {
    bool enough = true;
    for (const ContentValue& price : prices) {
        // The check stands before `&& enough` so that it still runs after an earlier failure. The
        // other way round, later prices would be skipped and missing from `lacked`.
        enough = VerifyConsumptionNew(price, lacked) && enough;
        if (!enough && !lacked) break;
    }
    return enough;
}

// Merges entries of the same content, because the checks compare each price with the whole stock.
// Two prices of 300 food would each pass with 500 held; merged into 600 they fail.
std::vector<ContentValue> ConvertConsumptions(std::span<const ObjID> consumptions, std::int64_t count) {
    std::vector<ContentValue> prices;
    for (const ObjID& consumption : consumptions) {
        const auto same = std::ranges::find(prices, consumption.ContentID(), &ContentValue::ContentID);
        if (same == prices.end()) {
            prices.emplace_back(consumption, count);
        } else {
            same->Value += consumption.Value1() * count;
        }
    }
    return prices;
}

// Works on a copy, so the caller's prices stay as they are. While the free buff exists, the
// commander's points drop out of the price.
std::vector<ObjID> GetExceptConsumptions(std::span<const ObjID> prices) {
    std::vector<ObjID> left(prices.begin(), prices.end());
    if (!BuffContents::Commander.ExistsBuff(BuffContents::EffectID(EnumBuffCategory::ExistFreeCommanderHavoir))) {
        return left;
    }
    std::erase_if(left, [](const ObjID& price) {
        return price.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::CommanderHaviorPoint);
    });
    return left;
}

ConsumptionState GetConsumptionState(const ObjID& consumption, int count, bool allowDiscount) {
    if (count < 1 || consumption.IsEmpty()) return {};
    const bool isResource = consumption.Category() == EnumCategory::Resource;
    const EnumResourcePoint kind = ResourceOf(consumption.ContentID());
    // What can't be spent counts as enough and leaves the other fields at their defaults, so there
    // is no amount to show for it.
    if (isResource ? IsNeverSpent(kind) : !IsItem(consumption.Category())) return {.IsEnough = true};
    ConsumptionState state{.ContentID = consumption.ContentID(),
                           .Current = AmountOf(consumption.ContentID()),
                           .Need = consumption.Value1() * count};
    state.IsEnough = state.Current >= state.Need;
    state.Discounted = state.Need;
    const bool hasDiscount = isResource && (CanExchangeToGold(kind) || kind == EnumResourcePoint::Gold);
    // Value2 of 0 means no discount, so it must be kept out of the formula, where it would give
    // 100 * 100 = 10000. A Value2 of 80 gives (100 - 80) * 100 = 2000.
    if (allowDiscount && hasDiscount && consumption.Value2() != 0) {
        const BuffValue discount(0, 0, (100 - consumption.Value2()) * 100);
        state.Discounted = BuffValue::REQUIREMENT(discount.Buff(static_cast<double>(state.Need)));
    }
    return state;
}
// Nothing to buy is always affordable. The test is needed here because GetConsumptionState returns
// an empty state for such a count.
bool VerifyConsumptionsNew(std::span<const ObjID> consumptions, int count) {
    return count < 1 || std::ranges::all_of(consumptions, [&](const ObjID& consumption) {
               return GetConsumptionState(consumption, count).IsEnough;
           });
}

// Changed prices

bool ApplyConsumption(ContentValue& price, const BuffValue& buff, BuffValue::eModifier modifier) {
    // The kind may be nonsense until the category is checked below; nothing is changed before both
    // tests pass. False tells the caller that the price was left alone.
    const EnumResourcePoint kind = ResourceOf(price.ContentID);
    const bool changes =
        CanExchangeToGold(kind) || kind == EnumResourcePoint::Gold || kind == EnumResourcePoint::GuildCoin;
    if (price.Category() != EnumCategory::Resource || !changes) return false;
    price.Value = BuffValue::Modify(modifier, buff.Buff(static_cast<double>(price.Value)));
    return true;
}
void ApplyConsumptions(std::vector<ObjID>& prices, const ObjID& added) {
    const auto same = std::ranges::find(prices, added.ContentID(), &ObjID::ContentID);
    if (same == prices.end()) {
        prices.push_back(added);
    } else {
        // Only Value1 grows; the entry that was there first keeps its other values.
        same->SetValue1(same->Value1() + added.Value1());
    }
}
// Raises the gold price with the amount that the player has of the group's resource. With a weight
// of 5000, an amount of 2 and a price of 100, the result is (5000 * 0.0001 * 2 + 1) * 100 = 200. A
// second call on the same prices would weight them again, giving 400, so call it once.
void ApplyConsumptionsWeight(std::int64_t itemKind, std::span<ContentValue> prices) {
    const auto* const group = COMMON_ITEM_BUFF_GROUP_INFO::Instance().GetTABLE(
        static_cast<std::int64_t>(GetItemBuffGroup(ObjID::MakeContentID(EnumCategory::Item, itemKind))));
    if (!group) return;
    const auto used = static_cast<double>(AmountOf(group->ResourcePoint.ContentID()));
    for (ContentValue& price : prices) {
        if (price.ContentID != ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::Gold)) continue;
        const double weighted = (group->ConsumptionWeight * 0.0001 * used + 1.0) * static_cast<double>(price.Value);
        price.Value = ToInteger<std::int32_t>(weighted);
    }
}

// What gold is worth

static std::int64_t Exchange(double perGold, std::int64_t amount) {
    // `perGold` is how much one gold buys, and a started gold counts in full: at 60 per gold, 90
    // gives 1.5 and costs 2. A rate of 0 yields 0 instead of a division by zero.
    return perGold == 0 ? 0 : BuffValue::CEIL(1.0 / perGold * static_cast<double>(amount));
}
std::int64_t TimeToGold(std::int64_t seconds) {
    return seconds < 1 ? 0 : Exchange(COMMON_CONST_INFO::TIME_VALUE_PER_GOLD, seconds);
}
std::int64_t AssetToGold(EnumResourcePoint kind, std::int64_t amount) {
    switch (kind) {
        case EnumResourcePoint::Food:
            return Exchange(COMMON_CONST_INFO::RESOURCE_VALUE_FOOD_PER_GOLD, amount);
        case EnumResourcePoint::Oil:
            return Exchange(COMMON_CONST_INFO::RESOURCE_VALUE_OIL_PER_GOLD, amount);
        case EnumResourcePoint::Iron:
            return Exchange(COMMON_CONST_INFO::RESOURCE_VALUE_IRON_PER_GOLD, amount);
        case EnumResourcePoint::Dollar:
            return Exchange(COMMON_CONST_INFO::RESOURCE_VALUE_DOLLAR_PER_GOLD, amount);
        case EnumResourcePoint::Gold:
            return amount;
        default:
            return 0;
    }
}
std::int64_t AssetToGold(const ContentValue& asset) {
    return asset.Category() == EnumCategory::Resource ? AssetToGold(ResourceOf(asset.ContentID), asset.Value) : 0;
}
// Each asset is rounded up by itself before adding. Two assets worth 1.5 gold each come to 4, not
// 3.
std::int64_t AssetToGold(std::span<const ContentValue> assets) {
    std::int64_t gold = 0;
    for (const ContentValue& asset : assets) gold += AssetToGold(asset);
    return gold;
}
std::int64_t AssetToGem(EnumResourcePoint kind, std::int64_t amount) {
    return kind == EnumResourcePoint::CommanderOfficerExpPoint
               ? Exchange(COMMON_CONST_INFO::HERO_LEVELUP_EXP_GEM_REQUIRED_COST, amount)
               : 0;
}

// How many the player can pay for

std::vector<ObjID> CalculateNeedResourceItems(EnumResourcePoint kind, std::int64_t amount) {
    // Picks boxes to cover `amount`, going from the highest kind to the lowest. For 250 with two
    // boxes of 100 and nine of 10, it takes both large ones, then five small ones for the
    // remaining 50.
    auto boxes = User::InventoryContainer().GetAllResourceItem(kind);
    std::ranges::sort(boxes, {}, [](const auto& box) { return box->MyObjID.KIND(); });
    std::vector<ObjID> needed;
    ObjID large;  // the lowest kind of box that alone holds more than `amount`
    std::int64_t lack = amount;
    for (const auto& box : boxes | std::views::reverse) {
        const std::uint64_t item = box->MyObjID.KIND();
        // Needs a table row with at least one property for every box; the first property tells how
        // much the box holds.
        const std::int64_t held = COMMON_ITEM_INFO::Instance().GetTABLE(item)->Properties.front().Value1();
        if (held < 1 || box->Count() < 1) continue;
        if (held > amount) {
            // Overwritten on each match, so the walk from high to low kinds ends with the lowest
            // one.
            large = ObjID(EnumCategory::Item, item, 1);
        } else if (lack > 0) {
            // Division rounded up: a lack of 250 with boxes of 100 needs (250 - 1) / 100 + 1 = 3,
            // but no more than the player has. The last box may overshoot and make the lack
            // negative.
            const std::int64_t count = std::min(box->Count(), (lack - 1) / held + 1);
            needed.emplace_back(EnumCategory::Item, item, count);
            lack -= held * count;
        }
    }
    // A list that falls short is dropped as a whole. Then one oversized box does the job, or the
    // result is empty, which callers read as not coverable.
    if (lack <= 0) return needed;
    return large.IsEmpty() ? std::vector<ObjID>() : std::vector{large};
}

using MakeUp = std::function<double(const BuffContents::FeedbackResult& price, double possible)>;

// The scarcest price decides the count: enough for 8 by one and for 3 by another gives 3.
// `makeUp`, when set, may raise the count for a single price before it is compared.
static int CountPossible(const IQDTStandardObject* product, const MakeUp& makeUp) {
    if (!product) return 0;
    double possible = std::numeric_limits<std::int32_t>::max();
    bool limited = false;
    for (const auto what : {EnumBuffCategory::ConsumeItemProduct, EnumBuffCategory::ConsumeResourceProduct}) {
        const auto effect = BuffContents::EffectID(what, product->GetCategory());
        const auto tier = static_cast<std::uint64_t>(product->GetTier());
        for (const auto& price : BuffContents::Unit(tier).GetConsumptions(effect, product->GetConsumptions())) {
            const double each = price.ResultOriginal();
            // A price that buffs have brought down to 0 sets no limit, and skipping it avoids a
            // division by zero.
            if (each <= 0) continue;
            const double enough = std::floor(static_cast<double>(AmountOf(price.ContentID)) / each);
            possible = std::min(possible, makeUp ? makeUp(price, enough) : enough);
            limited = true;
        }
    }
    // If no price set a limit, `possible` is still the starting maximum, so 0 is returned instead.
    return limited ? ToInteger<int>(possible) : 0;
}
int GetPossibleProductQuantityByMyResources(const IQDTStandardObject* product) {
    return CountPossible(product, {});
}
int GetPossibleProductQuantityByMyResourcesAndItems(const IQDTStandardObject* product, int limit,
                                                    std::vector<ObjID>& items) {
    items.clear();
    return CountPossible(product, [&](const BuffContents::FeedbackResult& price, double possible) {
        // A price that already reaches the limit needs no boxes. Its count isn't cut down, so the
        // result can be higher than `limit`.
        if (possible >= limit) return possible;
        // With a limit of 10, stock for 4 and a price of 50 each, the boxes have to bring 50 * 6 =
        // 300.
        const auto lack = ToInteger<std::int64_t>(price.ResultOriginal() * (limit - possible));
        const auto needed = CalculateNeedResourceItems(ResourceOf(price.ContentID), lack);
        items.insert(items.end(), needed.begin(), needed.end());
        // Boxes either cover the whole lack, which lifts this price to the limit, or none are
        // offered and the count stays.
        return needed.empty() ? possible : limit;
    });
}

}  // namespace game::Util
