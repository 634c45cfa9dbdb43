/*
 * Checks the texts that skill tooltips build from numbers in other tables. A tooltip row names
 * types of values and the kinds to read them from; each value is scaled by the skill's state,
 * several in one reference are multiplied, and the view options shape the result before it enters
 * the description. The fixture loads the buffs and skills that the sample tooltips point to.
 * Further tests read values through a row made by hand and list a value over the levels of a
 * group.
 */
#include <gtest/gtest.h>

#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct SkillTooltips : testing::Test {
    // The tooltips are freed first because their values come from the other two tables.
    ~SkillTooltips() override {
        tooltips.Free();
        skills.Free();
        buffs.Free();
    }

    // Properties count in ten-thousandths, so 1000 shows as 10%. Each enhancement adds
    // IndexMultiplier: two of them make 1000 + 2 * 500 = 2000, which is 20%.
    COMMON_BUFF_INFO& buffs = LoadSample<COMMON_BUFF_INFO>(
        "[TABLE]\nKIND IndexDepth IndexMultiplier Properties\n5 9 500 (MaxLife.1006:3:1000)");
    COMMON_BATTLE_SKILL_INFO& skills = LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
        [TABLE]
        KIND  BaseDamage  BaseDamageRevise  Repeat  CoolTime  TooltipTypeOrder  EnhanceType             EnhanceValue
        1     100         true              3       1700      1                 battle_skill_BaseDamage 1000
        2     150         true              3       -1500     2                 battle_skill_BaseDamage 1000
        3     200         true              3       1700      1                 battle_skill_Repeat     1000
    )");
    // A reference with two types pairs each with the kind at the same position and multiplies the
    // values: damage 100 times 3 repeats is the 300 of strike_1. The cool time of 1700 is
    // multiplied by 0.001 to give 1.7.
    CLIENT_SKILL_TOOLTIP_INFO& tooltips = LoadSample<CLIENT_SKILL_TOOLTIP_INFO>(R"(
        [TABLE]
        TooltipKey  Desc             Reference_TooltipType1                       Reference_Kind1  TextKey1  Reference_TooltipType2  Reference_Kind2  Group
        strike_1    "{0} in {1}{2}"  battle_skill_BaseDamage,battle_skill_Repeat  1,1              Damage    battle_skill_CoolTime   1                7
        strike_2    "{0} in {1}{2}"  battle_skill_BaseDamage,battle_skill_Repeat  2,2              Damage    battle_skill_CoolTime   2                7
        other       "{0}"            battle_skill_BaseDamage,battle_skill_Repeat  1                Damage    -                       -                8
        buff        "{0}"            buff_Properties_Mul                          5                Life      -                       -                9
        strike_3    "{0} in {1}{2}"  battle_skill_BaseDamage,battle_skill_Repeat  3,3              Damage    battle_skill_CoolTime   3                7
        [REFERENCEVIEWOPTION]
        ReferenceType          ForcePlus  UseDecimal  Multiplier  AddSymbol
        battle_skill_CoolTime  true       true        0.001       s
    )");
};

TEST_F(SkillTooltips, FillTheirPlacesWithValuesOfOtherTables) {
    struct Case {
        const char* name;
        const char* key;
        SkillState state;
        const char* text;
    };
    // The hero's factor of 1.5 makes 100 * 1.5 * 3 = 450. Two enhancements of 1000 add 20%, so 300
    // becomes 360, in colour because it changed. The enhancing skill must be the one that the
    // reference names, hence no change from skills 2 and 3. A type without a kind beside it turns
    // the whole product into 0.
    const Case cases[] = {
        {"plain", "strike_1", {}, "300 in 1.7s"},
        {"the hero's level counts where the skill says so", "strike_1", {.skillRevise = 1.5f}, "450 in 1.7s"},
        {"a sign is dropped", "strike_2", {}, "450 in 1.5s"},
        {"enhanced", "strike_1", {.enhance = 2, .qdtBattleSkill = skills.GetTABLE(1)}, "[E88011]360[-] in 1.7s"},
        {"enhanced in another place", "strike_1", {.enhance = 2, .qdtBattleSkill = skills.GetTABLE(2)}, "300 in 1.7s"},
        {"enhanced in another value", "strike_1", {.enhance = 2, .qdtBattleSkill = skills.GetTABLE(3)}, "300 in 1.7s"},
        {"a buff", "buff", {}, "10%"},
        {"an enhanced buff", "buff", {.enhance = 2}, "[E88011]20%[-]"},
        {"fewer kinds than types", "other", {}, "0"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(tooltips.GetTABLE(c.key)->GetSkillDesc(c.state), c.text);
    }
    // A row has no fifth reference, and asking for one gives an empty text.
    EXPECT_EQ(tooltips.GetTABLE("strike_1")->GetReferenceValue(5), "");
}

TEST_F(SkillTooltips, TellWhatSkillsLetLoose) {
    Table* const sources[] = {
        &LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND CoolTime\n7 30"),
        &LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND BaseDamage\n1 7 20"),
        &LoadSample<COMMON_MAGIC_OBJECT_INFO>("[TABLE]\nKIND MaxLife MaxLifeRevise LifeTime\n1 40 true 50"),
        &LoadSample<COMMON_PROJECTILE_INFO>(R"(
            [TABLE]
            KIND  EmittedInFlight
            1     {"MaxSpawn":2,"UnitCount":6,"ReviseUnitCount":1}
            2     -
        )"),
    };
    using enum EnumSkillReferenceType;
    // With a factor of 1.5, the life of 40 becomes 60 and the unit count of 6 becomes 9, since
    // their rows ask for it; the attack's damage and the life time stay as they are. An attack's
    // cool time is taken from the public row that PublicKIND names. Projectile 2 emits nothing and
    // gives 0.
    const std::tuple<EnumSkillReferenceType, int, const char*> cases[] = {
        {battle_attack_CoolTime, 1, "30"},
        {battle_attack_BaseDamage, 1, "20"},
        {magic_object_MaxLife, 1, "60"},
        {magic_object_LifeTime, 1, "50"},
        {projectile_EmittInFlight_MaxSpawn, 1, "2"},
        {projectile_EmittInFlight_UnitCount, 1, "9"},
        {projectile_EmittInFlight_UnitCount, 2, "0"},
    };
    for (const auto& [type, kind, text] : cases) {
        // A row made by hand needs only one type and one kind. Both point into cases, which
        // outlives the row.
        SkillTooltipRow row;
        row.Reference_TooltipType1 = {&type, 1};
        row.Reference_Kind1 = {&kind, 1};
        EXPECT_EQ(row.GetReferenceValue(1, {.skillRevise = 1.5f}), text) << static_cast<int>(type);
    }
    for (Table* const source : sources) source->Free();
}

TEST_F(SkillTooltips, ListTheLevelsOfWhatChangesWithThem) {
    // The three strikes share group 7 and give 300, 450 and 600 for the same reference. The value
    // of the row that was asked is the green one.
    const std::string second = Util::MakeLabelColorBBCodeText("450", FONT_COLOR::GREEN_1);
    EXPECT_EQ(tooltips.GetTABLE("strike_2")->GetSkillDesc({}, SkillLevels::Shown),
              "450 in 1.5s\n\nDamage : 300/ " + second + "/ 600");
    // Group 8 has a single row, so there are no levels to compare and only the line break remains.
    EXPECT_EQ(tooltips.GetTABLE("other")->GetSkillDesc({}, SkillLevels::Shown), "0\n");
}

}  // namespace
}  // namespace game
