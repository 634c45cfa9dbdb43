/*
 * Fills one small table for each of five kinds of content, then asks the three Util look-ups for a
 * row by category, always with kind 5 and level 2. Each sample with a power has its own number, so
 * an answer from the wrong table shows up as a wrong power.
 */
#include <gtest/gtest.h>

#include "data/loading/ContentRows.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(ContentRows, AnswerWhatTheirKindOfContentHas) {
    // The row's SubLevel equals DEFAULT_SUBLEVEL, and the look-ups below that name no sublevel
    // still find it.
    LoadSample<COMMON_BUILDING_INFO>("[CONST]\nDEFAULT_SUBLEVEL 1\n[TABLE]\nKIND Level SubLevel BattlePower\n5 2 1 70");
    LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV BattlePower\n2 60");
    LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND LV BattlePower\n5 2 50");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND\n5");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND BattlePower\n5 40");
    const struct {
        EnumCategory category;
        bool isStandard, isProduct;
        std::int64_t power;
    } cases[] = {
        {EnumCategory::Building, true, false, 70}, {EnumCategory::Commander, false, false, 60},
        {EnumCategory::Hero, true, true, 50},      {EnumCategory::Soldier, true, true, 40},
        {EnumCategory::Item, true, true, 0},       {EnumCategory::Guild, false, false, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.category));
        EXPECT_EQ(Util::GetStandardQDT(c.category, 5, 2) != nullptr, c.isStandard);
        EXPECT_EQ(Util::GetProductQDT(c.category, 5, 2) != nullptr, c.isProduct);
        // No row counts as power 0, which is what the item and the guild expect.
        const auto* const strong = Util::GetBattlePowerQDT(c.category, 5, 2, 1);
        EXPECT_EQ(strong ? strong->GetBattlePower() : 0, c.power);
    }
}

}  // namespace
}  // namespace game
