/*
 * Turns experience into levels, and won fights into ranks. Learn and Win both end in Promote,
 * because a rank asks for points and a level, and either may be the last thing missing.
 */
#include "peer/player/Career.h"

#include <optional>

#include "core/Enums.h"
#include "peer/SampleRows.h"
#include "peer/player/Tactics.h"

namespace peer {

using namespace game;

static const SampleRow* RankRow(std::int64_t rank) {
    return SampleRowOf("COMMON_COMMANDER_INSIGNIA_INFO", "[TABLE]", {{"RANK", rank}});
}

void Career::Learn(std::int64_t experience, std::int64_t now) {
    m_experience += experience;
    const auto rowOf = [](int level) { return SampleRowOf("COMMON_COMMANDER_INFO", "[TABLE]", {{"LV", level}}); };
    // Experience counts from the start of the current level. If two levels need 100 and 300, a
    // gain of 450 passes both and leaves 50.
    for (auto row = rowOf(m_level); row && m_experience >= row->Number("ExperiencePointMAX"); row = rowOf(m_level)) {
        if (!rowOf(m_level + 1)) {  // the highest level
            // At the top, anything beyond the maximum is dropped.
            m_experience = row->Number("ExperiencePointMAX");
            break;
        }
        m_experience -= row->Number("ExperiencePointMAX");
        ++m_level;
    }
    Promote(now);
}
void Career::Win(int fights, std::int64_t now) {
    constexpr std::int64_t kForAFight = 10;
    m_rankPoints += kForAFight * fights;
    Promote(now);
}
void Career::Promote(std::int64_t now) {
    for (auto row = RankRow(Rank() + 1); row; row = RankRow(Rank() + 1)) {
        // Points are compared but not spent. The first rank that isn't reached ends the search, so
        // none is skipped.
        if (m_rankPoints < row->Number("RequirementInsigniaPoint")) return;
        if (m_level < row->Number("RequirementCommanderLV")) return;
        // Rank() must rise with this entry, or the loop would test the same row again.
        m_promoted.push_back(static_cast<std::uint64_t>(now));
    }
}
std::int64_t Career::Salary() const {
    const auto row = RankRow(Rank());
    return row ? row->Value("Rewards", "Resource.4") : 0;
}
std::vector<answer::INFO_ASSET> Career::Points() const {
    using enum EnumResourcePoint;
    auto points = Tactics::Points(m_level);
    points.push_back({.KIND = static_cast<std::int64_t>(CommanderExperiencePoint), .Value = m_experience});
    points.push_back({.KIND = static_cast<std::int64_t>(RankExperiencePoint), .Value = m_rankPoints});
    return points;
}

}  // namespace peer
