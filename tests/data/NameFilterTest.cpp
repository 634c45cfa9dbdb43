/*
 * Checks which characters a name may hold, from single code point ranges up to the full list that
 * the program uses. The filter tests share one pair of lists: a character passes if the include
 * list allows it and the exclude list does not name it. The lists are handed over directly in one
 * test and through an XML file in another, and both must mark the same characters. The detector
 * for simplified Chinese stands apart and needs its table set up first.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "data/settings/NBuildSettings.h"
#include "data/typed/BannedCharacters.h"
#include "data/typed/ChineseDetector.h"
#include "data/typed/UnicodeFilterZQ.h"

namespace game {
namespace {

TEST(BannedCharacters, FindsThemInOverlappingRangesToo) {
    BannedCharacters banned;
    EXPECT_FALSE(banned.IsBannedCharacter("#"));
    banned.Insert('#', '#');
    banned.Insert(0x1F600, 0x1F64F);
    banned.Insert(1000, 2000);
    // Lies inside 1000 to 2000, so a search that looks just at the range with the nearest start
    // would miss 1700: it would find 1500 to 1600 and stop.
    banned.Insert(1500, 1600);
    banned.Insert(1900, 2100);
    banned.Insert(2101, 2102);
    struct Case {
        const char* text;
        bool isBanned;
    };
    // One banned character bans the text. The last case holds the bytes of a lone surrogate, D83D,
    // which is no character and so is not found in a range.
    const Case cases[] = {
        {"", false}, {"ab", false}, {"a#b", true}, {"a😀", true}, {"🤀", false}, {"\xED\xA0\xBD", false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(banned.IsBannedCharacter(c.text), c.isBanned);
    }
    for (const char32_t inside : {1000u, 1700u, 2050u, 2102u}) EXPECT_TRUE(banned.IsBannedCharacter(inside));
    EXPECT_FALSE(banned.IsBannedCharacter(2103));
}

struct NameFilter : testing::Test {
    // An entry is a block or category name, or else the inside of a regex character class, hence
    // the escaped hyphen. The surrogate blocks let in characters above FFFF.
    const std::vector<UnicodeFilterData> include = {
        {.str_Data = "IsHangulSyllables", .b_IsCodeBlock = true},
        {.str_Data = "IsHighSurrogates", .b_IsCodeBlock = true},
        {.str_Data = "IsLowSurrogates", .b_IsCodeBlock = true},
        {.str_Data = "Nd", .b_IsCodeBlock = true},
        {.str_Data = "a-zA-Z \\-"},
        {.str_Data = "IsCyrillic", .b_Allow = false, .b_IsCodeBlock = true},
    };
    const std::vector<std::string> exclude = {"0030", "AC00-AC02", "\\uD83D", "\\u0078-\\u007A"};
};

TEST_F(NameFilter, TellsAndMarksWhatAListAllows) {
    UnicodeFilterBase filter;
    EXPECT_TRUE(filter.IsSupportString(""));
    // Without lists nothing but the empty text is allowed.
    EXPECT_FALSE(filter.IsSupportString("a"));
    EXPECT_EQ(filter.GetFilteredStringBBCode("a", "[c]"), "[c]a[-]");

    filter.SetData(include, exclude);
    // Empty lists leave the former ones in force; otherwise even "한글 Kim-7" would be marked below.
    filter.SetData({}, {});
    struct Case {
        const char* text;
        const char* marked;
    };
    // Each refused character is marked by itself, even next to another. 간 is AC04, just past the
    // excluded range, and 0 is a digit that the exclude list takes out again.
    const Case cases[] = {
        {"한글 Kim-7", "한글 Kim-7"},
        {"ㄱ가각간", "(ㄱ[-](가[-](각[-]간"},
        {"x_0", "(x[-](_[-](0[-]"},
        {"Ж", "(Ж[-]"},
        {"🤀", "🤀"},
        {"a😀", "a(😀[-]"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(filter.GetFilteredStringBBCode(c.text, "("), c.marked);
        EXPECT_EQ(filter.IsSupportString(c.text), std::string_view(c.text) == c.marked);
    }
}

TEST_F(NameFilter, ReadsTheListItWrote) {
    const auto file = std::filesystem::path(testing::TempDir()) / "client_string_unicode_exclude.xml";
    ASSERT_TRUE(UnicodeFilterBase::SaveAsXML(file, include, exclude));
    UnicodeFilterBase filter;
    ASSERT_TRUE(filter.Init(file));
    EXPECT_EQ(filter.GetFilteredStringBBCode("한 Ж각0-", "("), "한 (Ж[-](각[-](0[-]-");
    // Broken XML is refused without harm to the lists already read, so 한 still passes.
    EXPECT_FALSE(filter.InitFromText("<StringFilterSerialzer"));
    EXPECT_TRUE(filter.IsSupportString("한"));
}

TEST(UnicodeFilterZQ, TakesNamesOfAllLanguages) {
    NBuildSettings::Instance().LoadAtResources();
    NBuildSettings::Instance().usePatch = false;  // the list that comes with the program
    const UnicodeFilterZQ& filter = UnicodeFilterZQ::Instance();
    for (const char* name : {"Łukasz-7", "김철수", "محمد", "さくら 桜", "ก้อง", "𠮷野"})
        EXPECT_TRUE(filter.IsSupportString(name)) << name;
    for (const char* name : {"a\nb", "a😀", "[b]", "ㅤ"}) EXPECT_FALSE(filter.IsSupportString(name)) << name;
}

TEST(ChineseDetector, KnowsSimplifiedFormsOnly) {
    ChineseDetector::InitTable();
    // The loop also visits the zero that ends the literal, and that must not count as simplified.
    for (const char32_t simplified : U"这们说个门龙")
        EXPECT_EQ(ChineseDetector::IsChineseSimplified(simplified), simplified != 0);
    for (const char32_t shared : U"中国学人后한A") EXPECT_FALSE(ChineseDetector::IsChineseSimplified(shared));
}

}  // namespace
}  // namespace game
