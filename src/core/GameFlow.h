// Where the game stands and where it goes, for what knows no stages. StageManager answers, and the managers of films
// and tutorials.
#pragma once

namespace game {
class Param;
enum class StageType;
}  // namespace game

namespace game::GameFlow {

StageType Stage();  // Invalid before the first one
StageType StageBefore();
StageType StageAhead();  // Invalid unless this one is being left
bool IsAt(StageType stage);
bool HasEntered();  // that stage is ready
bool IsInGame();    // past the title and its loading
void GoTo(StageType stage);
void GoTo(StageType stage, const Param& data);  // which that stage begins with
void GoBack();                                  // to the stage before
void Reboot();                                  // to the title, whatever happens

bool IsInCutscene();
void StopCutscene();
bool IsInFilm();
void StopFilm(bool isByPlayer);
bool IsInTutorial();
bool IsInForcedTutorial();  // which he can't leave

}  // namespace game::GameFlow
