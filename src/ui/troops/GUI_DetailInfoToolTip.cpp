/*
 * Fills a tooltip with a unit's weapons and armour class. ShowAll picks the layout for aircraft or
 * for other units, then follows the unit's id through the tables to its attribute class and its
 * attacks. TitleOf and ContentsOf turn each attack into text, and NameOfClass serves both the
 * titles and the armour line. A missing table row gives empty text instead of stopping the
 * display.
 */
#include "ui/troops/GUI_DetailInfoToolTip.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "engine/Named.h"

namespace game {

static std::string NameOfClass(std::int64_t attributeClass) {
    const auto* const row = COMMON_BATTLE_VALUE::Instance().GetUNITATTRIBUTE(attributeClass);
    return row ? Util::Text(row->TextKey) : std::string();
}

// Names just the first class that this one is better than, even if the table lists several. The
// base advantage is divided by 100 for display, so a value of 2500 would be shown as 25.
static std::string TitleOf(const BattleAttackRow& attack, std::int64_t attributeClass, bool isAircraft) {
    const auto* const own = COMMON_BATTLE_VALUE::Instance().GetUNITATTRIBUTE(attributeClass);
    if (!own) return {};
    const std::string weaker = own->BetterThan.empty() ? std::string() : NameOfClass(own->BetterThan[0]);
    const auto bonus = COMMON_BATTLE_VALUE::BATTLE_STAT_BASE_ADVANTAGE_DAMAGE / 100;
    if (!isAircraft) return Util::TextFormat("BASE_UI_STATTOOLTIP_WEAPON_TITLE_1", weaker, bonus);
    const WeaponTypes weapon = attack.WeaponType();
    const std::string name = Util::Text(weapon == WeaponTypes::WEAPON_SHOOTING  ? "COMMON_UI_HELICOPTER_WEAPON_2"
                                        : weapon == WeaponTypes::WEAPON_MISSILE ? "COMMON_UI_HELICOPTER_WEAPON_1"
                                                                                : "");
    return Util::TextFormat("BASE_UI_STATTOOLTIP_WEAPON_TITLE_2", name, weaker, bonus);
}

// "Range 1-8 against ground units, aircraft". Attacks that don't reach aircraft lose the part from the comma on.
static std::string ContentsOf(const BattleAttackRow& attack) {
    using enum EnumCategory;
    // One match is enough for either group, so an attack that hits only vehicles gets the same
    // ground text as one that hits soldiers and bosses.
    const auto targets = attack.Targetable();
    const auto hits = [&](std::initializer_list<EnumCategory> any) {
        return std::ranges::find_first_of(targets, any) != targets.end();
    };
    const bool hitsAircraft = hits({Aircraft});
    const std::string ground =
        hits({Soldier, Vehicle, Artillery, Structure, Boss}) ? Util::Text("COMMON_UI_ATTACK_TARGET_1") : std::string();
    const std::string air = hitsAircraft ? Util::Text("COMMON_UI_ATTACK_TARGET_2") : std::string();
    std::string text = Util::Text("BASE_UI_STATTOOLTIP_WEAPON_EXPLAIN");
    // Without a comma, find gives npos, and min then keeps the whole text. The cut comes before
    // the values are filled in, so a comma inside a filled-in name can't be taken for the
    // separator.
    if (!hitsAircraft) text.resize(std::min(text.find(','), text.size()));
    const auto filled = Format(text, attack.MinRange(), attack.MaxRange(), ground, air);
    // A translated pattern that can't be filled leaves the line empty.
    return filled.Ok() ? *filled : std::string();
}

void GUI_DetailInfoToolTip::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_DetailInfoToolTip::ShowAll);
}
void GUI_DetailInfoToolTip::ShowAll() {
    const bool isAircraft = m_param.unit.Category() == EnumCategory::Aircraft;
    // Both layouts are set every time, so exactly one is visible and only that one is filled
    // below.
    Show(&obj_type1.object(), isAircraft);
    Show(&obj_type2.object(), !isAircraft);
    const Layout& layout = isAircraft ? *obj_type1 : *obj_type2;

    const auto* const unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(m_param.unit);
    const auto* const look = unit ? COMMON_UNIT_PUBLIC_INFO::Instance().GetTABLE(unit->GetPublicKIND()) : nullptr;
    // The class is reached through the unit's public row; if either row is missing, 0 is looked up
    // instead.
    const std::int64_t attributeClass = look ? look->AttributeClass : 0;
    std::vector<const BattleAttackRow*> attacks;
    for (const ObjID& attack : unit ? unit->GetAttacks() : List<ObjID>()) {
        const auto* const row =
            COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(attack.KIND()));
        if (row) attacks.push_back(row);
    }
    // Cuts surplus attacks or pads with null. A soldier with three attacks keeps the first, while
    // an aircraft with one gets a null second entry.
    attacks.resize(isAircraft ? 2 : 1);
    for (std::size_t i = 0; i < layout.weapons.size(); ++i) {
        // A layout may have more weapon groups than there are attacks. The surplus ones are
        // blanked, so they don't keep the text of a unit shown before.
        const BattleAttackRow* const attack = i < attacks.size() ? attacks[i] : nullptr;
        layout.weapons[i].lbl_title->text = attack ? TitleOf(*attack, attributeClass, isAircraft) : std::string();
        layout.weapons[i].lbl_contents->text = attack ? ContentsOf(*attack) : std::string();
    }
    layout.lbl_type->text = Util::TextFormat("BASE_UI_STATTOOLTIP_ARMOR_TITLE", NameOfClass(attributeClass));
}

static const Named<GUI_DetailInfoToolTip> s_named;

}  // namespace game
