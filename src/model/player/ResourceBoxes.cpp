#include "model/player/ResourceBoxes.h"

#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

std::optional<std::vector<ObjID>> Util::FindBoxes(std::span<const ContentValue> lacked) {
    std::vector<ObjID> all;
    for (const ContentValue& lack : lacked) {
        if (lack.Category() != EnumCategory::Resource) continue;
        const auto boxes = CalculateNeedResourceItems(static_cast<EnumResourcePoint>(lack.KIND()), lack.Value);
        if (boxes.empty()) return {};
        all.insert(all.end(), boxes.begin(), boxes.end());
    }
    return all;
}

Util::ResourceSupply Util::GetResourceSupply(EnumResourcePoint kind, std::int64_t price) {
    ResourceSupply supply{.held = User::ResourcePointContainer().GetAmount(kind)};
    if (supply.held >= price) return supply;
    for (const ObjID& box : CalculateNeedResourceItems(kind, price - supply.held)) {
        const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(box.KIND()));
        if (row && !row->Properties.empty()) supply.inBoxes += row->Properties.front().Value1() * box.Value1();
    }
    return supply;
}

}  // namespace game
