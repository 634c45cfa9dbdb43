/*
 * Offers the stories whose required headquarters level the player has reached, and gives each
 * story's reward once. The kinds that Hear records decide the state that All reports, so a heard
 * story stays listed as finished.
 */
#include "peer/missions/StoryTeller.h"

#include <utility>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static std::int64_t LevelFor(const SampleRow& story) {
    return story.Value("Requirements", "Building.1");
}

std::vector<answer::INFO_TRIGGEREVENT> StoryTeller::All(int level) const {
    std::vector<answer::INFO_TRIGGEREVENT> stories;
    for (const SampleRow& row : SampleRows("COMMON_TRIGGEREVENT_INFO", "[TABLE]")) {
        if (LevelFor(row) > level) continue;
        const std::int64_t kind = row.Number("KIND");
        const auto state =
            m_heard.contains(kind) ? EnumMissionState::MissionFinished : EnumMissionState::MissionCompleted;
        stories.push_back(
            {.TriggerEventObjID = ObjID(EnumCategory::TriggerEvent, kind), .State = static_cast<std::int8_t>(state)});
    }
    return stories;
}
std::vector<answer::INFO_TRIGGEREVENT> StoryTeller::GoOn(int level) {
    // exchange stores the new level and returns the previous one: after 4, a call with 5 tells all
    // stories up to 5, and a second call with 5 tells none.
    return std::exchange(m_toldLevel, level) < level ? All(level) : std::vector<answer::INFO_TRIGGEREVENT>();
}
std::vector<ObjID> StoryTeller::Hear(const ObjID& story, int level) {
    const auto kind = static_cast<std::int64_t>(story.KIND());
    const auto row = SampleRowOf("COMMON_TRIGGEREVENT_INFO", "[TABLE]", {{"KIND", kind}});
    // The insertion comes last, so a story that is unknown or still needs a higher level isn't
    // marked as heard.
    if (!row || LevelFor(*row) > level || !m_heard.insert(kind).second) return {};
    return row->Things("Rewards");
}

}  // namespace peer
