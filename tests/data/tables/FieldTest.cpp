/*
 * These tests check that field objects can be used through the types that other code already
 * knows. Outposts are fetched from QdtManager as products, and mines of world wars are read as
 * ordinary mines. Bonus rows are told apart by their whole key.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_FIELD_BONUS_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_WORLD_WAR_FIELD_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(FieldTables, OutpostsGiveThePlayerNoBuffs) {
    LoadSample<COMMON_FIELD_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  AssetName  Properties             BattlePower
        1     1      tent       (MaxLife.0:MUL:2500)   10
        1     2      tower      (MaxLife.0:MUL:5000)   20
    )");
    // Rows of the building table are registered under the category IsleOutpost and found by KIND
    // and Level.
    const auto* const outpost = QdtManager::GetQDT<IQDTProductObject>(EnumCategory::IsleOutpost, 1, 2);
    ASSERT_TRUE(outpost);
    EXPECT_EQ(outpost->GetName(), "tower");
    EXPECT_EQ(outpost->GetTier(), 2);
    // The row does have Properties, but it doesn't offer them as buffs through the product
    // interface.
    EXPECT_TRUE(outpost->GetBuffProperties().empty());
    // Battle power belongs to another interface of the same row, so a cast across is needed to
    // reach it.
    EXPECT_EQ(dynamic_cast<const IQDTBattlePowerObject*>(outpost)->GetBattlePower(), 20);
    EXPECT_FALSE(QdtManager::GetQDT<IQDTProductObject>(EnumCategory::IsleOutpost, 1, 3));
}

TEST(FieldTables, HaveOneDefaultBonus) {
    const auto& bonuses = LoadSample<COMMON_FIELD_BONUS_INFO>(R"(
        [TABLE]
        CategoryAttacker  CategoryDefender  KIND
        0                 0                 1
        0                 0                 2
        0                 5                 1
        5                 0                 1
    )");
    // Comparing addresses tests every row in one go: the one with key 0, 0, 1 has to be the
    // default, and the others mustn't be. Categories of 0 aren't enough, as the second row with
    // KIND 2 shows.
    for (const auto& bonus : bonuses.GetTABLE()) EXPECT_EQ(bonus.isDefault(), &bonus == bonuses.GetTABLE(0, 0, 1));
}

TEST(FieldTables, OfWorldWarsHaveMinesLikeOthers) {
    const auto& field = LoadSample<COMMON_WORLD_WAR_FIELD_INFO>(R"(
        [MINE]
        KIND  Name  Level  UserPoint
        7     GEMS  3      50
    )");
    // The row converts to a pointer to an ordinary mine, so code for those can take it. UserPoint
    // is read from the row's own type below.
    const COMMON_JAM_MINE_INFO::tagTABLE* const mine = field.GetMINE(7);
    ASSERT_TRUE(mine);
    EXPECT_EQ(mine->Name, "GEMS");
    EXPECT_EQ(mine->Level, 3);
    EXPECT_EQ(field.GetMINE(7)->UserPoint, 50);
}

}  // namespace
}  // namespace game
