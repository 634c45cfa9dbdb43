/*
 * Leads from a research category to its page: the category is first translated into an
 * EnumAcceleration, by which the page is then looked up.
 */
#include "data/tables/COMMON_LAB_INFO.h"

namespace game {

const COMMON_LAB_INFO::tagACTIVETABLE* COMMON_LAB_INFO::GetActiveTableByLabCategory(eLabCategory category) const {
    struct Page {
        eLabCategory category;
        EnumAcceleration acceleration;
    };
    constexpr Page kPages[] = {
        {eLabCategory::Hero, EnumAcceleration::Learn_Hero},
        {eLabCategory::Battle, EnumAcceleration::Learn_Battle},
        {eLabCategory::Resource, EnumAcceleration::Learn_Resource},
        {eLabCategory::Operation, EnumAcceleration::Learn_Operation},
        {eLabCategory::Battleadvanced, EnumAcceleration::Learn_Battleadvanced},
        {eLabCategory::UnitAdvantage, EnumAcceleration::Learn_UnitAdvantage},
    };
    for (const Page& page : kPages) {
        if (page.category == category) return GetActiveTableByAcceleration(page.acceleration);
    }
    // Categories that kPages doesn't list are looked up under None, so a new category needs an
    // entry above to get a page of its own.
    return GetActiveTableByAcceleration(EnumAcceleration::None);
}

}  // namespace game
