// Whether the player can pay a price, and how much gold would replace what is missing. The server has the last word:
// windows only use this to decide what to show, and whether to ask.
//     if (Util::VerifyConsumptions({Unit().ID(), effect}, row->Consumptions)) ...   buffs lower the price
#pragma once
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "core/content/BuffValue.h"
#include "core/content/ContentValue.h"
#include "data/loading/Rows.h"
#include "model/buffs/CUserBuffManager.h"

namespace game {
struct IQDTStandardObject;

namespace Util {

// A price, lowered by the player's buffs; an empty query applies none. The checks lower only resources.
std::int64_t CalcConsumption(const BuffQuery& query, const ObjID& consumption, int count = 1);
std::int64_t VerifyConsumption(const BuffQuery& query, const ObjID& consumption, int count = 1);  // how much is missing
bool VerifyConsumptions(const BuffQuery& query, std::span<const ObjID> consumptions, int count = 1,
                        std::vector<std::pair<ObjID, std::int64_t>>* lacks = nullptr);

// With `lacked`, a lack that gold can make up for doesn't fail the check, but is added there.
bool VerifyConsumptionNew(const ContentValue& price, std::vector<ContentValue>* lacked = nullptr);
bool VerifyConsumptionsNew(std::span<const ContentValue> prices, std::vector<ContentValue>* lacked = nullptr);

// One price for each resource or item, for `count` times the consumptions.
std::vector<ContentValue> ConvertConsumptions(std::span<const ObjID> consumptions, std::int64_t count);

struct ConsumptionState {
    bool IsEnough = false;        // for the full price: a discount is only shown
    std::uint64_t ContentID = 0;  // 0 for what is never checked, such as battle power
    std::int64_t Current = 0, Need = 0, Discounted = 0;
};
ConsumptionState GetConsumptionState(const ObjID& consumption, int count = 1, bool allowDiscount = false);
bool VerifyConsumptionsNew(std::span<const ObjID> consumptions, int count = 1);

std::vector<ObjID> GetExceptConsumptions(std::span<const ObjID> prices);  // without prices that a buff waives
bool CanExchangeToGold(EnumResourcePoint kind);                           // food, oil, iron and dollars
bool ApplyConsumption(ContentValue& price, const BuffValue& buff,
                      BuffValue::eModifier modifier = BuffValue::eModifier::REQUIREMENT);
void ApplyConsumptions(std::vector<ObjID>& prices, const ObjID& added);  // adds to the price of the same thing, if any
// Some items cost more gold the more items of their group were used today.
void ApplyConsumptionsWeight(std::int64_t itemKind, std::span<ContentValue> prices);

std::int64_t TimeToGold(std::int64_t seconds);
std::int64_t AssetToGold(EnumResourcePoint kind, std::int64_t amount);
std::int64_t AssetToGold(const ContentValue& asset);
std::int64_t AssetToGold(std::span<const ContentValue> assets);  // each asset rounded up
std::int64_t AssetToGem(EnumResourcePoint kind, std::int64_t amount);

// The player's boxes that together hold at least `amount` of a resource, each with the number to open in Value1: small
// boxes if they suffice, else one that holds more. Empty when the player has too few.
std::vector<ObjID> CalculateNeedResourceItems(EnumResourcePoint kind, std::int64_t amount);

// How many units of a product the player can pay for. The second function also counts on boxes with resources, as far
// as `limit` needs them, and lists those in `items`.
int GetPossibleProductQuantityByMyResources(const IQDTStandardObject* product);
int GetPossibleProductQuantityByMyResourcesAndItems(const IQDTStandardObject* product, int limit,
                                                    std::vector<ObjID>& items);

}  // namespace Util
}  // namespace game
