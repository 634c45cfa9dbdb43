/*
 * Runs the text helpers on short literals and compares whole results, so a changed edge case shows
 * up as a different text. The tests share one global callback, which the last of them sets and
 * clears again.
 */
#include <gtest/gtest.h>

#include "core/text/Text.h"
#include "core/text/TextReplaceParam.h"

namespace game {
namespace {

TEST(Text, SplitsLinesAtEveryKindOfBreak) {
    struct Case {
        const char* text;
        std::vector<std::string_view> lines;
    };
    // "\r\n" is one break, not two, and a break at the very end opens no further line:
    // "a\n\n\r\nb\r\n" gives a, two empty lines and b.
    const Case cases[] = {
        {"a\r\nb\nc\rd", {"a", "b", "c", "d"}},
        {"a\n\n\r\nb\r\n", {"a", "", "", "b"}},
        {"\n", {""}},
        {"", {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(SplitLines(c.text), c.lines);
    }
}

TEST(Text, TrimsAndComparesWithoutLetterCase) {
    EXPECT_EQ(Trim(" \t a b \r\n"), "a b");
    EXPECT_EQ(Trim(" \t "), "");
    EXPECT_EQ(ToLower("Äb[TABLE]"), "Äb[table]");  // only ASCII letters change
    EXPECT_TRUE(StartsWithIgnoringCase("[Table] x", "[TABLE]"));
    EXPECT_FALSE(StartsWithIgnoringCase("[Tab", "[TABLE]"));
}

TEST(Text, WritesBytesAsDigitsAndReadsThem) {
    EXPECT_EQ(ToHex("\n\xFF"), "0aff");
    EXPECT_EQ(FromHex("0aFF"), "\n\xFF");
    // An odd count of digits or a single foreign character refuses the whole text.
    for (const char* const other : {"0af", "0x", "a-", "+1"}) EXPECT_FALSE(FromHex(other)) << other;
}

TEST(Format, WritesNumbersAsPeopleDo) {
    // A float widened to double would show as 0.10000000149, and neither 100000 nor 0.0001 may
    // turn into an exponent.
    EXPECT_EQ(*Format("{0} {1} {2} {3}", 100'000.0, 12.3 * 7 + 100, 0.1f, 0.0001), "100000 186.1 0.1 0.0001");
}

TEST(TextReplaceParam, LetsItsCallbackChangeTheText) {
    const FormatArgument count[] = {3};
    std::string text = "{0} men";
    Util::TextReplaceParam(text, count);
    EXPECT_EQ(text, "{0} men");
    Util::CallBack_TextReplaceParam = [](std::string& changed, auto param) {
        changed = *FormatAll(changed, param) + "!";
    };
    Util::TextReplaceParam(text, count);
    // The callback is static and would go on changing the texts of later tests.
    Util::CallBack_TextReplaceParam = nullptr;
    EXPECT_EQ(text, "3 men!");
}

}  // namespace
}  // namespace game
