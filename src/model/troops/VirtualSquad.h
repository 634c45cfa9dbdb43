// A troop for battles whose heroes a table prescribes. It consists of copies of the player's heroes and units, so that
// the player can move them about without the server.
//     VirtualSquad troop;  // begins with the player's current squads
//     for (const auto& squad : table) troop.SettingQDTDeck(squad);
//     troop.AutoRegistSquad(heroSquadID);
//     if (troop.isValid()) Fight(troop.MakeBattleSquadTroop());
// Functions name a squad by the second word of its id; 0 is the reserve.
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
            NEED,    // the player's hero that the table names
            NPC,     // hero and units come from the table
            BLANK,   // any hero
            DISABLE  // no hero
        };
        DECKTYPE deckType = DECKTYPE::BLANK;
        ObjID SquadID;                    // the player's squad in this deck
        ObjID virtualHero;                // the hero that the table names
        std::vector<ObjID> virtualSquad;  // hero and units from the table, only for NPC

        bool HasUnit() const;
        std::int64_t GetControlPoint() const;  // command points of all units in virtualSquad
    };

    VirtualSquad();
    void InitDeckSetting(int deckCount);  // sets up decks that take any hero
    void SettingQDTDeck(std::span<const ObjID> squad);
    std::vector<VIRTUAL_DECK> squadDecks;

    Ptr<const HeroObj> GetHeroDatBySquadID(std::uint64_t squad) const;
    std::int64_t GetCountOnSquad(EnumCategory units, std::uint64_t squad) const;
    std::int64_t GetCount(std::uint64_t unit, std::uint64_t squad) const;
    std::int64_t GetCurrentCP(std::uint64_t squad) const;  // command points that the squad's units use

    void RegistSquad(std::uint64_t squad, std::uint64_t unit) { Move(squad, unit, 0, squad); }  // moves one unit
    void UnRegistSquad(std::uint64_t squad, std::uint64_t unit) { Move(squad, unit, squad, 0); }
    void AutoRegistSquad(std::uint64_t squad);  // adds the best units that the hero can still lead

    bool isValid() const;                                          // shows a message when there is no deck
    std::vector<std::vector<ObjID>> MakeBattleSquadTroop() const;  // hero and units of each deck

private:
    void Move(std::uint64_t squad, std::uint64_t unit, std::uint64_t from, std::uint64_t to);

    std::vector<Ptr<const HeroObj>> m_heroes;
    std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>> m_units;  // count by squad and content id
};

}  // namespace game
