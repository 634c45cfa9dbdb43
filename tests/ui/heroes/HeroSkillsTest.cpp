// How windows list and explain a hero's skills.
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "handlers/Receive.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"
#include "net/answer/INFO_CONTENTSTATE.h"
#include "net/proto/INFO_CONTENTSTATE.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/tooltips/GUI_SkillToolTip.h"

namespace game {
namespace {

// Hero 7 has one skill for explore battles, and two others, the second of which comes with grade 3.
struct HeroSkills : GuiFixture {
    HeroSkills() {
        LoadSample<COMMON_HERO_GRADE_INFO>(R"(
            [CONST]
            DEFAULT_GRADE_LEVEL          5
            MAX_PIECE_COUNT              4
            HERO_LIMITSKILL_UNLOCK_GRADE 6)");
        // Grades 4 and 5 are left out on purpose of the lookup: a grade without a row gives an
        // empty list.
        LoadSample<COMMON_HERO_INFO>(R"(
            [GRADE]
            KIND  GradeLV  GradePiece  Skills
            7     1        0           (HeroSkill.1:1)
            7     2        0           (HeroSkill.1:2)
            7     3        0           (HeroSkill.1:3),(HeroSkill.2:1)
            7     6        0           (HeroSkill.1:3),(HeroSkill.2:2))");
        LoadSample<COMMON_EXPLORE_HERO_INFO>(R"(
            [GRADE]
            KIND  GradeLV  BattleSkills
            7     1        (HeroSkill.9:1)
            7     2        (HeroSkill.9:1)
            7     3        (HeroSkill.9:1)
            7     6        (HeroSkill.9:1))");
        // The place in LinkSkills is the skill's level, counted from 1: skill 1 is battle skill 11
        // at level 1 and 12 at levels 2 and 3.
        LoadSample<COMMON_SKILL_INFO>(R"(
            [TABLE]
            KIND  SkillType    LinkSkills
            1     BattleSkill  (BattleSkill.11),(BattleSkill.12),(BattleSkill.12)
            2     BattleSkill  (BattleSkill.20),(BattleSkill.20)
            9     BattleSkill  (BattleSkill.11))");
        LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
            [TABLE]
            KIND  Name    Desc  ModeType  Targetable
            11    Shot    SHOT  2         Soldier,Aircraft,Structure
            12    Salvo   SHOT  2         Vehicle
            20    Shield  SHOT  1         Soldier)");
        LoadSample<CLIENT_SPRITE_INFO>(R"(
            [CONST]
            UNIT_DELTAFORCE_ICON_SLOT  SOLDIER
            UNIT_VEHICLE_ICON_SLOT     TANK
            UNIT_AIRCRAFT_ICON_SLOT    PLANE)");
        LoadSample<CLIENT_SKILL_TOOLTIP_INFO>("[TABLE]\nTooltipKey Desc\nSHOT \"It hurts.\"");
        hero.id = ObjID(EnumCategory::Hero, 7, 1);
        hero.level = 10;
        hero.step = {2, 0};
        // The level in this ID is 0, and yet the +4 shows at every level of skill 1 below. An
        // enhancement belongs to the kind of skill and not to one of its levels.
        hero.SkillEnhances = {ObjID(EnumCategory::HeroSkill, 1, 0, 4)};
    }
    // "1:2+4": a skill, its level, and how far it is enhanced; "new" or "locked" may follow.
    std::string Rows(Util::HeroStep step, const GradeSkillSheet::Look& look = {}) const {
        std::string text;
        // The step is the grade being looked at, which may differ from the hero's own in
        // hero.step. Rows needs both to tell what is locked for him.
        for (const auto& row : GradeSkillSheet::Rows(hero, step, look)) {
            text +=
                (text.empty() ? "" : " ") + std::to_string(row.skill.KIND()) + ":" + std::to_string(row.skill.Value1());
            if (row.enhance) text += "+" + std::to_string(row.enhance);
            if (row.isNew) text += "new";
            // Two kinds of locked rows are told apart here: one still shows the level, the other
            // keeps it back.
            if (row.isLocked) text += row.showsLevel ? "locked" : "hidden";
        }
        return text;
    }
    GradeSkillSheet::Hero hero;
};

TEST_F(HeroSkills, StandAsTheGradeHasThem) {
    // Skill 2 first comes with grade 3, but it is already listed at grade 1, locked and with the
    // level it will start at.
    EXPECT_EQ(Rows({1, 0}), "9:1 1:1+4 2:1locked");
    // Skill 1 rises from level 1 to 2 at this grade and still isn't marked as new; the mark is for
    // skills that weren't there before, such as skill 2 at grade 3.
    EXPECT_EQ(Rows({2, 0}, {.marksNew = true, .hidesLockedLevels = true}), "9:1 1:2+4 2:1hidden");
    EXPECT_EQ(Rows({3, 0}, {.marksNew = true}), "9:1 1:3+4 2:1new");
    EXPECT_EQ(Rows({4, 0}), "");  // there is no such grade
}

// The row needs the content state to be enabled and a grade of at least 6, the unlock grade from
// the constants. What it holds then depends on the hero himself.
TEST_F(HeroSkills, ALimitSkillComesFirstOnceItExists) {
    EXPECT_EQ(Rows({6, 0}), "9:1 1:3+4 2:2");
    // Root points into these bytes, so they have to stay alive until the update below is done.
    const auto state = ToBytes(answer::INFO_CONTENTSTATE{
        .ContentStateID = static_cast<std::uint32_t>(EnumContentState::ENABLE_HEROLIMITSKILL)});
    Global::ContentStateManager().Upsert(*static_cast<const proto::INFO_CONTENTSTATE*>(Root(state)));
    // The hero is still at grade 2 and only looks at grade 6, so the row is locked. No skill is
    // drawn, which leaves an empty ID, written as 0:0.
    EXPECT_EQ(Rows({6, 0}), "0:0hidden 9:1 1:3+4 2:2");
    hero.step = {6, 0};
    EXPECT_EQ(Rows({6, 0}), "0:0 9:1 1:3+4 2:2");  // the limit skill isn't drawn yet
    hero.HeroRandSkills = {ObjID(EnumCategory::HeroSkill, 2, 0, 3)};
    // The drawn skill carries level 0 in its ID and is shown at level 1. Its +3 stays its own: the
    // ordinary skill 2 further on is the same kind and shows none.
    EXPECT_EQ(Rows({6, 0}), "2:1+3 9:1 1:3+4 2:2");
    // Grade 3 lies below the unlock grade, so the drawn skill doesn't appear although the hero has
    // it.
    EXPECT_EQ(Rows({3, 0}), "9:1 1:3+4 2:1");
}

// The template depends on the side and on the sort of skill. An icon left of the middle gets the
// plain one, an icon on the right the reversed one, and passive skills and those of explore
// battles share the passive pair.
TEST_F(HeroSkills, AreExplainedBesideTheirIcon) {
    const ObjID shot(EnumCategory::HeroSkill, 1, 1), shield(EnumCategory::HeroSkill, 2, 1);
    const struct {
        const char* name;
        ShownSkill skill;
        float x;
        const char* templateID;
        const char* title;
        // How many target icons are lit. Shot names Soldier, Aircraft and Structure, which makes
        // 3; Salvo names only Vehicle. The passive templates show none, even for Shot when it is
        // used in explore battles.
        int targets;
    } cases[] = {
        {"active, to the left", {.skill = shot}, -10, "GUI_SkillToolTip_Active", "[545454]Shot[-]", 3},
        {"another level", {.skill = shot.ModValue1(2)}, 10, "GUI_SkillToolTip_Reverse", "[545454]Salvo[-]", 1},
        {"enhanced",
         {.skill = shot, .enhance = 2},
         10,
         "GUI_SkillToolTip_Reverse",
         "[545454]Shot[-] [E88011][+2][-]",
         3},
        {"passive", {.skill = shield}, 10, "GUI_SkillToolTip_passive_Reverse", "[545454]Shield[-]", 0},
        {"of explore battles",
         {.skill = shot, .isExplore = true},
         -10,
         "GUI_SkillToolTip_passive",
         "[545454]Shot[-]",
         0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const GUI_SkillToolTip* const tip = Util::OpenSkillToolTip(c.skill, {.position = {c.x, 0}});
        ASSERT_TRUE(tip);
        EXPECT_EQ(tip->PrefabID(), c.templateID);
        EXPECT_EQ(tip->lbl_title->text, c.title);
        EXPECT_NE(tip->lbl_contents->text.find("It hurts."), std::string::npos);
        EXPECT_EQ(std::ranges::count_if(tip->spr_Applyments, [](const auto& icon) { return icon->active(); }),
                  c.targets);
        step();
    }
    // Skill 1 links to three battle skills, so there is nothing to explain at level 9 and no tip
    // opens.
    EXPECT_FALSE(Util::OpenSkillToolTip({.skill = shot.ModValue1(9)}, {}));
    // The tip closes by itself after 2 seconds: it is open at 1.9 and gone at 2.1. Held as a Ref,
    // since it may have been destroyed by the time of the last check, which therefore tests the
    // pointer first.
    const Ref<GUI_SkillToolTip> tip = Util::OpenSkillToolTip({.skill = shot}, {.openTime = 2});
    pass(1.9);
    EXPECT_TRUE(tip->IsOpened());
    pass(0.2);
    EXPECT_FALSE(tip && tip->IsOpened());
}

}  // namespace
}  // namespace game
