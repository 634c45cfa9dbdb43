// Tests heroes, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/player/Prices.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/INFO_HERO.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Heroes.h"

namespace game {
namespace {

// Plays the hero camp and the list of heroes: drawing, training, grades and equipment. The tests
// touch labels and check the text, and a few change or read the hero container directly. Some of
// them come back afterwards to see that a change has lasted, others make sure that something is
// shown only once.
struct SmallWorldOfHeroes : SmallWorld {};

TEST_F(SmallWorldOfHeroes, TellsWhatANewHeroCostsInTheBar) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw")) << seen;
    ASSERT_TRUE(Touch("Draw 10 times")) << seen;
    EXPECT_TRUE(Shows("Price in the bar: Shard of Dane 10. You have 12.")) << seen;
}

TEST_F(SmallWorldOfHeroes, LeavesWhatWasDrawnByTheKeyAtOnce) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw") && Touch("Draw once")) << seen;
    // Waiting for "OK" means that everything drawn is already on show. The key then leaves for the
    // camp at once, where he can draw again.
    ASSERT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Draw once"); })) << seen;
}

TEST_F(SmallWorldOfHeroes, ShowsWhatWasDrawnAlsoToWhoLeavesTooSoon) {
    // Here the key is pressed as soon as the reward is named, without waiting for "OK". It must
    // then skip ahead to the result and not leave, unlike in the test above.
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw") && Touch("Draw once") && Shows("For your bag")) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
}

TEST_F(SmallWorldOfHeroes, SaysWhatOpensASkill) {
    for (const char* const touch : {"Heroes", "Raise the grade", "About Smoke Screen"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("A higher grade opens it.")) << seen;
    ASSERT_TRUE(Touch("Weapon Level 1") && Shows("\"Go on\" first.")) << seen;
}

TEST_F(SmallWorldOfHeroes, ImprovesWhatAHeroWears) {
    ASSERT_TRUE(Touch("Heroes") && Touch("Weapon Level 1") && Touch("Write how many")) << seen;
    terminal->Press("2");
    // Two levels at once take the weapon from level 1 to level 3.
    ASSERT_TRUE(Shows("levels at once: 2/9") && Touch("Improve")) << seen;
    EXPECT_TRUE(Shows("Weapon Level 3")) << seen;
    EXPECT_EQ(seen.find("then +3%"), seen.npos) << "what it brought before" << seen;
    ComeBack();
    ASSERT_TRUE(Touch("Heroes")) << seen;
    EXPECT_TRUE(Shows("Weapon Level 3")) << seen;
}

TEST_F(SmallWorldOfHeroes, SaysInTheBarWhatTheNextGradeTakes) {
    // Puts a hero of level 1 and grade 4 into the container without a server, so the test need not
    // earn that grade. The bytes are kept in a variable, because Root() gives a pointer that is
    // read through.
    const auto ann =
        ToBytes(answer::INFO_HERO{.HeroID = User::HeroContainer().FindHeroByKind(1)->MyObjID, .LV = 1, .AwakenLV = 4});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(ann)));
    ASSERT_TRUE(Touch("Bar") && Touch("Hire a hero")) << seen;
    EXPECT_TRUE(Shows("yours, grade 4 | the next grade takes (you have / it takes): Training Notes")) << seen;
    // The first and the last place are the same only if the words stand there once or not at all.
    EXPECT_EQ(seen.find("Draw for shards"), seen.rfind("Draw for shards")) << "only of Dane" << seen;
}

TEST_F(SmallWorldOfHeroes, ShowsAHeroOnceForEachLevel) {
    ASSERT_TRUE(Touch("Heroes") && Touch("Train this hero") && Shows("The new level brings: Leadership 10")) << seen;
    Wait(6);  // until that is gone from the screen
    EXPECT_EQ(seen.find("Your heroes:"), seen.rfind("Your heroes:")) << seen;
}

TEST_F(SmallWorldOfHeroes, TellsWhatCoresHaveGrownTo) {  // the game counts up to the new level
    for (const char* const touch :
         {"Heroes", "Bob", "Train this hero", "Train this hero", "Train this hero", "Train this hero", "The cores"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("The hero's own core: Level 1")) << seen;
}

TEST_F(SmallWorldOfHeroes, SellsAHeroWhatTheNextLevelLacks) {
    // The same hero is kept for the whole test, and his level is read through this pointer again
    // after each answer.
    const auto hero = User::HeroContainer().Repository().begin()->second;
    // Asks for one more level, paid with gems if need be, and tells whether the level has risen.
    const auto asks = [&](bool forGems) {
        const std::int64_t level = hero->Level;
        SendHandle::SendGS_HERO_GROWUP_REQ(hero->MyObjID, forGems);
        return Until([&] { return hero->Level > level; });
    };
    while (Util::GetMissingEXP(*hero) < 1) ASSERT_TRUE(asks(false));
    // Both are read before he pays. What was missing becomes 0 with the new level, and the price
    // could no longer be worked out from it.
    const std::int64_t missing = Util::GetMissingEXP(*hero), gems = PaymentManager::CurCoin();
    EXPECT_TRUE(asks(true));
    EXPECT_EQ(PaymentManager::CurCoin(), gems - Util::AssetToGem(EnumResourcePoint::CommanderOfficerExpPoint, missing));
    // The points he still had are used up too, so gems pay only for the part that was missing.
    EXPECT_EQ(AmountOf(EnumResourcePoint::CommanderOfficerExpPoint), 0);
}

TEST_F(SmallWorldOfHeroes, TellsHowCleoCameToHim) {
    for (const char* const touch : {"Bar", "Hire a hero", "Cleo", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Then a fire burned on the beach.")) << seen;
    ASSERT_TRUE(Shows("I have drawn the way home.")) << seen;
    ASSERT_TRUE(Touch("Go on") && Shows("Draws maps of places")) << seen;
    // After "Go on" the scene has to be cleared away completely, and only the hero's own page may
    // be left.
    EXPECT_EQ(seen.find("A story"), seen.npos) << "nothing of it is left" << seen;
    EXPECT_EQ(seen.find("Nobody has filmed this"), seen.npos) << seen;
}

}  // namespace
}  // namespace game
