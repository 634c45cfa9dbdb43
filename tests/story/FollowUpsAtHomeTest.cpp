/*
 * Reports marches, outposts, blocks and missions to the client as received messages or dispatched
 * events, and checks what the player is told in return: squad notices, toasts, a message box,
 * waiting jobs or open windows. The fixture creates FollowUps, sets the ids by which ownership is
 * judged and enters the territory stage. Tell packs one march into a compressed update, and Told
 * empties the notice queue into a short string. Because notices and jobs stay queued between
 * steps, each expectation depends on what was told and read before it.
 */
#include "core/SceneChangeManager.h"
#include "core/system/Gzip.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "data/tables/CLIENT_ZQ_FUNNEL_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/BattleJobs.h"
#include "events/jobs/StoryJobs.h"
#include "handlers/Receive.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/Field.h"
#include "model/player/UserBaseData.h"
#include "model/troops/SquadContainer.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_LOG.h"
#include "story/followups/FollowUps.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/battles/GUI_BattleInterventionPopup.h"
#include "ui/missions/GUI_MissionWindow.h"
#include "ui/shop/GUI_BoxPackagePopup.h"

namespace game {
namespace {

using enum EnumFieldTaskState;
using Notice = SquadNoticeQueueData::State;

struct AtHome : GameFixture {
    // me and base share the number 7 and differ only in category, so one can be set as the user's
    // own id and the other as his base. other has the number 8 and therefore matches neither.
    const ObjID me{EnumCategory::User, 0, 7}, base{EnumCategory::IsleUser, 0, 7}, other{EnumCategory::IsleUser, 0, 8};

    // Drops the field before FollowUps is created, so that no march of an earlier test is still
    // known. The toasts are removed last, after the stage change has had time to run, so that a
    // toast raised on entering the stage does not disturb a later count.
    AtHome() {
        Field::DestroyInstance();
        FollowUps::CreateInstance();
        User::UserBaseData().MyObjID = me;
        User::Instance().IsleObjID = base;
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND  Name\n3     Ann\n4     Bob");
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(1, 0.1);
        ToastMessage::RemoveAll();
    }
    // FollowUps goes first, so that it no longer listens while the jobs and the field are taken
    // down.
    ~AtHome() override {
        FollowUps::DestroyInstance();
        SubSequentJobManager::Reset();
        Field::DestroyInstance();
    }

    // Two calls with the same number give the same id, which is how a test leads one march from
    // state to state.
    static ObjID March(int number) { return ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, number); }
    // Reports one march with one squad: the given hero and five soldiers. AttackerID is base even
    // when the owner is somebody else, so only OwnerID says whose march it is. The default target
    // repeats the value of other, because a default argument cannot use a non-static member.
    void Tell(int number, EnumFieldTaskState state, const ObjID& owner, int hero, EnumFieldTaskRally rally = {},
              const ObjID& target = {EnumCategory::IsleUser, 0, 8}) {
        const answer::INFO_SQUAD squad{
            .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero)}},
            .Units = {{.ContentID = ObjID(EnumCategory::Soldier, 2).ContentID(), .Count = 5}}};
        // The client description is serialized by itself and nested as bytes in the record. It
        // names March(9) as the rally leader for every march told here, so a test with a rally has
        // to give the number 9 to the leader.
        const auto march =
            ToBytes(answer::INFO_FIELD_TASK{.GameObjID = March(number),
                                            .OwnerID = owner,
                                            .RallyType = rally,
                                            .State = state,
                                            .AttackerID = base,
                                            .DefenderID = target,
                                            .Path = answer::INFO_PATH{},
                                            .AttackerSquads = {squad},
                                            .Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{
                                                .RallyInfo = {{.LeaderFieldTaskID = March(9)}},
                                                .BattleEngageState = EnumBattleEngageState::WaitEngage})});
        // The message carries the record as gzipped bytes, so it has to be serialized before it is
        // compressed.
        Receive(answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = Util::GZipHelper::Compress(march)});
    }
    // Pops until the queue is empty, so a second call returns only what was queued since the
    // first. Notices appear in the order they are popped, each followed by a blank: two of them
    // may give "2:3 3:3 ".
    static std::string Told() {  // "1:3 " for each notice: its state and its hero
        std::string told;
        while (User::SquadContainer().ExistSquadNoticeQueueData()) {
            const auto notice = User::SquadContainer().PopSquadNoticeQueueData();
            told += std::to_string(static_cast<int>(notice.eState)) + ":" + std::to_string(notice.HeroKIND) + " ";
        }
        return told;
    }
};

