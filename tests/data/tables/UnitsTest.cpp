/*
 * Checks that units of different tables answer alike through IQDTBattleUnit. Bosses are tested for
 * their phases and, with a generated row, for the column behind each method. Artillery, structures
 * and magic objects are then looked up through QdtManager by category and kind, because that is
 * how code without the concrete table meets them. Columns that a table lacks are answered by fixed
 * values.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// The kinds of a unit's weapons or skills.
std::vector<std::uint64_t> Kinds(List<ObjID> ids) {
    std::vector<std::uint64_t> kinds;
    for (const ObjID& id : ids) kinds.push_back(id.KIND());
    return kinds;
}

TEST(Bosses, HaveWeaponsAndSkillsOfEachPhase) {
    // The kind 70000 doesn't fit into 16 bits, so a getter that cut it short would be noticed.
    const auto& table = LoadSample<COMMON_UNIT_BOSS_INFO>(R"(
        [TABLE]
        KIND  PublicInfoKIND  Properties        Phase    Attacks_0         Attacks_1         Attacks_2         Skills_1
        1     70000           (CC.Aircraft:10)  (5,3,1)  (BattleAttack.1)  (BattleAttack.2)  (BattleAttack.3)  (BattleSkill.4)
    )");
    const IQDTBattleUnit& boss = *table.GetTABLE(1);
    EXPECT_EQ(boss.GetCategory(), EnumCategory::Boss);
    EXPECT_EQ(boss.GetPublicKIND(), 70000);
    EXPECT_EQ(boss.GetPhase(), glm::ivec3(5, 3, 1));
    // Asked without a phase, a boss answers with the weapons of phase 0.
    EXPECT_EQ(Kinds(boss.GetAttacks()), std::vector<std::uint64_t>{1});
    const struct {
        int phase;
        std::vector<std::uint64_t> weapons, skills;
    } cases[] = {{-1, {}, {}}, {0, {1}, {}}, {1, {2}, {4}}, {2, {3}, {}}, {3, {}, {}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.phase);
        EXPECT_EQ(Kinds(boss.GetWeapons(c.phase)), c.weapons);
        EXPECT_EQ(Kinds(boss.GetSkills(c.phase)), c.skills);
    }
    EXPECT_EQ(table.GetTABLE(1)->Properties.size(), 1u);
    EXPECT_TRUE(boss.GetBuffProperties().empty());  // battles ignore its properties
}

// A method that names its column wrongly returns nothing, as if the table didn't have it.
TEST(Units, AnswerFromTheColumnsThatTheirTableHas) {
    auto& table = COMMON_UNIT_BOSS_INFO::Instance();
    // The text is generated from the table's own layout, so a new column is filled without a
    // change here. The filled values matter: with empty columns, a wrongly named one would look
    // the same as the right one.
    table.LoadText(FillTableText(table.Layout(), 1), "filled");
    const auto& row = *table.GetTABLE().First();
    const IQDTBattleUnit& unit = row;
    // Brings integers and fractions to one type, so that a single comparison covers them all.
    const auto numbers = [](auto... values) { return std::vector<double>{static_cast<double>(values)...}; };
    // Both lists must keep the same order, as values are compared by position. A getter and its
    // column may differ in name, such as GetBaseDefense and Defense.
    EXPECT_EQ(numbers(unit.GetTier(), unit.GetMaxLife(), unit.GetAvailableSP(), unit.GetBaseDefense(),
                      unit.GetDodgeRating(), unit.GetTraction(), unit.GetWalkSpeed(), unit.GetRunSpeed(),
                      unit.GetRotateRate(), unit.GetTurretRate(), unit.GetHoveringHeight(), unit.GetLOS()),
              numbers(row.Tier, row.MaxLife, row.AvailableSP, row.Defense, row.DodgeRating, row.Traction, row.WalkSpeed,
                      row.RunSpeed, row.RotateRate, row.TurretRate, row.HoveringHeight, row.LOS));
    EXPECT_TRUE(unit.GetIsAcquirableSP());
    EXPECT_EQ(Kinds(unit.GetRewardEffects()), Kinds(row.RewardEffects));
    EXPECT_EQ(Kinds(unit.GetDashEffects()), Kinds(row.DashEffects));
    EXPECT_EQ(Kinds(unit.GetOnDestorySkills()), Kinds(row.OnDestroy));
    EXPECT_EQ(Kinds(row.GetRequirements()), Kinds(row.Requirements));
    EXPECT_EQ(Kinds(row.GetConsumptions()), Kinds(row.Consumptions));
}

TEST(Units, OfBattlesAloneAnswerAsTheirTableMeansIt) {
    LoadSample<COMMON_UNIT_ARTILLERY_INFO>(R"(
        [TABLE]
        KIND  Tier  Properties        Skills           IsDestroyable
        1     3     (CC.Aircraft:10)  (BattleSkill.4)  0
    )");
    LoadSample<COMMON_STRUCTURE_INFO>(R"(
        [TABLE]
        KIND  IsAttackable  IsDestroyable  MaxLife  OnTimer
        1     -1            -1             -5       (BattleSkill.4)
        2     1             0              5        -
    )");
    LoadSample<COMMON_MAGIC_OBJECT_INFO>(R"(
        [TABLE]
        KIND  IsDestroyable  MaxLife  OnTimer
        1     1              7        (BattleSkill.4)
    )");
    // A structure with -1 can't be attacked but can be destroyed: the first flag must be above 0,
    // the second only different from 0. Its life of -5 is passed on unchanged. Skills under
    // OnTimer don't count as the unit's skills. The samples give magic objects no tier, and theirs
    // is 1, while that of structures is 0.
    const struct {
        EnumCategory category;
        int kind, tier, maxLife;
        bool isAttackable, isDestroyable;
        std::size_t skills;
    } cases[] = {
        {EnumCategory::Artillery, 1, 3, 0, true, false, 1},
        {EnumCategory::Structure, 1, 0, -5, false, true, 0},
        {EnumCategory::Structure, 2, 0, 5, true, false, 0},
        {EnumCategory::MagicObject, 1, 1, 7, false, true, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << static_cast<int>(c.category) << "." << c.kind);
        const auto* const unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(c.category, c.kind));
        ASSERT_TRUE(unit);
        EXPECT_EQ(unit->GetCategory(), c.category);
        EXPECT_EQ(unit->GetTier(), c.tier);
        EXPECT_EQ(unit->GetMaxLife(), c.maxLife);
        EXPECT_EQ(unit->IsAttackableUnit(), c.isAttackable);
        EXPECT_EQ(unit->GetIsDestroyable(), c.isDestroyable);
        EXPECT_EQ(unit->GetSkills(0).size(), c.skills);
        EXPECT_TRUE(unit->GetBuffProperties().empty());
        int visited = 0;
        // The callback returns true at its first unit, which ends the walk and becomes the result.
        // Structures have two rows, and still only one is visited.
        EXPECT_TRUE(QdtManager::ForEachUnit(c.category, [&](const IQDTBattleUnit&) { return ++visited > 0; }));
        EXPECT_EQ(visited, 1);
    }
}

}  // namespace
}  // namespace game
