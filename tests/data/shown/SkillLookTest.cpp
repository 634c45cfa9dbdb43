/*
 * Checks how the icon of a skill is found. A hero skill has no icon of its own: its link leads to
 * a battle skill or a buff, and that row supplies it. The second half starts from a hero and his
 * grade instead of a skill's ID.
 */
#include <gtest/gtest.h>

#include "data/shown/SkillLook.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(SkillLook, IsThatOfTheBuffOrBattleSkillBehindIt) {
    LoadSample<COMMON_SKILL_INFO>("[TABLE]\nKIND SkillType LinkSkills\n1 BattleSkill (BattleSkill.5),(Buff.6)\n");
    LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND Name SpriteKey\n5 STRIKE strike\n");
    LoadSample<COMMON_BUFF_INFO>("[TABLE]\nKIND Name SpriteKey\n6 SHIELD shield\n");
    const auto iconOf = [](const ObjID& skill) {
        const auto look = Util::GetSkillViewData(skill);
        return look ? look->icon : "none";
    };
    // The last number picks the link, counted from 1: the first leads to battle skill 5, the
    // second to buff 6, and there is no third.
    EXPECT_EQ(iconOf(ObjID(EnumCategory::HeroSkill, 1, 1)), "strike");
    EXPECT_EQ(iconOf(ObjID(EnumCategory::HeroSkill, 1, 2)), "shield");
    EXPECT_EQ(iconOf(ObjID(EnumCategory::HeroSkill, 1, 3)), "none");
    EXPECT_EQ(iconOf(ObjID(EnumCategory::Buff, 6)), "shield");
    EXPECT_EQ(iconOf(ObjID()), "none");

    LoadSample<COMMON_HERO_INFO>("[GRADE]\nKIND GradeLV GradePiece Skills\n7 1 2 (Buff.6),(HeroSkill.1:2)");
    LoadSample<COMMON_EXPLORE_HERO_INFO>("[GRADE]\nKIND GradeLV BattleSkills\n7 1 (HeroSkill.1:1)");
    // The last argument is the KIND of a skill. The hero table has HeroSkill.1:2, which would give
    // shield, but the explore table's HeroSkill.1:1 takes precedence and gives strike. KIND 5 is
    // in neither list.
    EXPECT_EQ(Util::GetSkillViewData(7, 1, 2, 1)->icon, "strike") << "as he has it in explore battles";
    EXPECT_EQ(Util::GetSkillViewData(7, 1, 2, 6)->icon, "shield");
    EXPECT_FALSE(Util::GetSkillViewData(7, 1, 2, 5));
    EXPECT_FALSE(Util::GetSkillViewData(7, 2, 2, 1));
}

}  // namespace
}  // namespace game
