// Back into the battle that the server still fights for the player, or out of one that is over, once the connection to
// the game server stands.
#pragma once

namespace game::BattleAutoConnect {

void Run();             // each time the game has started on the server
bool CanEnterBattle();  // Run leads into the laboratory, so there is no way home first

}  // namespace game::BattleAutoConnect
