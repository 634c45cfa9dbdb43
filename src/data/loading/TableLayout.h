// Describes a table to the loader: generated lists of its columns, sections and constants, for all code that handles
// tables of any kind.
#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "data/loading/TableArena.h"

namespace game {

class Table;

enum class ColumnType : std::uint8_t {
    // clang-format off
    Bool, I8, U8, I16, U16, I32, U32, I64, U64, F32, F64, Enum, LastNumber = Enum,
    Text, Id, Vec2, Vec3, IVec3, Buffs,
    Date, Time, Week,  // std::optional<DurDate> and so on
    Object,            // read from JSON
    I32s, U16s, U32s, I64s, U64s, F32s, Texts, Enums, Ids, ObjValues, Vec3s, Times, Weeks,  // lists
    Joined,  // the texts of two other columns, `cell` and `slot`, with a slash between them
    // clang-format on
};

struct TableColumn {
    std::string_view name;
    std::uint32_t offset;  // in bytes, within the row
    std::int16_t cell;     // column in the text form
    std::int16_t slot;     // field in the binary form
    ColumnType type;
    ColumnType stored;            // type in the binary form, where numbers can be narrower
    std::string_view names = {};  // name of the enum of a value, or of an id's category
    void (*readJson)(std::string_view text, void* value) = nullptr;
    std::string (*writeJson)(const void* value) = nullptr;  // empty when there is no object
};

// Functions by which the loader handles rows without knowing their type.
struct TableRowType {
    std::size_t size;
    std::size_t alignment;
    void (*make)(void* row);
    void* (*columns)(void* row);
    bool (*postExecute)(void* row, TableArena& arena);
    void (*copy)(void* to, const void* from);
    void (*destroy)(void* row);

    template <class Row, class Columns = Row>
    static constexpr TableRowType Of() {
        return {sizeof(Row),
                alignof(Row),
                [](void* row) { new (row) Row(); },
                [](void* row) -> void* { return static_cast<Columns*>(static_cast<Row*>(row)); },
                [](void* row, TableArena& arena) {
                    if constexpr (requires(Row made) { made.PostExecute(arena); }) {
                        return static_cast<Row*>(row)->PostExecute(arena);
                    } else if constexpr (requires(Row made) { made.PostExecute(); }) {
                        return static_cast<Row*>(row)->PostExecute();
                    }
                    return true;
                },
                [](void* to, const void* from) { new (to) Row(*static_cast<const Row*>(from)); },
                [](void* row) { std::destroy_at(static_cast<Row*>(row)); }};
    }
};

struct TableSection {
    std::string_view name;
    std::int16_t slot;
    std::span<const TableColumn> columns;
    std::span<const std::uint8_t> key;  // column numbers
    TableRowType row;
};

// Finds rows by columns other than their key.
struct TableGroup {
    std::uint8_t section;
    std::span<const std::uint8_t> key;
};

struct TableLayout {
    std::string_view name;
    std::string_view file;  // path without the extension
    bool hasBinaryForm = true;
    bool keepTextLoad = false;
    bool isRegistered = true;  // loads at start-up
    std::span<const TableColumn> constants = {};
    void* constantValues = nullptr;
    std::size_t constantsSize = 0;
    std::span<const TableSection> sections = {};
    std::span<const TableGroup> groups = {};
    std::unique_ptr<Table> (*make)() = nullptr;
};

std::span<const TableLayout* const> AllTables();  // in the order of loading

}  // namespace game
