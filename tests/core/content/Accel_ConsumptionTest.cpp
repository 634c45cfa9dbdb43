/*
 * Checks how the time of used accelerators is added up.
 */
#include <gtest/gtest.h>

#include "core/content/Accel_Consumption.h"

namespace game {
namespace {

TEST(AccelConsumption, AddsWholeSecondsOfEachKind) {
    using Util::Accel_Consumption;
    const ObjID item(EnumCategory::Item, 7, 2, 9);
    const Accel_Consumption spent[] = {{item, EnumAcceleration::Common, 600, 3},
                                       {item, EnumAcceleration::Common, 1.9, 1}};
    // The count 3 replaces the 2 in the item's ID.
    EXPECT_EQ(spent[0].ItemID, ObjID(EnumCategory::Item, 7, 3, 9));
    // 600 * 3 + 1.9 gives 1801, as the fraction is dropped.
    EXPECT_EQ(Accel_Consumption::GetAccelConsumptionTotalTime(spent), 1801);
}

}  // namespace
}  // namespace game
