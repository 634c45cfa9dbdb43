/*
 * Turns the lines of a text table into typed values in two stages. First the lines are searched
 * for a section and its column names, and a row is split at its tabs into cells that still point
 * into the line. Then a GetColumn overload, chosen by the type wanted, walks a cell piece by piece
 * with EachPiece or by parentheses with EachGroup and converts what it is handed. Missing sections
 * or names come back as a failed Result, while log entries about bad cells name the thread's
 * current Place, whose row and column the reader has to keep up to date.
 */
#include "data/loading/Parser.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>

#include "core/QDebug.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/loading/IParamConverter.h"

namespace game::Parser {

static constexpr std::string_view kFieldNames = "[FIELDNAMES]";

// Letters to split texts at. Cells are split so often that find_first_of, with a call for each letter, is too slow.
class Delimiters {
public:
    // The table has a slot for each byte value, so a lookup is one array access. Letters are taken
    // as unsigned here and in FirstIn, because a byte above 127 could otherwise become a negative
    // index.
    constexpr explicit Delimiters(std::string_view letters) {
        for (const unsigned char letter : letters) m_isOne[letter] = true;
    }
    std::size_t FirstIn(std::string_view text) const {  // the text's size when there is none
        std::size_t place = 0;
        while (place < text.size() && !m_isOne[static_cast<unsigned char>(text[place])]) ++place;
        return place;
    }

private:
    std::array<bool, 256> m_isOne{};
};
// Of the two long sets, the second also splits at points and tildes. The first must leave the
// point alone, or "1.5" would be read as 1 and 5.
static constexpr Delimiters kListDelimiters("(){}[],:;|"), kObjDelimiters("(){}[].,:;|~"), kParentheses("()"),
    kComma(","), kTilde("~");

// The innermost Place of this thread; m_outer links it to the one it covers, so nested reads each
// report their own table.
static thread_local const Place* s_place = nullptr;

Place::Place(std::string_view table, std::string_view section) : table(table), section(section), m_outer(s_place) {
    s_place = this;
}
// Places have to end in the reverse order of their creation and on the same thread, as local
// variables do. Otherwise s_place would be left pointing at a dead one.
Place::~Place() {
    s_place = m_outer;
}

std::string PlaceText() {
    if (!s_place) return {};
    std::string text = " (" + std::string(s_place->table) + "." + std::string(s_place->section);
    text += " " + std::to_string(s_place->row);
    if (!s_place->column.empty()) text += ", " + std::string(s_place->column);
    return text + ")";
}

// `format` uses {0} for the cell and {1} onwards for `args`; the placeholder for the place is
// added here with the next number. With one extra argument that is {2}. Long cells are cut to 100
// bytes.
template <class... Args>
static void LogBadCell(std::string_view format, std::string_view text, const Args&... args) {
    constexpr std::size_t kEnough = 100;
    QDebug::LogError(std::string(format) + "{" + std::to_string(1 + sizeof...(args)) + "}", text.substr(0, kEnough),
                     args..., PlaceText());
}

// Sections

Result<LineKey> GetSectionLine(std::string_view sectionName, const Lines& lines) {
    // Having no lines isn't a failure: the result then holds -1 for both ends, and a caller has to
    // test for that before indexing with it.
    if (lines.empty()) return LineKey{};
    const auto first =
        std::ranges::find_if(lines, [&](std::string_view line) { return StartsWithIgnoringCase(line, sectionName); });
    if (first == lines.end()) return Error("Can't find table data.");
    // The section reaches to the line before the next one that starts with a bracket, or to the
    // last line. With the name at index 4 and the next bracket at 9, the result is 4 and 8. A
    // section without rows has Last equal to First.
    const auto end = std::find_if(first + 1, lines.end(), [](std::string_view line) { return line.starts_with('['); });
    return LineKey{static_cast<int>(first - lines.begin()), static_cast<int>(end - lines.begin()) - 1};
}

// Searches upwards from the section, so the nearest [FIELDNAMES] above it applies and several
// sections can share one. A line number past the end is clamped; a negative one, or an empty
// table, ends in the error. The names point into `lines`.
Result<std::vector<std::string_view>> GetColumnNames(int sectionLine, const Lines& lines) {
    int line = std::min(sectionLine, static_cast<int>(lines.size()) - 1);
    while (line >= 0 && !StartsWithIgnoringCase(lines[line], kFieldNames)) --line;
    if (line < 0) return Error("Can't find field information.");
    std::vector<std::string_view> names;
    if (line + 1 < static_cast<int>(lines.size())) names = ParseLine(lines[line + 1]);
    // An empty name is tested as a space, which fails all three ranges, so it is dropped without
    // reading its first byte.
    std::erase_if(names, [](std::string_view name) {
        // Letters of other scripts begin with a byte above ASCII.
        const auto first = static_cast<unsigned char>(name.empty() ? ' ' : name[0]);
        return !((first >= 'a' && first <= 'z') || (first >= 'A' && first <= 'Z') || first >= 0x80);
    });
    if (names.empty()) return Error("Can't find any columnNames.");
    return names;
}

Result<int> GetColumnCount(int sectionLine, const Lines& lines) {
    const auto names = GetColumnNames(sectionLine, lines);
    if (!names) return Failure{names.Why()};
    return static_cast<int>(names->size());
}

// Reuses the caller's vector, so reading many rows needn't allocate for each. Two tabs in a row
// make an empty cell, and extra cells are kept: "a", tab, tab, "b" with a minimum of 4 gives "a",
// "", "b", "". A minimum of 0 gives no cells.
void ParseLine(std::string_view line, std::size_t minColumnCount, std::vector<std::string_view>& cells) {
    cells.clear();
    line = Trim(line);
    if (line.empty() || minColumnCount < 1) return;
    for (std::size_t tab; (tab = line.find('\t')) != line.npos; line.remove_prefix(tab + 1)) {
        cells.push_back(line.substr(0, tab));
    }
    cells.push_back(line);
    if (cells.size() < minColumnCount) cells.resize(minColumnCount);
}

std::vector<std::string_view> ParseLine(std::string_view line, std::size_t minColumnCount) {
    std::vector<std::string_view> cells;
    ParseLine(line, minColumnCount, cells);
    return cells;
}

// Numbers

template <class T>
static std::optional<T> ReadNumber(std::string_view text) {
    text = Trim(text);
    // A single leading plus is dropped. Without the second test, "+-5" would lose its plus and be
    // read as -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    if constexpr (std::is_floating_point_v<T>) {
        // "1,000.5" is a number, "inf" and "nan" are not.
        if (text.find_first_of("0123456789") == text.npos || text.find_first_of("xXnN") != text.npos)
            return std::nullopt;
        // Commas are removed before the point only: "1,000.5" becomes "1000" plus ".5". This helps
        // cells with a single number. In lists the comma separates, so there "1,000" is read as 1
        // and 0.
        const std::size_t point = text.find('.');
        if (text.substr(0, point).find(',') != text.npos) {
            std::string digits(text.substr(0, point));
            std::erase(digits, ',');
            if (point != text.npos) digits += text.substr(point);
            return ParseNumber<T>(digits);
        }
    }
    return ParseNumber<T>(text);
}

