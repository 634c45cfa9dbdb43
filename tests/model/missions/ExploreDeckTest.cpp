/*
 * Checks how a deck of four places is filled, saved and loaded, and who leads it. The fixture
 * gives the player six heroes and a tutorial stage; Text turns a deck into one line, so that
 * places, gaps and leader are compared together. Load takes its heroes from the tutorial's row,
 * the cleared stage or the last saved deck.
 */
#include "data/LocalStore.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/ExploreDeck.h"
#include "model/missions/SuppressionContainer.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_SUPPRESSION.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SUPPRESSION.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct ExploreDecks : LocalStore {  // the player has heroes 1 to 130; a higher level is stronger
    ExploreDecks() {
        LoadSample<CLIENT_EXPLOREBATTLE_INFO>("[TUTORIAL]\nKIND RequireHero\n1 (Hero.2),(Hero.1)");
        LoadSample<COMMON_HERO_INFO>(
            "[DEFAULT]\nKIND UnitType\n1 Soldier\n2 Soldier\n3 Soldier\n4 Soldier\n5 Soldier\n130 Soldier");
        // Only these six exist. The level is the last digit of the kind, so 130 gets 0 and 5 gets
        // 5; SquadID equals the kind.
        for (const int kind : {1, 2, 3, 4, 5, 130}) {
            const auto record = ToBytes(
                answer::INFO_HERO{.HeroID = ObjID(EnumCategory::Hero, kind, kind), .LV = kind % 10, .SquadID = kind});
            User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(record)));
        }
    }
    static ExploreDeck::Hero Hero(int kind) { return User::HeroContainer().FindHeroByKind(kind); }
    static std::string Text(const ExploreDeck& deck) {  // "2* 1 - -": the leader has a star
        std::string text;
        for (int place = 0; place < ExploreDeck::kPlaces; ++place) {
            const auto& hero = deck.At(place);
            text += (place ? " " : "") + (hero ? std::to_string(hero->Kind()) : "-");
            if (hero && deck.LeaderPlace() == place) text += "*";
        }
        return text;
    }
};

TEST_F(ExploreDecks, BeginAsTheStageWasClearedOrAsHeFoughtLast) {
    EXPECT_EQ(Text(ExploreDeck::Load(1)), "2* 1 - -") << "a tutorial's";
    EXPECT_EQ(Text(ExploreDeck::Load(7)), "- - - -");

    ExploreDeck deck;
    for (const int kind : {130, 3, 5}) deck.Toggle(Hero(kind));
    // A second Toggle takes the hero out and leaves his place empty; 5 stays in place 2.
    deck.Toggle(Hero(3));
    deck.SetLeader(2);
    deck.Save();
    // A hero is saved as place * 1000 + kind: 130 in place 0, and 2005 for hero 5 in place 2. The
    // empty place has no entry. The last entry is for the leader.
    EXPECT_EQ(engine::preferences().get("Suppression_Squad_" + std::to_string(User::UserID()) + "/"), "130,2005,5005");
    EXPECT_EQ(ExploreDeck::Load(7), deck);

    // The cleared stage goes before the saved deck. Its IDs end in 0, so the heroes are found by
    // kind; one he lacks leaves a gap instead of moving the others up.
    const auto cleared = ToBytes(
        answer::INFO_SUPPRESSION_CLEAR{.KIND = 7,
                                       .ClearGrade = 1,
                                       .HeroList = {ObjID(EnumCategory::Hero, 4, 0), ObjID(EnumCategory::Hero, 99, 0),
                                                    ObjID(EnumCategory::Hero, 1, 0)},
                                       .HeroLeader = ObjID(EnumCategory::Hero, 1, 0)});
    User::SuppressionContainer().Upsert(*static_cast<const proto::INFO_SUPPRESSION_CLEAR*>(Root(cleared)));
    EXPECT_EQ(Text(ExploreDeck::Load(7)), "4 - 1* -") << "hero 99 isn't his";
}

TEST_F(ExploreDecks, KeepALeader) {
    ExploreDeck deck;
    // The first hero becomes leader, and the fifth finds no place and is ignored.
    for (int kind = 1; kind <= 5; ++kind) deck.Toggle(Hero(kind));
    EXPECT_EQ(Text(deck), "1* 2 3 4");
    // The lead belongs to the hero, not to the place, and moves with him.
    deck.Swap(0, 3);
    EXPECT_EQ(Text(deck), "4 2 3 1*");
    deck.Swap(2, 3);
    EXPECT_EQ(Text(deck), "4 2 1* 3");
    // When the leader goes, the lead falls to the hero in the first place.
    deck.Toggle(Hero(1));
    EXPECT_EQ(Text(deck), "4* 2 - 3");
    EXPECT_EQ(deck.LeaderSquad(), Hero(4)->SquadID);
    EXPECT_TRUE(deck.Squads()[2].IsEmpty());
    EXPECT_EQ(deck.AverageLevel(), 2);  // 9 levels in four places
}

}  // namespace
}  // namespace game
