/*
 * Turns amounts into the text that players read. Integers and doubles both become a Number, which
 * goes to Write directly or first through Shorten, which picks the unit. The public functions
 * differ in the group of units they pass: the shared `culture`, which SetCultureNumGroupSpec
 * replaces, or the fixed kStandard. Separators come from CurrentCultureInfo either way, so the
 * invariant texts keep their units but not their separators.
 */
#include "data/shown/Amount.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "data/shown/CultureInfo.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "engine/Widgets.h"

namespace game::Util {
namespace {

constexpr std::uint64_t kShowableDecimalDigit = 100;  // a short amount below this shows decimals

struct NumGroup {
    std::uint64_t size = 1000;
    std::vector<std::string> suffixes = {"K", "M", "B", "T"};
};
const NumGroup kStandard;
// Equals kStandard until SetCultureNumGroupSpec is called.
NumGroup culture;

// The sign is kept apart from the size, so that the lowest int64 fits as well. hundredths runs
// from 0 to 99.
struct Number {
    bool negative = false;
    std::uint64_t whole = 0;
    unsigned hundredths = 0;
};

std::string Write(const Number& number, bool showSeparator, std::string_view suffix = "") {
    const CultureInfo& signs = CurrentCultureInfo();
    // The largest 64-bit number has exactly 20 digits.
    char digits[20];
    const char* const end = std::to_chars(digits, std::end(digits), number.whole).ptr;
    std::string text;
    // A number that was cut or rounded to 0 loses its minus, so "-0" doesn't appear.
    if (number.negative && (number.whole || number.hundredths)) text += '-';
    for (const char* digit = digits; digit != end; ++digit) {
        // Counts the digits still to come: in 12345, three are left at the 3, which gives 12,345.
        // This grouping by three doesn't depend on the size of the units.
        if (showSeparator && digit != digits && (end - digit) % 3 == 0) text += signs.numberGroupSeparator;
        text += *digit;
    }
    if (number.hundredths) {
        text += signs.numberDecimalSeparator;
        text += static_cast<char>('0' + number.hundredths / 10);
        // A last 0 is left out: 50 hundredths give ".5", but 5 give ".05".
        if (number.hundredths % 10) text += static_cast<char>('0' + number.hundredths % 10);
    }
    return text += suffix;
}

unsigned CutDecimals(unsigned hundredths, const AmountLook& look) {
    return look.decimalUnit == 1 ? hundredths / 10 * 10 : hundredths;
}

// Climbs one unit at a time: 12345 passes 1000 once, leaving 12 and a rest of 345, so 34
// hundredths, cut to 30: "12.3K". Amounts beyond the last suffix keep it and just grow, as in
// "1,234T".
std::string Shorten(Number number, const AmountLook& look, const NumGroup& group) {
    std::uint64_t unit = 1;
    std::string_view suffix;
    for (const std::string& next : group.suffixes) {
        // This test also keeps the product below from overflowing, since the new unit is at most
        // number.whole.
        if (number.whole / unit < group.size) break;
        unit *= group.size;
        suffix = next;
    }
    if (unit > 1) {
        // With very large units, rest * 100 wouldn't fit into 64 bits.
        const unsigned __int128 rest = number.whole % unit;
        number.whole /= unit;
        number.hundredths = static_cast<unsigned>(rest * 100 / unit);
    }
    const bool showDecimal = look.showDecimal && number.whole < kShowableDecimalDigit;
    number.hundredths = showDecimal ? CutDecimals(number.hundredths, look) : 0;
    return Write(number, look.showSeparator, suffix);
}

std::string Make(std::int64_t amount, const AmountLook& look, const NumGroup& group) {
    const auto bits = static_cast<std::uint64_t>(amount);
    // Subtracting as unsigned also works for the lowest int64, whose positive counterpart doesn't
    // exist as int64.
    const Number number{amount < 0, amount < 0 ? 0 - bits : bits};
    return look.fullset ? Write(number, look.showSeparator) : Shorten(number, look, group);
}

// Takes the digits from the number's rounded text, as the player would read it: a double stores 1.15 as a little less.
std::string Make(double amount, const AmountLook& look, const NumGroup& group) {
    if (std::isnan(amount)) amount = 0;
    // Short amounts get nine decimals because they are cut later; full ones are rounded here for
    // good.
    const auto digits = FormatArgument(std::abs(amount)).Text(!look.fullset ? "F9" : look.showDecimal ? "F2" : "F0");
    const std::string_view text = *digits;
    const auto point = std::min(text.find('.'), text.size());
    // A whole part that can't be read as 64 bits counts as the largest number.
    Number number{amount < 0, ParseNumber<std::uint64_t>(text.substr(0, point)).value_or(UINT64_MAX)};
    if (point < text.size()) number.hundredths = ParseNumber<unsigned>(text.substr(point + 1, 2)).value_or(0);
    return look.fullset ? Write(number, look.showSeparator) : Shorten(number, look, group);
}

}  // namespace

std::string MakeAmountString(std::int64_t amount, const AmountLook& look) {
    return Make(amount, look, culture);
}
std::string WholeAmount(std::int64_t amount) {
    return MakeAmountString(amount, {.fullset = true});
}
std::string MakeAmountStringF(double amount, const AmountLook& look) {
    return Make(amount, look, culture);
}
std::string MakeAmountStringInvariant(std::int64_t amount, const AmountLook& look) {
    return Make(amount, look, kStandard);
}
std::string MakeAmountStringInvariantF(double amount, const AmountLook& look) {
    return Make(amount, look, kStandard);
}

void SetCultureNumGroupSpec(int numGroupSize, std::vector<std::string> numGroupSuffixList) {
    // A size of 0 would make the unit in Shorten 0, and the next division would fail.
    culture.size = numGroupSize < 1 ? kStandard.size : static_cast<std::uint64_t>(numGroupSize);
    culture.suffixes = numGroupSuffixList.empty() ? kStandard.suffixes : std::move(numGroupSuffixList);
}

void SetCountIconUI(engine::SceneObject* mark, engine::Label* label, std::int64_t count, EmptyMark empty) {
    if (mark) mark->setActive(count > 0 || empty == EmptyMark::Shown);
    if (!label) return;
    const std::int64_t most = COMMON_CONST_INFO::MAX_COUNT_NUDGE;
    // With a maximum of 99, 120 becomes "99+", while 99 itself gets no plus.
    label->text = MakeAmountString(std::min(count, most), {.fullset = true}) + (count > most ? "+" : "");
}

std::string GetForgottenTotalScoreString(std::int64_t score) {
    return TextFormat("BASE_FORGOTTEN_LAB_TOTAL_SCORE", MakeAmountString(score, {.fullset = true}));
}
std::string GetForgottenStageScoreString(std::int64_t score) {
    // A fraction of a point counts as a full one in the score shown.
    const float top = std::ceil(COMMON_FORGOTTENLABORATORY_INFO::SCORE_GRADE_3_MULTIPLIER * 100);
    return MakeAmountString(score, {.fullset = true}) + " / " +
           MakeAmountString(ToInteger<std::int64_t>(top), {.fullset = true});
}

}  // namespace game::Util
