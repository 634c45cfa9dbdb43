/*
 * Checks how the stock of a resource point is put into words, and which portrait and name belong
 * to it.
 */
#include <gtest/gtest.h>

#include "data/rows/ResourcePoint.h"
#include "data/tables/CLIENT_FIELD_RESOURCE_INFO.h"

namespace game {
namespace {

TEST(ResourcePoint, TellsHowFullItIs) {
    CLIENT_FIELD_RESOURCE_INFO::DestroyInstance();
    ASSERT_TRUE(CLIENT_FIELD_RESOURCE_INFO::Instance().LoadText(
        "[FIELDNAMES]\nKIND\tName\tMin\tMax\n[TABLE]\n[AMOUNTSTATE]"
        "\n1\tNONE\t0\t1\n2\tLOW\t1\t5700\n3\tHIGH\t5700\t10000\n4\tFULL\t10000\t10001\n",
        "resources"));
    struct Case {
        std::int64_t max, remain;
        const char* state;
    };
    // The remainder is measured in ten-thousandths of the maximum, with Min included and Max
    // excluded: 56 of 100 is 5600 and LOW, 57 is 5700 and already HIGH. A maximum of 0 counts as
    // NONE, and a share beyond the last row gives an empty text.
    const Case cases[] = {
        {0, 0, "NONE"}, {3, 1, "LOW"}, {100, 56, "LOW"}, {100, 57, "HIGH"}, {100, 100, "FULL"}, {1, 1LL << 62, ""},
    };
    for (const Case& c : cases) EXPECT_EQ(Util::GetIsleResourceAmountStateText(c.max, c.remain), c.state);
    CLIENT_FIELD_RESOURCE_INFO::DestroyInstance();
}

TEST(ResourcePoint, HasANameAndAPortrait) {
    const ObjID gold(EnumCategory::IsleResource, EnumResourcePoint::Gold);
    EXPECT_EQ(Util::GetTextResourcePortraitName(gold), "SPR_FIELD_RESOURCE_ROUND_05");
    // The number alone does not decide: a City has no portrait.
    EXPECT_EQ(Util::GetTextResourcePortraitName(ObjID(EnumCategory::City, 5)), "");
    EXPECT_EQ(Util::GetTextResourceName(gold, 99), "6.5");
}

}  // namespace
}  // namespace game
