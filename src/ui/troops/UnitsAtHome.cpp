/*
 * Gathers what the player owns of one unit and turns it into texts for a panel. StockOf() adds up
 * the counts from the containers and asks the factory of the unit's category what it can make. The
 * key functions choose texts by category, and UnitPanel::Show() uses them for its title, next to a
 * sheet of fight figures that FigureRow draws line by line.
 */
#include "ui/troops/UnitsAtHome.h"

#include <algorithm>

#include "data/rows/IQDT.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitFigures.h"
#include "model/troops/UnitOrder.h"

namespace game {

UnitStock StockOf(const ObjID& unit) {
    UnitStock stock{.waiting = User::UnitContainer().GetCount(unit.Category(), unit.KIND())};
    for (const auto& [id, squad] : User::SquadContainer().Repository()) {
        stock.inSquads += squad->GetCount(unit.KIND(), unit.Category());
    }
    // Without a factory both step and row are null, so isOpen stays false and openLevel stays 0,
    // while the counts are still right.
    const auto factory = User::BuildingContainer().FindBuilding(UnitOrder::FactoryOf(unit.Category()));
    const BuildingRow* const step = factory ? factory->GetQDT() : nullptr;
    // The data row of the factory's present level lists its products. They are compared by KIND
    // alone.
    stock.isOpen = step && std::ranges::any_of(step->Products,
                                               [&](const ObjID& product) { return product.KIND() == unit.KIND(); });
    const auto* const row = factory ? factory->GetProductQDT(static_cast<std::int64_t>(unit.KIND())) : nullptr;
    // The first building requirement with a level other than 0 wins, because 0 means that none has
    // been found yet: levels 7 and then 9 give 7.
    for (const ObjID& requirement : row ? row->GetRequirements() : List<ObjID>()) {
        if (requirement.Category() == EnumCategory::Building && stock.openLevel == 0)
            stock.openLevel = requirement.Value1();
    }
    return stock;
}

// Any category other than Soldier and Vehicle gets the aircraft key. Vehicle with "10" gives
// "BASE_UI_VEHICLE_GARAGE_DETAIL_DESC_10".
std::string HousingKey(EnumCategory units, std::string_view end) {
    const std::string_view housing = units == EnumCategory::Soldier   ? "INN"
                                     : units == EnumCategory::Vehicle ? "VEHICLE_GARAGE"
                                                                      : "AIRCRAFT_GARAGE";
    return "BASE_UI_" + std::string(housing) + "_DETAIL_DESC_" + std::string(end);
}
std::string HousingText(EnumCategory units, std::string_view end) {
    return Util::Text(HousingKey(units, end));
}
std::string_view DismissKey(EnumCategory units) {
    return units == EnumCategory::Soldier ? "COMMON_UI_BUTTON_FIRE" : "COMMON_UI_BUTTON_DISCARD";
}

void UnitPanel::Show(const ObjID& unit) const {
    // The order here is the order of the rows in the sheet. An empty weapon marks a figure that
    // doesn't depend on one, so WeaponTypes() must differ from the weapons named here.
    static constexpr struct {
        EnumBuffCategory stat;
        WeaponTypes weapon;  // only for aircraft
        std::string_view iconKey, nameKey;
    } kFigures[] = {
        {EnumBuffCategory::MaxLife, {}, "SPR_STATE_LIFE", "BATTLE_STAT_INFORMATION_005"},
        {EnumBuffCategory::BaseDamage, {}, "SPR_STATE_HERO_BASEDAMAGE", "BATTLE_STAT_INFORMATION_035"},
        {EnumBuffCategory::BaseDamage, WeaponTypes::WEAPON_MISSILE, "SPR_STATE_CANNON", "BATTLE_STAT_INFORMATION_036"},
        {EnumBuffCategory::BaseDamage, WeaponTypes::WEAPON_SHOOTING, "SPR_STATE_GUN", "BATTLE_STAT_INFORMATION_037"},
        {EnumBuffCategory::Defense, {}, "SPR_STATE_DEFENSE", "BATTLE_STAT_INFORMATION_006"},
        {EnumBuffCategory::CriticalDamage, {}, "SPR_STATE_HR", "BATTLE_STAT_INFORMATION_034"},
    };
    const bool isAircraft = unit.Category() == EnumCategory::Aircraft;
    const auto figures = FiguresOf(unit);
    std::vector<Figure> rows;
    for (const auto& [stat, weapon, iconKey, nameKey] : kFigures) {
        const bool isDamage = stat == EnumBuffCategory::BaseDamage, isOfWeapon = weapon != WeaponTypes();
        // Aircraft show damage per weapon, the others as a single figure. So an aircraft skips the
        // plain damage row and gets five rows, while a soldier skips the missile and gun rows and
        // gets four.
        if (isDamage && isOfWeapon != isAircraft) continue;
        // The row is added before a figure is found, so a stat without one still appears, with
        // empty texts. The reference holds only until the next emplace_back.
        Figure& row = rows.emplace_back(Figure{.iconKey = iconKey, .nameKey = nameKey});
        for (const UnitFigure& figure : figures) {
            // If several figures match, the last one stays.
            if (figure.stat != stat || (isOfWeapon && figure.weapon != weapon)) continue;
            row.value = Util::BattleStatValueToAmountString(figure.base);
            row.change = Util::BattleStatGapValueToAmountString(figure.base, figure.buffed);
        }
    }
    sheetState->ShowItems<FigureRow>(std::move(rows), &Figure::nameKey);
    lblTitle->text = HousingText(unit.Category(), "10");
    lblName->text = Util::GetNameFrom(unit);
    unitSlot->Show(unit);
}
// The keys are views of the literals in kFigures, so they stay valid after Show() has returned.
void UnitPanel::FigureRow::OnUpdatedBlock(const Figure& figure) {
    Util::SpriteTo(sprIcon, figure.iconKey);
    lblName->text = Util::Text(figure.nameKey);
    lblState->text = figure.value;
    lblAddState->text = figure.change;
}

}  // namespace game
