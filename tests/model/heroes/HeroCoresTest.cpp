/*
 * Checks how far a hero's cores have come towards their next level, when they are open, and how
 * the gauge shows it. A core grows by the hero's level, his equipment or his skills, depending on
 * its type, and the sample table holds what levels 0 and 1 require. Heroes and items come in as
 * messages, and the results are read through the Util functions.
 */
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "model/heroes/HeroCores.h"
#include "net/answer/INFO_HERO.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

struct HeroCores : SquadsFixture {
    HeroCores() {
        LoadSample<COMMON_HERO_CORE_INFO>(R"(
            [CONST]
            CORE_OPEN 20
            CORE_SKILL_OPEN 3
            [CORETABLE]
            CoreType  CoreLevel  Requirements
            1         0          (Hero.0:20)
            1         1          (Hero.0:30)
            2         0          (Equipment.0:5)
            2         1          (Equipment.0:10)
            3         0          (HeroSkill.0:0)
            3         1          (HeroSkill.0:2))");
    }
};

TEST_F(HeroCores, GrowWithWhatTheirNextLevelTakes) {
    const ObjID pieces[] = {
        {EnumCategory::Equipment, 8, 81}, {EnumCategory::Equipment, 8, 82}, {EnumCategory::Equipment, 8, 83}};
    std::vector<answer::INFO_ITEM> worn;
    // Level 0 of this core takes pieces of level 5 and level 1 takes 10. The piece of level 10
    // counts as 1, that of level 7 as 2 / 5 = 0.4, and that of level 3 as 0. Together 1.4 / 3 is
    // 46 percent, rounded down.
    for (const int level : {10, 7, 3}) {
        worn.push_back({.ItemID = pieces[worn.size()],
                        .Count = 1,
                        .Description = ToBytes(
                            answer::INFO_ITEM_DESC_EQUIPMENT{.LV = static_cast<std::uint8_t>(level), .Installed = 1})});
    }
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = worn});
    const struct {
        const char* name;
        EnumCoreType core;
        int heroLevel, coreLevel;
        CoreProgress progress;
        int next;
    } cases[] = {
        {"half of ten levels", EnumCoreType::Officer, 25, 0, {0, 50}, 1},
        {"more than enough", EnumCoreType::Officer, 40, 0, {0, 100}, 1},
        {"not yet begun", EnumCoreType::Officer, 20, 0, {0, 0}, 1},
        {"the highest", EnumCoreType::Officer, 40, 1, {1, 0}, 1},
        {"of three pieces one and a part", EnumCoreType::Equipment, 25, 0, {0, 46}, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Squads = {{.GameObjID = Squad(1),
                        .Heroes = {{.HeroID = Hero(1),
                                    .LV = c.heroLevel,
                                    .SquadID = 1,
                                    .Equipments = {pieces[0], pieces[1], pieces[2]},
                                    .CoreInfo = {{.Type = static_cast<std::int32_t>(c.core), .LV = c.coreLevel}}}}}}});
        EXPECT_EQ(Util::ProgressOf(HeroOf(1), c.core), c.progress);
        EXPECT_EQ(Util::NextCoreLevel(HeroOf(1), c.core), c.next);
        EXPECT_TRUE(Util::IsCoreOpen(HeroOf(1), c.core));
        EXPECT_FALSE(Util::IsCoreOpen(HeroOf(1), EnumCoreType::Skill)) << "his grade is too low";
    }
}

TEST_F(HeroCores, GrowWithEachSkillThatCan) {
    LoadSample<COMMON_SKILL_INFO>(R"(
        [TABLE]
        KIND  SkillType    LinkSkills
        1     BattleSkill  (BattleSkill.11)
        2     BattleSkill  (BattleSkill.12)
        3     BattleSkill  (BattleSkill.12))");
    LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND MaxEnhance\n11 0\n12 2");
    // Three skills come with grade 3, the same grade that opens the skill core by CORE_SKILL_OPEN.
    LoadSample<COMMON_HERO_INFO>(
        "[GRADE]\nKIND GradeLV GradePiece Skills\n1 3 0 (HeroSkill.1:1)(HeroSkill.2:1)(HeroSkill.3:1)");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = Squad(1),
                    .Heroes = {{.HeroID = Hero(1),
                                .LV = 20,
                                .AwakenLV = 3,
                                .SquadID = 1,
                                .SkillEnhances = {ObjID(EnumCategory::HeroSkill, 2, 1, 1)},
                                .CoreInfo = {{.Type = static_cast<std::int32_t>(EnumCoreType::Skill)}}}}}}});
    EXPECT_TRUE(Util::IsCoreOpen(HeroOf(1), EnumCoreType::Skill));
    // Skill 1 can't be enhanced and is left out of the mean. Skill 2 has 1 of the 2 enhancements
    // needed and skill 3 has none, so (50 + 0) / 2 = 25.
    EXPECT_EQ(Util::ProgressOf(HeroOf(1), EnumCoreType::Skill), (CoreProgress{0, 25})) << "half of one of two";
}

TEST(CoreProgress, FillsAGaugeOnceForEachColor) {
    const struct {
        CoreProgress progress;
        float fill;
        int color;
    } cases[] = {{{0, 0}, 0, 0}, {{4, 50}, 0.5f, 1}, {{2, 100}, 1, 0}, {{12, 0}, 0, 0}};
    for (const auto& c : cases) {
        EXPECT_FLOAT_EQ(c.progress.Fill(), c.fill) << c.progress.level;
        EXPECT_EQ(c.progress.Color(), c.color) << c.progress.level;
    }
}

}  // namespace
}  // namespace game
