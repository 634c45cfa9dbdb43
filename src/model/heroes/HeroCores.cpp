/*
 * Works out which cores are open, their levels and the progress towards the next level. ProgressOf
 * takes the stored level from the hero, and PercentOf compares the requirements in that level's
 * row with those in the next, using the present levels that LevelsFor collects. No result is kept,
 * so progress follows the hero, his equipment and his skills at once. Whether the core is open is
 * a separate question that ProgressOf doesn't ask.
 */
#include "model/heroes/HeroCores.h"

#include <algorithm>
#include <ranges>

#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/EquipInventoryContainer.h"

namespace game {

using Cores = COMMON_HERO_CORE_INFO;

// Level 4 at 50 percent is the second level of its colour, with one level full and half of
// another: (1 + 0.5) / 3 = 0.5. Negative levels and percentages count as 0.
float CoreProgress::Fill() const {
    const float begun = percent > 0 ? static_cast<float>(percent) / 100 : 0;
    return (static_cast<float>(std::max(level, 0) % kLevelsOfColor) + begun) / kLevelsOfColor;
}

bool Util::AreCoresOpen() {
    return User::HeroContainer().Exists([](const HeroObj& hero) { return hero.Level >= Cores::CORE_OPEN; });
}
bool Util::IsCoreOpen(const HeroObj& hero, EnumCoreType core) {
    if (core == EnumCoreType::None || hero.Level < Cores::CORE_OPEN) return false;
    return core != EnumCoreType::Skill || hero.GradeLevel >= Cores::CORE_SKILL_OPEN;
}

// The levels that count for a requirement: of the hero's equipment, of his skills that can grow, or his own.
static std::vector<std::int64_t> LevelsFor(const HeroObj& hero, EnumCategory requirement) {
    std::vector<std::int64_t> levels;
    if (requirement == EnumCategory::Hero) {
        levels.push_back(hero.Level);
    } else if (requirement == EnumCategory::Equipment) {
        for (const ObjID& id : hero.Equipments) {
            // Pieces that aren't in the inventory are left out altogether rather than counted as
            // level 0.
            if (const auto piece = User::EquipInventoryContainer().GetData(id)) levels.push_back(piece->Level);
        }
    } else if (const HeroGradeRow* const grade = hero.GetQDTGRADE(); grade && requirement == EnumCategory::HeroSkill) {
        for (int slot = 0; slot < COMMON_HERO_INFO::MAX_SKILL_SLOT; ++slot) {
            const ObjID skill = grade->GetSkillID(slot);
            // A skill that can't be enhanced at this grade would hold the average down for good,
            // so it is left out.
            const bool grows = !skill.IsEmpty() && Util::GetMaxEnhance(skill, hero, Util::SkillLimit::OfGrade) != 0;
            if (grows) levels.push_back(hero.GetSkillEnhance(skill));
        }
    }
    return levels;
}
static int PercentOf(const HeroObj& hero, EnumCoreType core, int level) {
    const auto rowAt = [&](int at) { return Cores::Instance().GetCORETABLE(static_cast<std::int64_t>(core), at); };
    const auto *const now = rowAt(level), *const next = rowAt(level + 1);
    // There is no next row at the highest level, so the progress there is 0.
    if (!now || !next) return 0;
    float sum = 0;
    for (const ObjID& wanted : next->Requirements) {
        // Searched from the end, so the last requirement of the same category gives the starting
        // point. A category that is new in the next row has none and adds nothing to the sum.
        const auto fromTheLast = now->Requirements | std::views::reverse;
        const auto reached = std::ranges::find(fromTheLast, wanted.Category(), &ObjID::Category<EnumCategory>);
        if (reached == fromTheLast.end()) continue;
        const std::int64_t from = reached->Value1(), whole = wanted.Value1() - from;
        const std::vector<std::int64_t> levels = LevelsFor(hero, wanted.Category());
        for (const std::int64_t each : levels) {
            const std::int64_t part = std::min(each - from, whole);
            // With a start of 10 and a goal of 20, a level of 15 gives 0.5, one of 10 gives 0 and
            // one of 25 gives 1. If the goal isn't above the start, any level beyond the start
            // counts as full.
            if (each > from) sum += whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 1;
        }
        if (levels.size() > 1) sum /= static_cast<float>(levels.size());  // this also divides earlier requirements
    }
    return std::min(
        static_cast<int>(sum / static_cast<float>(std::max<std::size_t>(next->Requirements.size(), 1)) * 100), 100);
}

// A null pointer tells a missing core from one at level 0.
static const std::int32_t* LevelOf(const HeroObj& hero, EnumCoreType core) {
    const auto found = hero.HeroCoreInfo.find(core);
    return found == hero.HeroCoreInfo.end() ? nullptr : &found->second;
}
CoreProgress Util::ProgressOf(const HeroObj& hero, EnumCoreType core) {
    const std::int32_t* const level = LevelOf(hero, core);
    return level ? CoreProgress{*level, PercentOf(hero, core, *level)} : CoreProgress();
}
int Util::NextCoreLevel(const HeroObj& hero, EnumCoreType core) {
    const std::int32_t* const level = LevelOf(hero, core);
    if (!level) return 0;
    // The comparison adds 1 if the next level has a row: level 7 becomes 8, or stays 7 at the end
    // of the table.
    return *level + (Cores::Instance().GetCORETABLE(static_cast<std::int64_t>(core), *level + 1) != nullptr);
}

}  // namespace game
