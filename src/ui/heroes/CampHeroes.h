// The list of the player's heroes in their camp.
//     if (m_hero.IsEmpty()) m_hero = WhoNeedsHim();
//     std::vector<CampHero> heroes = CampHeroes();  // new, captured and wounded heroes come first
//     sheet->ShowItems<CampHeroBlock>(std::move(heroes), &CampHero::ID);
#pragma once
#include "model/troops/SquadUnits.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/troops/SquadRow.h"

namespace game {

struct CampHero : TutorialSheetItem {
    explicit CampHero(const HeroObj& hero);
    const ObjID& ID() const { return id; }
    bool operator==(const CampHero& other) const {
        return id == other.id && shown == other.shown && use == other.use && edited == other.edited &&
               isNew == other.isNew && canGradeUp == other.canGradeUp && isSelected == other.isSelected;
    }
    ObjID id;
    ShownHero shown;
    HeroUseStateData use;
    bool isNew = false, canGradeUp = false;
    // Set by the window
    std::optional<SquadUnits> edited;  // the squad as edited; none: the block shows the hero's own squad
    bool isSelected = false;
};
std::vector<CampHero> CampHeroes();
// The hero who needs the player most: one who is captured, wounded, or can rise, in this order; else the first in the
// list. Empty without heroes.
ObjID WhoNeedsHim();

class CampHeroBlock : public UISheetBlock<CampHero> {
public:
    BoundGroup<HeroSlot> heroSlot{"heroSlot"};
    SquadUnitsView units;

protected:
    void OnUpdatedBlock(const CampHero& hero) override;
};

}  // namespace game
