/*
 * Makes the text that tells how much an item holds, from the volume and unit in its row.
 * GetItemAmount checks the category before it passes on the kind. The text is empty for an unknown
 * kind or a volume of 0.
 */
#include "data/rows/ItemAmount.h"

#include "core/Enums.h"
#include "core/ObjID.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"

namespace game {

std::string Util::MakeItemUseAmounString(std::int64_t itemKind) {
    const auto* const row = CLIENT_ITEM_INFO::Instance().GetTABLE(itemKind);
    if (!row || row->ITEM_VOLUME_VALUE == 0) return {};
    // True for an empty unit as well as for one of spaces only.
    if (row->ITEM_VOLUME_STRING.find_first_not_of(' ') == std::string_view::npos) {
        return MakeAmountString(row->ITEM_VOLUME_VALUE);
    }
    const std::string unit = Text(row->ITEM_VOLUME_STRING);
    // Without a placeholder the unit follows the number directly: 5 and a unit "h" give "5h".
    if (unit.find("{0}") == unit.npos) return std::to_string(row->ITEM_VOLUME_VALUE) + unit;
    const auto text = Format(unit, row->ITEM_VOLUME_VALUE);
    return text ? *text : std::string();
}
// Resources and packages can have the same kind as an item, so the category must be checked.
std::string Util::GetItemAmount(const ObjID& content) {
    const EnumCategory category = content.Category();
    const bool isItem =
        category == EnumCategory::Buff || category == EnumCategory::Item || category == EnumCategory::Accelerator;
    return isItem ? MakeItemUseAmounString(static_cast<std::int64_t>(content.KIND())) : std::string();
}

}  // namespace game
