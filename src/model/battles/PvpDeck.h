// Who fights in the arena: three parts of eight places, each for a hero with his squad. The last places are locked
// until the player gets on. A plain value, so a window changes its own copy.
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
    static PvpDeck LastAttack();  // as he chose when he last attacked somebody
    void SaveAttack() const;

    Ptr<const HeroObj> At(int part, int place) const;  // null: the place is free, or his hero has gone
    std::vector<ObjID> Squads(int part) const;         // in their order
    std::vector<ObjID> Squads() const;
    bool IsEmpty() const { return Squads().empty(); }
    int FreePlaces(int part) const;
    std::int64_t BattlePower(int part) const;
    bool HasSameParts(const PvpDeck& other) const;  // whatever the order in them

    void Add(int part, const ObjID& squad);  // in the first free place, if there is one
    void Remove(int part, int place) { Place(part, place) = {}; }
    void Clear() { m_squads = {}; }
    void Fill();  // with the best heroes, all places anew

private:
    ObjID& Place(int part, int place) {
        return m_squads.at(static_cast<std::size_t>(part)).at(static_cast<std::size_t>(place));
    }
    const ObjID& Place(int part, int place) const { return const_cast<PvpDeck*>(this)->Place(part, place); }

    std::array<std::array<ObjID, kPlaces>, kParts> m_squads{};
};

}  // namespace game
