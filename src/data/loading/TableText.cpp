// Reads the text form of tables (.qdt).
#include <cstring>
#include <stdexcept>

#include "core/EnumNames.h"
#include "core/QDebug.h"
#include "core/text/JsonRecord.h"
#include "core/text/Text.h"
#include "data/loading/Parser.h"
#include "data/loading/TableData.h"

namespace game {

namespace {

// Reads cells into the members of a row, whatever their type.
class CellReader {
public:
    CellReader(std::span<const TableColumn> columns, TableArena& arena) : m_arena(arena) {
        for (const TableColumn& column : columns) m_names.push_back(EnumNames::Find(column.names));
    }

    void Read(std::string_view cell, const TableColumn& column, std::size_t number, void* value);

private:
    template <class T, class... Type>
    static void Read(std::string_view cell, void* value, const Type&... type) {
        Parser::GetColumn(cell, *static_cast<T*>(value), type...);
    }
    template <class T>
    static void ReadPeriod(std::string_view cell, void* value) {
        T period;
        if (Parser::GetColumn(cell, period)) KeepPeriod(period, value);
    }
    template <class T, class... Type>
    void ReadList(std::string_view cell, void* value, const Type&... type) {
        static thread_local std::vector<T> items;
        Parser::GetColumn(cell, items, type...);
        if constexpr (std::is_same_v<T, std::string_view>) {
            for (std::string_view& text : items) text = m_arena.Copy(text);
        }
        const List<T> list = m_arena.Copy(List<T>(items));
        std::memcpy(value, &list, sizeof(list));  // a plain copy, as `value` may be a list of enums
    }

