/*
 * Adds up what skins' passive buffs are worth, in one sum for each pair of buff category and
 * recipient. InsertBuffInfo and DeleteBuffInfo walk the same effects through ForEachEffect, so one
 * undoes the other. Each sum also remembers the kinds that contributed, from which GetActiveBuff
 * gets back to the buffs.
 */
#include "model/heroes/CustomizingHelper.h"

#include <algorithm>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"

namespace game {

std::vector<ObjID> CustomizingBuffInfo::GetActiveBuff() const {
    std::vector<ObjID> buffs;
    for (const std::int64_t kind : lstCustomizingKind) {
        const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
        if (row) buffs.insert(buffs.end(), row->PassiveBuff.begin(), row->PassiveBuff.end());
    }
    return buffs;
}

// Calls `change` for each effect of the skin's buffs, with the effect's first property.
template <class Change>
static bool ForEachEffect(CustomizingBuffs& sums, std::int64_t customizingKind, const Change& change) {
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(customizingKind);
    if (!row) return false;
    for (const ObjID& id : row->PassiveBuff) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(id);
        if (!buff) return false;
        std::uint64_t effect = 0;
        for (const ObjID& property : buff->GetProperties()) {
            // Counts a run of properties with the same content ID once, by its first: IDs 5, 5, 8
            // lead to two changes. The exchange stores the current ID and yields the previous one.
            if (std::exchange(effect, property.ContentID()) == property.ContentID()) continue;
            change(sums[{property.Category<EnumBuffCategory>(), buff->GetRecipient()}], property.GetValue());
        }
    }
    return true;
}
bool Util::InsertBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind) {
    return ForEachEffect(sums, customizingKind, [&](CustomizingBuffInfo& sum, std::int64_t value) {
        // The kind is added once per effect, so it may appear twice in one sum.
        sum.lstCustomizingKind.push_back(customizingKind);
        sum.nTotalBuffValue += value;
    });
}
bool Util::DeleteBuffInfo(CustomizingBuffs& sums, std::int64_t customizingKind) {
    return ForEachEffect(sums, customizingKind, [&](CustomizingBuffInfo& sum, std::int64_t value) {
        const auto counted = std::ranges::find(sum.lstCustomizingKind, customizingKind);
        if (counted == sum.lstCustomizingKind.end()) return;
        // Erases a single entry per effect, matching the insertion. Effects of 10 and 5 in one sum
        // add two entries and 15, and deleting takes both back. A kind that was never counted
        // leaves the total alone.
        sum.lstCustomizingKind.erase(counted);
        sum.nTotalBuffValue = std::max<std::int64_t>(sum.nTotalBuffValue - value, 0);
    });
}

}  // namespace game
