/*
 * Checks how PlainWords turns names of controls into words for a player, and how OneLine brings
 * any text onto one line without control characters.
 */
#include <gtest/gtest.h>

#include "terminal/words/PlainWords.h"

namespace game {
namespace {

TEST(PlainWords, SayWhatAThingIsFor) {
    const std::pair<const char*, const char*> cases[] = {
        {"m_btnGotoShop", "Go to shop"},
        {"btnMinus", "Less"},
        {"_btn_ZoomIn", "Zoom in"},
        {"GUI_BuildingUpgradeWindow", "Building upgrade"},
        {"HEAD_QUARTER", "Head quarter"},
        {"COMMON_UI_BUTTON_RECRUIT", "Recruit"},
        {"sheetblock", ""},
        {"btn01", ""},
    };
    for (const auto& [name, plain] : cases) EXPECT_EQ(PlainWords(name), plain) << name;
}

TEST(PlainWords, KeepTheTerminalFromWhatPlayersWrite) {
    struct Case {
        const char* name;
        std::string text, line;
    };
    // Each broken byte becomes one question mark, so 9B, FF, E2 and 82 give four. That literal is
    // in pieces because the escape \x9B would otherwise take the digits 31 into its number.
    const Case cases[] = {
        {"lines", "one\r\n two\tthree ", "one two three"},
        {"a colour", "\x1B[31mred", "[31mred"},
        {"a title, and a bell", "\x1B]0;mine\x07", "]0;mine"},
        {"the same in one byte of another code", "\xC2\x9B 2J", "2J"},
        {"a text that runs backwards", "\u202Eabc", "abc"},
        {"broken letters",
         "a\x9B"
         "31m\xFF\xE2\x82",
         "a?31m???"},
        {"other scripts", "Жанна 안녕 😀", "Жанна 안녕 😀"},
    };
    for (const Case& c : cases) EXPECT_EQ(OneLine(c.text), c.line) << c.name;
}

}  // namespace
}  // namespace game
