/*
 * Reads JSON and MessagePack into a Json, writes both, and converts single values to the type
 * asked for. Either way of reading lets the nlohmann parser report its pieces to a JsonBuilder,
 * which assembles the tree on a stack of open levels. Writing first copies the tree into the
 * library's own type with ToLibrary. A look-up that finds nothing returns the shared kNull, and a
 * conversion that doesn't fit returns an empty optional.
 */
#include "core/text/Json.h"

#include <nlohmann/json.hpp>

#include "core/text/JsonRecord.h"
#include "core/text/Text.h"

namespace game {
using Library = nlohmann::ordered_json;

// The only extension type that MessagePack itself defines is a date: 4, 8 or 12 bytes, high byte first.
static std::optional<DateTime> ReadPackedDate(const Library::binary_t& bytes) {
    // MessagePack gives dates the extension type -1, which is 255 as an unsigned byte.
    constexpr std::uint64_t kDate = 255;
    if (!bytes.has_subtype() || std::uint64_t(bytes.subtype()) != kDate) return std::nullopt;
    const auto number = [&bytes](std::size_t from, std::size_t to) {
        std::uint64_t read = 0;
        for (std::size_t i = from; i < to; ++i) read = read << 8 | bytes[i];
        return read;
    };
    std::uint64_t seconds = 0, nanoseconds = 0;
    if (bytes.size() == 4) {
        seconds = number(0, 4);
    } else if (bytes.size() == 8) {
        // Eight bytes hold 30 bits of nanoseconds above 34 bits of seconds.
        nanoseconds = number(0, 8) >> 34;
        seconds = number(0, 8) & 0x3FFFFFFFF;
    } else if (bytes.size() == 12) {
        nanoseconds = number(0, 4);
        seconds = number(4, 12);
    } else {
        return std::nullopt;
    }
    constexpr std::int64_t kYear10000 = 253402300800;
    // The twelve-byte form has signed seconds, and the cast brings back the sign of a date before
    // 1970.
    const auto since1970 = static_cast<std::int64_t>(seconds);
    // Must come before the sum below: unchecked seconds could overflow once they are counted in
    // milliseconds.
    if (since1970 < -kYear10000 || since1970 >= kYear10000 || nanoseconds > 999'999'999) return std::nullopt;
    // Parts of a millisecond are cut off: 1,999,999 nanoseconds count as 1 millisecond.
    return DateTime(std::chrono::seconds(since1970) + std::chrono::milliseconds(nanoseconds / 1'000'000));
}

// More levels than any genuine text has, yet few enough for the stack of a worker thread.
static constexpr std::size_t kMaxDepth = 100;

// Builds a Json from the pieces of text that the library's parser reports.
struct JsonBuilder : nlohmann::json_sax<Library> {
    // Complete only once the parser has returned true.
    Json value;
    // Must be set before a callback returns false, since it becomes the reason in the Failure.
    std::string why;

    bool null() override { return Add(Json()); }
    bool boolean(bool truth) override { return Add(truth); }
    bool number_integer(number_integer_t number) override { return Add(number); }
    bool number_unsigned(number_unsigned_t number) override { return Add(number); }
    bool number_float(number_float_t number, const string_t&) override { return Add(number); }
    bool string(string_t& text) override { return Add(std::move(text)); }
    bool binary(binary_t& bytes) override {
        const auto date = ReadPackedDate(bytes);
        if (!date) why = "bytes that are no date";
        // Json has no type for dates, so the date is kept as text.
        return date && Add(WriteJsonTime(*date));
    }

    bool start_object(std::size_t) override { return Open(); }
    bool key(string_t& name) override {
        // Its value arrives in a later call. Names and values grow in step, so end_object can pair
        // them by index.
        m_open.back().names.push_back(std::move(name));
        return true;
    }
    bool end_object() override {
        // The level must leave the stack before Add runs, or the object would be added to itself
        // instead of to the level around it.
        Level level = std::move(m_open.back());
        m_open.pop_back();
        Json::Object members;
        members.reserve(level.names.size());
        for (std::size_t i = 0; i < level.names.size(); ++i)
            members.emplace_back(std::move(level.names[i]), std::move(level.values[i]));
        return Add(std::move(members));
    }
    bool start_array(std::size_t) override { return Open(); }
    bool end_array() override {
        Json::Array values = std::move(m_open.back().values);
        m_open.pop_back();
        return Add(std::move(values));
    }
    // The library's own message quotes the text, which may hold secrets.
    bool parse_error(std::size_t position, const std::string&, const nlohmann::detail::exception&) override {
        why = Error("no valid JSON at its character ", position).why;
        return false;
    }

private:
    struct Level {
        std::vector<std::string> names;  // empty for an array
        Json::Array values;
    };

