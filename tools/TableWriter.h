// Writes data tables as files: for tests, for the servers of peer/, and from the samples in assets/tables/.
//
// A sample names only the columns that it fills. Blanks separate cells, "-" is an empty one, and quotes keep blanks:
//     [CONST]
//     MAX_CNT  30
//     [TABLE]
//     KIND  Name         VIP_REWARD
//     1     "First VIP"  (Item.1001:5)
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "data/loading/Table.h"

namespace game {

// The files of all tables in both forms, by path. A table without a sample in assets/tables has the file that comes
// with the program, or else is empty.
std::map<std::string, std::string> WriteTables(const std::filesystem::path& assets);

std::string WriteTableText(const TableLayout& layout, std::string_view sample);  // throws if the sample doesn't fit
enum class SizeInFront { No, Yes };                                              // Yes: for tables that are sent
// Throws if a number is too large for its column, which may be narrower than in the text form.
std::string WriteTableBinary(const Table& table, SizeInFront size = SizeInFront::No);

// Fills each section with `rows` rows that have something in every cell: for benchmarks, and for tests that go through
// all tables. If a key has several parts, 50 rows share the first part. A section whose key is an enum has no more rows
// than the enum has members.
std::string FillTableText(const TableLayout& layout, int rows);

// For tests: loads these rows, and no others, into the table that everybody uses. The test may have to call PostLoad.
template <class T>
T& LoadSample(std::string_view sample) {
    T::Instance().LoadText(WriteTableText(T::Instance().Layout(), sample), "sample");
    return T::Instance();
}

}  // namespace game
