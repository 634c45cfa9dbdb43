// Reads text tables (.qdt): sections, rows, and the values in their cells. A file looks like this, with a tab between
// cells; a column whose name doesn't begin with a letter doesn't count.
//     [CONST]
//     MAX_CNT       30
//     [FIELDNAMES]
//     KIND          Name       Rewards
//     [TABLE]
//     1             VIP_1      (Item.1001:5)(Resource.2:300)
// Tables load by themselves; this is for texts in the same form that come from elsewhere, such as rewards in web
// answers.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "core/Result.h"
#include "core/content/BuffProperties.h"
#include "core/content/ObjValue.h"
#include "data/rows/Periods.h"
#include "engine/Math.h"

namespace game::Parser {

using Lines = std::vector<std::string_view>;

struct LineKey {
    int First = -1;  // the line with the section's name
    int Last = -1;
};
Result<LineKey> GetSectionLine(std::string_view sectionName, const Lines& lines);  // "[TABLE]"
Result<int> GetColumnCount(int sectionLine, const Lines& lines);
Result<std::vector<std::string_view>> GetColumnNames(int sectionLine, const Lines& lines);

// The line's cells, and empty ones up to the count; none for a blank line.
std::vector<std::string_view> ParseLine(std::string_view line, std::size_t minColumnCount = 1);
void ParseLine(std::string_view line, std::size_t minColumnCount, std::vector<std::string_view>& cells);

// `value` is always written: an empty cell gives 0, an empty text or an empty list, and so does one that can't be read,
// which the log tells. The result says whether there was something to read.
//
// T is a number, bool, a text (it points into the column), a vector, a duration, a date or a period, or a std::vector
// of these. Numbers and texts of a list stand between any of (){}[],:;| and are read up to the first bad one.
template <class T>
bool GetColumn(std::string_view column, T& value);

// Object ids: "(Item.1001:5)(Resource:1000)". `type` is the enum that the names of their categories belong to.
bool GetColumn(std::string_view column, ObjID& value, std::string_view type);
bool GetColumn(std::string_view column, std::vector<ObjID>& values, std::string_view type);  // leaves out empty ones
bool GetColumn(std::string_view column, std::vector<ObjValue>& values, std::string_view type);
bool GetColumn(std::string_view column, BuffProperties& values, std::string_view type = "EnumBuffCategory");

// Enum values, by name or number; several names with a comma between them are combined.
bool GetColumn(std::string_view column, std::int32_t& value, const EnumNames& names);
bool GetColumn(std::string_view column, std::vector<std::int32_t>& values, const EnumNames& names);

TimeSpan ParseTimeSpan(std::string_view text);  // "30" minutes, "2:30", "1:0:0" for a day
DateTime ParseDateTime(
    std::string_view text);  // "2021/3/5", "2021-3-5", or without the year for this one; else kNoDate
EnumDayOfWeek ParseDayOfWeek(std::string_view text);

// While it lives, what this thread can't read is logged with this place.
class Place {
public:
    Place(std::string_view table, std::string_view section);
    ~Place();
    Place(const Place&) = delete;

    std::string_view table, section, column;
    std::size_t row = 0;  // the line of a text file, or the place in a binary one

private:
    const Place* m_outer;
};
std::string PlaceText();  // " (COMMON_VIP_INFO.TABLE 12, VIP_REWARD)", or nothing

}  // namespace game::Parser
