// Tests the small game server's rules for heroes.
#include "core/Enums.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "net/request/GS_ACHIEVEHERO.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_EXPLORE.h"
#include "peer/GameRules.h"
#include "peer/battles/Campaign.h"
#include "peer/heroes/HeroCamp.h"

namespace game {
namespace {

// Checks when Ines may be put to work and what becomes of Dane's surplus shards. The first test
// sends requests through the fixture, so its battles, marches and claims build on each other and
// must stay in order. The second calls HeroCamp directly and compares shard counts before and
// after raising.
struct GameRulesOfHeroes : GameRules {};

TEST_F(GameRulesOfHeroes, BringInesForTwoDeeds) {
    // Asking is also claiming, so a call can change what the player has. That is why it is called
    // after the battles and after the marches with its result unused.
    const auto claim = [this] {  // returns how many letters the player has then
        const auto told = Does(request::GS_ACHIEVEHERO_REWARD_REQ{.KIND = 9});
        for (const auto& item : Open<proto::GS_ACHIEVEHERO_REWARD_ACK>(told->front().message)->Items()) {
            if (ObjID(item.ItemID()).KIND() == 934'014) return static_cast<int>(item.Count());
        }
        return 0;
    };
    const auto joins = [this] {
        const auto ines = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Hero, 9));
        return Does(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.ProductID = ines}).has_value();
    };
    LeadSoldiers();
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    for (int i = 0; i < 3; ++i) {
        Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001, .SquadIDs = both});
        Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    }
    claim();
    EXPECT_FALSE(joins()) << "there are monsters to beat";
    for (int i = 0; i < 5; ++i) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
    }
    claim();
    Come();
    EXPECT_TRUE(joins());
    EXPECT_EQ(claim(), 0) << "there is no second letter";
}

TEST_F(GameRulesOfHeroes, MakeUseOfDanesShardsWhenHeNeedsNoMore) {
    constexpr std::uint64_t kShard = 101, kOfDane = 934'004;
    peer::HeroCamp camp;
    const auto count = [&](std::uint64_t kind) {
        std::int64_t held = 0;
        for (const auto& item : camp.Items()) held += ObjID(item.ItemID).KIND() == kind ? std::int64_t{item.Count} : 0;
        return held;
    };
    answer::INFO_HERO dane{.HeroID = ObjID(EnumCategory::Hero, 4), .LV = 1, .AwakenLV = 1};
    camp.Add(ObjID(EnumCategory::Item, kOfDane, 50));
    // Counted after the 50 shards go in, so the sums below hold whatever the camp started with.
    const std::int64_t others = count(kShard), his = count(kOfDane);
    for (int raised = 0; raised < 3; ++raised) EXPECT_FALSE(camp.Raise(&dane).Hero.empty());
    // Three raises use up 30 of his shards and the rest turn one for one into kShard: if his is
    // 50, that adds 20.
    EXPECT_EQ(count(kShard), others + his - 30) << "the next grade takes notes";
    // Shards that come later are turned as well: 5 more bring the 30 missing down to 25, and none
    // of his own kind stay.
    camp.Add(ObjID(EnumCategory::Item, kOfDane, 5));
    EXPECT_EQ(count(kShard), others + his - 25);
    EXPECT_EQ(count(kOfDane), 0);
}

}  // namespace
}  // namespace game
