// The inside of a loaded table.
#pragma once
#include <atomic>
#include <cstring>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "data/loading/Table.h"
#include "data/loading/TableIndex.h"
#include "data/loading/TableLayout.h"
#include "data/rows/Periods.h"

namespace game {

// The rows of a section, side by side, and what finds them.
struct SectionRows {
    SectionRows(const TableLayout& layout, std::size_t section, std::size_t most);
    ~SectionRows();
    SectionRows(const SectionRows&) = delete;

    void* Row(std::size_t place) const { return first + place * type.size; }
    // A row with its default values. It counts once PostExecute has agreed.
    std::byte* MakeNext();
    bool KeepNext(TableArena& arena);
    void Copy(const void* row);  // as the next one

    const TableLayout& layout;
    const std::size_t section;
    const TableRowType& type;
    std::byte* const first;
    std::size_t count = 0;
    bool hasNext = false;
    TableIndex index;
    std::vector<TableIndex> groups;  // by the number of the table's groups; those of other sections are empty
};

struct TableData {
    explicit TableData(const TableLayout& layout) : sections(layout.sections.size()) {}

    // Brings the rows into their order, without those whose key another has, and makes them found. `places` tells
    // where in the file each row stood.
    void Keep(std::unique_ptr<SectionRows> rows, const std::vector<std::uint32_t>& places, bool isText);

    bool isComplete = false;
    bool isFixed = false;  // read from the copy that is built in
    TableArena arena;
    std::vector<std::atomic<const SectionRows*>> sections;
    std::vector<std::unique_ptr<SectionRows>> kept;  // replaced ones, too: others may hold their rows
    std::unique_ptr<TableData> previous;
};

// Constants are the same for all tables of a class, and outlive them.
void ResetConstants(const TableLayout& layout);
void KeepConstantText(std::string_view& text);

// A period without any date is none, and not one that is long over.
template <class Period>
void KeepPeriod(const Period& period, void* value) {
    if (std::is_same_v<Period, DurDate> && period == Period()) return;
    *static_cast<std::optional<Period>*>(value) = period;
}

// Calls `read` with a number of the column's type, or, for what isn't whole, one with the same bits.
template <class Read>
auto AsNumber(ColumnType type, const Read& read) {
    switch (type) {
        case ColumnType::I8:
            return read(std::int8_t());
        case ColumnType::Bool:
        case ColumnType::U8:
            return read(std::uint8_t());
        case ColumnType::I16:
            return read(std::int16_t());
        case ColumnType::U16:
            return read(std::uint16_t());
        case ColumnType::I32:
            return read(std::int32_t());
        case ColumnType::U32:
        case ColumnType::F32:
        case ColumnType::Enum:
            return read(std::uint32_t());
        default:
            return read(std::int64_t());
    }
}
inline std::size_t SizeOfNumber(ColumnType type) {
    return AsNumber(type, [](auto number) { return sizeof(number); });
}
inline std::int64_t NumberAt(const void* value, ColumnType type) {
    return AsNumber(type, [&](auto number) -> std::int64_t {
        std::memcpy(&number, value, sizeof(number));
        return number;
    });
}

// Both throw what makes the whole start fail, and return false for what leaves only this table short.
bool LoadText(TableData& data, const TableLayout& layout, std::string_view text, std::string_view path);
bool LoadBinary(TableData& data, const TableLayout& layout, std::string_view content, std::string_view path);

}  // namespace game
