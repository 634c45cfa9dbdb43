/*
 * Selects items by type and by what their properties contain. The list queries narrow the rows to
 * one item type and pass them to Choose with a condition, getting pointers in row order. Nothing
 * is cached, so a call scans the rows of its type again.
 */
#include "data/tables/COMMON_ITEM_INFO.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"

namespace game {

bool ItemRow::IsForeverCustomizing() const {
    return std::ranges::any_of(Properties, [](const ObjID& property) {
        // A Value1 of 0 on a customizing property marks it as permanent; one such property is
        // enough.
        return property.Category() == EnumCategory::Customizing && property.Value1() == 0;
    });
}

std::int64_t ItemRow::GetConsumptionValue(std::uint64_t contentID) const {
    return ObjIDAnalyzer::FindInElements(Consumptions, contentID).Value1();
}

template <class Fits>
static std::vector<const ItemRow*> Choose(const Rows<ItemRow>& items, Fits fits) {
    std::vector<const ItemRow*> chosen;
    for (const ItemRow& item : items) {
        if (fits(item)) chosen.push_back(&item);
    }
    return chosen;
}

std::vector<const ItemRow*> COMMON_ITEM_INFO::GetItemShields() const {
    auto shields = Choose(GetItemsOfType(EnumItemType::SHIELD), [](const ItemRow&) { return true; });
    // Sorts the pointers, so the table's rows stay where they are.
    std::ranges::sort(shields, {}, &ItemRow::GetKIND);
    return shields;
}

std::vector<const ItemRow*> COMMON_ITEM_INFO::REPO_VIPPOINT() const {
    static constexpr std::uint64_t kVIPPoint =
        ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::VIPPoint);
    auto items = Choose(GetItemsOfType(EnumItemType::RESOURCE), [](const ItemRow& item) {
        return ObjIDAnalyzer::ExistsInElements(item.Properties, kVIPPoint);
    });
    std::ranges::sort(items, {}, &ItemRow::GetKIND);
    return items;
}

std::vector<const ItemRow*> COMMON_ITEM_INFO::GetItemCustomizings(std::uint64_t customizingKIND) const {
    return Choose(GetItemsOfType(EnumItemType::CUSTOMIZING), [&](const ItemRow& item) {
        // Only the one property found here is compared, so an item is listed under one skin at
        // most. Customizing properties with KIND 0 name no skin and are passed over.
        const ObjID skin = ObjIDAnalyzer::FindInElements(item.Properties, [](const ObjID& property) {
            return property.Category() == EnumCategory::Customizing && property.KIND() != 0;
        });
        return !skin.IsEmpty() && skin.KIND() == customizingKIND;
    });
}

const ItemRow* COMMON_ITEM_INFO::GetItemCustomizing(std::uint64_t customizingKIND, bool foreverItem) const {
    for (const ItemRow* const item : GetItemCustomizings(customizingKIND)) {
        // The first match in row order wins; null means that the skin has no item of the requested
        // permanence.
        if (item->IsForeverCustomizing() == foreverItem) return item;
    }
    return nullptr;
}

}  // namespace game
