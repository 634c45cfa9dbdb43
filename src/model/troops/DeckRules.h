// Which squads may take a place in a deck. Plain values, so that a window can hand them to the choice of squads.
//     const DeckRules rules{.kind = DeckRules::Field, .slots = 5, .openSlots = 3, .host = base};
//     if (MayCome(rules, *hero) == SquadRefusal::None) …
#pragma once
#include <vector>

#include "model/heroes/HeroUse.h"
#include "model/troops/SquadUnits.h"

namespace game {

struct DeckRules {
    enum Kind {
        Field,       // a march: heroes must be at home and unhurt, and have units
        District,    // a battle at home: wounded heroes may come, too
        Laboratory,  // the same, and heroes don't need units
        GlobalPvp    // all heroes may come
    };
    Kind kind = Field;
    int slots = 0, openSlots = 0;            // the other slots are still locked
    ObjID host = {};                         // where the squads leave from; empty: from anywhere
    std::int64_t stage = 0;                  // the laboratory's stage
    std::vector<ObjID> requiredHeroes = {};  // by their kind; all of them have to come
    bool admitsOthers = true;                // whether other heroes may come, too
    bool marksPrisoners = true;              // UseOf marks prisoners and others who can't come

    SquadPoints Points() const {
        return kind == Laboratory  ? SquadPoints::ForgottenLab
               : kind == GlobalPvp ? SquadPoints::GlobalPvp
                                   : SquadPoints::Real;
    }
};

enum class SquadRefusal {
    None,
    NoSquad,
    NotRequired,
    InUse,
    Unusable,  // imprisoned, or away in the bunker
    Wounded,   // the player may heal the hero first
    NoUnits,
    Restricted  // the laboratory's stage doesn't admit him
};
SquadRefusal MayCome(const DeckRules& rules, const HeroObj& hero);
bool IsBusy(const DeckRules& rules, const HeroObj& hero);             // busy heroes come last in a list
HeroUseStateData UseOf(const DeckRules& rules, const HeroObj& hero);  // as the hero's tile shows it
bool IsRestricted(const DeckRules& rules, const HeroObj& hero);       // by the laboratory's stage
bool IsRequired(const DeckRules& rules, const HeroObj& hero);

}  // namespace game
