// How battles end, districts, the waves of explore battles.
#include "core/Enums.h"
#include "pending/NotBuilt.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/DamageText.h"
#include "world/battle/DistrictBattle.h"
#include "world/battle/ExploreStage.h"

namespace game {

// The names given to NotBuilt in these methods start with BattleManager, not with the class that
// holds the method. Search for both when following a report.
void BattleEnd::SendGameOverLog() {
    NotBuilt("BattleManager::SendGameOverLog");
}
engine::Routine BattleEnd::GameOverDirection() {
    NotBuilt("BattleManager::GameOverDirection");
    // Ends the routine at once; it also makes the function a coroutine, which is how it yields an
    // engine::Routine.
    co_return;
}
void BattleEnd::RecordPrevForgotten() {
    NotBuilt("BattleManager::RecordPrevForgotten");
}
void BattleEnd::PushHistoryData_Replay() {
    NotBuilt("BattleManager::PushHistoryData_Replay");
}
void DistrictBattle::PlayDistrictTutorial() {
    NotBuilt("BattleManager::PlayDistrictTutorial");
}
void DistrictBattle::StopDistrictTutorial() {
    NotBuilt("BattleManager::StopDistrictTutorial");
}
// No stage is set up and no state is kept, so the job notices below have nothing to act on.
void ExploreStage::InitStage() {
    NotBuilt("BattleManager::InitStage");
}
void ExploreStage::CutScenePlay() {
    NotBuilt("BattleManager::CutScenePlay");
}
// Reported as Notify_StageJobStart, with an underscore that the method's own name lacks.
void ExploreStage::NotifyStageJobStart(std::int32_t, EnumStageState, std::int32_t) {
    NotBuilt("BattleManager::Notify_StageJobStart");
}
void ExploreStage::NotifyStageJobEnd(std::int32_t, EnumStageState, std::int32_t) {
    NotBuilt("BattleManager::Notify_StageJobEnd");
}
// A free function, though its report names a member of BattleManager and ends in an extra T.
void CreateDamageText(const ObjID&, std::int64_t, EnumDamageType) {
    NotBuilt("BattleManager::CreateDamageTextT");
}

}  // namespace game
