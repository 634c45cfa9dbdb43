/*
 * Raises research levels one by one. Learn writes the new level at once and keeps in m_end when it
 * is due; Levels takes one off until then, so no step is needed to finish a research.
 */
#include "Laboratory.h"

#include "core/Enums.h"

namespace peer {

using namespace game;

answer::GS_BUILDING_LEARN_ACK Laboratory::Learn(const proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now) {
    constexpr std::int64_t kTime = 2'000;
    answer::GS_BUILDING_LEARN_ACK answer{
        .LearnKIND = asked.LearnKIND(), .LearnLV = asked.LearnLV(), .RightNow = asked.RightNow()};
    // A kind never learned counts as level 0, so only level 1 can follow. A refusal carries no
    // TimedTask.
    if (now < m_end || asked.LearnLV() != m_levels[asked.LearnKIND()] + 1) return answer;
    m_kind = asked.LearnKIND();
    m_end = asked.RightNow() ? now : now + kTime;
    answer.TimedTask = {{.TaskUID = ++m_tasks,
                         .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
                         .BeginTime = now,
                         .EndTime = m_end,
                         .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                         .KIND = m_kind,
                         .LV = ++m_levels[m_kind]}};
    return answer;
}
std::vector<answer::INFO_LAB> Laboratory::Levels(std::int64_t now) const {
    std::vector<answer::INFO_LAB> levels;
    for (const auto& [kind, level] : m_levels) {
        // Level 2 begun at 5000 is due at 7000: until then this gives 1, from 7000 on 2.
        levels.push_back({.KIND = kind, .LV = now < m_end && kind == m_kind ? level - 1 : level});
    }
    return levels;
}

}  // namespace peer