// Follows marches through departure, arrival at a rally, the battle's result and their end. While
// the present condition is Open, the news goes to the notice queue; with Lock it becomes a toast.
TEST_F(AtHome, SquadsTellWhatBecameOfThem) {
    User::UserBaseData().PresentConditionState = static_cast<int>(PresentConditionManager::eState::Open);
    Tell(1, GoToTarget, me, 3);
    Tell(2, GoToTarget, other, 4);
    EXPECT_EQ(Told(), "");
    // Both marches finish with hero 3, so a notice for the foreign march 2 would show up as a
    // second "1:3 ". Only the owner tells them apart.
    for (const int march : {1, 2}) Tell(march, Finish, march == 1 ? me : other, 3);
    EXPECT_EQ(Told(), "1:3 ");

    // The rally is led by march 9 of the other player with hero 4, while the player's own march 3
    // joins it as a member. Reaching WaitRally gives the member a notice with state 4.
    Tell(9, WaitRally, other, 4, EnumFieldTaskRally::RallyLeader);
    Tell(3, GoToRallyPoint, me, 3, EnumFieldTaskRally::RallyMember);
    Tell(3, WaitRally, me, 3, EnumFieldTaskRally::RallyMember);
    EXPECT_EQ(Told(), "4:3 ");
    // The result names only the leader's march 9, yet the notices must carry hero 3, so the
    // player's own squad has to be found through the rally it belongs to. A victory gives state 2
    // and a defeat state 3.
    for (const bool won : {true, false}) {
        GameEventHandler::Instance().InvokeDispatchedEvent(BATTLE_FINISH_RESULT_SQUAD{March(9), won});
    }
    EXPECT_EQ(Told(), "2:3 3:3 ") << "only his own squads of a rally";

    // The same kind of news as at the start, but under Lock: the queue stays empty and one toast
    // appears. The count of 1 also shows that the steps before left no toast behind.
    User::UserBaseData().PresentConditionState = static_cast<int>(PresentConditionManager::eState::Lock);
    Tell(3, Finish, me, 3, EnumFieldTaskRally::RallyMember);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(ToastMessage::Count(), 1);
}

// The notice belongs to the change from Constructing to Active, not to the status itself. It
// carries hero 0, since no squad is involved.
TEST_F(AtHome, AnOutpostTellsThatItIsBuilt) {
    // Sends the same object id each time, so that later calls change the status of one outpost
    // instead of adding others.
    const auto show = [&](EnumOutpostStatus status) {
        Receive(answer::GS_FIELD_OBJECT_NFY{.FieldObjects = {{.GameObjID = ObjID(EnumCategory::IsleOutpost, 1, 5),
                                                              .OwnerID = me,
                                                              .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{
                                                                  .LV = 1, .Status = static_cast<int>(status)}}}});
    };
    show(EnumOutpostStatus::Constructing);
    EXPECT_EQ(Told(), "");
    show(EnumOutpostStatus::Active);
    // Repeats the status already known; a second "5:0 " in the result would mean that unchanged
    // updates are announced too.
    show(EnumOutpostStatus::Active);
    EXPECT_EQ(Told(), "5:0 ");
}

