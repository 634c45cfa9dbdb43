// Finds the table row of any content that has a price, can be made or has a battle power, without naming its table.
//     if (const auto* const unit = Util::GetStandardQDT(EnumCategory::Soldier, kind)) Show(unit->GetConsumptions());
#pragma once
#include "data/rows/IQDT.h"

namespace game::Util {

// Null for other content, or when there is no row. Only buildings, heroes, researches, equipment
// and commanders have levels.
const IQDTStandardObject* GetStandardQDT(EnumCategory category, std::int64_t kind, std::int64_t level = 1);
const IQDTProductObject* GetProductQDT(EnumCategory category, std::int64_t kind, std::int64_t level = 1);
const IQDTBattlePowerObject* GetBattlePowerQDT(EnumCategory category, std::int64_t kind, std::int64_t level = 1,
                                               std::int64_t sublevel = 0);

}  // namespace game::Util
