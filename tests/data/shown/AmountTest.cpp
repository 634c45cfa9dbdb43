/*
 * Writes amounts as short or full numbers and compares the texts. The look given by the caller
 * sets decimals and separators, while the culture and the number groups are global state that
 * outlasts a call. The tests therefore choose them first and put them back at the end.
 */
#include <gtest/gtest.h>

#include "data/shown/Amount.h"
#include "data/shown/CultureInfo.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Test.h"
#include "engine/Widgets.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Util::AmountLook;

TEST(Amount, IsShortOrInFull) {
    Util::SetCultureInfoName("");
    struct Case {
        std::int64_t amount;
        AmountLook look;
        const char* text;
    };
    // Short amounts are cut, not rounded: 1999 is 1.9K, never 2K. From three digits before the
    // point the decimals go, so 99'999 is 99.9K but 123'456 is 123K. T is the largest unit, hence
    // 1,000T. INT64_MIN needs care because its positive counterpart does not fit into 64 bits.
    const Case cases[] = {
        {0, {}, "0"},
        {999, {}, "999"},
        {1000, {}, "1K"},
        {1999, {}, "1.9K"},
        {1999, {.decimalUnit = 2}, "1.99K"},
        {1160, {.decimalUnit = 2}, "1.16K"},  // binary fractions would make it 1.15K
        {1050, {.decimalUnit = 2}, "1.05K"},
        {1999, {.showDecimal = false}, "1K"},
        {99'999, {}, "99.9K"},
        {123'456, {}, "123K"},
        {-1500, {}, "-1.5K"},
        {1'000'000'000'000'000, {}, "1,000T"},
        {1'000'000'000'000'000, {.showSeparator = false}, "1000T"},
        {INT64_MIN, {}, "-9,223,372T"},
        {INT64_MIN, {.fullset = true}, "-9,223,372,036,854,775,808"},
        {1'234'567, {.fullset = true, .showSeparator = false}, "1234567"},
    };
    for (const Case& c : cases) EXPECT_EQ(Util::MakeAmountString(c.amount, c.look), c.text);

    // As a double, 1.15 lies slightly below its decimal value, so simply cutting it would show
    // 1.14.
    EXPECT_EQ(Util::MakeAmountStringF(1.15, {.decimalUnit = 2}), "1.15");
    EXPECT_EQ(Util::MakeAmountStringF(-0.99), "-0.9");
    EXPECT_EQ(Util::MakeAmountStringF(1999.99), "1.9K");
    // In full the fraction is rounded to two places, whereas the short form above cuts it.
    EXPECT_EQ(Util::MakeAmountStringF(1234.567, {.fullset = true}), "1,234.57");
    // Huge values are held at the largest unsigned 64-bit number, about 18,446,744 million
    // millions.
    EXPECT_EQ(Util::MakeAmountStringF(1e300, {}), "18,446,744T");
}

TEST(Amount, FollowsTheLanguage) {
    Util::SetCultureNumGroupSpec(10'000, {"만", "억", "조", "경"});
    EXPECT_EQ(Util::MakeAmountString(12'345), "1.2만");
    EXPECT_EQ(Util::MakeAmountStringInvariant(12'345), "12.3K");
    // A group size of 0 brings back the units K and up.
    Util::SetCultureNumGroupSpec(0, {});
    EXPECT_EQ(Util::MakeAmountString(12'345), "12.3K");

    // A culture without number rules of its own here, or an invalid name, falls back to comma and
    // point.
    const std::pair<const char*, const char*> cultures[] = {
        {"de-DE", "1.234.567,5"}, {"fr-FR", "1\u202f234\u202f567,5"}, {"ar-SA", "1,234,567.5"},
        {"xx-YY", "1,234,567.5"}, {"no culture", "1,234,567.5"},
    };
    for (const auto& [name, text] : cultures) {
        Util::SetCultureInfoName(name);
        EXPECT_EQ(Util::MakeAmountStringF(1'234'567.5, {.fullset = true}), text) << name;
    }
    Util::SetCultureInfoName("");
}

TEST(Amount, OnAMarkEndsWhereNobodyCounts) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nMAX_COUNT_NUDGE 99\n");
    auto& label = (new SceneObject("mark"))->add<Label>();
    struct Case {
        int count;
        const char* text;
        bool shown;
    };
    // The constant 99 is the highest count written out; above it a plus is added. At 0 the text is
    // still set, but the object is hidden.
    for (const Case& c : {Case{0, "0", false}, {99, "99", true}, {100, "99+", true}}) {
        Util::SetCountIconUI(&label.object(), &label, c.count);
        EXPECT_EQ(label.text, c.text);
        EXPECT_EQ(label.object().active(), c.shown);
    }
    COMMON_CONST_INFO::Instance().Free();
    reset();
}

}  // namespace
}  // namespace game
