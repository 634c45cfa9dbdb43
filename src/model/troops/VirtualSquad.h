// A troop to play with, for battles whose heroes a table prescribes: copies of the player's heroes and units, that he
// moves about without the server.
//     VirtualSquad troop;  // as he has them now
//     for (const auto& squad : table) troop.SettingQDTDeck(squad);
//     troop.AutoRegistSquad(heroSquadID);
//     if (troop.isValid()) Fight(troop.MakeBattleSquadTroop());
// A squad's key is the second word of its id; key 0 is the reserve.
#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct HeroObj;

class VirtualSquad {
public:
    struct VIRTUAL_DECK {
        enum class DECKTYPE {
            NEED,    // a certain hero of the player
            NPC,     // all that the table says
            BLANK,   // any hero
            DISABLE  // nobody
        };
        DECKTYPE deckType = DECKTYPE::BLANK;
        ObjID SquadID;                    // that is in it
        ObjID virtualHero;                // of the table
        std::vector<ObjID> virtualSquad;  // of the table, for NPC

        bool HasUnit() const;
        std::int64_t GetControlPoint() const;  // that all its units take together
    };

    VirtualSquad();
    void InitDeckSetting(int deckCount);  // for any heroes
    void SettingQDTDeck(std::span<const ObjID> squad);
    std::vector<VIRTUAL_DECK> squadDecks;

    Ptr<const HeroObj> GetHeroDatBySquadID(std::uint64_t squad) const;
    std::int64_t GetCountOnSquad(EnumCategory units, std::uint64_t squad) const;
    std::int64_t GetCount(std::uint64_t unit, std::uint64_t squad) const;
    std::int64_t GetCurrentCP(std::uint64_t squad) const;  // that his units take of the hero's command points

    void RegistSquad(std::uint64_t squad, std::uint64_t unit) { Move(squad, unit, 0, squad); }  // one of them
    void UnRegistSquad(std::uint64_t squad, std::uint64_t unit) { Move(squad, unit, squad, 0); }
    void AutoRegistSquad(std::uint64_t squad);  // with the best that he can still lead

    bool isValid() const;                                          // says so when there is no deck
    std::vector<std::vector<ObjID>> MakeBattleSquadTroop() const;  // for each deck its hero and units

private:
    void Move(std::uint64_t squad, std::uint64_t unit, std::uint64_t from, std::uint64_t to);

    std::vector<Ptr<const HeroObj>> m_heroes;
    std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>> m_units;  // by squad and content
};

}  // namespace game
