// Reads rows of the sample tables in assets/tables, so that the server has the same prices as the client shows.
//     for (const SampleRow& row : SampleRows("COMMON_BUILDING_INFO", "[TABLE]")) row.Number("Food");
//     if (const auto row = SampleRowOf("COMMON_HERO_INFO", "[TABLE]", {{"KIND", 3}, {"LV", 1}})) …
#pragma once
#include <cstdint>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/ObjID.h"

namespace peer {

struct SampleRow {  // its functions throw for a column that the sample doesn't have
    std::map<std::string, std::string, std::less<>> cells;  // by column
    std::int64_t Number(std::string_view column) const;     // 0 where there is none
    // The number that follows a name: 200 for "Resource.3" in a cell with "(Resource.3:200)". 0 if the name is missing.
    std::int64_t Value(std::string_view column, std::string_view name) const;
    std::vector<game::ObjID> Things(std::string_view column) const;  // all entries of the cell
};
std::vector<game::ObjID> ContentsOfPackage(std::int64_t kind);  // with the count in Value1
const std::vector<SampleRow>& SampleRows(std::string_view table, std::string_view section);
std::int64_t SampleConstant(std::string_view table, std::string_view name);
// The first row with these numbers in these columns; null: there is none. Rows stay as long as the program runs.
const SampleRow* SampleRowOf(std::string_view table, std::string_view section,
                             std::initializer_list<std::pair<std::string_view, std::int64_t>> keys);

}  // namespace peer
