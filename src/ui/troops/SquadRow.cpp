/*
 * Builds, sorts and draws the rows of a list of heroes with their squads. SquadRows makes a
 * SquadRow of each hero under the deck's rules and orders them; SquadBlock then draws a row,
 * leaving the units to SquadUnitsView. Next, SquadSortName and Preferred all depend on the order
 * of the values in SquadSort.
 */
#include "ui/troops/SquadRow.h"

#include <tuple>

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "model/heroes/HeroContainer.h"
#include "ui/controls/Controls.h"

namespace game {

void SquadUnitsView::Show(const std::optional<SquadUnits>& squad) const {
    const SquadUnits shown = squad.value_or(SquadUnits());
    // Units beyond the last slot are left out: of seven units, five slots show the first five.
    for (std::size_t i = 0; i < listUnitSlot.size(); ++i) {
        if (i < shown.units.size()) {
            listUnitSlot[i].Show(shown.units[i], {.count = shown.units[i].Value1()});
        } else {
            listUnitSlot[i].Hide();
        }
    }
    game::Show(m_lblCC, squad.has_value());
    game::Show(m_barCC, squad.has_value());
    game::Show(goEmpty, shown.used < 1);
    m_lblCC->text = std::to_string(shown.used) + "/" + std::to_string(shown.most);
    Util::LabelColorTo(m_lblCC, shown.used == shown.most ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    // 30 of 120 fills a quarter of the bar; a capacity of 0 leaves it empty instead of dividing by
    // zero.
    m_barCC->value = shown.most > 0 ? static_cast<float>(shown.used) / static_cast<float>(shown.most) : 0;
}

// Aircraft has to stay the last value, as the cycle starts over after it. A new value also needs
// an entry in both arrays below.
SquadSort Next(SquadSort sort) {
    return sort == SquadSort::Aircraft ? SquadSort::Level : static_cast<SquadSort>(static_cast<int>(sort) + 1);
}
std::string SquadSortName(SquadSort sort) {
    constexpr std::string_view kKeys[] = {"COMMON_UI_BUTTON_SORT_LEVEL", "COMMON_UI_BUTTON_SORT_SOLDIER",
                                          "COMMON_UI_BUTTON_SORT_VEHICLE", "COMMON_UI_BUTTON_SORT_AIRCRAFT"};
    return Util::Text(kKeys[static_cast<std::size_t>(sort)]);
}
EnumCategory Preferred(SquadSort sort) {
    constexpr EnumCategory kUnits[] = {EnumCategory(), EnumCategory::Soldier, EnumCategory::Vehicle,
                                       EnumCategory::Aircraft};
    return kUnits[static_cast<std::size_t>(sort)];
}

// The leader must not be null: his id becomes the row's key, and the rules are asked about him.
SquadRow::SquadRow(const DeckRules& rules, const Ptr<const HeroObj>& leader)
    : TutorialSheetItem{leader->MyObjID},
      hero(leader),
      units(UnitsOf(*leader, rules.Points())),
      use(UseOf(rules, *leader)),
      busy(IsBusy(rules, *leader)),
      barred(IsRestricted(rules, *leader)) {}

std::vector<SquadRow> SquadRows(const DeckRules& rules, const std::vector<Ptr<const HeroObj>>& heroes, SquadSort sort) {
    struct Keyed {
        SquadRow row;
        std::tuple<bool, bool, int, int, std::int64_t, std::int64_t> key;
    };
    std::vector<Keyed> keyed;
    for (const auto& hero : heroes) {
        SquadRow row(rules, hero);
        // Smaller keys come first, so levels are negated: 30 becomes -30 and precedes -20. For the
        // other orders a matching hero gets 0 and the rest 1.
        const int wish = sort == SquadSort::Level ? -hero->Level : hero->GetUnitType() != Preferred(sort);
        keyed.push_back(
            {row, {row.busy, row.barred, wish, -hero->GradeLevel, -hero->GetBattlePowerRuntime(), hero->Kind()}});
    }
    // False sorts before true, so busy heroes come last whatever their level, and barred ones
    // after the others within each group. Equal keys keep the order of the input.
    std::ranges::stable_sort(keyed, {}, &Keyed::key);
    std::vector<SquadRow> rows;
    for (Keyed& each : keyed) rows.push_back(std::move(each.row));
    return rows;
}

void SquadBlock::OnUpdatedBlock(const SquadRow& row) {
    heroSlot->Show(*row.hero, {.use = row.use});
    (*heroSlot)->SetRestrictionHero(row.use.Flag & EnumHeroUseStateFlag::HeroState_Restriction);
    units.Show(row.units);
    Show(go_Select, row.selected);
    Show(goBlockDimmed, row.dimmed);
}

}  // namespace game
