/*
 * Drives the account data behind User through records and setters, and checks both the values that
 * come out and the events raised on the way. Answer structs are turned into bytes and read back as
 * records before they reach UserBaseData. The fixture starts from a fresh User and a reset event
 * handler, then collects the name of every event heard in one string, so tests clear that string
 * before the step they care about. The level, portrait and salary tests depend on which calls stay
 * silent as much as on those that speak.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "model/User.h"
#include "model/player/ExLV.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/INFO_COMMANDER.h"
#include "net/answer/INFO_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_USER.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Account : testing::Test {
    Account() {
        User::DestroyInstance();
        auto& hub = GameEventHandler::Instance();
        hub.Reset();
        hub.Dispatcher().AttachWholeListener({this, &Account::OnGameEvent}, eEventPriority::Normal);
    }
    ~Account() override {
        // The listener holds a pointer to this fixture, so the handler has to let go of it before
        // the fixture is gone.
        GameEventHandler::Instance().Reset();
        User::DestroyInstance();
    }
    void OnGameEvent(std::string_view eventID, const EventParam& param) {
        // The trailing space separates the names and lets a test count events by counting spaces.
        heard += std::string(eventID) + " ";
        if (const auto* event = param.As<DATA_BASE_INFO_USER>()) levelBefore = event->prev.UserLevel;
    }
    template <class Record, class Message>
    void Receive(const Message& message) {
        // The record is read in place, so the bytes have to live until SetData returns. The cast
        // is unchecked: Record must be the type that Message was written as.
        const auto bytes = ToBytes(message);
        User::UserBaseData().SetData(*static_cast<const Record*>(Root(bytes)));
    }

    std::string heard;
    int levelBefore = -1;
};

TEST_F(Account, IsEmptyUntilThePlayerIsKnown) {
    EXPECT_EQ(User::UserID(), 0);
    EXPECT_EQ(User::GuildDBID(), 0);
    // Without a castle the two getters differ: one tells 0, the other gives 1 as the lowest level.
    EXPECT_EQ(User::CastleLevel(), 0);
    EXPECT_EQ(User::GetCastleLevel(), 1);
    EXPECT_EQ(User::NewMarkContainer().Count(), 0);

    Receive<proto::INFO_USER>(answer::INFO_USER{.UserID = 42, .Name = "Ada"});
    Receive<proto::INFO_USER>(answer::INFO_USER{.Name = "Ada L"});
    EXPECT_EQ(User::ObjID(), ObjID(EnumCategory::User, 0, 42)) << "a record without an id keeps it";
    EXPECT_EQ(User::UserName(), "Ada L");

    User::DestroyInstance();
    EXPECT_EQ(User::UserID(), 0) << "nothing of it outlives a reboot";
}

TEST_F(Account, RisesInLevelOnceItHasOne) {
    User::UserBaseData().SetLevel(5);
    EXPECT_EQ(heard, "");
    // The record brings level 4 and may raise events of its own, hence the clear before the next
    // SetLevel is listened to.
    Receive<proto::INFO_COMMANDER>(answer::INFO_COMMANDER{.LV = 4});
    heard.clear();
    User::UserBaseData().SetLevel(5);
    EXPECT_EQ(std::exchange(heard, ""), "BOTH.DATA_BASE_INFO_USER ");
    EXPECT_EQ(levelBefore, 4);
    User::UserBaseData().SetLevel(5);
    // The same level again is silent. A change under the lock is silent too, yet it takes effect,
    // as the level 6 below shows.
    User::UserBaseData().LockGameEvent([] { User::UserBaseData().SetLevel(6); });
    EXPECT_EQ(heard, "");
    EXPECT_EQ(User::UserLevel(), 6);

    LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV ExperiencePointMAX\n5 100\n6 200\n");
    EXPECT_EQ(User::UserMaxExp(), 200);
    EXPECT_EQ(User::CommanderQDTNextLv()->LV, 6) << "the last one";
    COMMON_COMMANDER_INFO::DestroyInstance();
}

TEST_F(Account, ShowsThePictureThatThePlayerChose) {
    Receive<proto::INFO_COMMANDER>(answer::INFO_COMMANDER{.ImageID = 9, .HeroModelID = 3});
    heard.clear();
    for (const int use : {0, 1, 2}) {
        User::UserBaseData().SetUseCustomPortrait(use);
        // Only 1 selects the image 9; both 0 and 2 show the hero model 3.
        EXPECT_EQ(User::UserBaseData().GetUsingPortraitID(), use == 1 ? 9u : 3u);
    }
    User::UserBaseData().SetModel(0);
    User::UserBaseData().SetModel(4);
    EXPECT_EQ(User::UserBaseData().GetUsingPortraitID(), 4u);
    const std::string portrait = "UPDATE.DATA_BASE_INFO_COMMANDER_PORTRAIT ";
    // Five setter calls lead to four events, so one of them is silent.
    EXPECT_EQ(heard, portrait + portrait + portrait + portrait);
}

TEST_F(Account, GetsItsSalaryOnceADay) {
    using namespace std::chrono;
    const auto at = [](sys_days day, std::chrono::seconds time) {
        return static_cast<std::uint64_t>((day.time_since_epoch() + time) / 1s);
    };
    RealTimer::Instance().Set(DateTime(sys_days(2026y / April / 5)) + 12h);
    struct Case {
        const char* name;
        std::uint64_t received;
        bool today;
    };
    // The whole date counts. Yesterday at 23h is just 13 hours before the clock's noon and still
    // another day, and the same day number in another month doesn't match either.
    const Case cases[] = {
        {"never", 0, false},
        {"this morning", at(2026y / April / 5, 1s), true},
        {"yesterday", at(2026y / April / 4, 23h), false},
        {"that day of another month", at(2026y / March / 5, 12h), false},
    };
    for (const Case& c : cases) {
        User::UserBaseData().SetRankRewardTime(c.received);
        EXPECT_EQ(User::UserBaseData().IsRecvedTodaySalary(), c.today) << c.name;
    }
    EXPECT_EQ(heard.find("BOTH"), heard.npos);
    EXPECT_EQ(std::ranges::count(heard, ' '), 3) << "the first changed nothing";
}

TEST_F(Account, KnowsSinceWhenItHasEachRank) {
    const auto receive = [](std::vector<int> ranks, std::vector<std::uint64_t> times) {
        const auto bytes = ToBytes(answer::GS_COMMANDER_RANK_GET_ACK{.Rank = ranks, .PromotedTime = times});
        User::UserBaseData().RefreshData_Ranks(*static_cast<const proto::GS_COMMANDER_RANK_GET_ACK*>(Root(bytes)));
        return User::UserBaseData().GetRankData();
    };
    // Ranks and times are paired by position, so rank 2 gets 200. Lists of unequal length give an
    // empty result, and the pairs of the first call are gone as well.
    EXPECT_EQ(receive({1, 2}, {100, 200}).at(2), 200u);
    EXPECT_TRUE(receive({1, 2, 3}, {100, 200}).empty());
}

// The number is level * 100 + step: 12 and 3 make 1203. Order holds while the step stays below
// 100, since 2 and 0 make 200, just above the 199 of 1 and 99.
TEST(ExLV, IsALevelAndAStepInOneNumber) {
    EXPECT_EQ(ExLV(12, 3).UniteLV(), 1203);
    EXPECT_EQ(ExLV(1203), ExLV(12, 3));
    EXPECT_GT(ExLV(2, 0), ExLV(1, 99));
}

}  // namespace
}  // namespace game
