// The inner data of a loaded table.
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

// The rows of a section, side by side, and the indexes that find them.
struct SectionRows {
    SectionRows(const TableLayout& layout, std::size_t section, std::size_t most);
    ~SectionRows();
    SectionRows(const SectionRows&) = delete;

    void* Row(std::size_t place) const { return first + place * type.size; }
    // MakeNext makes a row with its default values. KeepNext adds it to the rows if its PostExecute agrees.
    std::byte* MakeNext();
    bool KeepNext(TableArena& arena);
    void Copy(const void* row);  // appends a copy of the row

    const TableLayout& layout;
    const std::size_t section;
    const TableRowType& type;
    std::byte* const first;
    std::size_t count = 0;
    bool hasNext = false;
    TableIndex index;
    std::vector<TableIndex> groups;  // one for each group of the table; those of other sections are empty
};

struct TableData {
    explicit TableData(const TableLayout& layout) : sections(layout.sections.size()) {}

    // Sorts the rows, drops those whose key another row has, and lets lookups find them. `places` tells where in the
    // file each row stood.
    void Keep(std::unique_ptr<SectionRows> rows, const std::vector<std::uint32_t>& places, bool isText);

    bool isComplete = false;
    bool isFixed = false;  // read from the built-in resources
    TableArena arena;
    std::vector<std::atomic<const SectionRows*>> sections;
    std::vector<std::unique_ptr<SectionRows>> kept;  // also replaced ones, as other code may hold their rows
    std::unique_ptr<TableData> previous;
};

// All instances of a table share its constants, which outlive them.
void ResetConstants(const TableLayout& layout);
void KeepConstantText(std::string_view& text);

// A DurDate without any date means that there is no period, not one that ended long ago.
template <class Period>
void KeepPeriod(const Period& period, void* value) {
    if (std::is_same_v<Period, DurDate> && period == Period()) return;
    *static_cast<std::optional<Period>*>(value) = period;
}

// Calls `read` with an integer of the column's type. For floating-point numbers and enums, it is one of the same size.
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

// Both return false when this table is incomplete. LoadText throws when the whole start-up must fail.
bool LoadText(TableData& data, const TableLayout& layout, std::string_view text, std::string_view path);
bool LoadBinary(TableData& data, const TableLayout& layout, std::string_view content, std::string_view path);

}  // namespace game
