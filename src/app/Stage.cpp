#include "app/Stage.h"

#include "pending/NotBuilt.h"

namespace game {

void Stage::awake() {
    s_intervalChecker.Reset(TimeSpan(33));
}
Routine Stage::OnEnter(Param) {
    co_await nextFrame();
}
void Stage::OnResetAfterExit() {
    NotBuilt("SoundManager::Reset");
}

}  // namespace game
