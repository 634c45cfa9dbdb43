// Battles for a district of the home base, which the client makes by itself, and the tutorials within them.
#pragma once

namespace game::DistrictBattle {

void PlayDistrictTutorial();  // if this battle has one
void StopDistrictTutorial();

}  // namespace game::DistrictBattle
