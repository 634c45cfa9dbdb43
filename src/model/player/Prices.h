// Whether the player has what something costs, and what gold would take its place. The server has the last word: this
// only tells windows what to show, and whether to ask.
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

// A price with the buffs that lower it; an empty query knows none.
std::int64_t CalcConsumption(const BuffQuery& query, const ObjID& consumption, int count = 1);
std::int64_t VerifyConsumption(const BuffQuery& query, const ObjID& consumption, int count = 1);  // what is missing
bool VerifyConsumptions(const BuffQuery& query, std::span<const ObjID> consumptions, int count = 1,
                        std::vector<std::pair<ObjID, std::int64_t>>* lacks = nullptr);

// Given `lacked`, a lack that gold can make up for is noted there instead of refused.
bool VerifyConsumptionNew(const ContentValue& price, std::vector<ContentValue>* lacked = nullptr);
bool VerifyConsumptionsNew(std::span<const ContentValue> prices, std::vector<ContentValue>* lacked = nullptr);

std::vector<ContentValue> ConvertConsumptions(std::span<const ObjID> consumptions, std::int64_t count);  // one of each

struct ConsumptionState {
    bool IsEnough = false;        // for the whole price: a discount is only shown
    std::uint64_t ContentID = 0;  // 0 for what is never checked, such as battle power
    std::int64_t Current = 0, Need = 0, Discounted = 0;
};
ConsumptionState GetConsumptionState(const ObjID& consumption, int count = 1, bool allowDiscount = false);
bool VerifyConsumptionsNew(std::span<const ObjID> consumptions, int count = 1);

std::vector<ObjID> GetExceptConsumptions(std::span<const ObjID> prices);  // without what a buff makes free
bool CanExchangeToGold(EnumResourcePoint kind);                           // food, oil, iron and dollars
bool ApplyConsumption(ContentValue& price, const BuffValue& buff,
                      BuffValue::eModifier modifier = BuffValue::eModifier::REQUIREMENT);
void ApplyConsumptions(std::vector<ObjID>& prices, const ObjID& added);  // to the price of the same thing
// Some items cost the more gold the more of their group were used today.
void ApplyConsumptionsWeight(std::int64_t itemKind, std::span<ContentValue> prices);

std::int64_t TimeToGold(std::int64_t seconds);
std::int64_t AssetToGold(EnumResourcePoint kind, std::int64_t amount);
std::int64_t AssetToGold(const ContentValue& asset);
std::int64_t AssetToGold(std::span<const ContentValue> assets);  // each rounded up
std::int64_t AssetToGem(EnumResourcePoint kind, std::int64_t amount);

// The player's boxes that hold at least so much of a resource, with how many to open in Value1: small ones if they do,
// or else one that holds more. Empty when he has too few.
std::vector<ObjID> CalculateNeedResourceItems(EnumResourcePoint kind, std::int64_t amount);

// How many of a product the player can pay for. With `items`, those that hold resources make up for what he lacks of up
// to `limit`, and are named there.
int GetPossibleProductQuantityByMyResources(const IQDTStandardObject* product);
int GetPossibleProductQuantityByMyResourcesAndItems(const IQDTStandardObject* product, int limit,
                                                    std::vector<ObjID>& items);

}  // namespace Util
}  // namespace game
