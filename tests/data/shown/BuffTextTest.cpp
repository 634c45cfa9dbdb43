/*
 * Checks how buff values become signed, coloured texts and titles, and how colours are packed into
 * numbers. Flags of eBuffString shape the text, and the operator tells whether a value is a
 * number, a rate or a factor. Rows of CLIENT_BUFF_CONTENT_INFO supply titles and say whether more
 * of an effect is good. That table is a shared instance, so the tests that fill it free it again
 * at the end.
 */
#include <gtest/gtest.h>

#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum eBuffString;
using Op = EnumBuffOperator;

// The notation also changes the unit: for Minute the value is in seconds, so -3600 gives -60, and
// 30 is cut to 0 and loses its sign.
TEST(BuffText, WritesNumbersRatesAndFactors) {
    // Rates count ten-thousandths: 1234 is 12.34%, cut to 12.3% by DECIMAL_1. Factors use the same
    // scale, so 15'000 is x1.5 and 10'000, which changes nothing, is treated like a rate of 0.
    // Such neutral values are written under DEFAULT but give an empty text with SHOWALLSIGN alone.
    // INVERSE turns the sign that is shown.
    const std::pair<std::string, const char*> cases[] = {
        {Util::PercentToBuffString(1500), "+15%"},
        {Util::PercentToBuffString(1234), "+12.34%"},
        {Util::PercentToBuffString(1234, DEFAULT | DECIMAL_1), "+12.3%"},
        {Util::PercentToBuffString(-250), "-2.5%"},
        {Util::PercentToBuffString(-250, DEFAULT | INVERSE), "+2.5%"},
        {Util::PercentToBuffString(-250, DEFAULT | HIDEALLSIGN | HIDESYMBOL), "2.5"},
        {Util::PercentToBuffString(0), "0%"},
        {Util::PercentToBuffString(0, DEFAULT | DECIMAL_ALWAYS), "0.0%"},
        {Util::PercentToBuffString(0, SHOWALLSIGN), ""},
        {Util::MultiplierToBuffString(15'000), "x1.5"},
        {Util::MultiplierToBuffString(10'000, DEFAULT | DECIMAL_ALWAYS), "x1.0"},
        {Util::MultiplierToBuffString(10'000, SHOWALLSIGN), ""},
        {Util::NumericToBuffString(12'345), "+12,345"},
        {Util::NumericToBuffString(30, DEFAULT, EnumBuffNotation::Minute), "0"},
        {Util::NumericToBuffString(-3600, DEFAULT, EnumBuffNotation::Minute), "-60"},
        {Util::NumericToBuffString(150, DEFAULT | HIDESYMBOL, EnumBuffNotation::Percents), "+1.5%"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(BuffText, TurnsSignAndColourAsItsEffectWants) {
    const std::uint64_t price = ObjID(EnumBuffCategory::TimeBonus, 0).ContentID();
    // The table gives this effect the direction -1, so less of it is better.
    LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
        [BUFFEFFECT]
        BuffEffectID  MajorOperator  PositiveDirection  BuffNotation
        TimeBonus     ADD            -1                 None
    )");
    // Expected texts are built with the same helper, so the cases test which colour is chosen and
    // not how it is written.
    const auto colored = [](const char* text, FONT_COLOR color) { return Util::MakeLabelColorBBCodeText(text, color); };
    // The direction -1 turns the sign: -30 is shown as +30, and in green, since it helps. For DIS
    // the neutral 10'000 is taken off first, so 12'000 is +20% and 10'000 is a gray 0%.
    // COLORREVERSE changes the colour but not the sign. A BuffValue holds several parts: the
    // operator picks one, and without an operator the first that is not zero is shown, here 500
    // before 12'000.
    const std::pair<std::string, std::string> cases[] = {
        {Util::BuffValueToString(ObjID(price, Op::ADD, -30)), "+30"},
        {Util::BuffValueToString(ObjID(price, Op::ADD, -30), DEFAULT | COLORED), colored("+30", FONT_COLOR::GREEN_1)},
        {Util::BuffValueToString(ObjID(price, Op::EQ, 1)), ""},
        {Util::BuffValueToString(price, 30, Op::NONE), "-30"},
        {Util::BuffValueToString(price, BuffValue(5, 500), Op::MUL), "-5%"},
        {Util::BuffValueToString(ObjID(1, Op::DIS, 12'000)), "+20%"},  // for an unknown effect, more is better
        {Util::BuffValueToString(ObjID(1, Op::DIS, 10'000), DEFAULT | COLORED), colored("0%", FONT_COLOR::GRAY_1)},
        {Util::BuffValueToString(1, 50, Op::ADD, DEFAULT | COLORED | COLORREVERSE), colored("+50", FONT_COLOR::RED_1)},
        {Util::BuffValueToString(1, BuffValue(0, 500, 12'000)), "+5%"},
        {Util::BuffValueToString(1, BuffValue()), ""},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
    CLIENT_BUFF_CONTENT_INFO::Instance().Free();
}

TEST(BuffText, TellsWhatLiesBetweenTwoBuffs) {
    const auto& buffs = LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Properties
        1     (MaxLife.1006:DIS:11000)
        2     (MaxLife.1006:DIS:12000)
        3     (MaxLife.1006:MUL:500)
        4     (MaxLife.1006:MUL:700)
    )");
    // Hidden makes two equal buffs give an empty text instead of a zero.
    const auto gap = [&](int from, int to) {
        return Util::BuffGapValueToString(buffs.GetTABLE(from), buffs.GetTABLE(to), DEFAULT, Util::ZeroGap::Hidden);
    };
    // Factors are subtracted, not divided: 12000 - 11000 = 1000, which is 10%.
    EXPECT_EQ(gap(1, 2), "+10%");  // between two factors
    EXPECT_EQ(gap(2, 1), "-10%");
    EXPECT_EQ(gap(3, 4), "+2%");
    EXPECT_EQ(gap(1, 1), "");
}

TEST(BuffText, NamesWhatIsChanged) {
    LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
        [BUFFINFO]
        KIND  BuffEffectID  BuffTarget  Type     Recipient  Textkey  TextKeyOnDIS
        1     (BaseDamage)  (Soldier)   Passive  Own        ATTACK   ATTACK_TIMES
        2     (MaxLife)     (Soldier)   Passive  Own        LIFE     -
    )")
        .PostLoad();
    // The kind 0 in both ids matches table entries that name an effect or target without a number.
    const auto title = [](EnumBuffCategory effect, Util::BuffTitle kind) {
        return Util::BuffTitleString(ObjID::MakeContentID(effect, 0), ObjID::MakeContentID(EnumCategory::Soldier, 0),
                                     EnumBuffType::Passive, EnumBuffRecipient::Own, kind);
    };
    EXPECT_EQ(title(EnumBuffCategory::BaseDamage, Util::BuffTitle::Usual), "ATTACK");
    EXPECT_EQ(title(EnumBuffCategory::BaseDamage, Util::BuffTitle::OfFactor), "ATTACK_TIMES");
    // The dash means that there is no key for factors, so the usual title is taken.
    EXPECT_EQ(title(EnumBuffCategory::MaxLife, Util::BuffTitle::OfFactor), "LIFE");
    // An effect without a row has an empty title.
    EXPECT_EQ(title(EnumBuffCategory::CriticalDamage, Util::BuffTitle::Usual), "");
    CLIENT_BUFF_CONTENT_INFO::Instance().Free();
}

TEST(BuffText, ShowsWhatBuffsAddInBattle) {
    EXPECT_EQ(Util::BattleStatValueToString(1234.567), "1234.57");
    // The gap is the second value minus the first, 12.5 - 10.
    EXPECT_EQ(Util::BattleStatGapValueToString(10, 12.5), "+2.5");
    EXPECT_EQ(Util::BattleStatGapValueToString(10, 10), "");
    EXPECT_EQ(Util::BattleStatGapValueToString(10, 10, Util::ZeroGap::Shown), "0");
    // 1000.5 - 5000 is -3999.5, and the fraction is cut rather than rounded to 4,000.
    EXPECT_EQ(Util::BattleStatGapValueToAmountString(5000, 1000.5), "-3,999");
}

TEST(FontColor, PacksColoursInEachOrder) {
    // No alpha is given, so it is full and shows up as FF in the packed forms. The 0A reveals a
    // lost leading zero or swapped parts.
    const engine::Color color = Util::MakeColor(0x12, 0x34, 0x0A);
    EXPECT_EQ(Util::ToRGB24(color), 0x12340Au);
    EXPECT_EQ(Util::ToRGBA32(color), 0x12340AFFu);
    EXPECT_EQ(Util::ToARGB32(color), 0xFF12340Au);
    EXPECT_EQ(Util::MakeARGBToColor(0xFF12340A), color);
    // The alpha AB is left out of the tag, and leading zeros are kept so that it has six digits.
    EXPECT_EQ(Util::MakeUIColorString("abc", 0xAB00000A), "[00000A]abc[-]");
}

}  // namespace
}  // namespace game
