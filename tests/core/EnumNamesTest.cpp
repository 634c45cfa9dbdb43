/*
 * Checks the tables that turn enum names into values and back, including shared values and
 * combined flags.
 */
#include <gtest/gtest.h>

#include "core/EnumNames.h"
#include "core/Enums.h"

namespace game {
namespace {

TEST(EnumNames, TurnsNamesIntoValuesAndBack) {
    struct Case {
        const char* text;
        std::optional<EnumForgottonLabLevel> value;
        const char* name;
    };
    // Case doesn't matter in a value's name. As None is -1, a failed parse has to be an empty
    // optional and not a special number.
    const Case cases[] = {
        {"Easy", EnumForgottonLabLevel::Easy, "Easy"},
        {"none", EnumForgottonLabLevel::None, "None"},  // its value is -1
        {"Easier", {}, ""},
        {"", {}, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(ParseEnum<EnumForgottonLabLevel>(c.text), c.value);
        // Where there is no value, 98 is used, which has no name and gives an empty text.
        EXPECT_EQ(EnumName(c.value.value_or(EnumForgottonLabLevel(98))), c.name);
    }
}

TEST(EnumNames, KeepsTheFirstNameOfASharedValue) {
    EXPECT_EQ(EnumAdvertiseType::DailyReward, EnumAdvertiseType::Reward);
    EXPECT_EQ(EnumName(EnumAdvertiseType::Reward), "DailyReward");
    EXPECT_EQ(ParseEnum<EnumAdvertiseType>("Reward"), EnumAdvertiseType::Reward);
}

TEST(EnumNames, AreFoundByTheNameOfTheirEnum) {
    ASSERT_TRUE(EnumNames::Find("EnumCategory"));
    EXPECT_EQ(EnumNames::Find("EnumCategory")->Value("BUILDING"), 101);
    // Unlike the names of values, the enum's own name must match in case.
    EXPECT_FALSE(EnumNames::Find("enumcategory"));
}

TEST(EnumNames, WriteSeveralFlagsAsAList) {
    const EnumNames flags("Flags", {{"None", 0}, {"A", 1}, {"B", 2}, {"AB", 3}, {"C", 4}});
    // Combined names win over single ones, so 7 is "AB, C". If any bit has no name, the whole
    // number is written: 9 is A plus an unnamed 8.
    const std::pair<int, const char*> cases[] = {{0, "None"}, {5, "A, C"}, {7, "AB, C"}, {8, "8"}, {9, "9"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(flags.FlagsText(value), text);
}

}  // namespace
}  // namespace game
