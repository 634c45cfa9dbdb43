/*
 * Builds a finished text from a format and its arguments. FormatAll copies what lies between the
 * braces and sends a bare {0} straight to FormatArgument::AppendTo; a longer placeholder goes to
 * Fill, which splits off width and look and asks FormatArgument::Text. Numbers with a look end up
 * in NumberText, which rounds and groups the digits of a Decimal instead of calculating with the
 * value. Errors travel back as a Result, and the text built so far is dropped.
 */
#include "core/text/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "core/EnumNames.h"
#include "core/text/Number.h"
#include "engine/Text.h"

namespace game {

// A number as its decimal digits, so that rounding and grouping follow what a reader sees.
struct Decimal {
    bool negative = false;
    std::string whole, fraction;

    // Expects digits without an exponent: "-12.5" gives negative, whole "12" and fraction "5".
    explicit Decimal(std::string_view digits) {
        negative = digits.starts_with('-');
        if (negative) digits.remove_prefix(1);
        const auto point = digits.find('.');
        whole = digits.substr(0, point);
        if (point != digits.npos) fraction = digits.substr(point + 1);
    }
    void Round(std::size_t decimals) {  // halves away from zero
        // The first dropped digit must be read before resize cuts it off. 9.96 to one decimal
        // drops the 6 and carries through both nines to 10.0.
        const bool up = fraction.size() > decimals && fraction[decimals] >= '5';
        fraction.resize(decimals, '0');
        if (up) CountUp();
        // Without this, -0.04 to one decimal would read -0.0.
        if (whole.find_first_not_of('0') == whole.npos && fraction.find_first_not_of('0') == fraction.npos) {
            negative = false;
        }
    }
    // Must come after Round and PadWhole, which take whole for digits only. 1234567 becomes
    // 1234,567 and then 1,234,567; the signed position lets short numbers skip the loop.
    void Group() {
        for (auto at = static_cast<std::ptrdiff_t>(whole.size()) - 3; at > 0; at -= 3) {
            whole.insert(static_cast<std::size_t>(at), ",");
        }
    }
    std::string Text() const { return (negative ? "-" : "") + whole + (fraction.empty() ? "" : "." + fraction); }

private:
    void CountUp() {
        // Carries from the last decimal towards the first whole digit: a 9 turns to 0 and passes
        // the one on, any other digit takes it and ends the carry. Only if all were 9 does a new 1
        // go in front.
        for (std::string* digits : {&fraction, &whole}) {
            for (auto digit = digits->rbegin(); digit != digits->rend(); ++digit) {
                if (*digit != '9') return static_cast<void>(++*digit);
                *digit = '0';
            }
        }
        whole.insert(0, "1");
    }
};

template <class T, class... Options>
static std::string Digits(T number, Options... options) {
    char text[400];  // the longest double without an exponent, a tiny one, has 326 characters
    return {text, std::to_chars(text, std::end(text), number, options...).ptr};
}

static void PadWhole(std::string& digits, std::size_t least) {
    if (digits.size() < least) digits.insert(0, least - digits.size(), '0');
}

// Formats a number by a pattern such as #,0.## and keeps the text around the pattern.
static std::string ByPattern(Decimal number, std::string_view pattern) {
    // With 1234.5 and #,0.## the whole places are "#,0" and the decimals "##". Rounding gives
    // 1234.50, the optional zero goes, and grouping makes 1,234.5.
    const auto first = pattern.find_first_of("0#");
    if (first == pattern.npos) return std::string(pattern);
    const auto end = pattern.find_last_of("0#") + 1;
    const std::string_view places = pattern.substr(first, end - first);
    const std::string_view whole = places.substr(0, places.find('.'));
    // Without a point, whole covers all places, and the minimum keeps substr from starting beyond
    // the end, where it throws.
    const std::string_view fraction = places.substr(std::min(places.size(), whole.size() + 1));
    const auto Count = [](std::string_view text, char wanted) {
        return static_cast<std::size_t>(std::count(text.begin(), text.end(), wanted));
    };

    number.Round(fraction.size());
    // Zeros are kept up to the last 0 of the pattern and dropped after it. With no 0 there, rfind
    // gives npos, and adding 1 wraps it to 0.
    const std::size_t leastDecimals = fraction.rfind('0') + 1;
    while (number.fraction.size() > leastDecimals && number.fraction.ends_with('0')) number.fraction.pop_back();
    // Removes even a lone 0, so # shows nothing before the point; PadWhole restores as many digits
    // as the pattern has 0.
    number.whole.erase(0, std::min(number.whole.find_first_not_of('0'), number.whole.size()));
    PadWhole(number.whole, Count(whole, '0'));
    if (Count(whole, ',') > 0) number.Group();
    // The sign goes before the pattern's leading text: -5 by "$0" is "-$5".
    const std::string_view sign = number.negative ? "-" : "";
    number.negative = false;
    return std::string(sign).append(pattern.substr(0, first)).append(number.Text()).append(pattern.substr(end));
}

template <class T>
static Result<std::string> NumberText(T value, std::string_view look) {
    if constexpr (std::is_floating_point_v<T>) {
        if (!std::isfinite(value)) return std::string(std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity");
    }
    if (look.empty()) {
        if constexpr (std::is_floating_point_v<T>) {
            return Digits(value, std::chars_format::general, 15);  // 100000 and 186.1, not 1e+05 and 186.10000000000002
        } else {
            return Digits(value);
        }
    }

    const char kind = look[0] | 0x20;
    // -1 means a letter without a number. If the rest isn't a number, or is 100 or more, the look
    // is taken as a pattern.
    const auto places = look.size() == 1 ? std::optional(-1) : ParseNumber<int>(look.substr(1));
    const bool standard = std::string_view("dfnx").find(kind) != std::string_view::npos && places && *places < 100;
    // These are the shortest digits that read back as the same value, not the exact stored ones:
    // 2.675 is stored slightly lower, yet F2 gives 2.68.
    Decimal number([&] {
        if constexpr (std::is_floating_point_v<T>) {
            return Digits(value, std::chars_format::fixed);
        } else {
            return Digits(value);
        }
    }());
    if (!standard) return ByPattern(std::move(number), look);
    if (kind == 'd' || kind == 'x') {
        if constexpr (std::is_floating_point_v<T>) {
            return Error("only whole numbers have the look ", look);
        } else {
            // A negative number shows its 64-bit two's complement, however small its first type
            // was: -1 gives sixteen f.
            if (kind == 'x') number = Decimal(Digits(static_cast<std::uint64_t>(value), 16));
            if (look[0] == 'X')
                std::transform(number.whole.begin(), number.whole.end(), number.whole.begin(), ::toupper);
            // The sign isn't counted: -5 by D3 is -005.
            PadWhole(number.whole, static_cast<std::size_t>(std::max(*places, 0)));
            return number.Text();
        }
    }
    number.Round(static_cast<std::size_t>(*places < 0 ? 2 : *places));
    if (kind == 'n') number.Group();
    return number.Text();
}

FormatArgument::FormatArgument(float value) {
    const std::string shortest = Digits(value);  // so that 0.1f reads 0.1, not 0.10000000149
    double number = value;
    std::from_chars(shortest.data(), shortest.data() + shortest.size(), number);
    m_value = number;
}

// The name is held as a view, so its characters must live until the argument has been formatted.
FormatArgument::FormatArgument(const EnumNames& names, std::int32_t value) : m_value(std::int64_t{value}) {
    if (const std::string_view name = names.Name(value); !name.empty()) m_value = name;
}

template <class T>
static constexpr bool IsText = std::is_convertible_v<const T&, std::string_view>;

// Texts ignore the look; only numbers use it.
Result<std::string> FormatArgument::Text(std::string_view look) const {
    return std::visit(
        [&]<class T>(const T& value) -> Result<std::string> {
            if constexpr (IsText<T>) {
                return std::string(value);
            } else {
                return NumberText(value, look);
            }
        },
        m_value);
}

void FormatArgument::AppendTo(std::string& text) const {
    std::visit(
        [&]<class T>(const T& value) {
            if constexpr (IsText<T>) {
                text += value;
            } else if constexpr (std::is_floating_point_v<T>) {
                // NumberText can't fail with an empty look, so the result is read without a check.
                text += *NumberText(value, "");
            } else {
                // The longest values just fit: 18446744073709551615 and -9223372036854775808 have
                // 20 characters each.
                char digits[20];
                text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
            }
        },
        m_value);
}

static Result<> Fill(std::string& text, std::string_view place, std::span<const FormatArgument> arguments) {
    constexpr int kMaxWidth = 1000;
    // The colon is sought first because a pattern such as #,0 has a comma of its own. "1,-8:N0"
    // means argument 1, width -8, look N0.
    const auto colon = place.find(':');
    const std::string_view look = colon == place.npos ? "" : place.substr(colon + 1);
    place = place.substr(0, colon);
    const auto comma = place.find(',');
    const auto index = ParseNumber<std::size_t>(place.substr(0, comma));
    const auto width = comma == place.npos ? std::optional(0) : ParseNumber<int>(place.substr(comma + 1));
    if (!index || *index >= arguments.size()) return Error("no argument for {", place, "}");
    // Checked before any blanks are made, so that a format can't demand a huge text.
    if (!width || *width < -kMaxWidth || *width > kMaxWidth) return Error("no width: {", place, "}");

    const Result<std::string> filled = arguments[*index].Text(look);
    if (!filled) return Error(filled.Why());
    const std::size_t least = static_cast<std::size_t>(std::abs(*width)), size = engine::units(*filled);
    // The minimum stops the unsigned subtraction from wrapping when the value is wider than asked;
    // such a value stays uncut.
    const std::string blanks(least - std::min(least, size), ' ');
    text += *width > 0 ? blanks + *filled : *filled + blanks;
    return {};
}

Result<std::string> FormatAll(std::string_view format, std::span<const FormatArgument> arguments) {
    std::string text;
    text.reserve(format.size() + 8 * arguments.size());
    for (std::size_t at = 0;;) {
        auto brace = at;
        while (brace < format.size() && format[brace] != '{' && format[brace] != '}') ++brace;
        text += format.substr(at, brace - at);
        if (brace == format.size()) return text;
        const std::string_view rest = format.substr(brace);
        if (rest.size() > 2 && rest[0] == '{' && rest[2] == '}') {  // the usual form {0}, without a width or format
            // A character below '0' wraps to a huge index and one above '9' gives at least 10, so
            // only digits pass the check. Everything else goes on to the steps below.
            const auto index = static_cast<std::size_t>(rest[1] - '0');
            if (index < std::min<std::size_t>(arguments.size(), 10)) {
                arguments[index].AppendTo(text);
                at = brace + 3;
                continue;
            }
        }
        // Tested before the search for a closing brace, so {{0}} becomes {0} without touching the
        // arguments.
        if (rest.substr(1).starts_with(rest[0])) {
            text += rest[0];
            at = brace + 2;
            continue;
        }
        const auto end = rest.find('}');
        if (rest[0] == '}' || end == rest.npos) return Error("a lonely brace in ", format);
        const auto filled = Fill(text, rest.substr(1, end - 1), arguments);
        if (!filled) return Error(filled.Why());
        at = brace + end + 1;
    }
}

}  // namespace game