// An offer to join needs a monster of Type 2 and a march that has come to BattleStartWait. Only
// one offer waits at a time, and it is withdrawn when its march finishes.
TEST_F(AtHome, HeMayJoinABattleThatHasJustBegun) {
    // The levels 7, 8 and 9 differ, so the level of the waiting offer tells which monster it is
    // for.
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Level  Type\n4     7      2\n5     8      1\n6     9      2");
    // Uses the monster's kind as the march number too, and sets the march out first so that the
    // state under test arrives as a change. No time passes in here, so a pushed offer is still
    // waiting when it is looked up; 0 means that there is none.
    const auto offered = [&](int monster, EnumFieldTaskState state) {
        Tell(monster, GoToTarget, me, 3, {}, ObjID(EnumCategory::Monster, monster));
        Tell(monster, state, me, 3, {}, ObjID(EnumCategory::Monster, monster));
        const auto* const offer = SubSequentJobManager::Waiting<SubSequentJob_BattleIntervention>();
        return offer ? offer->targetLevel : 0;
    };
    EXPECT_EQ(offered(5, BattleStartWait), 0) << "no elite";
    // Monster 4 would qualify by its type, so it is the state alone that prevents the offer here.
    EXPECT_EQ(offered(4, CollectResource), 0);
    EXPECT_EQ(offered(4, BattleStartWait), 7);
    // Going on from BattleStartWait to BattleThreadWait must not withdraw the offer. The next call
    // still finds level 7 although monster 6 would bring 9.
    Tell(4, BattleThreadWait, me, 3, {}, ObjID(EnumCategory::Monster, 4));
    EXPECT_EQ(offered(6, BattleStartWait), 7) << "one offer at a time";
    // Ending march 4 frees the place. March 6 is then told anew from GoToTarget, and its offer
    // with level 9 can come through.
    Tell(4, Finish, me, 3, {}, ObjID(EnumCategory::Monster, 4));
    EXPECT_EQ(offered(6, BattleStartWait), 9);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_BattleIntervention>().size(), 1u);
}

// The popup can be opened only while a march waits to fight the monster, and it closes by itself
// when that march ends. Its start button leads to the field.
TEST_F(AtHome, TheOfferStaysAsLongAsTheBattleWaits) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Level  Type\n4     7      2");
    const ObjID monster(EnumCategory::Monster, 4);
    EXPECT_FALSE(Open<GUI_BattleInterventionPopup>({monster, base, 7})) << "nobody fights it";
    Tell(4, BattleStartWait, me, 3, {}, monster);
    const Ref<GUI_BattleInterventionPopup> popup = Open<GUI_BattleInterventionPopup>({monster, base, 7});
    ASSERT_TRUE(popup);
    // March 5 has another target, so its end must leave the popup for monster 4 alone.
    Tell(5, Finish, me, 3);
    EXPECT_TRUE(popup->IsOpened());
    Tell(4, Finish, me, 3, {}, monster);
    // The reference is tested first because the window may be gone altogether, which counts as
    // closed as well.
    EXPECT_FALSE(popup && popup->IsOpened());

    // The constant names mission 33, and the message then reports that mission as finished. Both
    // come before the start button is tapped, which is expected to begin the move to the field.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE 33");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    // March 4 is over, so a new march has to wait at the monster before the popup can open again.
    Tell(6, BattleStartWait, me, 3, {}, monster);
    const Ref<GUI_BattleInterventionPopup> taken = Open<GUI_BattleInterventionPopup>({monster, base, 7});
    EXPECT_TRUE(tap(*taken->m_btn_Start));
    EXPECT_FALSE(taken && taken->IsOpened());
    EXPECT_TRUE(SceneChangeManager::IsRunningSceneChanege(StageType::StageField));
}

// Of two blocks, only the one whose time has begun is shown, and it appears in a box while the
// territory is still the current stage.
TEST_F(AtHome, BlocksOfTheAccountCountAtOnce) {
    StageManager::ChangeStage<InGame>();
    pass(1, 0.1);
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    // Both blocks end 1000 seconds from now, so only their beginning differs: one began 5 seconds
    // ago, the other starts in 500. The type's name serves as the message, which lets the box
    // reveal which block was chosen.
    const auto block = [&](EnumBlockType type, std::int64_t begin) {
        return answer::INFO_BLOCK{.BlockType = static_cast<std::int8_t>(type),
                                  .Message = EnumText(type),
                                  .BeginTime = begin,
                                  .EndTime = now + 1000};
    };
    Receive(answer::GS_USER_BLOCKINFO_NFY{
        .BlockInfos = {block(EnumBlockType::RefundBlock, now - 5), block(EnumBlockType::LoginBlock, now + 500)}});
    pass(1, 0.1);
    EXPECT_TRUE(Box().starts_with("RefundBlock")) << Box();
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
}

