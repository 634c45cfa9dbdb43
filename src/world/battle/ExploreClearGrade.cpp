/*
 * Counts how many clear conditions of the current explore stage the player's heroes meet. The
 * heroes are first summed up in one HeroCount, and each condition is then tested against it or
 * against the battle clock. Nothing is stored, so the result holds for the moment of the call and
 * can change with the next one.
 */
#include "world/battle/ExploreClearGrade.h"

#include <algorithm>

#include "data/tables/COMMON_HERO_INFO.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/ExploreStage.h"

namespace game {

struct HeroCount {
    std::vector<std::uint64_t> kinds;
    int tankers = 0, dealers = 0, nukers = 0, alive = 0;
    float health = 0;  // the average, from 0 to 1
};
static HeroCount Count(const std::vector<BattleContainer::SquadHero>& heroes) {
    HeroCount count;
    for (const auto& [player, squad, hero] : heroes) {
        // A hero without a row is missing from the kinds and roles but still counts for health and
        // survival.
        if (const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero.KIND()))) {
            count.kinds.push_back(hero.KIND());
            count.tankers += row->ExplorePosType == EnumExplorePosType::TANKER;
            count.dealers += row->ExplorePosType == EnumExplorePosType::DEALER;
            count.nukers += row->ExplorePosType == EnumExplorePosType::NUKER;
        }
        const auto unit = BattleContainer::Instance().FindUnitData(hero);
        // A hero without unit data counts as dead.
        const float rate = unit ? unit->HealthRate() : 0;
        count.alive += rate > 0;
        count.health += std::max(rate, 0.0f);
    }
    // The list must not be empty, which the caller ensures. Rates of 1, 0.5 and 0 give an average
    // of 0.5 with 2 alive.
    count.health /= static_cast<float>(heroes.size());
    return count;
}

static bool IsMet(const ObjID& condition, const HeroCount& heroes) {
    using enum EnumExploreBattleClearCategory;
    // For most categories the id's KIND is a threshold; for ExploreHero it is the kind of the hero
    // who must take part.
    const auto wanted = static_cast<int>(condition.KIND());
    switch (condition.Category<EnumExploreBattleClearCategory>()) {
        case ExploreHp:
            return heroes.health >= static_cast<float>(wanted);
        case ExploreSurvive:
            return heroes.alive >= wanted;
        case ExploreTime:
            // Time is an upper limit, unlike the minimums around it.
            return BattleManager::GetCurrentMSTime() / 1000 <= wanted;
        case ExploreTanker:
            return heroes.tankers >= wanted;
        case ExploreDealer:
            return heroes.dealers >= wanted;
        case ExploreNuker:
            return heroes.nukers >= wanted;
        case ExploreHero:
            return std::ranges::find(heroes.kinds, condition.KIND()) != heroes.kinds.end();
        default:
            return false;
    }
}

int Util::ExploreBattle_ClearGradeCondition(const std::function<void(int, bool)>& feedback) {
    const auto heroes = BattleContainer::Instance().GetHeroes(BattleManager::GetPlayerTeamSide());
    const auto* const stage = ExploreStage::StageRow();
    if (heroes.empty() || !stage) return 0;
    const HeroCount count = Count(heroes);
    int met = 0;
    for (int i = 0; i < std::ssize(stage->ClearCondition); ++i) {
        const ObjID& condition = stage->ClearCondition[static_cast<std::size_t>(i)];
        if (condition.IsEmpty()) continue;
        const bool isMet = IsMet(condition, count);
        // The index is the condition's place in the row, so empty ones leave gaps: with the second
        // of three empty, feedback gets 0 and 2.
        if (feedback) feedback(i, isMet);
        met += isMet;
    }
    return met;
}

}  // namespace game
