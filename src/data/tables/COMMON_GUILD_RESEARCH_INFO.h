// What a guild can research: what each level costs and gives, and how a research looks.
#pragma once
#include <vector>

#include "data/rows/ResearchRow.h"
#include "data/tables/base/COMMON_GUILD_RESEARCH_INFO.h"

namespace game {

struct GuildResearchRow final : ResearchRow<gen::COMMON_GUILD_RESEARCH_INFO_TABLE> {};

class COMMON_GUILD_RESEARCH_INFO final : public gen::COMMON_GUILD_RESEARCH_INFO<GuildResearchRow> {
public:
    // The research levels that let a guild have more of a building, sorted by KIND and LV. The first level that the
    // guild lacks is the one to recommend.
    std::vector<const tagTABLE*> GetCapacityResearchInfo(EnumGuildBuildingKind building) const;
    // How many levels the researches of a category have together.
    int GetMaxTraningCountInLabCategory(eLabCategory category) const;
};

}  // namespace game
