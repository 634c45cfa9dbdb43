// A hero with his squad in a list to choose from, and the view of a squad's units that all such lists share.
//     sheet->SetItems<SquadBlock>(SquadRows(rules, heroes, SquadSort::Level));
//     SquadUnitsView units;                        // in any other block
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

    BoundGroups<UnitSlot> listUnitSlot{"listUnitSlot", 5};  // the best units; the others aren't shown
    Bound<Label> m_lblCC{"m_lblCC"};
    Bound<ProgressBar> m_barCC{"m_barCC"};
    Bound<SceneObject> goEmpty{"goEmpty"};
};

// The sort orders that the button of such a list switches between.
enum class SquadSort { Level, Soldier, Vehicle, Aircraft };
SquadSort Next(SquadSort sort);
std::string SquadSortName(SquadSort sort);
EnumCategory Preferred(SquadSort sort);  // the units whose heroes come first; none for Level

struct SquadRow : TutorialSheetItem {
    SquadRow(const DeckRules& rules, const Ptr<const HeroObj>& hero);

    Ptr<const HeroObj> hero;
    SquadUnits units;
    HeroUseStateData use;
    bool busy = false, barred = false;      // barred: the laboratory's stage excludes the hero
    bool selected = false, dimmed = false;  // set by the window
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
