/*
 * Keeps the player's progress through the stages of a sample table, and sets up the single fight
 * that can run at a time. Begin stores the stage, arranges the chosen squads and compares levels,
 * so that strength and loss are known before the fight ends. Finish then hands back the squads and
 * adds a victory to the won stages, relying on the stage that Begin stored. That set decides what
 * TakeReward grants and what Record reports.
 */
#include "peer/battles/Campaign.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/Enums.h"
#include "net/messages/Request.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const SampleRow* RowOf(std::string_view section, std::int64_t kind) {
    return SampleRowOf("COMMON_EXPLOREBATTLE_INFO", section, {{"KIND", kind}});
}
std::int64_t Campaign::OilFor(std::int64_t stage) {
    const auto row = RowOf("[STAGE]", stage);
    return row ? row->Value("Consumptions", "Resource.2") : 0;
}
std::int64_t Campaign::IronOf(std::int64_t stage) {
    const auto row = RowOf("[STAGE]", stage);
    // Only the first thing in the stage's rewards is followed: its kind selects the row that holds
    // the iron. An unknown stage, or one without rewards, gives 0.
    const auto won = row ? row->Things("Rewards") : std::vector<ObjID>();
    const auto rewards = won.empty() ? nullptr
                                     : SampleRowOf("COMMON_REWARDS_INFO", "[TABLE]",
                                                   {{"KIND", static_cast<std::int64_t>(won[0].KIND())}});
    return rewards ? rewards->Value("Repeat", "Resource.3") : 0;
}

// The strength of both sides, in levels of heroes: before the fight, the client shows the level that a stage needs.
static std::int64_t LevelsOf(const std::vector<answer::INFO_SQUAD>& squads) {
    std::int64_t levels = 0;
    for (const auto& squad : squads) levels += squad.Heroes[0].LV;
    return levels;
}
static std::int64_t LevelsFor(std::int64_t stage) {
    constexpr int kHeroes = 4;
    const auto row = SampleRowOf("CLIENT_EXPLOREBATTLE_INFO", "[STAGE]", {{"KIND", stage}});
    // The enemies always count as four heroes, however many squads the player sends: a recommended
    // level of 10 makes 40.
    return row ? kHeroes * row->Number("RecommendedLv") : 0;
}

std::vector<answer::INFO_SQUAD> InTheirPlaces(const proto::List<proto::INFO_OBJID>& chosen,
                                              const std::vector<answer::INFO_SQUAD>& squads) {
    std::vector<answer::INFO_SQUAD> all;
    int line = 0;
    for (const auto& id : chosen) {
        const auto squad = std::ranges::find(squads, ObjID(id), &answer::INFO_SQUAD::GameObjID);
        if (squad != squads.end()) {
            all.push_back(*squad);
            all.back().LineNum = line;
            all.back().AliveRatio = 10'000;
        }
        // Also counts ids that match no squad, so that the others keep their places: with the
        // second of three unknown, the lines are 0 and 2.
        ++line;
    }
    return all;
}
void Campaign::Begin(const proto::GS_EXPLORE_BATTLE_START_REQ& asked, const std::vector<answer::INFO_SQUAD>& squads,
                     const Help& help) {
    m_stage = asked.KIND();
    m_isFighting = true;
    m_squads = InTheirPlaces(asked.SquadIDs(), squads);
    for (auto& squad : m_squads) squad.IsLeader = squad.GameObjID == ObjID(asked.LeaderSquadID());
    // The others stay in the order in which they were chosen, and LineNum, already set, still
    // tells each squad's place.
    std::ranges::stable_partition(m_squads, &answer::INFO_SQUAD::IsLeader);  // the first squad leads the fight
    const std::int64_t levels = LevelsOf(m_squads), theirs = LevelsFor(m_stage);
    const double more = HelpFor(m_squads, help);
    m_isStronger = Wins(levels, more, theirs);
    // The help scales the levels before they are rounded: 30 levels with a factor of 1.1 count as
    // 33.
    m_lostByWinner = peer::LostByWinner(std::llround(static_cast<double>(levels) * more), theirs);
}
Campaign::End Campaign::Finish(bool isWon) {
    m_isFighting = false;
    // A defeat never reaches the insert, and a repeated victory inserts nothing, so both give
    // false.
    return {std::exchange(m_squads, {}), isWon && m_won.insert(m_stage).second};
}
std::vector<ObjID> Campaign::TakeReward(int step) {
    const auto row = RowOf("[CLEARPOINTREWARD]", step);
    const auto stages = std::ranges::count_if(m_won, [](std::int64_t stage) {  // not those that hide on the field map
        const auto known = RowOf("[STAGE]", stage);
        return known && known->cells.at("Type") == "Suppression";
    });
    // The insert comes last, so that a step asked for too early isn't used up. Four counted stages
    // make 12 stars, enough for a step at 12 but not for one at 13.
    const bool isDue = row && stages * kStars >= row->Number("Point") && m_taken.insert(step).second;
    return isDue ? row->Things("rewards") : std::vector<ObjID>();
}

answer::INFO_BUILDING Campaign::Record() const {
    answer::INFO_BUILDING_DESC_OPERATIONCENTER_EXPLORE record{.ClearPointSteps = {m_taken.begin(), m_taken.end()}};
    if (m_isFighting) record.FieldTaskID = kBattle;
    for (const std::int64_t stage : m_won) {
        // The set keeps no grades or counts, so each won stage is reported with full stars and one
        // victory.
        record.SuppressionRecords.push_back(
            {.KIND = static_cast<std::int32_t>(stage), .ClearGrade = kStars, .ClearCount = 1});
    }
    constexpr auto kKind = eBuildingKind::OPERATIONCENTER_EXPLORE;
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(record)};
}

}  // namespace peer