    bool Open() {
        // A hundred levels may be open, and the next bracket stops the parser. This also limits
        // how deep ToLibrary recurses for a parsed value.
        if (m_open.size() == kMaxDepth) {
            why = "JSON of too many levels";
            return false;
        }
        m_open.emplace_back();
        return true;
    }
    // With no level open, this is the outermost value; otherwise it joins the innermost open
    // level.
    bool Add(Json found) {
        (m_open.empty() ? value : m_open.back().values.emplace_back()) = std::move(found);
        return true;
    }

    std::vector<Level> m_open;
};

Result<Json> Json::Parse(std::string_view text) {
    JsonBuilder builder;
    // The library also rejects text that follows the first value.
    if (!Library::sax_parse(text, &builder)) return Failure{builder.why};
    return std::move(builder.value);
}

Result<Json> Json::ParseMessagePack(std::string_view bytes) {
    JsonBuilder builder;
    if (!Library::sax_parse(bytes, &builder, Library::input_format_t::msgpack)) return Failure{builder.why};
    return std::move(builder.value);
}

static Library ToLibrary(const Json& json) {
    Library made;
    if (const auto* values = json.If<Json::Array>()) {
        // Needed for an array without elements: a fresh Library is null and would be written as
        // such. The same holds for objects below.
        made = Library::array();
        for (const Json& value : *values) made.push_back(ToLibrary(value));
    } else if (const auto* members = json.If<Json::Object>()) {
        made = Library::object();
        // A repeated name overwrites the earlier value, which agrees with At.
        for (const auto& [name, value] : *members) made[name] = ToLibrary(value);
    } else if (const auto* text = json.If<std::string>()) {
        made = *text;
    } else if (const auto* truth = json.If<bool>()) {
        made = *truth;
    } else if (const auto* number = json.If<std::int64_t>()) {
        made = *number;
    } else if (const auto* large = json.If<std::uint64_t>()) {
        made = *large;
    } else if (const auto* real = json.If<double>()) {
        made = *real;
    }
    return made;
}

std::string Json::Write(int indent) const {
    // Text stays UTF-8 instead of being escaped, and invalid bytes become U+FFFD where the library
    // would otherwise throw. An infinite or NaN number is written as null.
    return ToLibrary(*this).dump(indent, ' ', false, Library::error_handler_t::replace);
}

std::string Json::WriteMessagePack() const {
    std::string bytes;
    // A date that came from MessagePack is text by now and goes out as text.
    Library::to_msgpack(ToLibrary(*this), bytes);
    return bytes;
}

// At returns references to this one object, so it has to outlive every caller; being static, it
// does.
static const Json kNull;

const Json& Json::At(std::string_view name) const {
    if (const auto* members = If<Object>()) {
        // When two members have the same name, the later one counts.
        for (const auto& [key, value] : *members | std::views::reverse)
            if (key == name) return value;
    }
    return kNull;
}
// Gives kNull for an index past the end as well as for a value that isn't an array.
const Json& Json::At(std::size_t index) const {
    const auto* values = If<Array>();
    return values && index < values->size() ? (*values)[index] : kNull;
}

std::optional<bool> Json::ToBool() const {
    if (const auto* truth = If<bool>()) return *truth;
    if (const auto* text = If<std::string>()) {
        const std::string word = ToLower(Trim(*text));
        if (word == "true" || word == "false") return word == "true";
    }
    // Everything but the two words is judged as a number: "0" is false, "1" and 0.5 are true, and
    // a text that is no number gives nothing.
    const auto number = ToDouble();
    return number ? std::optional(*number != 0) : std::nullopt;
}

std::optional<double> Json::ToDouble() const {
    if (const auto* number = If<double>()) return *number;
    // Whole numbers beyond 2 to the power of 53 may lose their last digits here, which is why
    // ToInteger reads them directly.
    if (const auto* number = If<std::int64_t>()) return static_cast<double>(*number);
    if (const auto* number = If<std::uint64_t>()) return static_cast<double>(*number);
    if (const auto* text = If<std::string>()) return ParseNumber<double>(*text);
    return std::nullopt;
}

std::optional<std::string> Json::ToText() const {
    if (const auto* text = If<std::string>()) return *text;
    // Null gives nothing instead of the word null. Booleans and numbers remain, and their JSON
    // form is their text.
    if (IsNull() || If<Array>() || If<Object>()) return std::nullopt;
    return Write();
}

}  // namespace game
