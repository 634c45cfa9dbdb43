/*
 * Keeps a dirt effect on the runway until two missions are finished, and plays the cleaning in
 * between. OnRefresh decides by the missions: with both finished the dirt ends at once, with only
 * the first finished Clean starts, and otherwise the dirt just lies there. Clean waits for a free
 * screen, reports the tutorial, moves the camera and plays the animation. Both paths share
 * m_isTold, so the tutorial is reported once per object.
 */
#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "requests/FunnelLog.h"
#include "requests/Missions.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/KeptEffect.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

// The runway is dirty until a mission has it cleaned, which the player sees once.
class RunwayCVTO final : public WOViewTerritory {
public:
    Bound<SceneObject> DM_FX_Root{"DM_FX_Root"};

    ObjID OID() const override { return {}; }
    void awake() override {
        WOViewTerritory::awake();
        Hear(this, &WOViewTerritory::Refresh, {GameEvent::ID::DATA_BASE_INFO_MISSION});
        HearAtOnce(this, &WOViewTerritory::Refresh, {GameEvent::ID::UPDATE_FREE_TUTORIAL_DATA});
    }

protected:
    void OnRefresh() override {
        const std::int64_t tutorial = COMMON_TUTORIAL_INFO::CONST_RUNWAY_TUTORIAL_KIND;
        // A refresh during the cleaning is ignored. Otherwise finishing the second mission would
        // stop the dirt in the middle of its animation.
        if (m_cleaning || User::TutorialContainer().IsCompleted(tutorial)) return;
        const auto isFinished = [](std::int64_t mission) {
            return User::MissionContainer().IsFinished(static_cast<std::uint64_t>(mission));
        };
        const bool isClean = isFinished(COMMON_TUTORIAL_INFO::CONST_RUNWAY_CLEAN_START) &&
                             isFinished(COMMON_TUTORIAL_INFO::CONST_RUNWAY_CLEAN_END);
        if (isClean) {
            EndDirt();
            if (!std::exchange(m_isTold, true)) SendHandle::SendGS_TUTORIAL_UPDATE_REQ(tutorial);
            return;
        }
        // The effect lasts until it is stopped, so without this check each refresh would put
        // another one on top.
        if (!m_dirt) {
            m_dirt = EffectManager::PlayEffect("fx_territory_runway", DM_FX_Root,
                                               {.attach = true, .lifeTime = EffectLook::kUntilStopped});
            if (Animator* const animator = Dirt()) animator->play("fx_territory_runway_idle");
        }
        // Comes after the dirt is made, because Clean plays its animation on that very effect.
        if (isFinished(COMMON_TUTORIAL_INFO::CONST_RUNWAY_CLEAN_START) && !m_isTold) m_cleaning = run(Clean());
    }

private:
    Animator* Dirt() const { return m_dirt ? GetComponentRecursive<Animator>(m_dirt->object()) : nullptr; }
    void EndDirt() {
        if (m_dirt) m_dirt->Stop();
    }
    // Tells whether something holds the player's view or is queued to do so. Clean asks until
    // nothing does, so that the cleaning isn't played unseen.
    static bool IsSomethingShown() {
        return GameFlow::IsInCutscene() || SniperViewManager::IS_SNIPER_VIEW || MachineGunViewManager::IsOpened() ||
               SubSequentJobManager::Waiting<SubSequentjob_VVIPnotice>() ||
               SubSequentJobManager::Waiting<SubSequentJob_Attendance>() ||
               SubSequentJobManager::Waiting<SubSequentJob_EventNotice>() ||
               SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>() || Windows::IsOpen("GUI_EventWeekPopup");
    }
    Routine Clean() {
        co_await until(&GameFlow::HasEntered);
        // Coming straight from StageEnterGame, one more second passes before the screen is
        // checked, so notices queued within it still hold the cleaning back.
        if (GameFlow::StageBefore() == StageType::StageEnterGame) co_await seconds(1);
        co_await until([] { return !IsSomethingShown(); });
        // Set before the request goes out, so that a later refresh neither reports again nor
        // starts a second cleaning.
        m_isTold = true;
        SendHandle::SendGS_TUTORIAL_UPDATE_REQ(COMMON_TUTORIAL_INFO::CONST_RUNWAY_TUTORIAL_KIND);
        Util::SendFunnelLog(303120);
        GameCameraController::SetTargetPos(DM_FX_Root->position(),
                                           {.seconds = 0.3f, .height = HeightCorrection::CALCULATE, .lock = true});
        // The animator sits on the dirt itself, so the effect may be stopped only once the
        // animation is over.
        co_await Play(Dirt(), "fx_territory_runway_start");
        EndDirt();
    }

    Ref<EffectEntity> m_dirt;
    RoutineHandle m_cleaning;
    bool m_isTold = false;
};

static const Named<RunwayCVTO> s_named;

}  // namespace game