// Type names for the log entry of a single number. A number type added to the instantiations below
// needs one too, or its name is blank in the log.
template <class T>
static constexpr std::string_view kNumberType;
template <>
constexpr std::string_view kNumberType<std::uint64_t> = "UInt64";
template <>
constexpr std::string_view kNumberType<std::int64_t> = "Int64";
template <>
constexpr std::string_view kNumberType<std::uint32_t> = "UInt32";
template <>
constexpr std::string_view kNumberType<std::int32_t> = "Int32";
template <>
constexpr std::string_view kNumberType<std::uint16_t> = "UInt16";
template <>
constexpr std::string_view kNumberType<std::int16_t> = "Int16";
template <>
constexpr std::string_view kNumberType<std::int8_t> = "SByte";
template <>
constexpr std::string_view kNumberType<std::uint8_t> = "Byte";
template <>
constexpr std::string_view kNumberType<double> = "double";
template <>
constexpr std::string_view kNumberType<float> = "float";

// Calls `read` with each piece between delimiters until it returns false. True if there were pieces, all accepted.
template <class Read>
static bool EachPiece(std::string_view column, const Delimiters& delimiters, Read read) {
    // Empty pieces are skipped, so "(1,2),(3,4)" gives four pieces. A rejected piece makes the
    // result false even if earlier ones were accepted, and whatever `read` stored for those stays.
    bool any = false;
    while (!column.empty()) {
        const std::size_t end = delimiters.FirstIn(column);
        const std::string_view piece = Trim(column.substr(0, end));
        // At the last piece `end` is the size and there is no delimiter to skip; removing more
        // than the size would be undefined.
        column.remove_prefix(std::min(end + 1, column.size()));
        if (piece.empty()) continue;
        if (!read(piece)) return false;
        any = true;
    }
    return any;
}

