/*
 * Sums what a set of properties holds for an effect and its compatible effects, on top of the
 * caller's total.
 */
#include "data/rows/CBuffHelper.h"

#include "core/content/BuffProperties.h"
#include "data/tables/COMMON_BUFF_INFO.h"

namespace game {

BuffValue CBuffHelper::GetBuffValue(const BuffProperties& properties, std::uint64_t effectID, BuffValue sum) {
    const auto add = [&](std::uint64_t effect) {
        for (const ObjID& property : properties.GetValues(effect)) sum += property;
    };
    add(effectID);
    for (const std::uint64_t compatible : COMMON_BUFF_INFO::Instance().GetCompatibleEffectIDs(effectID)) {
        // The effect itself was added above; a second time would double its share.
        if (compatible != effectID) add(compatible);
    }
    return sum;
}

}  // namespace game
