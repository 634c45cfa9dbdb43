/*
 * Loads small buff and item tables and checks the lines made from them: the values of one buff, a
 * list over several buffs, and the names of rewards.
 */
#include <gtest/gtest.h>

#include "data/shown/BuffLines.h"
#include "data/shown/CategoryNames.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(BuffLines, TellAllThatABuffDoes) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget   Properties
        10    Passive  Own        (Commander)  (Labor.0:ADD:5)(TimeBonus.0:MUL:1500)
        20    Passive  Own        (Commander)  (Labor.0:ADD:7)
    )");
    const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(ObjID(EnumCategory::Buff, 10));
    std::string values;
    for (const auto& [title, value] : Util::BuffAllToString(buff)) values += value + " ";
    // ADD is written as it is, while MUL counts ten-thousandths, so 1500 becomes +15%.
    EXPECT_EQ(values, "+5 +15% ");
    // Only the first property is used here, not the time bonus. The list below likewise gives one
    // line for each buff.
    EXPECT_EQ(Util::BuffToString(buff).value, "+5");
    const std::vector buffs{ObjID(EnumCategory::Buff, 10), ObjID(EnumCategory::Buff, 20)};
    EXPECT_EQ(Util::GetRoleBuffText(List<ObjID>(buffs)), " +5\n +7");
    EXPECT_EQ(Util::BuffFullString(nullptr), "");
}

TEST(CategoryNames, NameRewardsWithTheirAmount) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND  Name\n1     Food\n8     Hour");
    // Items put an x before their amount and resources append it directly. An item without a row,
    // or a category like Gem, gives an empty name, without the amount.
    const std::pair<ObjID, const char*> cases[] = {
        {ObjID(EnumCategory::Item, 8, 3), "Hour x3"},
        {ObjID(EnumCategory::Resource, 1, 50), "Food50"},
        {ObjID(EnumCategory::Item, 99, 3), ""},
        {ObjID(EnumCategory::Gem, 1, 3), ""},
    };
    for (const auto& [reward, name] : cases) EXPECT_EQ(Util::GetRewardNameFrom(reward), name);
    EXPECT_EQ(Util::GetNameFrom(EnumBuffCategory::TimeRepair), "TimeRepair");
    // The bare placeholder leaves the number as it is, with no unit.
    EXPECT_EQ(Util::GetFormatOfMeasureFrom(EnumBuffCategory::TimeDestroy), "{0}");
}

}  // namespace
}  // namespace game
