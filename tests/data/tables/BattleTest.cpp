/*
 * Checks two links between battle tables. An attack takes many of its values from a public row
 * that it names by PublicKIND, and a battle skill names a tooltip that must list its EnhanceType
 * at the place given by TooltipTypeOrder. Mismatches of the second kind only show up in the log,
 * so the test reads it after each row.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(BattleAttacks, ShareTheValuesOfTheirPublicRow) {
    // This KIND is the largest unsigned 32-bit number. It has to pass through both tables without
    // turning negative, or the attack wouldn't find its row.
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>(R"(
        [ATTACK]
        KIND        WeaponType      MaxRange  LinkAttack        BeginEffects
        4294967295  WEAPON_MISSILE  12.5      (BattleAttack.9)  (Effect.1)(Effect.2)
    )");
    const auto& table = LoadSample<COMMON_BATTLE_ATTACK_INFO>(R"(
        [TABLE]
        KIND  PublicKIND  BaseDamage
        1     4294967295  100
        2     8           200
    )");
    const auto* const missile = table.GetTABLE(1);
    EXPECT_EQ(missile->WeaponType(), WeaponTypes::WEAPON_MISSILE);
    EXPECT_EQ(missile->MaxRange(), 12.5f);
    EXPECT_EQ(missile->LinkAttack(), ObjID(EnumCategory::BattleAttack, 9));
    EXPECT_EQ(missile->BeginEffects().size(), 2u);

    // There is no public row 8. The attack keeps its own BaseDamage, and the shared values fall
    // back to 0 and empty lists rather than fail.
    const auto* const lone = table.GetTABLE(2);
    EXPECT_EQ(lone->BaseDamage, 200);
    EXPECT_FALSE(lone->GetPublicInfo());
    EXPECT_EQ(lone->MaxRange(), 0);
    EXPECT_TRUE(lone->BeginEffects().empty());
}

TEST(BattleSkills, AreCheckedAgainstTheirToolTip) {
    LoadSample<CLIENT_SKILL_TOOLTIP_INFO>(R"(
        [TABLE]
        TooltipKey  Reference_TooltipType1  Reference_TooltipType2
        TIP         battle_skill_Repeat     battle_skill_CoolTime
    )");
    // TIP has the cool time in second place, so only order 2 fits, as in row 1. Order 1 finds
    // Repeat, and 3 and 5 find no matching type. Row 2 enhances nothing and isn't checked, though
    // its tooltip is missing.
    const auto& table = LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
        [TABLE]
        KIND  Desc  EnhanceType            TooltipTypeOrder
        1     TIP   battle_skill_CoolTime  2
        2     NONE  none                   0
        3     TIP   battle_skill_CoolTime  0
        4     NONE  battle_skill_CoolTime  2
        5     TIP   battle_skill_CoolTime  1
        6     TIP   battle_skill_CoolTime  3
        7     TIP   battle_skill_CoolTime  5
    )");
    // The complaints are looked up by KIND - 1, so they must stay in step with the rows, whose
    // KINDs run from 1 without a gap.
    const std::string_view complaints[] = {"",
                                           "",
                                           "TooltipTypeOrder is Empty! KIND : 3",
                                           "Could not be found Key! KIND : 4, KEY : NONE",
                                           "The EnhanceType does not match! KIND : 5",
                                           "The EnhanceType does not match! KIND : 6",
                                           "The EnhanceType does not match! KIND : 7"};
    for (const auto& skill : table.GetTABLE()) {
        // Drops what was logged before, so that the log below belongs to this row alone.
        engine::takeLog();
        COMMON_BATTLE_SKILL_INFO::VerifyEnhanceTooltipType(skill);
        const auto log = engine::takeLog();
        const std::string_view complaint = complaints[skill.KIND - 1];
        ASSERT_EQ(log.size(), complaint.empty() ? 0u : 1u) << skill.KIND;
        if (!log.empty()) EXPECT_TRUE(log[0].ends_with(complaint)) << log[0];
    }
}

}  // namespace
}  // namespace game
