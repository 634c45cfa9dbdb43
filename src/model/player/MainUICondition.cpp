/*
 * Decides whether a part of the main screen is unlocked by testing each requirement in its table
 * row.
 */
#include "model/player/MainUICondition.h"

#include <algorithm>

#include "data/tables/CLIENT_MAIN_UI_MANAGE.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/player/Requirements.h"

namespace game {

static bool IsMet(const ObjID& requirement) {
    // Missions are handled here because they must be finished; one that the container doesn't hold
    // counts as not met.
    if (requirement.Category() != EnumCategory::Mission) return Util::VerifyRequirement(requirement);
    const auto mission = User::MissionContainer().GetMission(requirement.KIND());
    return mission && mission->State == EnumMissionState::MissionFinished;  // with its reward taken
}
bool Util::MainUIConditionCheck(EnumMainUICategory part) {
    const auto* const row = CLIENT_MAIN_UI_MANAGE::Instance().GetTABLE(part);
    // A row without requirements passes, since all_of is true for an empty range.
    return row && std::ranges::all_of(row->Requirements, IsMet);
}

}  // namespace game
