// The heroes who fight in a stage of the explore battles: four places, and one hero leads. A plain value, so that a
// window can keep a copy while the player changes it.
//     ExploreDeck deck = ExploreDeck::Load(stageKind);
//     deck.Toggle(hero);
//     SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(stageKind, deck.LeaderSquad(), deck.Squads());
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct HeroObj;

class ExploreDeck {
public:
    using Hero = Ptr<const HeroObj>;
    static constexpr int kPlaces = 4;

    static ExploreDeck Load(std::int64_t stageKind);  // the heroes who cleared the stage, else the last saved deck
    void Save() const;                                // call when the player confirms the deck or starts the battle

    const Hero& At(int place) const { return m_heroes.at(static_cast<std::size_t>(place)); }  // null for an empty place
    int PlaceOf(std::int64_t heroKind) const;                                                 // -1: not in the deck
    int Count() const;
    bool IsFull() const { return Count() == kPlaces; }
    int LeaderPlace() const;    // a place with a hero, if there is any; else 0
    int AverageLevel() const;   // an empty place counts as level 0
    ObjID LeaderSquad() const;  // empty: there is no hero
    std::vector<ObjID> Squads() const;

    void Toggle(const Hero& hero);  // removes the hero, or puts him into the first free place
    void Fill();                    // refills all places with the strongest heroes
    void Clear() { m_heroes = {}; }
    void Swap(int from, int to);  // the leader stays the same hero
    void SetLeader(int place) { m_leader = place; }
    bool operator==(const ExploreDeck&) const = default;

private:
    void TakeSaved();
    Hero& Place(int place) { return m_heroes.at(static_cast<std::size_t>(place)); }

    std::array<Hero, kPlaces> m_heroes{};
    int m_leader = 0;
};

}  // namespace game
