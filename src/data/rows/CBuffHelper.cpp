#include "data/rows/CBuffHelper.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/COMMON_BUFF_INFO.h"

namespace game {

BuffValue CBuffHelper::GetBuffValue(const BuffProperties& properties, std::uint64_t effectID) {
    BuffValue sum = ObjIDAnalyzer::FindBuffValueInBuffProperties(properties, effectID);
    for (const std::uint64_t compatible : COMMON_BUFF_INFO::Instance().GetCompatibleEffectIDs(effectID)) {
        sum += ObjIDAnalyzer::FindBuffValueInBuffProperties(properties, compatible);
    }
    return sum;
}

}  // namespace game