// Groups

// Calls `read` with each text in parentheses until it returns false. A column without parentheses is one group.
template <class Read>
static void EachGroup(std::string_view column, Read read) {
    // When the column has spaces, the groups point into this copy, which ends with the call.
    // `read` therefore has to convert a group at once and must not keep the view.
    std::string withoutSpaces;
    if (column.find(' ') != column.npos) {
        withoutSpaces = column;
        std::erase(withoutSpaces, ' ');
        column = withoutSpaces;
    }
    while (!column.empty()) {
        const std::size_t end = kParentheses.FirstIn(column);
        const std::string_view group = column.substr(0, end);
        // The semicolon in "(a);(b)" is skipped together with the parenthesis before it; otherwise
        // ";" would be handed to `read` as a group of its own.
        const bool both = column.substr(end).starts_with(");");
        column.remove_prefix(std::min(end + 1 + both, column.size()));
        if (!group.empty() && !read(group)) return;
    }
}

// Unlike EachPiece, this doesn't trim, and it ignores what follows once `most` pieces are found.
// Entries of `pieces` from the returned count on stay untouched.
template <std::size_t most>
static std::size_t Cut(std::string_view text, const Delimiters& delimiters,
                       std::array<std::string_view, most>& pieces) {
    std::size_t count = 0;
    while (!text.empty() && count < most) {
        const std::size_t end = delimiters.FirstIn(text);
        if (end > 0) pieces[count++] = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return count;
}

// "Item.1001:5" gives category Item, kind 1001 and first value 5. "Resource:1000" has no point, so
// its kind is 0 and 1000 is the first value. Values that are missing or can't be read are 0.
static ObjID GetObjID(std::string_view group, const EnumNames& type) {
    std::array<std::string_view, 4> pieces;
    const std::size_t count = Cut(group, kObjDelimiters, pieces);
    if (count == 0) return {};
    const std::uint32_t category = IParamConverter::GetCategoryEnum(type, pieces[0]);
    std::size_t next = 1;
    std::uint64_t kind = 0;
    if (count > 1 && group.find('.') != group.npos) {
        // A piece that isn't a kind is the first value.
        if (const auto read = IParamConverter::GetKIND(type, pieces[1])) {
            kind = *read;
            ++next;
        }
    }
    const auto value = [&](std::size_t i) { return i < count ? IParamConverter::GetValue(pieces[i]).value_or(0) : 0; };
    return ObjID(ObjID::MakeContentID(category, kind), value(next), value(next + 1));
}

// Here the places are fixed, unlike in GetObjID: the second piece is taken as the kind even
// without a point. "Item.1001:5:7:9" gives First 5 and Values 7 and 9, with no limit on their
// number.
static ObjValue GetObjValue(std::string_view group, const EnumNames& type) {
    ObjValue value;
    int place = 0;
    EachPiece(group, kObjDelimiters, [&](std::string_view piece) {
        const auto number = [&] { return static_cast<std::int32_t>(IParamConverter::GetValue(piece).value_or(0)); };
        switch (place++) {
            case 0:
                value.ContentID = ObjID::MakeCategory(value.ContentID, IParamConverter::GetCategoryEnum(type, piece));
                break;
            case 1:
                value.SetKIND(IParamConverter::GetKIND(type, piece).value_or(0));
                break;
            case 2:
                value.First = number();
                break;
            default:
                value.Values.push_back(number());
        }
        return true;
    });
    return value;
}

// The column's category enum, or null when the column is blank.
static const EnumNames* TypeFor(std::string_view column, std::string_view type) {
    return Trim(column).empty() ? nullptr : IParamConverter::FindContentObjIDType(type);
}

// Reads the first group and ignores the rest. A column such as "()" has no group and returns true
// with the value just reset, but a group that gives an empty id returns false.
bool GetColumn(std::string_view column, ObjID& value, std::string_view type) {
    value = {};
    const EnumNames* const names = TypeFor(column, type);
    if (!names) return false;
    bool any = false;
    EachGroup(column, [&](std::string_view group) {
        value = GetObjID(group, *names);
        any = true;
        return false;
    });
    return !any || !value.IsEmpty();
}

// True means that the column had text and the type was found; the list can still be empty.
bool GetColumn(std::string_view column, std::vector<ObjID>& values, std::string_view type) {
    values.clear();
    const EnumNames* const names = TypeFor(column, type);
    if (!names) return false;
    EachGroup(column, [&](std::string_view group) {
        if (const ObjID id = GetObjID(group, *names); !id.IsEmpty()) values.push_back(id);
        return true;
    });
    return true;
}

// Keeps a value for each group, even where pieces couldn't be read, so positions in the list match
// the groups in the cell.
bool GetColumn(std::string_view column, std::vector<ObjValue>& values, std::string_view type) {
    values.clear();
    const EnumNames* const names = TypeFor(column, type);
    if (!names) return false;
    EachGroup(column, [&](std::string_view group) {
        values.push_back(GetObjValue(group, *names));
        return true;
    });
    return true;
}

bool GetColumn(std::string_view column, BuffProperties& values, std::string_view type) {
    std::vector<ObjID> ids;
    const bool read = GetColumn(column, ids, type);
    values = BuffProperties(ids);
    return read;
}

// Enums

static std::optional<std::int32_t> ReadEnum(std::string_view text, const EnumNames& names) {
    // Accepts unsigned notation for the upper half of 32 bits: 4294967295 becomes -1, with the
    // same bits. A number outside the range fails and isn't looked up as a name.
    if (const auto number = ReadNumber<std::int64_t>(text)) {
        const bool fits =
            *number >= std::numeric_limits<std::int32_t>::min() && *number <= std::numeric_limits<std::uint32_t>::max();
        return fits ? std::optional(static_cast<std::int32_t>(*number)) : std::nullopt;
    }
    std::int32_t value = 0;
    // Names are combined bit by bit, so members with the values 1 and 4 give 5. A single unknown
    // name fails the whole text.
    const bool all = EachPiece(text, kComma, [&](std::string_view name) {
        const auto member = names.Value(name);
        value |= member.value_or(0);
        return member.has_value();
    });
    return all ? std::optional(value) : std::nullopt;
}

// Lists in several columns of a row belong together by position, so an unknown name isn't left out but counts as 0.
static std::int32_t EnumOrZero(std::string_view text, const EnumNames& names) {
    const auto value = ReadEnum(text, names);
    if (!value) LogBadCell("Invalid Column Convert to {1} {0}", text, names.Type());
    return value.value_or(0);
}

// True means the cell wasn't empty. An unknown name also returns true, with 0 as its value.
bool GetColumn(std::string_view column, std::int32_t& value, const EnumNames& names) {
    value = column.empty() ? 0 : EnumOrZero(column, names);
    return !column.empty();
}

// The comma separates list entries here, so "A,B" gives two values and names can't be combined.
bool GetColumn(std::string_view column, std::vector<std::int32_t>& values, const EnumNames& names) {
    values.clear();
    return EachPiece(column, kListDelimiters, [&](std::string_view piece) {
        values.push_back(EnumOrZero(piece, names));
        return true;
    });
}

// Times

TimeSpan ParseTimeSpan(std::string_view text) {
    if (Trim(text).empty()) return {};
    const std::vector<std::string_view> pieces = Split(text, ':');
    constexpr std::array<TimeSpan, 3> kUnits = {1min, 1h, 24h};  // of the pieces, from right to left
    if (pieces.size() > kUnits.size()) {
        LogBadCell("invalid time data. {0}", text);
        return {};
    }
    TimeSpan time{};
    // Goes from right to left, so a lone number is minutes: "1:2:30" is 30 minutes plus 2 hours
    // plus 24 hours, or 1590 minutes. One bad piece discards the sum so far.
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const auto number = ReadNumber<std::int32_t>(pieces[pieces.size() - 1 - i]);
        if (!number) {
            LogBadCell("Can't parse {0}", text);
            return {};
        }
        time += *number * kUnits[i];
    }
    return time;
}

