// Who fights in a stage of the explore battles: four places for heroes, of whom one leads. A plain value, so a window
// that lets the player change it keeps a copy for his way back.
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

    static ExploreDeck Load(std::int64_t stageKind);  // as he cleared the stage, else as he chose last for any
    void Save() const;                                // he has chosen them, or fights

    const Hero& At(int place) const { return m_heroes.at(static_cast<std::size_t>(place)); }  // or null
    int PlaceOf(std::int64_t heroKind) const;                                                 // or -1
    int Count() const;
    bool IsFull() const { return Count() == kPlaces; }
    int LeaderPlace() const;    // always that of a hero, if there is one; else 0
    int AverageLevel() const;   // where an empty place counts as level 0
    ObjID LeaderSquad() const;  // or empty
    std::vector<ObjID> Squads() const;

    void Toggle(const Hero& hero);  // out of the deck, or into its first free place
    void Fill();                    // with the strongest, all places anew
    void Clear() { m_heroes = {}; }
    void Swap(int from, int to);  // the leader goes on leading
    void SetLeader(int place) { m_leader = place; }
    bool operator==(const ExploreDeck&) const = default;

private:
    void TakeSaved();
    Hero& Place(int place) { return m_heroes.at(static_cast<std::size_t>(place)); }

    std::array<Hero, kPlaces> m_heroes{};
    int m_leader = 0;
};

}  // namespace game
