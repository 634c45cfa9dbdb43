/*
 * Merges what an equipment's level sells for with the refund of its awakening level. A row that
 * isn't found adds nothing, so the result can be empty.
 */
#include "data/rows/EquipmentRefunds.h"

#include <algorithm>

#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"

namespace game {

static void Add(std::vector<ObjID>& refunds, const auto& more) {
    for (const ObjID& refund : more) {
        if (refund.Value1() == 0) continue;
        const auto known = std::ranges::find(refunds, refund.ContentID(), &ObjID::ContentID);
        if (known == refunds.end()) {
            // Only the content and Value1 are carried over.
            refunds.emplace_back(refund.ContentID(), refund.Value1());
        } else {
            // 20 of a content from Sell and 5 from RefundItem become one entry of 25.
            known->SetValue1(known->Value1() + refund.Value1());
        }
    }
}

std::vector<ObjID> EquipmentRefunds(std::int64_t kind, std::int64_t level, int awakenLevel) {
    std::vector<ObjID> refunds;
    if (const auto* row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, level)) Add(refunds, row->Sell);
    const auto* awaken = COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance().GetTABLE(kind, awakenLevel);
    if (awaken) Add(refunds, awaken->RefundItem);
    return refunds;
}

}  // namespace game
