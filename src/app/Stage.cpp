/*
 * Gives stages their defaults: entering takes one frame, and leaving resets the sound.
 */
#include "app/Stage.h"

#include "world/sound/SoundManager.h"

namespace game {

void Stage::awake() {
    s_intervalChecker.Reset(TimeSpan(33));
}
Routine Stage::OnEnter(Param) {
    co_await nextFrame();
}
void Stage::OnResetAfterExit() {
    SoundManager::Reset();
}

}  // namespace game
