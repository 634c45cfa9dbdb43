/*
 * Checks how completed trigger events are shown to the player and when their reward is asked for.
 * A report from the server queues a notice or a cutscene as a job, and the reward is requested
 * only when FinishiShowData says that it has been seen. An event with nothing to show is rewarded
 * at once. Events marked as the client's own are raised locally through UpdateClientTriggerEvent,
 * call back when they end and never ask for a reward here.
 */
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/proto/GS_TRIGGEREVENT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct ShownTriggerEvents : GameFixture {
    ShownTriggerEvents() {
        // Each row is a case of its own: 1 has a notice with a line, 2 a notice and a cutscene, 3
        // neither, 4 belongs to the client, and 5 names a notice without lines in the table below.
        LoadSample<COMMON_TRIGGEREVENT_INFO>(R"(
            [TABLE]
            KIND  Requirements      CompleteCondition    NoticeKIND  CutScene     Client
            1     -                 -                    70          -            false
            2     -                 -                    71          cutscene_02  false
            3     -                 -                    0           -            false
            4     (Commander.1)     (DistrictFinish.5)   0           cutscene_04  true
            5     -                 -                    72          -            false
        )")
            .PostLoad();
        LoadSample<CLIENT_NPCNOTICE_DIALOGUE_INFO>("[NOTICE]\nKIND  Index  TextKey\n70    1      Hello");
        User::UserBaseData().UserLevel = 5;
    }
    static ObjID IDOf(int kind) { return ObjID(EnumCategory::TriggerEvent, kind, 9); }
    void Complete(int kind) {
        Answer(answer::GS_TRIGGEREVENT_UPDATE_NFY{
            .TriggerEvents = {{.TriggerEventObjID = IDOf(kind),
                               .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    }
    TriggerEventManager& manager = TriggerEventManager::Instance();
};

TEST_F(ShownTriggerEvents, AreShownOnceAndThenRewarded) {
    Complete(1);
    Complete(1);
    Complete(2);
    // Event 1 was reported twice but waits only once. Event 2 isn't counted here, since its notice
    // 71 travels with the cutscene's job.
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_NPCNotice>().size(), 1u);
    EXPECT_EQ(SubSequentJobManager::Waiting<SubSequentJob_TriggerCutScene>()->m_NpcNoticeKIND, 71);
    EXPECT_TRUE(manager.ContainNotice(IDOf(1)));
    EXPECT_TRUE(HasAskedNothing());
    manager.FinishiShowData(IDOf(1));
    const auto* const request = Asked<proto::GS_TRIGGEREVENT_REWARD_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->TriggerEvent()), IDOf(1));
    // The first call has already used the event up, so a second must not ask for the reward again.
    manager.FinishiShowData(IDOf(1));
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(ShownTriggerEvents, OneWithNothingToShowIsRewardedAtOnce) {
    for (const int kind : {3, 5}) {  // 3 has no notice, and that of 5 has no lines
        Complete(kind);
        EXPECT_EQ(ObjID(Asked<proto::GS_TRIGGEREVENT_REWARD_REQ>()->TriggerEvent()), IDOf(kind));
        EXPECT_FALSE(manager.ContainNotice(IDOf(kind)));
        Answer(answer::GS_TRIGGEREVENT_REWARD_ACK{});
    }
}

TEST_F(ShownTriggerEvents, TheClientsOwnComeAgainOnceTheyHaveBeenShown) {
    int ends = 0;
    const auto raise = [&](std::uint64_t district) {
        return manager.UpdateClientTriggerEvent(
            EnumMissionCategory::DistrictFinish, district, [&](bool) { ++ends; }, StageType::StageField);
    };
    // Only row 4 fits this category, and it wants district 5, so 6 raises nothing.
    EXPECT_FALSE(raise(6));
    EXPECT_TRUE(raise(5));
    // Also returns true while the event is still waiting, but adds no second job and no second
    // callback: ends is 1 afterwards.
    EXPECT_TRUE(raise(5));
    const auto jobs = SubSequentJobManager::AllWaiting<SubSequentJob_TriggerCutScene>();
    ASSERT_EQ(jobs.size(), 1u);
    EXPECT_EQ(jobs[0]->m_eStage, StageType::StageField);
    jobs[0]->m_fnCompleted(true);
    EXPECT_EQ(ends, 1);
    // Once completed, the event may come again. The first job is still in the queue, as no frame
    // has run, which makes two.
    raise(5);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_TriggerCutScene>().size(), 2u);
    EXPECT_TRUE(HasAskedNothing());
}

}  // namespace
}  // namespace game