DateTime ParseDateTime(std::string_view text) {
    if (Trim(text).empty()) return kNoDate;
    const std::vector<std::string_view> pieces = Split(text, text.find('/') != text.npos ? '/' : '-');
    // Counts from the end, so day and month have the same place with and without a year. A piece
    // of the wrong length gives 0. As month or day, 0 fails date.ok(); year 0 would pass it, hence
    // the separate test below.
    const auto number = [&](std::size_t fromEnd, std::size_t fewest, std::size_t most) {
        const std::string_view piece = pieces[pieces.size() - fromEnd];
        const bool fits = piece.size() >= fewest && piece.size() <= most;
        return fits ? static_cast<int>(ParseNumber<std::uint16_t>(piece).value_or(0)) : 0;
    };
    if (pieces.size() == 2 || pieces.size() == 3) {
        const auto today = std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(DeviceNow()));
        const auto year = pieces.size() == 3 ? std::chrono::year(number(3, 4, 4)) : today.year();
        const auto date = year / number(2, 1, 2) / number(1, 1, 2);
        if (date.ok() && year > std::chrono::year(0)) return std::chrono::sys_days(date);
    }
    LogBadCell("Cannot Parse DateTimeOffset {0}", text);
    return kNoDate;
}

// Blank and unknown texts both give Sunday, but only the unknown one is logged.
EnumDayOfWeek ParseDayOfWeek(std::string_view text) {
    if (Trim(text).empty()) return EnumDayOfWeek::SUN;
    const auto day = IParamConverter::GetDayOfWeek(text);
    if (!day) LogBadCell("Cannot Parse DayOfWeek {0}", text);
    return day.value_or(EnumDayOfWeek::SUN);
}

