/*
 * Answers questions about guild research by scanning the loaded rows at call time, without an
 * index. A level's Skills lead to buffs, and the properties of those buffs lead to a building;
 * GetCapacityResearchInfo keeps the growth levels whose building is the one asked for. The
 * pointers it returns refer to the table's own rows.
 */
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"

#include <algorithm>
#include <utility>

#include "core/content/GuildBuildingKind.h"
#include "data/tables/COMMON_BUFF_INFO.h"

namespace game {

// The building that these buffs let a guild have more of. If they name several, the first one counts.
static EnumGuildBuildingKind RaisedBuilding(List<ObjID> buffs) {
    for (const ObjID& buffID : buffs) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(buffID);
        if (!buff) continue;
        for (const ObjID& property : buff->GetProperties()) {
            if (property.Category<EnumBuffCategory>() != EnumBuffCategory::CapacityStructure) continue;
            const auto building = Util::ConvertCategoryToGuildBuildingKind(static_cast<EnumCategory>(property.KIND()));
            if (building != EnumGuildBuildingKind::Invalid) return building;
        }
    }
    return EnumGuildBuildingKind::Invalid;
}

std::vector<const GuildResearchRow*> COMMON_GUILD_RESEARCH_INFO::GetCapacityResearchInfo(
    EnumGuildBuildingKind building) const {
    std::vector<const tagTABLE*> levels;
    // RaisedBuilding also answers Invalid for a level that raises no building, so without this
    // return such levels would match.
    if (building == EnumGuildBuildingKind::Invalid) return levels;
    for (const tagTABLE& level : GetTABLE()) {
        const bool isOfGrowth = level.Type == static_cast<int>(eLabCategory::GuildGrow);
        if (isOfGrowth && RaisedBuilding(level.Skills) == building) levels.push_back(&level);
    }
    std::ranges::sort(levels, {}, [](const tagTABLE* level) { return std::pair(level->KIND, level->LV); });
    return levels;
}

int COMMON_GUILD_RESEARCH_INFO::GetMaxTraningCountInLabCategory(eLabCategory category) const {
    std::size_t count = 0;
    for (const tagDEFAULT& research : GetDEFAULT()) {
        // A research adds as many as it has level rows: two researches with 5 and 10 levels make
        // 15.
        if (research.Category == static_cast<int>(category)) count += GetContainerTABLE(research.KIND).size();
    }
    return static_cast<int>(count);
}

}  // namespace game
