/*
 * Tracks which floors the player has cleared, with the best score of each, and pays the rewards
 * that depend on them. Begin admits a fight only when the required floors are cleared, and keeps
 * its stage and squads; Finish scores a victory from these two. The scores add up to the total
 * that opens the point steps and picks the daily reward. Building packs the same state into the
 * record of a building.
 */
#include "peer/battles/ForgottenLab.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"
#include "peer/player/Power.h"

namespace peer {

using namespace game;

static const SampleRow* RowOf(std::string_view section, std::int64_t kind) {
    return SampleRowOf("COMMON_FORGOTTENLABORATORY_INFO", section, {{"KIND", kind}});
}
// The rewards of a row that names a row of COMMON_REWARDS_INFO.
static std::vector<ObjID> RewardsOf(const SampleRow* row, std::string_view column) {
    const auto named = row ? row->Things("Rewards") : std::vector<ObjID>();
    // Only the first named row is followed. A missing row or an empty list leads to kind 0, and if
    // the table has no such row, to no rewards.
    const std::int64_t kind = named.empty() ? 0 : static_cast<std::int64_t>(named.front().KIND());
    const auto rewards = SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]", {{"KIND", kind}});
    return rewards ? rewards->Things(column) : std::vector<ObjID>();
}

std::int64_t ForgottenLab::OilFor(std::int64_t stage) const {
    // A cleared floor is treated like an unknown one here, so that it costs nothing.
    const auto row = IsCleared(stage) ? nullptr : RowOf("[TABLE]", stage);
    return row ? row->Value("Consumptions", "Resource.2") : 0;
}
bool ForgottenLab::Begin(std::int64_t stage, std::vector<answer::INFO_SQUAD> squads) {
    const auto row = RowOf("[TABLE]", stage);
    const auto before = row ? row->Things("Requirements") : std::vector<ObjID>();
    const auto isCleared = [&](const ObjID& floor) {
        return m_cleared.contains(static_cast<std::int64_t>(floor.KIND()));
    };
    // A floor without requirements is open from the start, since all_of accepts an empty list. A
    // refusal leaves the stage and squads of the last fight untouched.
    if (!row || !std::ranges::all_of(before, isCleared)) return false;
    m_stage = stage;
    m_squads = std::move(squads);
    return m_isFighting = true;
}
std::vector<ObjID> ForgottenLab::Spoils() const {
    return RewardsOf(RowOf("[TABLE]", m_stage), "Repeat");
}
int ForgottenLab::HealthLeft() const {                                  // at least 50, so that each floor brings points
    constexpr std::int64_t kFirst = 170, kMore = 40, kUpperFloors = 5;  // the enemies' power grows from floor to floor
    const auto row = RowOf("[TABLE]", m_stage);
    // Counts the floors below this one, five to each difficulty: floor 3 of difficulty 2 has 5 + 2
    // = 7 before it, so its enemies have 170 + 7 * 40 = 450.
    const std::int64_t before =
        row ? (row->Number("LevelOfDifficulty") - 1) * kUpperFloors + row->Number("FloorNum") - 1 : 0;
    const std::int64_t ours = TroopPower(m_squads), theirs = kFirst + kMore * before;
    const auto stronger = static_cast<double>(std::max(ours, theirs));
    // The stronger side's share of both powers: 550 against 450 gives 55, and equal powers give
    // 50. Since the larger one is taken, a weaker squad that wins gets more than 50 too.
    return static_cast<int>(std::lround(100 * stronger / static_cast<double>(ours + theirs)));
}
bool ForgottenLab::Finish(bool isWon) {
    m_isFighting = false;
    if (!isWon) return false;
    const auto [floor, isFirst] = m_cleared.try_emplace(m_stage);
    // On a repeated victory try_emplace keeps the old entry, with its isPaid, and only a better
    // score replaces the old one: 60 stays after a 55. HealthLeft still needs m_stage and m_squads
    // here, so they aren't cleared.
    floor->second.score = std::max(floor->second.score, HealthLeft());
    return isFirst;
}

std::vector<ObjID> ForgottenLab::TakeFirst(std::int64_t stage) {
    const auto cleared = m_cleared.find(stage);
    if (cleared == m_cleared.end() || cleared->second.isPaid) return {};
    cleared->second.isPaid = true;
    return RewardsOf(RowOf("[TABLE]", stage), "First");
}
std::vector<ObjID> ForgottenLab::TakePoints(std::int64_t step) {
    const auto row = RowOf("[POINTREWARDTABLE]", step);
    // Inserting last keeps a step available when it is asked for before the score suffices.
    if (!row || Score() < row->Number("MinScore") || !m_steps.insert(step).second) return {};
    return RewardsOf(row, "Repeat");
}
std::int64_t ForgottenLab::DailyStep() const {
    std::int64_t step = 0;
    for (const SampleRow& row : SampleRows("COMMON_FORGOTTENLABORATORY_INFO", "[DAILYREWARDTABLE]")) {
        // The last row that fits wins, so the table has to list MinScore in ascending order. With
        // 0, 100 and 200, a score of 150 picks the second row; 0 is returned if none fits.
        if (Score() >= row.Number("MinScore")) step = row.Number("KIND");
    }
    return step;
}
std::vector<ObjID> ForgottenLab::TakeDaily(std::int64_t now) {
    // Compares day numbers, not elapsed time: a reward taken late one day is due again early the
    // next.
    if (m_rewarded / kDaySeconds == now / kDaySeconds || m_cleared.empty()) return {};
    m_rewarded = now;
    m_rewardedScore = Score();
    return RewardsOf(RowOf("[DAILYREWARDTABLE]", DailyStep()), "Repeat");
}

int ForgottenLab::Score() const {
    int score = 0;
    for (const auto& [stage, floor] : m_cleared) score += floor.score;
    return score;
}
answer::INFO_BUILDING ForgottenLab::Building(std::int64_t now) const {
    const std::int64_t today = now / kDaySeconds * kDaySeconds;
    answer::INFO_BUILDING_DESC_FORGOTTENLAB lab{.SeasonID = 1,
                                                .SeasonEndTime = today + 30 * kDaySeconds,
                                                .LastDailyResetTime = today,
                                                .NextDailyResetTime = today + kDaySeconds,
                                                .DailyRewardScore = m_rewarded < today ? Score() : m_rewardedScore,
                                                .DailyReceiveTime = m_rewarded,
                                                .ReceivePointRewards = {m_steps.begin(), m_steps.end()}};
    if (m_isFighting) lab.FieldTaskID = kBattle;
    using enum EnumForgottenRewardState;
    // A floor stays marked with FirstReward until TakeFirst has paid it. The grade is the same for
    // every floor; only the score tells them apart.
    for (const auto& [stage, floor] : m_cleared) {
        lab.Records.push_back({.KIND = static_cast<std::int32_t>(stage),
                               .ClearGrade = 3,
                               .RewardState = static_cast<std::int32_t>(floor.isPaid ? NoneReward : FirstReward),
                               .ClearScore = floor.score});
    }
    constexpr auto kKind = eBuildingKind::FORGOTTENLAB;
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(lab)};
}

}  // namespace peer
