/*
 * Turns lacking resources into boxes to open. FindBoxes gathers them for a whole list of lacks,
 * and GetResourceSupply adds up what they would contribute to one price; both leave the choice to
 * CalculateNeedResourceItems. FitBoxes chooses from boxes it is given, through the recursive Fit.
 */
#include "model/player/ResourceBoxes.h"

#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

std::optional<std::vector<ObjID>> Util::FindBoxes(std::span<const ContentValue> lacked) {
    std::vector<ObjID> all;
    for (const ContentValue& lack : lacked) {
        if (lack.Category() != EnumCategory::Resource) continue;
        const auto boxes = CalculateNeedResourceItems(static_cast<EnumResourcePoint>(lack.KIND()), lack.Value);
        // This returns no value at all, unlike the empty list for a player who lacks no resource.
        if (boxes.empty()) return {};
        all.insert(all.end(), boxes.begin(), boxes.end());
    }
    return all;
}

static std::int64_t ContentOf(std::uint64_t box) {  // of a single box
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(box));
    return row && !row->Properties.empty() ? row->Properties.front().Value1() : 0;
}
static std::int64_t Fit(std::span<const Ptr<const ItemObj>> boxes, std::int64_t lack, std::vector<ObjID>& taken) {
    for (std::size_t i = 0; i < boxes.size() && lack > 0; ++i) {
        const std::uint64_t box = boxes[i]->MyObjID.KIND();
        const std::int64_t held = ContentOf(box);
        // A box without a row or properties has content 0, which would divide by zero below.
        if (held < 1) continue;
        std::int64_t count = std::min(boxes[i]->Count(), lack / held);
        lack -= held * count;
        // For 2350 with three boxes of 1000 and five of 100, two large ones leave 350, three small
        // ones leave 50, and a fourth small one covers that. The remainder is below `held`, so one
        // more box is always enough.
        if (count < boxes[i]->Count()) {  // the boxes after this one cover the rest if they can
            lack = Fit(boxes.subspan(i + 1), lack, taken);
            if (lack > 0) ++count, lack -= held;
        }
        if (count > 0) taken.emplace_back(EnumCategory::Item, box, count);
    }
    return lack;
}
std::vector<ObjID> Util::FitBoxes(std::span<const Ptr<const ItemObj>> boxes, std::int64_t amount) {
    std::vector<ObjID> taken;
    Fit(boxes, amount, taken);
    return taken;
}

Util::ResourceSupply Util::GetResourceSupply(EnumResourcePoint kind, std::int64_t price) {
    ResourceSupply supply{.held = User::ResourcePointContainer().GetAmount(kind)};
    if (supply.held >= price) return supply;
    // Holding 3200 of 5000, the player lacks 1800, and two boxes of 1000 make `inBoxes` 2000. With
    // too few boxes the list is empty and `inBoxes` stays 0.
    for (const ObjID& box : CalculateNeedResourceItems(kind, price - supply.held)) {
        supply.inBoxes += ContentOf(box.KIND()) * box.Value1();
    }
    return supply;
}

}  // namespace game
