// Where the game stands, and the way back to the title, for what knows no stages. StageManager answers.
#pragma once

namespace game {
enum class StageType;
}

namespace game::GameFlow {

bool IsAt(StageType stage);
bool IsInGame();  // past the title and its loading
void Reboot();

}  // namespace game::GameFlow
