// Once the game server is connected, takes the player back into a battle that the server still fights for him, or out
// of one that is over.
#pragma once

namespace game::BattleAutoConnect {

void Run();             // to be called each time the game has started on the server
bool CanEnterBattle();  // whether Run will enter the laboratory's battle, so that the home base needn't open first

}  // namespace game::BattleAutoConnect