// Until the chapter mission named by the constant is completed, other completed missions cause
// neither a funnel log nor a toast. The completion of the chapter mission itself is already told
// and logged.
TEST_F(AtHome, CompletedMissionsAreToldAndLogged) {
    using enum EnumMissionState;
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCHAPTER_MISSION_KIND_FOR_MISSION_NOTICE_UI_ON  8");
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  ShowType  NameTextKey  CompleteCondition
        1     1            3         Hunt         (KillMonster.1:0:9)
        2     1            3         Build        (KillMonster.1:0:9)
        7     8            0         Later        (KillMonster.1:0:9)
        8     8            3         Chapter      (KillMonster.1:0:9))");
    // Each reason_id is ten times its mission's kind, so the logged id shows which mission caused
    // the request: 80 comes from mission 8.
    LoadSample<CLIENT_ZQ_FUNNEL_INFO>(R"(
        [DEFAULT]
        reason_id  funnel_version  ConditionID
        10         1               (Mission.1:3)
        20         1               (Mission.2:3)
        70         1               (Mission.7:3)
        80         1               (Mission.8:3))");
    const auto tell = [&](int kind, EnumMissionState state) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kind),
                                                             .State = static_cast<std::int8_t>(state)}}});
    };
    // All four are reported as in progress first, so that each completion arrives as a change of
    // state.
    for (const int kind : {1, 2, 7, 8}) tell(kind, MissionProcessing);
    for (const int kind : {1, 7}) tell(kind, MissionCompleted);
    EXPECT_TRUE(HasAskedNothing()) << "not before the chapter is done";
    EXPECT_EQ(Toast(), "");
    tell(8, MissionCompleted);
    EXPECT_EQ(Asked<proto::GS_LOG_FUNNEL_REQ>()->ReasonID(), 80);
    EXPECT_EQ(Toast(), "MISSION_COMPLETE");
    tell(2, MissionCompleted);
    EXPECT_EQ(Asked<proto::GS_LOG_FUNNEL_REQ>()->ReasonID(), 20);
    LoadSample<CLIENT_ZQ_FUNNEL_INFO>("");
}

// Taking a mission's reward completes the trigger that waits for it. A trigger with a notice
// closes the mission window and queues the talk, while one with a reward opens the reward box.
TEST_F(AtHome, AMissionsRewardMakesRoomForItsStory) {
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND  MissionType\n1     1\n2     1");
    LoadSample<CLIENT_NPCNOTICE_DIALOGUE_INFO>("[NOTICE]\nKIND  Index  TextKey\n70    1      Hello");
    // Trigger 1 has a notice and no reward, trigger 2 a reward and no notice, so each call to
    // reward below meets just one of the two outcomes.
    LoadSample<COMMON_TRIGGEREVENT_INFO>(R"(
        [TABLE]
        KIND  Requirements    CompleteCondition    NoticeKIND  Rewards   Client
        1     (Commander.1)   (MissionComplete.1)  70          -         true
        2     (Commander.1)   (MissionComplete.2)  0           (Item.1)  true)")
        .PostLoad();
    // Both triggers require Commander.1, so the level is set before any reward is taken.
    User::UserBaseData().UserLevel = 1;
    // Opens the mission window, announces that the reward was taken, and returns whether the
    // window is still open afterwards.
    const auto reward = [](int kind) {
        const Ref<GUI_MissionWindow> window = Open<GUI_MissionWindow>();
        EXPECT_TRUE(window && window->IsOpened());
        GameEventHandler::Instance().InvokeDispatchedEvent(
            UI_MISSION_REWARD_RECEIVE{.type = EnumMissionType::MainMission, .KIND = kind});
        return window && window->IsOpened();
    };
    EXPECT_FALSE(reward(1));
    EXPECT_TRUE(SubSequentJobManager::Waiting<SubSequentJob_NPCNotice>());
    // The result is ignored, since what counts for this trigger is the box that opens.
    reward(2);
    EXPECT_TRUE(Opened<GUI_BoxPackagePopup>()) << "that is its story";
}

}  // namespace
}  // namespace game
