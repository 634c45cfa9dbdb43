// The callbacks by which the battle library reports the fight.
#pragma once

namespace game {

void RegisterBattleCallbacks();  // registers them with the library

}  // namespace game
