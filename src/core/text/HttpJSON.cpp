/*
 * Turns text into a Json and back. The methods of LenientReader share one view, m_text, and cut
 * off its front as they read: Value picks a method by the next character, and Object and Array
 * call Value again for what they hold. An empty optional means failure and passes straight up,
 * which ends the whole decoding. Write appends to a single string, calls itself for nested values
 * and reports failure with false.
 */
#include "core/text/HttpJSON.h"

#include <array>
#include <charconv>
#include <cmath>

#include "core/containers/HashMap.h"
#include "core/text/Text.h"

namespace game::HttpJSON {

// Bounds the recursion through Value, Object and Array, and with it the stack: a hundred nested
// levels are read, one more fails.
static constexpr int kMaxDepth = 100;

class LenientReader {
public:
    explicit LenientReader(std::string_view text) : m_text(text) {}

    // The depth counts the objects and arrays around this value. A bracket at the limit matches
    // none of the words below either and so ends in nullopt.
    std::optional<Json> Value(int depth = 0) {
        const char next = Next();
        if (next == '"') return Text();
        if (next == '-' || (next >= '0' && next <= '9')) return Number();
        if (next == '{' && depth < kMaxDepth) return Object(depth + 1);
        if (next == '[' && depth < kMaxDepth) return Array(depth + 1);
        for (const auto& [word, value] :
             {std::pair<std::string_view, Json>("true", true), {"false", false}, {"null", {}}}) {
            if (!m_text.starts_with(word)) continue;
            m_text.remove_prefix(word.size());
            return value;
        }
        return std::nullopt;
    }

private:
    char Next() {  // the next character after white space; 0 at the end
        // When only white space is left, the search gives npos, and the minimum turns that into
        // removing everything.
        m_text.remove_prefix(std::min(m_text.find_first_not_of(" \t\n\r"), m_text.size()));
        return m_text.empty() ? '\0' : m_text[0];
    }
    // White space is removed even if the expected character doesn't follow.
    bool Skip(char expected) {
        if (Next() != expected) return false;
        m_text.remove_prefix(1);
        return true;
    }
    void SkipCommas() {
        while (Skip(',')) continue;
    }

    std::optional<Json> Object(int depth) {
        HashMap<std::string, Json> members;  // when a name comes again, its later value counts
        // Commas are skipped before the first member and after each one, so they may be doubled or
        // left out. If the text ends early, Text finds no quote and the loop ends in failure.
        for (Skip('{'), SkipCommas(); !Skip('}'); SkipCommas()) {
            const std::optional<Json> name = Text();
            if (!name || !Skip(':')) return std::nullopt;
            std::optional<Json> value = Value(depth);
            if (!value) return std::nullopt;
            // Text returns only strings, so If can't give null here.
            members[*name->If<std::string>()] = *std::move(value);
        }
        return Json::Object(std::make_move_iterator(members.begin()), std::make_move_iterator(members.end()));
    }
    std::optional<Json> Array(int depth) {
        Json::Array values;
        // [1,,2] and [1 2] both give two values. At the end of the text Value fails, which ends
        // the loop.
        for (Skip('['), SkipCommas(); !Skip(']'); SkipCommas()) {
            std::optional<Json> value = Value(depth);
            if (!value) return std::nullopt;
            values.push_back(*std::move(value));
        }
        return values;
    }

    std::optional<Json> Text() {
        if (!Skip('"')) return std::nullopt;
        std::string text;
        std::u16string units;  // one character may take two escapes, which are converted together
        while (!m_text.empty()) {
            const char letter = m_text[0];
            const char escaped = letter == '\\' && m_text.size() > 1 ? m_text[1] : '\0';
            if (escaped != 'u') text += FromUtf16(std::exchange(units, {}));
            if (letter == '\\') {
                if (!escaped) return std::nullopt;
                m_text.remove_prefix(2);
                constexpr std::string_view kEscapes = "\"\\/bfnrt", kMeanings = "\"\\/\b\f\n\r\t";
                // The two lists run in parallel. An unknown escape such as \q adds nothing, and
                // reading goes on.
                if (const auto known = kEscapes.find(escaped); known != kEscapes.npos) text += kMeanings[known];
                if (escaped != 'u') continue;
                std::uint16_t unit = 0;
                const char* const end = m_text.data() + 4;
                if (m_text.size() < 4 || std::from_chars(m_text.data(), end, unit, 16).ptr != end) return std::nullopt;
                units += static_cast<char16_t>(unit);
                m_text.remove_prefix(4);
                continue;
            }
            m_text.remove_prefix(1);
            if (letter == '"') return text;
            text += letter;
        }
        return std::nullopt;
    }