    TableArena& m_arena;
    std::vector<const EnumNames*> m_names;
};

// Spreadsheets put JSON in quotes and double the quotes in it. JsonToObject undoes that, too, but only after it has
// tried the text as it stands, which takes far longer.
std::string Unquoted(std::string_view json) {
    return json.starts_with('"') && json.find("{\"\"") != json.npos ? UndoJsonQuotes(json).back() : std::string(json);
}

void CellReader::Read(std::string_view cell, const TableColumn& column, std::size_t number, void* value) {
    if (cell.empty()) return;
    switch (column.type) {
        case ColumnType::Bool:
            return Read<bool>(cell, value);
        case ColumnType::I8:
            return Read<std::int8_t>(cell, value);
        case ColumnType::U8:
            return Read<std::uint8_t>(cell, value);
        case ColumnType::I16:
            return Read<std::int16_t>(cell, value);
        case ColumnType::U16:
            return Read<std::uint16_t>(cell, value);
        case ColumnType::I32:
            return Read<std::int32_t>(cell, value);
        case ColumnType::U32:
            return Read<std::uint32_t>(cell, value);
        case ColumnType::I64:
            return Read<std::int64_t>(cell, value);
        case ColumnType::U64:
            return Read<std::uint64_t>(cell, value);
        case ColumnType::F32:
            return Read<float>(cell, value);
        case ColumnType::F64:
            return Read<double>(cell, value);
        case ColumnType::Text:
            *static_cast<std::string_view*>(value) = m_arena.Copy(cell);
            return;
        case ColumnType::Enum:
            return Read<std::int32_t>(cell, value, *m_names[number]);
        case ColumnType::Id:
            return Read<ObjID>(cell, value, column.names);
        case ColumnType::Vec2:
            return Read<engine::Vec2>(cell, value);
        case ColumnType::Vec3:
            return Read<engine::Vec3>(cell, value);
        case ColumnType::IVec3:
            return Read<glm::ivec3>(cell, value);
        case ColumnType::Date:
            return ReadPeriod<DurDate>(cell, value);
        case ColumnType::Time:
            return ReadPeriod<DurTime>(cell, value);
        case ColumnType::Week:
            return ReadPeriod<DurWeek>(cell, value);
        case ColumnType::Buffs:
            return Read<BuffProperties>(cell, value, column.names);
        case ColumnType::Object:
            return column.readJson(Unquoted(cell), value);
        case ColumnType::I32s:
            return ReadList<std::int32_t>(cell, value);
        case ColumnType::U16s:
            return ReadList<std::uint16_t>(cell, value);
        case ColumnType::U32s:
            return ReadList<std::uint32_t>(cell, value);
        case ColumnType::I64s:
            return ReadList<std::int64_t>(cell, value);
        case ColumnType::U64s:
            return ReadList<std::uint64_t>(cell, value);
        case ColumnType::F32s:
            return ReadList<float>(cell, value);
        case ColumnType::Texts:
            return ReadList<std::string_view>(cell, value);
        case ColumnType::Enums:
            return ReadList<std::int32_t>(cell, value, *m_names[number]);
        case ColumnType::Ids:
            return ReadList<ObjID>(cell, value, column.names);
        case ColumnType::ObjValues:
            return ReadList<ObjValue>(cell, value, column.names);
        case ColumnType::Vec3s:
            return ReadList<engine::Vec3>(cell, value);
        case ColumnType::Times:
            return ReadList<DurTime>(cell, value);
        case ColumnType::Weeks:
            return ReadList<DurWeek>(cell, value);
        case ColumnType::Joined:
            return;
    }
}

}  // namespace

// If a file has content but lacks a section, the whole start-up fails, as the game can't be played without it.
template <class T>
static T OrThrow(const Result<T>& result, std::string_view path) {
    if (!result) throw std::runtime_error(std::string(path) + ": " + result.Why());
    return *result;
}

static void LoadConstants(TableData& data, const TableLayout& layout, const Parser::Lines& lines,
                          const Parser::LineKey& place) {
    ResetConstants(layout);
    Parser::Place where(layout.name, "CONST");
    CellReader reader(layout.constants, data.arena);
    std::vector<std::string_view> cells;
    for (int line = place.First + 1; line <= place.Last; ++line) {
        Parser::ParseLine(lines[line], 1, cells);
        std::erase_if(cells, [](std::string_view cell) { return Trim(cell).empty() || cell.starts_with(';'); });
        if (cells.size() < 2) continue;
        for (std::size_t i = 0; i < layout.constants.size(); ++i) {
            const TableColumn& constant = layout.constants[i];
            if (constant.name != cells[0]) continue;
            where.row = line + 1;
            where.column = constant.name;
            std::byte* const value = static_cast<std::byte*>(layout.constantValues) + constant.offset;
            reader.Read(cells[1], constant, i, value);
            if (constant.type == ColumnType::Text) KeepConstantText(*reinterpret_cast<std::string_view*>(value));
            break;
        }
    }
}

// Sections whose key is a single number mark comments in a different way.
static bool IsComment(std::string_view first, bool hasNumberKey) {
    if (!hasNumberKey) return first.starts_with(';') || first.starts_with('#') || first.starts_with('/');
    if (first.starts_with('"')) first.remove_prefix(1);
    return first.starts_with(';') || first.starts_with('#') || first.starts_with("//");
}

static void LoadRows(TableData& data, const TableLayout& layout, std::size_t number, const Parser::Lines& lines,
                     const Parser::LineKey& place, std::size_t columnCount) {
    const TableSection& section = layout.sections[number];
    const ColumnType firstKey = section.columns[section.key[0]].type;
    const bool hasNumberKey = section.key.size() == 1 && firstKey != ColumnType::Text && firstKey != ColumnType::Id;
    auto rows = std::make_unique<SectionRows>(layout, number, place.Last - place.First);
    Parser::Place where(layout.name, section.name);
    CellReader reader(section.columns, data.arena);
    std::vector<std::string_view> cells;
    std::vector<std::uint32_t> places;
    for (int line = place.First + 1; line <= place.Last; ++line) {
        Parser::ParseLine(lines[line], columnCount, cells);
        if (cells.empty() || IsComment(cells[0], hasNumberKey)) continue;
        where.row = line + 1;
        std::byte* const columns = rows->MakeNext();
        for (std::size_t i = 0; i < section.columns.size(); ++i) {
            const TableColumn& column = section.columns[i];
            if (static_cast<std::size_t>(column.cell) >= cells.size()) continue;  // missing cells count as empty
            where.column = column.name;
            reader.Read(cells[column.cell], column, i, columns + column.offset);
        }
        where.column = {};
        if (rows->KeepNext(data.arena)) places.push_back(line);
    }
    data.Keep(std::move(rows), places, true);
}

static bool LogFailedSection(const TableData& data, const TableLayout& layout, std::string_view path,
                             std::string_view section) {
    if (layout.hasBinaryForm && !data.isFixed) {
        QDebug::LogError("Load Failed! - {0} : [{1}] Section", path, section);
    } else {
        QDebug::LogError("Load Failed - {0} : [{1}]", path, section);
    }
    return false;
}

bool LoadText(TableData& data, const TableLayout& layout, std::string_view text, std::string_view path) {
    const Parser::Lines lines = SplitLines(text);
    const auto find = [&](std::string_view section) {
        return OrThrow(Parser::GetSectionLine("[" + std::string(section) + "]", lines), path);
    };
    if (!layout.constants.empty()) {
        const Parser::LineKey place = find("CONST");
        if (place.First < 0) return LogFailedSection(data, layout, path, "CONST");
        LoadConstants(data, layout, lines, place);
    }
    for (std::size_t i = 0; i < layout.sections.size(); ++i) {
        const std::string_view name = layout.sections[i].name;
        const Parser::LineKey place = find(name);
        if (place.First < 0) return LogFailedSection(data, layout, path, name);
        LoadRows(data, layout, i, lines, place, OrThrow(Parser::GetColumnCount(place.First, lines), path));
    }
    return true;
}

}  // namespace game
