/*
 * Loads, edits and saves a deck of four places. Load takes the heroes from one of three sources:
 * the tutorial row, the record of the cleared stage, or the text that Save wrote to the
 * preferences. Records and text hold hero kinds, which are looked up among the player's heroes.
 * The leader is stored as a place and checked again by LeaderPlace when it is read, so Toggle and
 * Fill needn't keep it up to date. Changes stay in this value until Save is called.
 */
#include "model/missions/ExploreDeck.h"

#include <algorithm>
#include <tuple>

#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Preferences.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "model/missions/SuppressionContainer.h"

namespace game {

static ExploreDeck::Hero FindHero(std::uint64_t kind) {
    return User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(kind));
}

// Loading and saving

ExploreDeck ExploreDeck::Load(std::int64_t stageKind) {
    const auto& stages = User::SuppressionContainer();
    const auto* const taught = CLIENT_EXPLOREBATTLE_INFO::Instance().GetTUTORIAL(stageKind);
    const auto cleared = stages.GetData(stageKind);
    ExploreDeck deck;
    // Copies at most kPlaces heroes in their order; a shorter list leaves the other places empty.
    const auto take = [&](const auto& heroes) {
        const std::size_t count = std::min<std::size_t>(heroes.size(), kPlaces);
        for (std::size_t i = 0; i < count; ++i) deck.m_heroes[i] = FindHero(heroes[i].KIND());
    };
    // The tutorial's heroes come before those of an earlier clear. Here the leader stays at place
    // 0.
    if (taught && stages.IsFirstBattleStage(stageKind)) {
        take(taught->RequireHero);
    } else if (cleared && !cleared->HeroList.empty()) {
        take(cleared->HeroList);
        // PlaceOf gives -1 for a leader who isn't in the deck. That would make At throw, so place
        // 0 takes over.
        deck.m_leader = std::max(deck.PlaceOf(static_cast<std::int64_t>(cleared->HeroLeader.KIND())), 0);
    } else {
        deck.TakeSaved();
    }
    return deck;
}

// "12,2007,5007" means hero 12 in the first place, and hero 7 in the third place and as the leader.
static constexpr int kPlaceUnit = 1000, kLeaderPlace = 5;

static std::string SavedKey() {
    // The key holds the user but no stage, so one saved deck serves all stages of an account.
    return "Suppression_Squad_" + std::to_string(User::UserID()) + "/";
}
void ExploreDeck::Save() const {
    std::string text;
    for (int place = 0; place < kPlaces; ++place) {
        // Kinds must stay below kPlaceUnit: kind 1007 in place 0 would be read back as hero 7 in
        // place 1.
        if (At(place)) text += std::to_string(At(place)->Kind() + kPlaceUnit * place) + ",";
    }
    const Hero& leader = At(LeaderPlace());
    if (leader) text += std::to_string(leader->Kind() + kPlaceUnit * kLeaderPlace);
    engine::preferences().set(SavedKey(), text);
}
void ExploreDeck::TakeSaved() {
    std::int64_t leader = 0;
    const std::string text = engine::preferences().get(SavedKey());
    for (const std::string_view part : Split(text, ',')) {
        // A part that isn't a number counts as 0, and kind 0 is skipped below.
        const int number = ParseNumber<int>(part).value_or(0);
        const int place = number / kPlaceUnit, kind = number % kPlaceUnit;
        // 5007 gives place 5 and kind 7. Place 5 is outside the deck, so this part names the
        // leader without filling a place.
        if (place == kLeaderPlace) leader = kind;
        if (kind > 0 && 0 <= place && place < kPlaces) Place(place) = FindHero(static_cast<std::uint64_t>(kind));
    }
    // The leader's place can be found only now that all places are filled.
    m_leader = std::max(PlaceOf(leader), 0);
}

// Queries

int ExploreDeck::PlaceOf(std::int64_t heroKind) const {
    const auto found =
        std::ranges::find_if(m_heroes, [&](const Hero& hero) { return hero && hero->Kind() == heroKind; });
    return found == m_heroes.end() ? -1 : static_cast<int>(found - m_heroes.begin());
}
int ExploreDeck::Count() const {
    return static_cast<int>(std::ranges::count_if(m_heroes, [](const Hero& hero) { return bool(hero); }));
}
int ExploreDeck::LeaderPlace() const {
    // The leader's place may have been emptied by Toggle. With heroes left in places 1 and 3,
    // place 1 then leads, while m_leader keeps its old value.
    if (At(m_leader)) return m_leader;
    const auto first = std::ranges::find_if(m_heroes, [](const Hero& hero) { return bool(hero); });
    return first == m_heroes.end() ? 0 : static_cast<int>(first - m_heroes.begin());
}
int ExploreDeck::AverageLevel() const {
    int sum = 0;
    for (const Hero& hero : m_heroes) sum += hero ? hero->Level : 0;
    // Divides by all places, not by Count: levels 30, 30 and 20 with one empty place give 80 / 4 =
    // 20.
    return sum / kPlaces;
}
ObjID ExploreDeck::LeaderSquad() const {
    const Hero& leader = At(LeaderPlace());
    return leader ? leader->SquadID : ObjID();
}
std::vector<ObjID> ExploreDeck::Squads() const {
    std::vector<ObjID> squads;
    // Empty places keep an empty entry, so that the index is still the place.
    for (const Hero& hero : m_heroes) squads.push_back(hero ? hero->SquadID : ObjID());
    return squads;
}

// Changes that the player makes

void ExploreDeck::Toggle(const Hero& hero) {
    // Compares kinds, not pointers, so another object of the same hero is removed too. In a full
    // deck, a new hero changes nothing.
    if (const int place = PlaceOf(hero->Kind()); place >= 0) {
        Place(place) = nullptr;
    } else if (const auto free = std::ranges::find(m_heroes, nullptr); free != m_heroes.end()) {
        *free = hero;
    }
}
void ExploreDeck::Fill() {
    std::vector<Hero> heroes;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // The sort below reads the default row, so heroes without one must be left out here.
        if (hero->GetQDTDEFAULT() && Util::CanUseSuppressionBattleHero(*hero)) heroes.push_back(hero);
    }
    std::ranges::sort(heroes, {}, [](const Hero& hero) {  // the strongest first; among equals, those who stand in front
        return std::tuple(-hero->GetExplorBattlePower(), -hero->Level, -hero->GradeLevel,
                          hero->GetQDTDEFAULT()->ExplorePosType);
    });
    // With fewer than four usable heroes, the places after them must not keep their old heroes.
    Clear();
    for (std::size_t i = 0; i < std::min<std::size_t>(heroes.size(), kPlaces); ++i) m_heroes[i] = heroes[i];
}
void ExploreDeck::Swap(int from, int to) {
    // Must be read before the swap, since LeaderPlace depends on which places are filled. With
    // leader 0, Swap(0, 2) makes it 2.
    const int leader = LeaderPlace();
    std::swap(Place(from), Place(to));
    m_leader = leader == from ? to : leader == to ? from : leader;
}

}  // namespace game
