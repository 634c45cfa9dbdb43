/*
 * Checks the texts of name tags and the color markup around them. The first test covers the plain
 * joining of level, nick and name, the second the colors that depend on the kind of tag and its
 * owner, and the last the conversions between numbers, hex strings and colors.
 */
#include <gtest/gtest.h>

#include "data/shown/NameTag.h"

namespace game {
namespace {

TEST(NameTag, JoinsWhatIsThere) {
    struct Case {
        const char *level, *nick, *name, *tag;
    };
    // An empty part takes its brackets or blank with it, so a level alone ends without a space. A
    // zero-width space after a bracket stops the label from reading it as a tag.
    const Case cases[] = {
        {"12", "ABC", "Kim", "Lv.12 [ABC]Kim"},
        {"12", "", "Kim", "Lv.12 Kim"},
        {"12", "ABC", "", "Lv.12 [ABC]"},
        {"", "ABC", "Kim", "[ABC]Kim"},
        {"", "", "Kim", "Kim"},
        {"12", "", "", "Lv.12"},
        {"", "", "", ""},
        {"", "sub", "[url=x]Kim", "[\u200Bsub][\u200Burl=x]Kim"},  // brackets in names aren't read as markup
    };
    for (const Case& c : cases) EXPECT_EQ(Util::MakeNameTagText(c.level, c.nick, c.name), c.tag);
}

TEST(NameTag, ShowsWhoseItIs) {
    const TagLook mine{EnumNameTagType::Field, EnumNameTagTarget::Me};
    // Level and name are wrapped separately, and the blank between them stays outside the markup.
    EXPECT_EQ(Util::MakeNameTagText("12", "", "김", mine),
              Util::MakeLabelColorBBCodeText("Lv.12", FONT_COLOR::WHITE_1) + " " +
                  Util::MakeLabelColorBBCodeText("김", FONT_COLOR::ORANGE_1));
    EXPECT_EQ(Util::FindTagUIData(mine)->LevelBG, "SPR_FIELD_LEVEL_BG_GREEN");
    EXPECT_EQ(Util::GetTagLabelColor({EnumNameTagType::UI_01, EnumNameTagTarget::Me}), FONT_COLOR::WHITE_1);
    EXPECT_EQ(Util::GetTextGuildName("", "Kim", 2), Util::MakeLabelColorBBCodeText("Kim", FONT_COLOR::GREEN_1));
    EXPECT_EQ(Util::GetTextGuildNameColor("A", "Kim"), "[A]Kim");
    EXPECT_EQ(Util::GetTextLevelName(7, "Kim"), "Lv.7 Kim");
    EXPECT_EQ(Util::GetTextPosition(3, "4"), "X:3, Y:4");
}

TEST(FontColor, WritesColorsAsMarkup) {
    // 0.5 * 255 is 127.5 and is rounded up to 128, hex 80. The alpha of 0.3 isn't written.
    EXPECT_EQ(Util::MakeColoredBBCodeText("a", {0.5, 1, 0, 0.3f}), "[c][80FF00]a[-][/c]");
    EXPECT_EQ(Util::MakeColoredBBCodeText("", {}), "");
    // 256 doesn't fit into a byte and wraps around to 0.
    EXPECT_EQ(Util::MakeColor(256, 0, 255), (engine::Color{0, 0, 1, 1}));
    // Here the highest byte is red and the lowest alpha, but in the hex string below alpha comes
    // first: ff, 00, FF, 00 is an opaque green.
    EXPECT_EQ(Util::MakeRGBAToColor(0xFF000000), (engine::Color{1, 0, 0, 0}));
    EXPECT_EQ(Util::HexStringToColor(" ff00FF00 "), (engine::Color{0, 1, 0, 1}));
    EXPECT_EQ(Util::HexStringToColor("#FF0000"), std::nullopt);
    EXPECT_NE(Util::GetLabelColor(FONT_COLOR::RED_1), Util::GetLabelColor(FONT_COLOR::TOOLTIP_GREEN_1));
    EXPECT_EQ(Util::GetLabelColor(FONT_COLOR::COLOR_END_DONT_USE), engine::Color());
}

}  // namespace
}  // namespace game
