/*
 * Raises model events at the shared dispatcher and checks which jobs, toasts and remembered flags
 * FollowUps makes of them. The fixture starts each test with a new user model and a new FollowUps,
 * whose listeners exist only as long as its instance. Events describe a change, so several tests
 * pair an old value with a new one and expect silence when the two do not differ. The machine
 * gun's state is the exception: there the building container is updated and no event is raised by
 * hand.
 */
#include "core/events/GameEventHandler.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "net/proto/INFO_BUILDING.h"
#include "story/followups/FollowUps.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

struct FollowUpsOf : MessageFixture {
    // The user model is dropped before FollowUps is created, so a test begins without the levels,
    // guild or buildings of the one before.
    FollowUpsOf() {
        User::DestroyInstance();
        FollowUps::CreateInstance();
    }
    // FollowUps is destroyed before the jobs and the user model, so it no longer listens while
    // they are taken down.
    ~FollowUpsOf() override {
        FollowUps::DestroyInstance();
        SubSequentJobManager::Reset();
        User::DestroyInstance();
    }
    template <class Event>
    static void Raise(const Event& event) {
        GameEventHandler::Instance().InvokeDispatchedEvent(event);
    }
};

// Destroying the instance must take its listeners away, and creating it again must bring back
// exactly as many. A listener left behind would raise the final count above the first one.
TEST_F(FollowUpsOf, ASessionEndWithIt) {
    // Adds up both hubs, since listeners can be registered at the dispatcher or at the updater.
    const auto count = [] {
        auto& hub = GameEventHandler::Instance();
        return hub.Dispatcher().ListenerCount() + hub.Updater().ListenerCount();
    };
    const std::size_t before = count();
    FollowUps::DestroyInstance();
    EXPECT_LT(count(), before);
    FollowUps::CreateInstance();
    EXPECT_EQ(count(), before);
}

TEST_F(FollowUpsOf, LevelsAreCelebratedTogether) {
    // The event carries the values from before the change, so they have to be copied before
    // UserLevel is overwritten. Going from 3 to 4 raises an event with level 3 while the model
    // already says 4.
    const auto reach = [](int level) {
        const DATA_BASE_INFO_USER before{User::UserBaseData()};
        User::UserBaseData().UserLevel = level;
        Raise(before);
    };
    User::UserBaseData().UserLevel = 3;
    reach(4);
    const auto* const job = SubSequentJobManager::Waiting<SubSequentJob_LevelUp>();
    ASSERT_TRUE(job);
    EXPECT_EQ(job->PrevLevel, 3);
    EXPECT_EQ(job->NextLevel, 4);
    // Here the old and the new level are both 4, so no second celebration may join the one that is
    // waiting.
    reach(4);
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_LevelUp>().size(), 1u);
}

// A welcome depends on the member being new to the container. With equal prev and curr nothing
// happened; with an empty prev the member has just appeared and a toast follows.
TEST_F(FollowUpsOf, NewGuildMembersAreWelcomed) {
    DATA_BASE_INFO_GUILD_MEMBER joined;
    joined.curr = {.MemberID = 9, .ExistInContainer = true, .MemberName = "Ann", .Rank = EnumGuildMemberRank::R1};
    joined.prev = joined.curr;
    Raise(joined);
    EXPECT_EQ(Toast(), "");
    joined.prev = {};
    Raise(joined);
    EXPECT_NE(Toast(), "");
}

TEST_F(FollowUpsOf, GuildBuildingsAreToldOf) {
    LoadSample<COMMON_GUILD_BUILDING_INFO>("[DEFAULT]\nKIND  Name\n2     Tower");
    using enum EnumGuildBuildingStatus;
    // The earlier status decides the text as much as the new one: Active after Constructing is a
    // completion, but Active after Removed is a relocation. An empty text means that no toast is
    // expected.
    const struct {
        EnumGuildBuildingStatus before, now;
        const char* text;
    } cases[] = {{Constructing, Upgrading, ""},
                 {None, Constructing, "GUILD_BUILDING_CONSTRUCTION_START"},
                 {Constructing, Active, "GUILD_BUILDING_CONSTRUCTION_COMPLETE"},
                 {Active, Removed, "GUILD_BUILDING_RECOVERY_COMPLETE"},
                 {Removed, Active, "GUILD_BUILDING_RELOCATION_COMPLETE"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        DATA_BASE_INFO_GUILD_BUILDING_STATUS changed;
        // The 2 in the id is the kind of the Tower in the sample table; the 5 tells this building
        // from others of its kind.
        changed.dicChangedData[ObjID(EnumCategory::GuildBuilding, 2, 5)] = {c.before, c.now};
        Raise(changed);
        EXPECT_EQ(Toast(), c.text);
        // Gives the toast time to disappear, so that the next case does not read it again.
        pass(10);
    }
}

// Clearing stage 7, the one named in the table, pushes the start tutorial 30; stage 6 pushes
// nothing. The end of the match pushes the tutorial 4.
TEST_F(FollowUpsOf, ABattleLeadsToTheMachineGun) {
    LoadSample<COMMON_MACHINEGUNMODE>(R"(
        [CONST]
        TUTORIAL_START_EXPLOREBATTLE_KIND  7
        TUTORIAL_START_KIND                30
        TUTORIAL_END_KIND                  31
        MACINEGUN_TUTORIALEND_KIND         4)");
    Raise(DATA_BASE_INFO_SUPPRESSION_CLEAR{.Kind = 6});
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>());
    Raise(DATA_BASE_INFO_SUPPRESSION_CLEAR{.Kind = 7});
    const auto* const lesson = SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>();
    ASSERT_TRUE(lesson);
    EXPECT_EQ(lesson->TutorialKIND, 30u);
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::FIELD_DUMMY_TASK_FINISH_NFY);
    // The lesson with 30 has not run and is still waiting, so the new one is looked for at the
    // back.
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_FreeTutorail>().back()->TutorialKIND, 4u) << "a match";
}

// At the login, the gun tells its state before its building is stored.
TEST_F(FollowUpsOf, AMachineGunThatHasBecomeFreeMeanwhileIsRemembered) {
    // The remembered state is off, so the State of true in the building record counts as a change.
    // The notice flag is cleared too, as an earlier value of true would let the test pass without
    // any effect.
    LocalData::NanoModeOldState = false;
    LocalData::NanoModeActiveNotice = false;
    const auto gun = ToBytes(
        answer::INFO_BUILDING{.BuildingID = BuildingContainer::IDOf(eBuildingKind::MACHINEGUNMODE),
                              .LV = 1,
                              .Description = ToBytes(answer::INFO_BUILDING_DESC_NANOMODE{.KIND = 1, .State = true})});
    // Storing the record is the only step here; the flag must follow from that alone.
    User::BuildingContainer().Upsert(*static_cast<const proto::INFO_BUILDING*>(Root(gun)));
    EXPECT_TRUE(LocalData::NanoModeActiveNotice);
}

// The table names no battle that starts the tutorial. If the absent constant reads as 0, it equals
// the Kind of 0 in the event, and that match must not push a lesson.
TEST_F(FollowUpsOf, AStageWonOnceMoreTeachesNothing) {
    LoadSample<COMMON_MACHINEGUNMODE>(R"(
        [CONST]
        TUTORIAL_START_KIND  30)");  // no battle leads to it
    Raise(DATA_BASE_INFO_SUPPRESSION_CLEAR{.Kind = 0});
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>());
}

}  // namespace
}  // namespace game
