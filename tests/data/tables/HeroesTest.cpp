/*
 * Heroes are spread over many tables: levels, grades, skills, draws and, for battle, explore rows
 * with public data. The first tests load just the sheets they need and check levels, costs,
 * tickets, squads and experience. The fixture HeroesInBattle then joins the tables that a hero in
 * battle draws on, and its tests ask for units, active skills and revisions. Tables reach each
 * other through shared instances, so a missing one changes the answers instead of stopping the
 * lookup.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Heroes, RiseAsFarAsGradeAndHeadquartersAllow) {
    const auto& heroes = LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  Requirements
        1     1   -
        1     6   -
        1     3   (Awaken.0:2)(Building.1:1)
        1     5   (Building.1:12)
        2     1   -
    )");
    struct Case {
        const char* name;
        int hero, grade, headquarters;
        std::int64_t level;
    };
    // The answer is the level just before the first one whose requirements aren't met. Level 3
    // needs grade 2, so grade 1 ends at 2, although level 2 has no row of its own. Level 5 needs
    // headquarters 12, so 5 of them end at 4. Grade 0 gives level 1 at most, whatever the rows
    // allow.
    const Case cases[] = {
        {"needs a grade", 1, 1, 30, 2},
        {"needs headquarters", 1, 2, 5, 4},
        {"needs nothing", 1, 2, 12, 6},
        {"before the first grade", 1, 0, 0, 1},
        {"has one level", 2, 9, 9, 1},
        {"is unknown", 3, 9, 9, 0},
        {"is unknown, before the first grade", 3, 0, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(heroes.GetHeroMaxLevelOfCondition(c.hero, c.grade, c.headquarters), c.level);
    }
    EXPECT_EQ(heroes.GetHeroMaxLevel(1), 6);
    EXPECT_EQ(heroes.GetHeroList(1).size(), 2u);
}

TEST(Heroes, AreKnownByWhatTheyCost) {
    // The type of an item decides whether it counts as a piece of a hero, so this table has to be
    // there before PostLoad of the heroes.
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type
        50    MATERIAL
        51    PIECE
        52    PIECE
    )");
    auto& heroes = LoadSample<COMMON_HERO_INFO>(R"(
        [DEFAULT]
        KIND  HideInPUB
        1     false
        2     false
        3     true
        [TABLE]
        KIND  LV  Consumptions
        1     1   (Item.50:1)(Resource.52:9)
        1     2   (Item.51:1)(Item.52:1)
        2     1   (Item.51:1)
        [GRADE]
        KIND  GradeLV  GradePiece  Consumptions
        2     1        0           (Item.51:5)
        1     1        3           (Item.51:5)(Item.50:1)
        1     2        1           (Item.51:7)
        1     2        0           -
        3     1        0           (Item.51:5)
        4     1        0           (Item.51:5)
    )");
    heroes.PostLoad();
    heroes.PostLoad();  // a second time changes nothing
    EXPECT_EQ(heroes.GetHeroPieceKindByHeroKind(1), 51);
    EXPECT_EQ(heroes.GetHeroPieceKindByHeroKind(9), 0);
    // Several heroes take piece 51, and hero 1 is the answer although the GRADE row of hero 2
    // stands first. Item 50 is a material and so belongs to no hero as a piece.
    EXPECT_EQ(heroes.GetHeroKindByPieceKind(51), 1);
    EXPECT_EQ(heroes.GetHeroKindByPieceKind(50), 0);
    EXPECT_EQ(heroes.GetTABLEByItemKind(52), heroes.GetTABLE(1, 1));  // the kind may be of any category
    EXPECT_FALSE(heroes.GetTABLEByItemKind(53));
    const auto upgradedWith = [&](int item) {
        // The id is made without an amount, so it matches a consumption of 5 as well as one of 7.
        const auto kinds = heroes.FindInHeroUpgradeConsume(ObjID::MakeContentID(EnumCategory::Item, item));
        return std::vector(kinds.begin(), kinds.end());
    };
    // Each hero is named once, in the order of the GRADE rows. Hero 3 is hidden by HideInPUB, and
    // hero 4 has no DEFAULT row.
    EXPECT_EQ(upgradedWith(51), (std::vector<std::int64_t>{2, 1}));  // only heroes that players get to see
    EXPECT_EQ(upgradedWith(50), (std::vector<std::int64_t>{1}));
    // Item 52 is used for a level only, and this lookup goes through the grades.
    EXPECT_TRUE(upgradedWith(52).empty());
    // Grade 2 has rows for pieces 1 and 0. The higher piece wins, though its row comes first.
    EXPECT_EQ(heroes.GetHeroMaxGrade(1), std::pair(std::int64_t{2}, std::int64_t{1}));
}

TEST(Heroes, AreDrawnForTickets) {
    const auto& draws = LoadSample<COMMON_GACHA_INFO>(R"(
        [TABLE]
        KIND  Consumption  PackageID
        4     (Item.77:2)  (Package.8)
        5     -            (Package.9)
        [TICKETPRICE]
        GachaKIND  ProductKIND
        4          3
        5          1
        4          1
    )");
    // The ticket is the kind of the item that a draw consumes, not its amount. A draw without a
    // consumption and an unknown draw both give 0.
    EXPECT_EQ(draws.GetTicketKindByGachaKIND(4), 77);
    EXPECT_EQ(draws.GetTicketKindByGachaKIND(5), 0);
    EXPECT_EQ(draws.GetTicketKindByGachaKIND(6), 0);

    std::vector<std::int64_t> products;
    for (const auto& product : draws.GetTICKETPRICE(4)) products.push_back(product.ProductKIND);
    EXPECT_EQ(products, (std::vector<std::int64_t>{3, 1})) << "in the order of the file";
}

TEST(Heroes, BringMoreSquads) {
    const auto& heroes = LoadSample<COMMON_HERO_INFO>(R"(
        [TROOPSLOT]
        HeroCounts  TroopSlots
        10          3
        2           1
        5           2
    )");
    struct Case {
        int heroes, squads, next;
    };
    // The row with the most heroes that are already reached gives the squads, and the lowest one
    // not yet reached comes next. With 9 heroes that is the row for 5, so 2 squads, and then the
    // row for 10. The rows aren't sorted in the table.
    for (const Case& c : {Case{0, 0, 2}, {2, 1, 5}, {9, 2, 10}, {10, 3, 0}}) {
        SCOPED_TRACE(c.heroes);
        EXPECT_EQ(heroes.GetAddTroopSlotCountByHero(c.heroes), c.squads);
        const auto* const next = heroes.GetNextTroopSlotData(c.heroes);
        EXPECT_EQ(next ? next->HeroCounts : 0, c.next);
    }
}

TEST(Heroes, GatherExperience) {
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  EXPMAX
        1     1   100
        1     2   200
        1     3   300
        1     4   400
    )");
    EXPECT_EQ(HeroLevelRow::GetEXPDiff(1, 3, 50, 3, 80), 30);
    // Across levels, the rest of the first one, the whole of those between and the start of the
    // last are added: 50 + 200 + 10 = 260.
    EXPECT_EQ(HeroLevelRow::GetEXPDiff(1, 1, 50, 3, 10), 260);
    // Counts to the end of the target level: 70 are left in level 1, and level 2 takes 200.
    EXPECT_EQ(HeroLevelRow::CalcTotalRemainEXP(1, 1, 30, 2), 270);
    // At the highest level the count stops one short of EXPMAX, so 400 becomes 399.
    EXPECT_EQ(HeroLevelRow::CalcTotalRemainEXP(1, 4, 0, 4), 399);

    // 20 and 330 make 350. Level 1 takes 100 and level 2 takes 200, which leaves 50 in level 3.
    // prevEXPMax belongs to the level where the hero started, EXPMax to the one reached.
    const auto risen = HeroLevelRow::CalcAddEXPResult(1, 1, 20, 330);
    EXPECT_EQ(risen.LV, 3);
    EXPECT_EQ(risen.EXP, 50);
    EXPECT_EQ(risen.prevEXPMax, 100);
    EXPECT_EQ(risen.EXPMax, 300);
    EXPECT_FALSE(risen.isMax);
    const auto highest = HeroLevelRow::CalcAddEXPResult(1, 1, 0, 5000);
    EXPECT_EQ(highest.LV, 4);
    // What is left after levels 1 to 3 is 5000 - 600 = 4400. It isn't cut down to the 400 of the
    // last level.
    EXPECT_EQ(highest.EXP, 4400);
    EXPECT_TRUE(highest.isMax);
}

// Sets up hero 1 with an explore row for grade 1 only, so grade 2 shows what happens without one.
// Hero 2 has no grades or levels at all. The LEVEL ranges leave a gap from 11 to 14, and the
// battle power of 4000000000 doesn't fit into a signed 32-bit number.
struct HeroesInBattle : testing::Test {
    HeroesInBattle() {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>(R"(
            [TABLE]
            KIND  Name    AssetName  Scale
            7     PUBLIC  rambo      (2,2,2)
        )");
        LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 1");
        LoadSample<COMMON_SKILL_INFO>(R"(
            [TABLE]
            KIND  SkillType    LinkSkills
            1     BattleSkill  (BattleSkill.10:7)(BattleSkill.11:7)
            2     PassiveBuff  (Buff.11)
        )");
        LoadSample<COMMON_BATTLE_SKILL_INFO>(R"(
            [TABLE]
            KIND  ModeType
            10    1
            11    2
            12    2
        )");
        LoadSample<COMMON_EXPLORE_HERO_INFO>(R"(
            [GRADE]
            KIND  GradeLV  PublicInfoKIND  Attacks            BattleSkills          RunSpeed  IsDestoryable
            1     1        7               (BattleAttack.3)   (BattleSkill.12)      5         0
            [LEVEL]
            KIND  MinLV  MaxLV
            1     1      10
            1     15     20
        )");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND  Name  FullPortraitSpriteKey
            1     JOHN  john_full
            2     JACK  jack_full
            [TABLE]
            KIND  LV  Properties                    BattlePower
            1     1   (SkillRevise.0:MUL:5000)      4000000000
            1     2   (MaxLife.0:MUL:2500)          1
            [GRADE]
            KIND  GradeLV  GradePiece  Skills
            1     1        0           (HeroSkill.2:1)
            1     1        1           (HeroSkill.2:1)(HeroSkill.1:2)
            1     2        1           (HeroSkill.1:1)(HeroSkill.1:3)
        )");
    }
    const COMMON_HERO_INFO& heroes = COMMON_HERO_INFO::Instance();
};

TEST_F(HeroesInBattle, AnswerFromTheirExploreRowOrWithLittle) {
    // As a unit in battle the hero is its explore row, which takes asset and scale from the public
    // row 7. The name stays empty even though that row has one, and the walking speed comes from
    // RunSpeed.
    const auto* const john = QdtManager::GetQDTUnit<IQDTBattleUnit>(EnumCategory::Hero, 1, 1);
    ASSERT_TRUE(john);
    EXPECT_EQ(john->GetLevel(), 1);
    EXPECT_EQ(john->GetName(), "");
    EXPECT_EQ(john->GetAssetName(), "rambo");
    EXPECT_EQ(john->GetScale(), engine::Vec3(2));
    EXPECT_EQ(john->GetWalkSpeed(), 5);
    EXPECT_FALSE(john->IsAttackableUnit());
    EXPECT_FALSE(john->GetIsDestroyable());
    EXPECT_EQ(john->GetWeapons(0).size(), 1u);
    // Weapons and skills are asked for by an index, and one past the end gives an empty list.
    EXPECT_TRUE(john->GetWeapons(1).empty());
    EXPECT_EQ(john->GetSkills(0)[0].KIND(), 12u);
    EXPECT_TRUE(john->GetSkills(1).empty());

    const auto* const later = heroes.GetGRADE(1, 2, 1);  // it has no explore row
    EXPECT_EQ(later->GetPublicKIND(), 0);
    // From here on the values are the fallbacks of a grade without an explore row: normal scale, a
    // speed and life of 1, and no weapons to attack with.
    EXPECT_EQ(later->GetScale(), engine::Vec3(1));
    EXPECT_EQ(later->GetRunSpeed(), 1);
    EXPECT_EQ(later->GetMaxLife(), 1);
    EXPECT_FALSE(later->IsAttackableUnit());
    EXPECT_TRUE(later->GetIsDestroyable());
    EXPECT_TRUE(later->GetSkills(0).empty());

    // The same category leads to another row here: as a product, a hero is its level row, found by
    // KIND and LV.
    const auto* const level = QdtManager::GetQDT<IQDTProductObject>(EnumCategory::Hero, 1, 1);
    EXPECT_EQ(dynamic_cast<const IQDTBattlePowerObject*>(level)->GetBattlePower(), 4'000'000'000);
}

TEST_F(HeroesInBattle, AreUnitsOutsideOfIt) {
    std::vector<std::string_view> names;
    // These units describe the hero outside of battle, so the name and portrait of DEFAULT are
    // there but the scale is 0. Hero 1 comes once in spite of its three grade rows, and hero 2,
    // which has none, doesn't come.
    QdtManager::ForEachUnit(EnumCategory::Hero, [&](const IQDTBattleUnit& hero) {
        names.push_back(hero.GetName());
        EXPECT_EQ(hero.GetBigPortraitSpriteKey(), "john_full");
        EXPECT_EQ(hero.GetScale(), engine::Vec3(0));
        return true;
    });
    EXPECT_EQ(names, (std::vector<std::string_view>{"JOHN"}));
}

TEST_F(HeroesInBattle, FireTheirActiveSkill) {
    const auto* const level = heroes.GetTABLE(1, 1);
    // Grade 1 has hero skill 1 at level 2, whose second link is battle skill 11. For exploring,
    // the skill comes from the explore row instead, which names 12.
    EXPECT_EQ(level->GetActiveSkill(EnumBattle::BATTLE_PVP, 1)->KIND, 11);
    EXPECT_EQ(level->GetActiveSkill(EnumBattle::BATTLE_EXPLORE, 1)->KIND, 12);
    EXPECT_FALSE(level->GetActiveSkill(EnumBattle::BATTLE_PVP, 2));  // it has no skill that players fire
    EXPECT_FALSE(level->GetActiveSkill(EnumBattle::BATTLE_PVP, 3));  // there is no such grade

    const auto* const grade = heroes.GetGRADE(1, 1, 1);
    EXPECT_EQ(grade->GetSkillLevel(1), 2);
    // The grade has two skills, at 0 and 1. Places past the end or below 0 give an empty id.
    EXPECT_TRUE(grade->GetSkillID(2).IsEmpty());
    EXPECT_TRUE(grade->GetSkillID(-1).IsEmpty());
    // Both ends of a level range belong to it, so 20 is found, while 12 falls between the two
    // ranges.
    EXPECT_EQ(grade->GetExploreLevelInfo(20)->MinLV, 15);
    EXPECT_FALSE(grade->GetExploreLevelInfo(12));
}

TEST_F(HeroesInBattle, GetSkillsWithTheirGrades) {
    // The grade row with piece 0 lacks skill 1, so it is new in the row with grade 1 and piece 1,
    // where it has level 2.
    const SkillNewAddInfo skill = heroes.GetNewAddInfo(1, 1);
    EXPECT_EQ(skill.Level, 2);
    EXPECT_EQ(skill.NewAddedGrade, 1);
    EXPECT_EQ(skill.NewAddedPiece, 1);
    EXPECT_TRUE(heroes.GetNewAddInfo(1, 3).IsEmpty());
    EXPECT_TRUE(heroes.GetNewAddInfo(2, 1).IsEmpty());

    // Properties are in ten-thousandths and added to 1, so 5000 gives 1.5.
    EXPECT_FLOAT_EQ(heroes.GetSkillRevise(1, 1), 1.5);
    // Makes MaxLife count as SkillRevise too. Level 2 has only a MaxLife of 2500, which now gives
    // 1.25. Without this table the factor is 1 again, as checked below, so it is worked out on
    // each call.
    LoadSample<COMMON_BUFF_INFO>("[DEFAULT]\nBuffContentID CompatibleContentIDs\n(MaxLife.0) (SkillRevise.0)")
        .PostLoad();
    EXPECT_FLOAT_EQ(heroes.GetSkillRevise(1, 2), 1.25);
    COMMON_BUFF_INFO::DestroyInstance();
    EXPECT_EQ(heroes.GetSkillRevise(1, 2), 1);
    EXPECT_EQ(heroes.GetSkillRevise(1, 3), 1);
}

TEST_F(HeroesInBattle, TurnTheirSkillsIntoConcreteOnes) {
    // Enhances hero skill 1 to 4, which is the last part of the id.
    const ObjID enhances[] = {ObjID(EnumCategory::HeroSkill, 1, 0, 4)};
    struct Case {
        const char* name;
        ObjID skill;
        EnumSkillType type;
        // No list at all and an empty list are different: without one the level of the link is
        // kept, 7 here, while an empty one means that the skill isn't enhanced and gives 0.
        Util::SkillEnhances enhances;
        ObjID concrete;
    };
    const ObjID buff(EnumCategory::IndexBuff, 5, 1);
    // The level of a hero skill picks the link, counted from 1: level 2 leads to 11, and levels 0
    // and 3 lie outside the two links. If a type is asked for, a skill of another type gives an
    // empty id. An id that isn't a hero skill is returned unchanged, but its type is still
    // checked, and IndexBuff counts as PassiveBuff.
    const Case cases[] = {
        {"by its level", {EnumCategory::HeroSkill, 1, 2}, {}, {}, {EnumCategory::BattleSkill, 11, 7}},
        {"enhanced", {EnumCategory::HeroSkill, 1, 1}, {}, enhances, {EnumCategory::BattleSkill, 10, 4}},
        {"not enhanced", {EnumCategory::HeroSkill, 1, 1}, {}, List<ObjID>(), {EnumCategory::BattleSkill, 10, 0}},
        {"level 0", {EnumCategory::HeroSkill, 1, 0}, {}, {}, {}},
        {"a level too high", {EnumCategory::HeroSkill, 1, 3}, {}, {}, {}},
        {"of another type", {EnumCategory::HeroSkill, 2, 1}, EnumSkillType::BattleSkill, {}, {}},
        {"unknown", {EnumCategory::HeroSkill, 3, 1}, {}, {}, {}},
        {"concrete already", buff, EnumSkillType::PassiveBuff, {}, buff},
        {"concrete, of another type", buff, EnumSkillType::BattleSkill, {}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::ConvertHeroSkill(c.skill, c.type, c.enhances), c.concrete);
    }
}

}  // namespace
}  // namespace game
