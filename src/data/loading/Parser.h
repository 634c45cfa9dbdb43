// Reads text tables (.qdt): sections, rows, and the values in their cells. A file looks like this, with tabs between
// the cells; columns whose names don't begin with a letter don't count:
//     [CONST]
//     MAX_CNT       30
//     [FIELDNAMES]
//     KIND          Name       Rewards
//     [TABLE]
//     1             VIP_1      (Item.1001:5)(Resource.2:300)
// Table uses this to load the game's tables. Other code needs it only for texts in the same form, such as rewards in
// web answers.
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
Result<LineKey> GetSectionLine(std::string_view sectionName, const Lines& lines);  // sectionName: such as "[TABLE]"
Result<int> GetColumnCount(int sectionLine, const Lines& lines);
Result<std::vector<std::string_view>> GetColumnNames(int sectionLine, const Lines& lines);

// Splits a line into cells and adds empty ones up to `minColumnCount`. A blank line has no cells.
std::vector<std::string_view> ParseLine(std::string_view line, std::size_t minColumnCount = 1);
void ParseLine(std::string_view line, std::size_t minColumnCount, std::vector<std::string_view>& cells);

// Always sets `value`: to 0, an empty text or an empty list when the cell is empty or can't be read, which is logged.
// Returns whether there was something to read.
//
// T is a number, bool, text (which points into the column), vector, duration, date, period, or a std::vector of these.
// The numbers and texts of a list are separated by any of (){}[],:;| and read up to the first bad one.
template <class T>
bool GetColumn(std::string_view column, T& value);

// Object ids: "(Item.1001:5)(Resource:1000)". `type` names the enum of their categories.
bool GetColumn(std::string_view column, ObjID& value, std::string_view type);
bool GetColumn(std::string_view column, std::vector<ObjID>& values, std::string_view type);  // leaves out empty ones
bool GetColumn(std::string_view column, std::vector<ObjValue>& values, std::string_view type);
bool GetColumn(std::string_view column, BuffProperties& values, std::string_view type = "EnumBuffCategory");

// Enum values, by name or number. Several names with commas between them are combined.
bool GetColumn(std::string_view column, std::int32_t& value, const EnumNames& names);
bool GetColumn(std::string_view column, std::vector<std::int32_t>& values, const EnumNames& names);

TimeSpan ParseTimeSpan(std::string_view text);  // "30" minutes, "2:30", "1:0:0" for a day
// Reads "2021/3/5" and "2021-3-5", in the current year when there is none. Anything else gives kNoDate.
DateTime ParseDateTime(std::string_view text);
EnumDayOfWeek ParseDayOfWeek(std::string_view text);

// While a Place exists, its thread names it in the log when a cell can't be read.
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
