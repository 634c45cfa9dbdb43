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
        Field,       // they march, so they must be home, whole and have units
        District,    // a battle at home, for wounded heroes, too
        Laboratory,  // likewise, and even without units
        GlobalPvp    // all are there
    };
    Kind kind = Field;
    int slots = 0, openSlots = 0;            // the others are still locked
    ObjID host = {};                         // from where they leave; empty: from anywhere
    std::int64_t stage = 0;                  // of the laboratory
    std::vector<ObjID> requiredHeroes = {};  // all of these have to come, by their kind
    bool admitsOthers = true;                // beside them
    bool marksPrisoners = true;              // and who else can't come, as UseOf tells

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
    Wounded,   // he may be healed first
    NoUnits,
    Restricted  // the laboratory's stage doesn't admit him
};
SquadRefusal MayCome(const DeckRules& rules, const HeroObj& hero);
bool IsBusy(const DeckRules& rules, const HeroObj& hero);             // such come last in a list
HeroUseStateData UseOf(const DeckRules& rules, const HeroObj& hero);  // as his tile shows it
bool IsRestricted(const DeckRules& rules, const HeroObj& hero);       // by the laboratory's stage
bool IsRequired(const DeckRules& rules, const HeroObj& hero);

}  // namespace game
