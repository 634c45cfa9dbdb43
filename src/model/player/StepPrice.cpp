/*
 * Works out the price of a step in one pass: buffs change the consumptions first, then the check
 * finds what is lacking, and boxes and gold are derived from that.
 */
#include "model/player/StepPrice.h"

#include <algorithm>

#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/ResourceBoxes.h"

namespace game {

StepPrice PriceOf(const Step& step) {
    using BuffContents::Building, BuffContents::EffectID;
    std::vector<ContentValue> prices = Util::ConvertConsumptions(step.consumptions, 1), lacked;
    Building.ApplyBuffedAssetConsumptions(EffectID(EnumBuffCategory::ConsumeResource, step.what), prices,
                                          step.condition);
    StepPrice price;
    // Fills lacked, which the boxes and the gold below depend on.
    price.acceptable = Util::VerifyConsumptionsNew(prices, &lacked);
    price.boxes = Util::FindBoxes(lacked);
    price.baseSeconds =
        Building.GetBuffedTime(EffectID(EnumBuffCategory::TimeUpgrade, step.what), step.properties, step.condition);
    // A research's free time doesn't depend on its building, neither here nor while the research goes on.
    const std::int64_t left =
        Building.GetBuffedTime(EffectID(EnumBuffCategory::TimeBonus, step.what), price.baseSeconds,
                               step.what == EnumCategory::Lab ? ObjID() : step.condition);
    // Free time may exceed the duration: 200 seconds with 300 free would leave -100, which counts
    // as 0.
    price.seconds = std::max<std::int64_t>(left, 0);
    price.gold = Util::AssetToGold(lacked) + Util::TimeToGold(price.seconds);
    return price;
}

}  // namespace game
