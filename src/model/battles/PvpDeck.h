// The heroes who fight in the arena: three parts of eight places, each for a hero with his squad. The last places are
// locked until the player has progressed. A deck is a plain value, so a window can change its own copy.
//     PvpDeck deck = PvpDeck::Defence();
//     if (deck.IsEmpty()) deck.Fill();
//     SendHandle::SendGS_GLOBALPVP_DECK_SET_REQ(deck);
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct HeroObj;

class PvpDeck {
public:
    static constexpr int kParts = 3, kPlaces = 8;
    static int OpenPlaces();  // of each part

    static PvpDeck Defence();     // as the server keeps it
    static PvpDeck LastAttack();  // as the player chose it for the last attack
    void SaveAttack() const;

    Ptr<const HeroObj> At(int part, int place) const;  // null: the place is free, or its hero is gone
    std::vector<ObjID> Squads(int part) const;         // in the order of their places
    std::vector<ObjID> Squads() const;
    bool IsEmpty() const { return Squads().empty(); }
    int FreePlaces(int part) const;
    std::int64_t BattlePower(int part) const;
    bool HasSameParts(const PvpDeck& other) const;  // in any order

    void Add(int part, const ObjID& squad);  // in the first free place, if there is one
    void Remove(int part, int place) { Place(part, place) = {}; }
    void Clear() { m_squads = {}; }
    void Fill();  // with the best heroes, after clearing all places

private:
    ObjID& Place(int part, int place) {
        return m_squads.at(static_cast<std::size_t>(part)).at(static_cast<std::size_t>(place));
    }
    const ObjID& Place(int part, int place) const { return const_cast<PvpDeck*>(this)->Place(part, place); }

    std::array<std::array<ObjID, kPlaces>, kParts> m_squads{};
};

}  // namespace game
