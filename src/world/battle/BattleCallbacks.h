// How the battle library tells of the fight.
#pragma once

namespace game {

void RegisterBattleCallbacks();  // with the library

}  // namespace game
