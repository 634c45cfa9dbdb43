/*
 * Turns a piece of data text into a typed value. ParseData picks its branch from the type at
 * compile time; the numeric branches share ParsePlainNumber, and lists of numbers go through
 * ParseParts. Text that doesn't fit gives an empty optional, and it is the conversion operator of
 * NDataStr that turns this into an exception by calling Refuse.
 */
#include "data/settings/NDataStr.h"

#include <algorithm>
#include <stdexcept>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "engine/ClassTable.h"

namespace game {

template <class T>
static std::optional<T> ParsePlainNumber(std::string_view text) {
    text = Trim(text);
    // Drops a single plus, but leaves "+-5" whole so that it isn't turned into "-5".
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return ParseNumber<T>(text);
}

// Reads numbers between commas: those inside brackets, or all if there are no brackets.
template <class T>
static std::vector<T> ParseParts(std::string_view text) {
    // Whatever stands before the bracket is dropped too. Without a closing bracket, find gives
    // npos and substr takes the rest.
    if (const auto open = text.find('('); open != text.npos) text.remove_prefix(open + 1);
    std::vector<T> numbers;
    for (const std::string_view part : Split(text.substr(0, text.find(')')), ',')) {
        const auto number = ParsePlainNumber<T>(part);
        // One bad part rejects the whole list. The callers notice it by the count, which is 0
        // then.
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

// Collects the numbers first and decides by their count and the size of the first one what they
// mean. The separators are interchangeable.
static std::optional<DateTime> ParseDate(std::string_view text) {
    std::vector<int> numbers;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of("-/: T"), text.size());
        const auto number = ParseNumber<std::uint16_t>(text.substr(0, end));
        if (!number) return std::nullopt;
        numbers.push_back(*number);
        // No separator follows the last number, and remove_prefix must not go past the end.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    // 3 numbers are a bare date, 5 add hours and minutes, 6 also seconds. The resize sets the
    // absent ones to 0.
    if (numbers.size() != 3 && numbers.size() != 5 && numbers.size() != 6) return std::nullopt;
    numbers.resize(6);
    // Moves the year to the front: 3, 5, 2021 becomes 2021, 3, 5.
    if (numbers[0] <= 12) std::rotate(numbers.begin(), numbers.begin() + 2, numbers.begin() + 3);  // month/day/year
    if (numbers[1] > 12 || numbers[2] > 31) return std::nullopt;  // the library would take 257 for 1
    const auto date = std::chrono::year(numbers[0]) / numbers[1] / numbers[2];
    // ok() also knows the lengths of the months, so 30 February is refused.
    if (!date.ok() || numbers[3] > 23 || numbers[4] > 59 || numbers[5] > 59) return std::nullopt;
    return std::chrono::sys_days(date) + numbers[3] * 1h + numbers[4] * 1min + numbers[5] * 1s;
}

template <DataValue T>
std::optional<T> ParseData(std::string_view text) {
    if constexpr (std::same_as<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::same_as<T, bool>) {
        // Just these two words pass, in any letter case; "1" gives an empty result.
        const std::string word = ToLower(Trim(text));
        return word == "true" ? std::optional(true) : word == "false" ? std::optional(false) : std::nullopt;
    } else if constexpr (std::integral<T>) {
        return ParsePlainNumber<T>(text);
    } else if constexpr (std::floating_point<T>) {
        std::string digits(text);
        // "1,234.5" is read as 1234.5, so a comma can't serve as the decimal sign: "1,5" is 15.
        std::erase(digits, ',');  // thousands separators
        return ParsePlainNumber<T>(digits);
    } else if constexpr (std::same_as<T, DateTime>) {
        return ParseDate(Trim(text));
    } else if constexpr (std::same_as<T, NRange>) {
        // Without a tilde, the first substr covers the whole text and both ends get the same
        // number. "7~3" is put in order as 3~7.
        const auto tilde = text.find('~');
        const auto from = ParsePlainNumber<int>(text.substr(0, tilde));
        const auto to = tilde == text.npos ? from : ParsePlainNumber<int>(text.substr(tilde + 1));
        return from && to ? std::optional(NRange{std::min(*from, *to), std::max(*from, *to)}) : std::nullopt;
    } else if constexpr (std::same_as<T, engine::Color>) {
        const auto parts = ParseParts<int>(text);
        if (parts.size() != 3 && parts.size() != 4) return std::nullopt;
        const auto part = [&](std::size_t i) { return i < parts.size() ? static_cast<float>(parts[i]) / 255 : 0; };
        return engine::Color{part(0), part(1), part(2), part(3)};
    } else {
        const auto parts = ParseParts<float>(text);
        // The copy below relies on this count: more parts would be written past the vector's end.
        if (parts.size() != static_cast<std::size_t>(T::length())) return std::nullopt;
        T vector;
        std::ranges::copy(parts, &vector[0]);
        return vector;
    }
}
// The template's body is visible in this file alone, so a type newly added to DataValue needs a
// line here too, or its users won't link.
template std::optional<bool> ParseData(std::string_view);
template std::optional<signed char> ParseData(std::string_view);
template std::optional<unsigned char> ParseData(std::string_view);
template std::optional<short> ParseData(std::string_view);
template std::optional<unsigned short> ParseData(std::string_view);
template std::optional<int> ParseData(std::string_view);
template std::optional<unsigned int> ParseData(std::string_view);
template std::optional<long> ParseData(std::string_view);
template std::optional<unsigned long> ParseData(std::string_view);
template std::optional<long long> ParseData(std::string_view);
template std::optional<unsigned long long> ParseData(std::string_view);
template std::optional<float> ParseData(std::string_view);
template std::optional<double> ParseData(std::string_view);
template std::optional<std::string> ParseData(std::string_view);
template std::optional<DateTime> ParseData(std::string_view);
template std::optional<NRange> ParseData(std::string_view);
template std::optional<engine::Vec2> ParseData(std::string_view);
template std::optional<engine::Vec3> ParseData(std::string_view);
template std::optional<glm::vec4> ParseData(std::string_view);
template std::optional<engine::Color> ParseData(std::string_view);

// Needs game:: because the plain name would find this member, which takes no argument.
std::string NDataStr::ToLower() const {
    return game::ToLower(str);
}
// Must not return, as the conversion operator has no value to give after this call.
void NDataStr::Refuse(const std::type_info& type) const {
    throw std::invalid_argument(
        *Format("InvalidCastException: NDataStr({0}) to {1}.", str.substr(0, 40), engine::plainName(type)));
}

}  // namespace game
