// What a unit's attacks do, in numbers and in words.
#include "data/TextFiles.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/troops/UnitFigures.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/troops/GUI_DetailInfoToolTip.h"

namespace game {
namespace {

// Loads small tables that lead from a unit to its attacks and on to their targets, ranges and cool
// times, so that the tests can work out each figure by hand. Aircraft 1 has both attacks and
// soldier 1 has attack 5 alone. Both units share public row 7, which gives them attribute class 1.
struct UnitFigures : TextFiles, GuiPlace {  // a gun fires every half second, and a missile every two seconds
    UnitFigures() {
        LoadTexts(
            "BASE_UI_STATTOOLTIP_WEAPON_TITLE_1\tBeats {0} by {1}\n"
            "BASE_UI_STATTOOLTIP_WEAPON_TITLE_2\t{0} beats {1} by {2}\n"
            "BASE_UI_STATTOOLTIP_WEAPON_EXPLAIN\tFrom {0} to {1} at {2}, {3}\n"
            "BASE_UI_STATTOOLTIP_ARMOR_TITLE\tArmour: {0}\n"
            "COMMON_UI_HELICOPTER_WEAPON_1\tMissile\nCOMMON_UI_HELICOPTER_WEAPON_2\tGun\n"
            "COMMON_UI_ATTACK_TARGET_1\tground\nCOMMON_UI_ATTACK_TARGET_2\tair\nHARD\thard\nSOFT\tsoft\n");
        LoadSample<COMMON_BATTLE_VALUE>(R"(
            [CONST]
            BATTLE_STAT_BASE_ADVANTAGE_DAMAGE  1500
            [UNITATTRIBUTE]
            AttributeClass  BetterThan  TextKey
            1               2           HARD
            2               -           SOFT)");
        LoadSample<COMMON_BATTLE_PUBLIC_INFO>(R"(
            [ATTACK]
            KIND  WeaponType       Targetable        CoolTime  MinRange  MaxRange
            1     WEAPON_SHOOTING  Soldier,Vehicle   499       1.5       8
            2     WEAPON_MISSILE   Aircraft,Soldier  1999      2         9)");
        LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND BaseDamage\n5 1 10\n6 2 100");
        LoadSample<COMMON_UNIT_AIRCRAFT_INFO>(
            "[TABLE]\nKIND PublicInfoKIND MaxLife Attacks Properties\n"
            "1 7 300 (BattleAttack.5),(BattleAttack.6) (CP:BASE:7),(CC.1008:BASE:3),(CC.1006:BASE:9)");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND Attacks\n1 7 (BattleAttack.5)");
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND AttributeClass\n7 1");
    }
};

TEST_F(UnitFigures, CountDamageBySeconds) {
    std::string text;
    for (const UnitFigure& figure : FiguresOf(ObjID(EnumCategory::Aircraft, 1))) {
        text += std::to_string(static_cast<int>(figure.base)) + " ";
    }
    // Life comes first, then one figure per attack in the order of the Attacks column: 10 damage
    // each half second gives 20, and 100 each two seconds gives 50. The cast drops any fraction.
    EXPECT_EQ(text, "300 20 50 ");
}

TEST_F(UnitFigures, TellWhatAUnitHasByItself) {
    using enum EnumBuffCategory;
    const auto* const unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(EnumCategory::Aircraft, 1));
    // The first pair fixes the element type, and the bare braces after it are converted to that
    // type. BaseDamage is 100, not the sum 110 of both attacks. CC is the 3 of its 1008 entry, not
    // the 9 of the 1006 one, and a stat that the row lacks counts as 0.
    for (const auto& [stat, wanted] :
         {std::pair(MaxLife, 300.f), {BaseDamage, 100}, {CP, 7}, {CC, 3}, {CriticalDamage, 0}}) {
        EXPECT_EQ(Util::GetBaseState(unit, stat), wanted) << static_cast<int>(stat);
    }
}

TEST_F(UnitFigures, AreExplainedByWeapon) {
    auto* const tip = Open<GUI_DetailInfoToolTip>({.unit = ObjID(EnumCategory::Aircraft, 1)});
    const auto line = [](const GUI_DetailInfoToolTip::Layout& layout, std::size_t weapon) {
        return layout.weapons[weapon].lbl_title->text + "; " + layout.weapons[weapon].lbl_contents->text;
    };
    // The 1500 of the table is shown as 15. Soldier and Vehicle are both ground, which is named
    // once, and the comma before the unused {3} goes too.
    EXPECT_EQ(line(*tip->obj_type1, 0), "Gun beats soft by 15; From 1.5 to 8 at ground");
    // Ground comes before air here, although the table names Aircraft first.
    EXPECT_EQ(line(*tip->obj_type1, 1), "Missile beats soft by 15; From 2 to 9 at ground, air");
    EXPECT_EQ(tip->obj_type1->lbl_type->text, "Armour: hard");
    // The second call fills the same tooltip, so the old pointer still reads it. With a single
    // attack the other layout is used, whose title leaves out the weapon.
    Open<GUI_DetailInfoToolTip>({.unit = ObjID(EnumCategory::Soldier, 1)});
    EXPECT_FALSE(tip->obj_type1.object().active());
    EXPECT_EQ(line(*tip->obj_type2, 0), "Beats soft by 15; From 1.5 to 8 at ground");
}

}  // namespace
}  // namespace game
