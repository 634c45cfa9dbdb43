/*
 * Defines Run for follow-up jobs that have no content yet. The RUN macro writes the same body for
 * each: it passes the job's name to NotBuilt and returns an empty routine.
 * SubSequentJob_RecuitHero is written out by hand because it also has to call onComplete.
 */
#include "pending/NotBuilt.h"
#include "story/jobs/BattleJobs.h"
#include "story/jobs/HeroJobs.h"
#include "story/jobs/RewardJobs.h"
#include "story/jobs/StoryJobs.h"
#include "story/jobs/TerritoryJobs.h"

namespace game {

// Who builds one moves it to story/jobs/, with an IsReady where the flags of its rule don't say all.
#define RUN(job)                       \
    engine::Routine job::Run() const { \
        NotBuilt(#job);                \
        return {};                     \
    }
// The macro turns its argument into both the class and the text: this line defines
// SubSequentJob_Advertise::Run, which reports "SubSequentJob_Advertise". The body has no
// co_return, so it is a plain function and reports as soon as Run is called. A job moved elsewhere
// must lose its line here, or Run is defined twice.
RUN(SubSequentJob_Advertise)
RUN(SubSequentJob_Attendance)
RUN(SubSequentJob_BattleIntervention)
RUN(SubSequentJob_BuildingUpgradeComplete)
RUN(SubSequentJob_ChapterMissionStart)
RUN(SubSequentJob_District)
RUN(SubSequentJob_EventNotice)
RUN(SubSequentJob_FieldCameraMove)
RUN(SubSequentJob_FieldLockRegionOpen)
RUN(SubSequentJob_FirstKill)
RUN(SubSequentJob_FreeTutorail)
RUN(SubSequentJob_GetHeroPiece)
RUN(SubSequentJob_GetHeroPieceHundred)
RUN(SubSequentJob_GrittingCard)
RUN(SubSequentJob_GrowthGuide)
RUN(SubSequentJob_HarborEvent)
RUN(SubSequentJob_HeroGradeUp)
RUN(SubSequentJob_HornerLevelUp)
RUN(SubSequentJob_LevelUp)
RUN(SubSequentJob_LimitedShop)
RUN(SubSequentJob_MissionFirstCutscene)
RUN(SubSequentJob_MissionGuideTalk)
RUN(SubSequentJob_NPCNotice)
RUN(SubSequentJob_PlayingTutorialJobBlock)
RUN(SubSequentJob_RankUp)
RUN(SubSequentJob_ReadyToUnlockPoint)
RUN(SubSequentJob_RewardItem)
RUN(SubSequentJob_S1Shop)
RUN(SubSequentJob_SecretOperationReward)
RUN(SubSequentJob_SecretSafeFirstGet)
RUN(SubSequentJob_SectorUnlockBattle)
RUN(SubSequentJob_ShieldNotice)
RUN(SubSequentJob_ShopFlashSale)
RUN(SubSequentJob_ShopToastMessage)
RUN(SubSequentJob_SiegeWarWin)
RUN(SubSequentJob_TriggerCutScene)
RUN(SubSequentjob_VVIPnotice)

engine::Routine SubSequentJob_RecuitHero::Run() const {
    NotBuilt("SubSequentJob_RecuitHero");
    // Comes before the return, as the empty routine has no later point at which it could be
    // called.
    onComplete();  // a tutorial goes on then
    return {};
}

}  // namespace game
