/*
 * Takes whether a game is running from RuntimeData's flag; asked for a certain stage it says
 * false, and a reboot is just recorded.
 */
#include "app/StageManager.h"

#include "net/RuntimeData.h"
#include "pending/NotBuilt.h"

namespace game {

bool StageManager::IsInGame() {
    NotBuilt("StageManager::IsInGame");
    return RuntimeData::NetDataStateInfo.GameStarted;  // true only in such a stage
}
bool StageManager::IsCurrentStage(StageType) {
    NotBuilt("StageManager::IsCurrentStage");
    return false;
}
void StageManager::RebootSystem() {
    NotBuilt("StageManager::RebootSystem");
}

}  // namespace game
