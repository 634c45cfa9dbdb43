// A hero with his squad in a list from which the player picks some, and what of a squad all such lists show.
//     sheet->SetItems<SquadBlock>(SquadRows(rules, heroes, SquadSort::Level));
//     SquadUnitsView units;                        // in a block of one's own
//     units.Show(UnitsOf(*hero, rules.Points()));
#pragma once
#include <optional>

#include "model/troops/DeckRules.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

class SquadUnitsView {
public:
    void Show(const std::optional<SquadUnits>& squad) const;  // none: there is no squad

    BoundGroups<UnitSlot> listUnitSlot{"listUnitSlot", 5};  // the best come first; the others aren't shown
    Bound<Label> m_lblCC{"m_lblCC"};
    Bound<ProgressBar> m_barCC{"m_barCC"};
    Bound<SceneObject> goEmpty{"goEmpty"};
};

// The orders that the button of such a list goes through.
enum class SquadSort { Level, Soldier, Vehicle, Aircraft };
SquadSort Next(SquadSort sort);
std::string SquadSortName(SquadSort sort);
EnumCategory Preferred(SquadSort sort);  // whose heroes come first; none for Level

struct SquadRow : TutorialSheetItem {
    SquadRow(const DeckRules& rules, const Ptr<const HeroObj>& hero);

    Ptr<const HeroObj> hero;
    SquadUnits units;
    HeroUseStateData use;
    bool busy = false, barred = false;      // barred: the laboratory's stage doesn't admit him
    bool selected = false, dimmed = false;  // as the window says
};
std::vector<SquadRow> SquadRows(const DeckRules& rules, const std::vector<Ptr<const HeroObj>>& heroes, SquadSort sort);

class SquadBlock : public UISheetBlock<SquadRow> {
public:
    Bound<SceneObject> go_Select{"go_Select"}, goBlockDimmed{"goBlockDimmed"};
    BoundGroup<HeroSlot> heroSlot{"heroSlot"};
    SquadUnitsView units;

protected:
    void OnUpdatedBlock(const SquadRow& row) override;
};

}  // namespace game
