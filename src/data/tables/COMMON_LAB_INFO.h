// What a player can research: what each level costs and gives, how a research looks, and the pages that show them.
#pragma once
#include "data/rows/ResearchRow.h"
#include "data/tables/base/COMMON_LAB_INFO.h"

namespace game {

struct LabRow final : ResearchRow<gen::COMMON_LAB_INFO_TABLE>, IQDTBattlePowerObject {
    std::int64_t GetBattlePower() const override { return BattlePower; }
};

class COMMON_LAB_INFO final : public gen::COMMON_LAB_INFO<LabRow> {
public:
    // How many levels the researches of a category have together.
    int GetMaxTraningCountInLabCategory(eLabCategory category) const {
        return static_cast<int>(GetTABLEsOfCategory(category).size());
    }
    const tagACTIVETABLE* GetActiveTableByLabCategory(eLabCategory category) const;  // the category's page
};

}  // namespace game
