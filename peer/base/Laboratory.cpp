/*
 * Prices one research, starts it and reports levels and running work by comparing the time with
 * the end of the single task in m_work. PriceOf makes the checks and changes nothing; Learn makes
 * none, so it must follow a successful PriceOf for the same request. No step completes a research:
 * it counts as known once its end time has passed.
 */
#include "peer/base/Laboratory.h"

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const SampleRow* RowOf(std::int32_t kind, std::int32_t level) {
    return SampleRowOf("COMMON_LAB_INFO", "[TABLE]", {{"KIND", kind}, {"LV", level}});
}
static std::int64_t SecondsOf(const SampleRow& row, const Buffs& buffs) {
    return BuffValue::REQUIREMENT(buffs.Of(row.Value("Properties", "TimeUpgrade.203"), Buffs::kBuilding,
                                           EnumBuffCategory::TimeUpgrade, EnumCategory::Lab));
}

int Laboratory::LevelOf(std::int32_t kind) const {
    const auto known = m_levels.find(kind);
    return known == m_levels.end() ? 0 : known->second;
}
std::optional<Price> Laboratory::PriceOf(const proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now,
                                         const Buffs& buffs) const {
    const auto row = RowOf(asked.LearnKIND(), asked.LearnLV());
    // Levels can't be skipped or repeated: from level 2 only level 3 has a price. A level without
    // a row in the table has none either.
    if (!row || now < m_work.EndTime || asked.LearnLV() != LevelOf(asked.LearnKIND()) + 1) return {};
    const auto costs = [&](EnumResourcePoint kind) {
        return row->Value("Consumptions", "Resource." + std::to_string(static_cast<int>(kind)));
    };
    // Rounds up, so one second costs 1 gold and kSecondsForGold + 1 seconds cost 2. The gold comes
    // on top of the resources.
    const std::int64_t gold = (SecondsOf(*row, buffs) + Builder::kSecondsForGold - 1) / Builder::kSecondsForGold;
    return Price{costs(EnumResourcePoint::Food), costs(EnumResourcePoint::Oil), costs(EnumResourcePoint::Iron),
                 asked.RightNow() ? gold : 0};
}
answer::GS_BUILDING_LEARN_ACK Laboratory::Learn(const proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now,
                                                const Buffs& buffs) {
    // The new level is stored at once, even though it is still being learned; Levels corrects for
    // that.
    const std::int32_t kind = asked.LearnKIND(), level = m_levels[kind] = asked.LearnLV();
    m_work = {.TaskUID = ++m_works,
              .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
              .BeginTime = now,
              .EndTime = asked.RightNow() ? now : now + SecondsOf(*RowOf(kind, level), buffs) * 1'000,
              .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
              .KIND = kind,
              .LV = level};
    return {.LearnKIND = kind, .LearnLV = level, .RightNow = asked.RightNow(), .TimedTask = {m_work}};
}
std::vector<answer::INFO_LAB> Laboratory::Levels(std::int64_t now) const {
    std::vector<answer::INFO_LAB> levels;
    for (const auto& [kind, level] : m_levels) {
        // The comparison subtracts 1 for the kind being learned. Level 3 in progress shows as 2,
        // and a first level in progress gives 0 and is left out.
        const int known = level - (now < m_work.EndTime && kind == m_work.KIND);
        if (known > 0) levels.push_back({.KIND = kind, .LV = known});
    }
    return levels;
}
std::vector<answer::INFO_TIMEDTASK> Laboratory::Work(std::int64_t now) const {
    if (now >= m_work.EndTime) return {};
    return {m_work};
}

}  // namespace peer
