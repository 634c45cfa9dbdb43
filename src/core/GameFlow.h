// Tells which stage the game is in, and changes it, for code that doesn't know the stages. StageManager implements
// this; the managers of cutscenes, films and tutorials do the rest.
#pragma once

namespace game {
class Param;
enum class StageType;
}  // namespace game

namespace game::GameFlow {

StageType Stage();  // Invalid before the first stage
StageType StageBefore();
StageType StageAhead();  // the stage that is coming; Invalid unless the current one is being left
bool IsAt(StageType stage);
bool HasEntered();  // the current stage is ready
bool IsInGame();    // past the title and its loading
void GoTo(StageType stage);
void GoTo(StageType stage, const Param& data);  // data: what the stage begins with
void GoBack();                                  // to the previous stage
void Reboot();                                  // leaves any stage for the title

bool IsInCutscene();
void StopCutscene();
bool IsInFilm();
void StopFilm(bool isByPlayer);
bool IsInTutorial();
bool IsInForcedTutorial();  // one that the player can't leave

}  // namespace game::GameFlow
