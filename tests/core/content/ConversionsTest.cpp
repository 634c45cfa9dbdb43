/*
 * Checks conversions between the lists of resource points, units, crafts and categories. A value
 * without a counterpart gives the None value of the target list instead of failing, so callers
 * have to expect that result.
 */
#include <gtest/gtest.h>

#include "core/content/Conversions.h"

namespace game {
namespace {

TEST(Conversions, NameTheSameThingsInAnotherList) {
    using enum EnumCategory;
    EXPECT_EQ(Util::ConvertToCategory(EnumResourcePoint::Iron), Iron);
    EXPECT_EQ(Util::ConvertToCategory(EnumResourcePoint::Gold), NoneCategory);
    EXPECT_EQ(Util::ConvertToResourcePoint(Dollar), EnumResourcePoint::Dollar);
    EXPECT_EQ(Util::ConvertToResourcePoint(Building), EnumResourcePoint::NonePoint);
    EXPECT_EQ(Util::ConvertUnitTypeToCategory(EnumUnitType::Unit_Sniper), Soldier);
    // A sniper counts as a soldier, but a hero has no category to go to.
    EXPECT_EQ(Util::ConvertUnitTypeToCategory(EnumUnitType::Unit_Hero), NoneCategory);
    EXPECT_EQ(Util::GetCraftBuffCategory(EnumCraftType::CraftItem_KeyEquip), KeyEquip);
    EXPECT_EQ(Util::GetCraftBuffCategory(EnumCraftType::CraftEquip), NoneCategory);
    EXPECT_TRUE(Util::IsBattlePowerResourcePoint(EnumResourcePoint::BattlePowerLab));
    EXPECT_FALSE(Util::IsCraftItemType(EnumCraftType::CraftImpossible));
}

}  // namespace
}  // namespace game