    std::optional<Json> Number() {
        // Takes every character a number may contain and leaves the check to ParseNumber. The
        // point alone decides the type: 2.5 is read as a float, 2 as a whole number.
        const std::string_view digits = m_text.substr(0, m_text.find_first_not_of("0123456789+-.eE"));
        m_text.remove_prefix(digits.size());
        if (digits.find('.') != digits.npos) return Made(ParseNumber<float>(digits));
        return Made(ParseNumber<std::int64_t>(digits));
    }
    template <class T>
    static std::optional<Json> Made(std::optional<T> number) {
        return number ? std::optional<Json>(*number) : std::nullopt;
    }

    std::string_view m_text;
};

std::optional<Json> JsonDecode(std::string_view json) {
    return LenientReader(json).Value();
}

static void WriteText(std::string& out, std::string_view text) {
    out += '"';
    // A UTF-16 unit is just what four hex digits can hold. A character above U+FFFF comes out as
    // two escapes, which LenientReader joins again.
    for (const char16_t unit : ToUtf16(text)) {
        constexpr std::u16string_view kEscaped = u"\"\\\b\f\n\r\t";
        if (const auto known = kEscaped.find(unit); known != kEscaped.npos) {
            out += '\\';
            // In the same order as kEscaped, so the index found there picks the letter.
            out += "\"\\bfnrt"[known];
        } else if (unit >= 32 && unit <= 126) {
            out += static_cast<char>(unit);
        } else {
            constexpr std::string_view kDigits = "0123456789abcdef";
            out += "\\u";
            // The highest four bits come first: 0x00e9 is written as 00e9.
            for (int shift = 12; shift >= 0; shift -= 4) out += kDigits[unit >> shift & 15];
        }
    }
    out += '"';
}

static bool WriteNumber(std::string& out, double number) {
    if (!std::isfinite(number)) return false;
    std::array<char, 32> digits;
    // Fifteen digits hide the noise of binary fractions: the sum of 0.1 and 0.2 is written as 0.3.
    const auto end = std::to_chars(digits.begin(), digits.end(), number, std::chars_format::general, 15).ptr;
    const std::string_view text(digits.data(), static_cast<std::size_t>(end - digits.data()));
    // 1e+20 is split into 1 and e+20 and written as 1.0e+20. Without an exponent this is the
    // text's length, and the last part is empty.
    const std::size_t exponent = std::min(text.find('e'), text.size());
    out += text.substr(0, exponent);
    // LenientReader accepts an exponent only after a decimal point.
    if (exponent < text.size() && text.find('.') == text.npos) out += ".0";
    out += text.substr(exponent);
    return true;
}

// After false, out holds a half-written text, which JsonEncode throws away.
static bool Write(std::string& out, const Json& json) {
    if (const auto* const text = json.If<std::string>()) {
        WriteText(out, *text);
    } else if (const auto* const number = json.If<double>()) {
        return WriteNumber(out, *number);
    } else if (const auto* const members = json.If<Json::Object>()) {
        out += '{';
        for (const auto& [name, value] : *members) {
            // Comparing addresses finds the first member, which gets no comma in front.
            if (&value != &members->front().second) out += ", ";
            WriteText(out, name);
            out += ':';
            if (!Write(out, value)) return false;
        }
        out += '}';
    } else if (const auto* const values = json.If<Json::Array>()) {
        out += '[';
        for (const Json& value : *values) {
            if (&value != &values->front()) out += ", ";
            if (!Write(out, value)) return false;
        }
        out += ']';
    } else {
        out += json.Write();  // null, booleans and whole numbers
    }
    return true;
}

std::optional<std::string> JsonEncode(const Json& json) {
    std::string out;
    return Write(out, json) ? std::optional(std::move(out)) : std::nullopt;
}

}  // namespace game::HttpJSON
