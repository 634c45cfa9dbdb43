// Writes the files of data tables: for tests, for the servers of peer/, and for the samples of assets/tables/.
//
// A sample names only what it fills. Cells stand apart by blanks; "-" is an empty one, and quotes hold one with blanks:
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

// The files of all tables, in both forms, by their path. A table without a sample in assets/tables is the one that
// comes with the program, or else an empty one.
std::map<std::string, std::string> WriteTables(const std::filesystem::path& assets);

std::string WriteTableText(const TableLayout& layout, std::string_view sample);  // throws when it makes no sense
enum class SizeInFront { No, Yes };  // for those who send tables; the game's files have none
// Throws when a column can't hold its number: they are narrower than in the text.
std::string WriteTableBinary(const Table& table, SizeInFront size = SizeInFront::No);

// As many rows in each section, with something in every cell: for benchmarks, and tests that walk all tables. Keys of
// several parts have 50 rows for each first one; a section whose key is an enum has at most as many rows as that.
std::string FillTableText(const TableLayout& layout, int rows);

// For tests: the table as everybody finds it, with these rows alone. PostLoad is up to the test.
template <class T>
T& LoadSample(std::string_view sample) {
    T::Instance().LoadText(WriteTableText(T::Instance().Layout(), sample), "sample");
    return T::Instance();
}

}  // namespace game