static void Read(std::string_view text, TimeSpan& value) {
    value = ParseTimeSpan(text);
}
static void Read(std::string_view text, DateTime& value) {
    value = ParseDateTime(text);
}
static void Read(std::string_view text, EnumDayOfWeek& value) {
    value = ParseDayOfWeek(text);
}

template <class T>
concept Period = requires(T period) {
    period.Start;
    period.End;
};

// Returns false for a period with neither a start nor an end.
template <class T>
static bool ReadGroup(std::string_view group, T& value) {
    if constexpr (Period<T>) {
        std::array<std::string_view, 2> ends;
        const std::size_t count = Cut(group, kTilde, ends);
        if (count == 0) return false;
        Read(ends[0], value.Start);
        // A period with one part, such as "2021-3-5", starts and ends at the same value.
        value.End = value.Start;
        if (count == 1) return true;
        // The second part is read into a separate variable, so that End still equals Start if the
        // default value comes back.
        auto end = value.End;
        Read(ends[1], end);
        // Sunday is the default value of a day, but a valid end. For dates and times, the default value means no end.
        if (std::is_same_v<T, DurWeek> || end != decltype(T::End)(T().End)) value.End = end;
        return true;
    } else {
        Read(group, value);
        return true;
    }
}

// All columns

template <class T>
concept Number = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;
template <class T>
concept Vector = requires {
    T::length();
};
template <class T>
static constexpr bool kIsList = false;
template <class T>
static constexpr bool kIsList<std::vector<T>> = true;

