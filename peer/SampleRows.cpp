/*
 * Reads text tables into rows of named cells and keeps them in memory. Read parses one section of
 * a file, SectionOf remembers the result, and the public functions search it for a row, a constant
 * or the contents of a package. One mutex guards what is remembered. Rows are handed out by
 * reference or pointer and used after the lock is gone, which works because a section's rows don't
 * change once they are read.
 */
#include "peer/SampleRows.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "core/text/Number.h"
#include "data/loading/Parser.h"

namespace peer {

static const std::string& Cell(const SampleRow& row, std::string_view column) {
    const auto cell = row.cells.find(column);
    if (cell == row.cells.end()) throw std::out_of_range("no such column in a sample: " + std::string(column));
    return cell->second;
}

std::int64_t SampleRow::Number(std::string_view column) const {
    return game::ParseNumber<std::int64_t>(Cell(*this, column)).value_or(0);
}

std::int64_t SampleRow::Value(std::string_view column, std::string_view name) const {
    const std::string& cell = Cell(*this, column);
    // The bracket and the colon belong to the search, so that "Resource.3" doesn't match an entry
    // for "Resource.30".
    const auto entry = cell.find("(" + std::string(name) + ":");
    if (entry == std::string::npos) return 0;
    const std::string text = cell.substr(entry, cell.find(')', entry) - entry);
    // Takes what follows the last colon of the entry: "(Resource.3:200" gives 200. The closing
    // bracket has been cut off already.
    return game::ParseNumber<std::int64_t>(text.substr(text.rfind(':') + 1)).value_or(0);
}

std::vector<game::ObjID> SampleRow::Things(std::string_view column) const {
    std::vector<game::ObjID> things;
    game::Parser::GetColumn(Cell(*this, column), things, "EnumCategory");
    return things;
}

// Splits at any white space, so a cell can't contain a blank, and an empty cell in the middle of a
// line would shift the ones after it.
static std::vector<std::string> Words(const std::string& line) {
    std::vector<std::string> words;
    std::istringstream stream(line);
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}
static constexpr std::string_view kConstants = "[CONST]";
static std::vector<SampleRow> Read(const std::string& table, std::string_view section) {
    // Starts from the place of the running program, not from the working directory, so it doesn't
    // matter where the program is started. The link in /proc exists on Linux.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::ifstream file(program / "../../assets/tables" / (table + ".txt"));
    std::vector<std::string> columns;
    std::vector<SampleRow> rows;
    bool isIn = false;
    // If the file can't be opened, the loop ends at once and the table simply has no rows.
    for (std::string line; std::getline(file, line);) {
        if (line.starts_with('[')) {
            // Any line with a bracket at its start ends the section before it. The columns are
            // cleared, so the first line after the heading is taken for their names.
            isIn = line == section;
            columns.clear();
            if (section == kConstants) columns = {"Name", "Value"};  // this section doesn't name its columns
        } else if (isIn && columns.empty()) {
            columns = Words(line);
        } else if (isIn && !line.empty()) {
            SampleRow& row = rows.emplace_back();
            auto cells = Words(line);
            // Missing cells become empty texts, so that Cell finds the column and doesn't throw.
            // Surplus cells are cut off.
            cells.resize(columns.size());  // a row may leave out its last cells
            for (std::size_t i = 0; i < columns.size(); ++i) row.cells[columns[i]] = cells[i];
        }
    }
    return rows;
}
// Keeps what it has read and found: when a player comes back, thousands of orders are replayed, and each asks for many
// rows.
struct Section {
    std::vector<SampleRow> rows;
    // The pointers lead into rows, so rows mustn't grow or be replaced once something has been
    // found.
    std::map<std::vector<std::pair<std::string, std::int64_t>>, const SampleRow*> found;  // by what was asked for
};
static std::mutex s_mutex;
static Section& SectionOf(std::string_view table, std::string_view section) {  // the caller has locked s_mutex
    static std::map<std::string, std::map<std::string, Section, std::less<>>, std::less<>> known;
    auto sections = known.find(table);
    if (sections == known.end()) sections = known.try_emplace(std::string(table)).first;
    if (const auto read = sections->second.find(section); read != sections->second.end()) return read->second;
    // The maps keep their elements in place, so this reference stays valid when other sections are
    // added. A section without rows is remembered too and isn't read again.
    return sections->second[std::string(section)] = {.rows = Read(sections->first, section)};
}
const std::vector<SampleRow>& SampleRows(std::string_view table, std::string_view section) {
    const std::lock_guard lock(s_mutex);
    return SectionOf(table, section).rows;
}

const SampleRow* SampleRowOf(std::string_view table, std::string_view section,
                             std::initializer_list<std::pair<std::string_view, std::int64_t>> keys) {
    const std::lock_guard lock(s_mutex);
    Section& all = SectionOf(table, section);
    // The order of the keys counts here: the same question with KIND and LV swapped is kept as a
    // second entry that leads to the same row.
    std::vector<std::pair<std::string, std::int64_t>> asked(keys.begin(), keys.end());
    if (const auto known = all.found.find(asked); known != all.found.end()) return known->second;
    for (const SampleRow& row : all.rows) {
        if (std::ranges::all_of(keys, [&](const auto& key) { return row.Number(key.first) == key.second; }))
            return all.found[std::move(asked)] = &row;
    }
    // A miss isn't remembered, so asking again goes through all rows again.
    return nullptr;
}

std::int64_t SampleConstant(std::string_view table, std::string_view name) {
    // SampleRows takes the lock itself, so this mustn't be called by someone who holds s_mutex
    // already.
    for (const SampleRow& row : SampleRows(table, kConstants)) {
        if (row.cells.at("Name") == name) return row.Number("Value");
    }
    throw std::out_of_range("no such constant in a sample: " + std::string(name));
}

std::vector<game::ObjID> ContentsOfPackage(std::int64_t kind) {
    const auto row = SampleRowOf("COMMON_PACKAGE_INFO", "[TABLE]", {{"KIND", kind}});
    auto contents = row ? row->Things("Properties") : std::vector<game::ObjID>();
    for (game::ObjID& each : contents)
        each = game::ObjID(each.ContentID(), each.Value2(), 0);  // Value1 is its probability, Value2 the count
    return contents;
}

}  // namespace peer
