/*
 * Checks how text typed by players is searched for banned words and characters, marked in colour
 * and blotted out. Whole words and parts of words come from two tables, and banned characters from
 * a third. The fixture fills all of them before each test and destroys them afterwards, and a test
 * may refill one in between. The samples mix Latin, Korean and emojis because results must fall on
 * whole characters, not on bytes.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_BANNED_INCLUDE_WORDS.h"
#include "data/tables/COMMON_BANNED_CHARACTER.h"
#include "data/tables/COMMON_BANNED_WORDS.h"
#include "data/typed/PlayerText.h"

namespace game {
namespace {

template <class T>
void Fill(const std::string& rows) {
    // The old instance has to go first, so that neither its rows nor what PostLoad made of them
    // reach the next case.
    T::DestroyInstance();
    T::Instance().LoadText("[FIELDNAMES]\nKIND\tText\n[TABLE]\n" + rows, "banned");
    T::Instance().PostLoad();
}

struct PlayerText : testing::Test {
    PlayerText() {
        // Both word tables end in a row with an empty text. It must be ignored, because an empty
        // part would be found in any sentence.
        Fill<COMMON_BANNED_WORDS>("1\tBad\n2\tÉVIL\n3\t나쁜\n4\t\n");
        Fill<CLIENT_BANNED_INCLUDE_WORDS>("1\tbadger\n2\tbad\n3\tÉVIL\n4\t욕\n5\t\n");
        Fill<COMMON_BANNED_CHARACTER>("");
    }
    ~PlayerText() override {
        COMMON_BANNED_WORDS::DestroyInstance();
        CLIENT_BANNED_INCLUDE_WORDS::DestroyInstance();
        COMMON_BANNED_CHARACTER::DestroyInstance();
    }
};

TEST_F(PlayerText, FindsBannedWordsAndParts) {
    struct Case {
        const char* text;
        bool asWord, asPart;
    };
    // Spaces, tabs and line breaks separate words, but punctuation doesn't, so "bad!" is found
    // only as a part. Case is ignored beyond ASCII too, as "évil" shows. The double space in the
    // last case leaves an empty word, which must not match the empty row.
    const Case cases[] = {
        {"", false, false},          {"you BAD guy", true, true},  {"you\tbad\r\nguy", true, true},
        {"bad!", false, true},       {"xbadx", false, true},       {"ba d", false, false},
        {"évil", true, true},        {"그 나쁜 사람", true, true}, {"쌍욕이", false, true},
        {"good  guy", false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(Util::HasBannedWordInSentence(c.text), c.asWord);
        EXPECT_EQ(Util::HasBannedWordInSentence(c.text, Util::CheckFull::Yes), c.asPart);
    }
    // The longer "badger" fits as well and comes earlier in the table, but the shorter part is
    // reported.
    EXPECT_EQ(Util::FindIncludeBannedWord("xBADGER"), "bad");
}

TEST_F(PlayerText, MarksAndBlotsWholeCharacters) {
    struct Case {
        const char* text;
        const char* marked;  // banned parts begin with R for the red colour; null: there are none
        const char* corrected;
        const char* correctedFully;
    };
    // One star replaces one character, so É and 욕 get a single star in spite of their several
    // bytes. Neighbouring hits stay separate marks. İ can grow when it is put in lower case and
    // the emoji needs two UTF-16 units, so positions found in a converted text could be off in the
    // original.
    const Case cases[] = {
        {"You BAD guy", "You RBAD[-] guy", "You *** guy", "You *** guy"},
        {" xbadbadx  BaD ", " xRbad[-]Rbad[-]x  RBaD[-] ", " xbadbadx  *** ", " x******x  *** "},
        {"İ😀 ÉVILs", "İ😀 RÉVIL[-]s", "İ😀 ÉVILs", "İ😀 ****s"},
        {"쌍욕 나쁜", "쌍R욕[-] 나쁜", "쌍욕 **", "쌍* **"},
        {"good", nullptr, "good", "good"},
        {"", nullptr, "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        std::optional<std::string> marked = Util::ChangeColor_BannedWord(c.text);
        // The colour code is 8 characters long. The search may start from the beginning each time,
        // as the R that replaces a code can't be found again.
        for (std::size_t at = 0; marked && (at = marked->find("[D7433E]")) != marked->npos;)
            marked->replace(at, 8, "R");
        EXPECT_EQ(marked, c.marked ? std::optional<std::string>(c.marked) : std::nullopt);
        EXPECT_EQ(Util::CorrectBannedWord(c.text), c.corrected);
        EXPECT_EQ(Util::CorrectBannedWord(c.text, Util::CheckFull::Yes), c.correctedFully);
    }
    EXPECT_EQ(Util::ChangeColor_BanChar("a<b"), "a[D7433E]<[-]b");
    EXPECT_EQ(Util::ChangeColor_BanChar("  <"), "  [D7433E]<[-]");
    EXPECT_EQ(Util::ChangeColor_FormatChar("a!"), std::nullopt);
    EXPECT_EQ(Util::ChangeColor_BannedCharacter("a😀"), "a[D7433E]😀[-]");
}

TEST_F(PlayerText, BansTheCharactersOfTheTableAndEmojis) {
    struct Case {
        const char* name;
        const char* row;
        const char* banned;
        const char* allowed;
    };
    // Numbers are hexadecimal: 0041 bans A, not the digit 4. A range may run backwards, so 7A to
    // 61 covers a to z but not the brace at 7B. A range from 0 and a row with a caret ban nothing.
    // Emojis are banned without any row, yet the digit 1 passes, although Unicode counts digits
    // among its emoji characters.
    const Case cases[] = {
        {"a character", "A", "A", "\n"},
        {"its number", "0041", "A", "4"},
        {"a range", "U+7A-0061", "axz", "{"},
        {"many numbers", "1100,2,61", "aZ", "\x01"},
        {"from zero", "0-7F", "", "abc1"},
        {"a caret", "^41", "", "A^"},
        {"no numbers", "가힣", "", "가"},
        {"behind a rare character", "𐍈41", "𐍈", "A"},
        {"emojis", "", "😀", "1"},
        {"a skin's color", "", "🏻", "a"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Fill<COMMON_BANNED_CHARACTER>("1\t" + std::string(c.row) + "\n");
        // One banned character is enough for a hit. An empty sample stands for a row that bans
        // nothing, so no hit is expected.
        EXPECT_EQ(Util::HasBannedCharacterInWord(c.banned), *c.banned != 0);
        EXPECT_FALSE(Util::HasBannedCharacterInWord(c.allowed));
    }
}

TEST_F(PlayerText, TellsKindsOfTexts) {
    struct Case {
        const char* text;
        bool isNumeric, isAscii, isSpecial, isSpecialButSpace;
    };
    // A number may have spaces around it and one sign, but must fit into an int, which 99999999999
    // doesn't. Signs and the dot aren't special characters. A space or line break is, unless
    // spaces are allowed, and then "a b!" still fails for its exclamation mark. The second column
    // is true for any text of ASCII characters that isn't empty.
    const Case cases[] = {
        {"", false, false, false, false},    {" -12 ", true, true, true, false},
        {"+7", true, true, false, false},    {"+-7", false, true, false, false},
        {"1.5", false, true, false, false},  {"99999999999", false, true, false, false},
        {"a\nb", false, true, true, false},  {"a b!", false, true, true, true},
        {"a한", false, false, false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(Util::IsNumericWord(c.text), c.isNumeric);
        EXPECT_EQ(Util::IsAlphaNumericWord(c.text), c.isAscii);
        EXPECT_EQ(Util::IsSpecialChar(c.text), c.isSpecial);
        EXPECT_EQ(Util::IsSpecialCharAllowSpace(c.text), c.isSpecialButSpace);
    }
}

}  // namespace
}  // namespace game