template <class T>
static bool GetList(std::string_view column, std::vector<T>& values) {
    values.clear();
    if constexpr (Number<T>) {
        // Stops at the first bad number but keeps those before it: "1,2,x,4" leaves 1 and 2 and
        // returns false.
        return EachPiece(column, kListDelimiters, [&](std::string_view piece) {
            const auto number = ReadNumber<T>(piece);
            if (number) values.push_back(*number);
            return number.has_value();
        });
    } else if constexpr (std::is_same_v<T, std::string_view>) {
        return EachPiece(column, kListDelimiters, [&](std::string_view piece) {
            values.push_back(piece);
            return true;
        });
    } else if constexpr (Vector<T>) {
        // Parentheses don't decide where a vector begins. All numbers are read as one flat list
        // and cut into runs of kLength: seven numbers make two vectors of three, and the seventh
        // is dropped.
        std::vector<typename T::value_type> numbers;
        const bool read = GetList(column, numbers);
        constexpr std::size_t kLength = T::length();
        for (std::size_t first = 0; first + kLength <= numbers.size(); first += kLength) {
            std::copy_n(numbers.begin() + first, kLength, &values.emplace_back()[0]);
        }
        return read;
    } else {
        bool any = false;
        EachGroup(column, [&](std::string_view group) {
            any = true;
            T value;
            if (!ReadGroup(group, value)) return false;
            values.push_back(value);
            return true;
        });
        return any;
    }
}

template <class T>
bool GetColumn(std::string_view column, T& value) {
    if constexpr (kIsList<T>) {
        return GetList(column, value);
    } else if constexpr (Number<T>) {
        value = {};
        if (column.empty()) return false;
        const auto number = ReadNumber<T>(column);
        if (!number) {
            LogBadCell("Invalid Column Convert to {1} {0}", column, kNumberType<T>);
            return false;
        }
        value = *number;
        return true;
    } else if constexpr (std::is_same_v<T, bool>) {
        const std::string_view text = Trim(column);
        // The length test turns the prefix comparison into a comparison of the whole word, so
        // "trueish" isn't accepted.
        value = text.size() == 4 && StartsWithIgnoringCase(text, "true");
        if (value || (text.size() == 5 && StartsWithIgnoringCase(text, "false"))) return true;
        if (!column.empty()) LogBadCell("Invalid Column Convert to bool {0}", column);
        return false;
    } else if constexpr (std::is_same_v<T, std::string_view>) {
        // The text is passed on untrimmed and points into the column, which has to outlive it.
        // Even an empty cell returns true.
        value = column;
        return true;
    } else if constexpr (Vector<T>) {
        // Missing components stay 0: "1,2" gives a Vec3 of 1, 2, 0 and true. A fourth number
        // returns false, with the first three kept.
        value = T(0);
        int count = 0;
        return EachPiece(column, kListDelimiters, [&](std::string_view piece) {
            const auto number = ReadNumber<typename T::value_type>(piece);
            if (!number || count == T::length()) return false;
            value[count++] = *number;
            return true;
        });
    } else {
        // Only the first group counts; returning false from the callback ends the walk.
        value = {};
        bool read = false;
        EachGroup(column, [&](std::string_view group) {
            read = ReadGroup(group, value);
            return false;
        });
        return read;
    }
}

// The template's body is visible in this source file alone, so each type used elsewhere has to be
// instantiated here or the program won't link. BOTH adds the single value and the list; the types
// after it have just the single form.
#define BOTH(...)                                            \
    template bool GetColumn(std::string_view, __VA_ARGS__&); \
    template bool GetColumn(std::string_view, std::vector<__VA_ARGS__>&)
BOTH(std::int64_t);
BOTH(std::int32_t);
BOTH(std::int16_t);
BOTH(std::uint64_t);
BOTH(std::uint32_t);
BOTH(std::uint16_t);
BOTH(double);
BOTH(float);
BOTH(std::string_view);
BOTH(engine::Vec3);
BOTH(glm::ivec3);
BOTH(TimeSpan);
BOTH(DateTime);
BOTH(DurTime);
BOTH(DurDate);
BOTH(DurWeek);
template bool GetColumn(std::string_view, std::int8_t&);
template bool GetColumn(std::string_view, std::uint8_t&);
template bool GetColumn(std::string_view, bool&);
template bool GetColumn(std::string_view, engine::Vec2&);
template bool GetColumn(std::string_view, glm::vec4&);
#undef BOTH

}  // namespace game::Parser
