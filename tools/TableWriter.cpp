/*
 * Writes the game's tables as text and as FlatBuffers, led by the TableLayout of each table. A
 * column's `cell` is its place in a line of text, `offset` its place in the loaded row and `slot`
 * its field in the binary record. WriteTables() completes a short sample with WriteTableText(),
 * loads the result into a Table and gives that to WriteTableBinary(), so both forms hold the same
 * data. FillTableText() makes up rows without a sample. Data that doesn't fit a layout is reported
 * by a std::runtime_error that names the table.
 */
#include "tools/TableWriter.h"

#include <flatbuffers/flatbuffers.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <stdexcept>

#include "core/EnumNames.h"
#include "core/content/BuffProperties.h"
#include "core/content/ObjValue.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/TableData.h"
#include "data/loading/TableLayout.h"
#include "data/rows/Periods.h"
#include "engine/Math.h"

namespace game {

std::map<std::string, std::string> WriteTables(const std::filesystem::path& assets) {
    std::map<std::string, std::string> files;
    for (const TableLayout* const layout : AllTables()) {
        // A layout without a file has no path to be written to.
        if (layout->file.empty()) continue;
        const std::string path(layout->file);
        const auto sample = ReadFile(assets / "tables" / (std::string(layout->name) + ".txt"));
        const auto builtIn = ReadFile(assets / "resources" / (path + ".qdt"));
        std::string& text = files[path + ".qdt"];
        // A sample wins over the built-in text, which is copied unchanged if there is no sample.
        // With neither, the table gets its headers but no rows.
        text = !sample && builtIn ? *builtIn : WriteTableText(*layout, sample ? *sample : "");
        const std::unique_ptr<Table> table = layout->make();
        // The binary form is made from what the loader understood, not from the text itself, so
        // the text has to be loaded first.
        table->LoadText(text, path);
        if (layout->hasBinaryForm) files[path + "_b.qfb"] = WriteTableBinary(*table);
    }
    return files;
}

// Text

static std::vector<std::string> Cells(std::string_view line) {
    // Cells are separated by blanks or tabs, however many. The line `1  "a b"  -` gives three
    // cells: "1", "a b" and an empty one.
    std::vector<std::string> cells;
    for (line = Trim(line); !line.empty(); line = Trim(line)) {
        // Only a quote at the start of a cell opens a quoted one, which then runs to the next
        // quote. There is no way to write a quote inside it.
        const bool isQuoted = line.starts_with('"');
        if (isQuoted) line.remove_prefix(1);
        // Without a closing quote or another blank the search finds nothing, and the cell reaches
        // to the end of the line.
        const std::size_t end = std::min(line.find_first_of(isQuoted ? "\"" : " \t"), line.size());
        const std::string_view cell = line.substr(0, end);
        // The dash stands for an empty cell, which blanks alone can't express. In quotes it stays
        // a dash.
        cells.emplace_back(cell == "-" && !isQuoted ? "" : cell);
        // Also removes the quote or blank that ended the cell. The last cell may have none, hence
        // the limit.
        line.remove_prefix(std::min(end + 1, line.size()));
    }
    return cells;
}

static std::string Row(const std::vector<std::string>& cells) {
    std::string row;
    // The first cell is known by its address, not its text, so a later cell with the same text
    // still gets its tab.
    for (const std::string& cell : cells) row += (&cell == cells.data() ? "" : "\t") + cell;
    return row + "\r\n";
}

// The names of the cells, in order. A cell that the table doesn't read is called ";", which doesn't count as a name.
static std::vector<std::string> NamesLine(const TableSection& section) {
    std::vector<std::string> names;
    for (const TableColumn& column : section.columns) {
        // A joined column has no cell of its own, so it must not claim one here.
        if (column.type == ColumnType::Joined) continue;
        // The list only grows, and columns may come in any order. With A in cell 0 and B in cell 2
        // the result is A, ";", B.
        names.resize(std::max<std::size_t>(names.size(), column.cell + 1), ";");
        names[column.cell] = column.name;
    }
    return names;
}

std::string WriteTableText(const TableLayout& layout, std::string_view sample) {
    // Does not return, so the code behind a call can rely on the condition that was checked.
    const auto fail = [&](const std::string& why) { throw std::runtime_error(std::string(layout.name) + ": " + why); };
    const auto check = [&](const TableColumn& column, const std::string& cell, const std::string& row) {
        if (column.type != ColumnType::Bool || cell.empty()) return;
        for (const std::string_view word : {"true", "false"}) {
            // The sizes are compared too, since the prefix alone would let "trueish" pass. "TRUE"
            // is fine.
            if (cell.size() == word.size() && StartsWithIgnoringCase(cell, word)) return;
        }
        fail(row + ", " + std::string(column.name) + ": neither true nor false: " + cell);  // it would be read as false
    };
    // The sample is sorted into sections first and then written in the order of the layout. Each
    // section is erased once it is written, so what remains at the end is unknown to the table.
    std::map<std::string, std::vector<std::vector<std::string>>, std::less<>> sections;  // the first line names columns
    std::vector<std::vector<std::string>>* section = nullptr;
    for (const std::string_view line : SplitLines(sample)) {
        if (Trim(line).empty()) continue;
        if (Trim(line).starts_with('[')) {
            // Elements of a std::map don't move, so the pointer stays valid while sections are
            // added. A header that comes twice goes on with the same list, so the column names
            // belong only under the first.
            section = &sections[std::string(Trim(line))];
        } else if (section) {
            section->push_back(Cells(line));
        } else {
            fail("cells before the first section");
        }
    }
    std::string text;
    if (!layout.constants.empty()) {
        text += "[CONST]\r\n";
        // Lines here are a name and a value, without a line of column names. Blank lines were
        // skipped above, so there is a first cell in each.
        for (const auto& constant : sections["[CONST]"]) {
            const auto column = std::ranges::find(layout.constants, constant[0], &TableColumn::name);
            if (column == layout.constants.end()) fail("no constant " + constant[0]);
            // A constant may be given without a value. Then there is nothing to check.
            if (constant.size() > 1) check(*column, constant[1], "[CONST]");
            text += Row(constant);
        }
        // This happens only for tables that have constants. In a sample for any other table,
        // [CONST] is left over and reported as an unknown section.
        sections.erase("[CONST]");
    }
    for (const TableSection& known : layout.sections) {
        const std::string header = "[" + std::string(known.name) + "]";
        const std::vector<std::string> names = NamesLine(known);
        // The names come before the header of the section they belong to. They are written even if
        // the sample lacks the section, which then has no rows.
        text += "[FIELDNAMES]\r\n" + Row(names) + header + "\r\n";
        const auto& lines = sections[header];
        // Tells for each column of the sample where it goes in the full row. If the table has
        // KIND, ";", Level and the sample names Level, KIND, the places are 2 and 0.
        std::vector<std::size_t> places;
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (i == 0) {
                for (const std::string& name : lines[0]) {
                    const auto place = std::ranges::find(names, name);
                    if (place == names.end()) fail("no column " + header + " " + name);
                    places.push_back(place - names.begin());
                }
                continue;
            }
            // Fewer cells than names are allowed, and the rest stay empty. One more would have no
            // column to go to.
            if (lines[i].size() > places.size()) fail("too many cells in " + header + " " + Row(lines[i]));
            std::vector<std::string> cells(names.size());
            for (std::size_t cell = 0; cell < lines[i].size(); ++cell) cells[places[cell]] = lines[i][cell];
            for (const TableColumn& column : known.columns) {
                // For a joined column `cell` isn't a place of its own, so it is left out. The
                // first cell of the line tells the reader of the message which row is meant.
                if (column.type != ColumnType::Joined) check(column, cells[column.cell], header + " " + lines[i][0]);
            }
            text += Row(cells);
        }
        sections.erase(header);
    }
    // Catches misspelled headers, whose rows would otherwise vanish without a word. Only the first
    // one is named.
    if (!sections.empty()) fail("no section " + sections.begin()->first);
    return text;
}

// Any value but the column's default. Each `value` gives another one.
static std::string FullCell(const TableColumn& column, int value) {
    const std::string number = std::to_string(value);
    // Leaves out the first member, as it is the default. With four members, the places 1, 2 and 3
    // give the members with index 2, 3 and 1. The enum must be known and have at least two
    // members.
    const auto member = [&](int place) {
        constexpr std::string_view kContents[] = {"Item", "Resource", "Building", "Lab", "Buff", "Package", "Hero"};
        if (column.names == "EnumCategory") return std::string(kContents[place % std::size(kContents)]);
        const auto& members = EnumNames::Find(column.names)->Members();
        return std::string(members[1 + place % (members.size() - 1)].name);
    };
    // For an EnumCategory column and the value 3, id("7", 3) gives "(Lab.3:7:3)". Buffs have the
    // word Building in place of the first number, and ADD or MUL as `first`.
    const auto id = [&](const std::string& first, int place) {
        const bool isBuff = column.names == "EnumBuffCategory";
        return "(" + member(place) + "." + (isBuff ? "Building" : number) + ":" + first + ":" + number + ")";
    };
    switch (column.type) {
        case ColumnType::Bool:
            return "true";
        case ColumnType::Text:
            return "text " + number;
        case ColumnType::F32:
        case ColumnType::F64:
            return number + ".5";
        case ColumnType::Enum:
            return member(value);
        case ColumnType::Enums:
            return member(value) + "," + member(value);
        case ColumnType::Id:
            return id("7", value);
        case ColumnType::Ids:
        case ColumnType::ObjValues:
            // The second id takes the next member, so the two differ: the value 3 gives
            // "(Lab.3:7:3)(Buff.3:8:3)".
            return id("7", value) + id("8", value + 1);
        case ColumnType::Buffs:
            return id("ADD", value) + id("MUL", value + 1);
        case ColumnType::Texts:
            return "a" + number + "|b";
        case ColumnType::Date:
            // The remainder keeps the day between 1 and 30, which April has: 45 gives 16.
            return "2021/3/5~2021/4/" + std::to_string(value % 30 + 1);
        case ColumnType::Time:
            // Seconds must stay below 60, so 75 gives 15.
            return "1:30~0:2:" + std::to_string(value % 60);
        case ColumnType::Times:
            return "(1:30~2:00)(3:00~0:5:" + std::to_string(value % 60) + ")";
        case ColumnType::Week:
            return "MON~FRI";
        case ColumnType::Weeks:
            return "(MON~FRI)(SAT)";
        case ColumnType::Object:
            // The list is a bare cell, while the single object is quoted as a whole with its inner
            // quotes doubled.
            return column.name == "AnimList" ? R"([{"KIND": 3, "Period": 40, "Link": 5, "Actions": [6, 7]}])"
                                             : R"("{""Unit"": 1, ""KIND"": 2, ""Repeat"": 3}")";
        case ColumnType::Vec2:
            return "(1.5," + number + ")";
        case ColumnType::Vec3:
        case ColumnType::Vec3s:
            return "(1.5,2," + number + ")";
        case ColumnType::IVec3:
            return "(1,2," + number + ")";
        case ColumnType::I32s:
        case ColumnType::U16s:
        case ColumnType::U32s:
        case ColumnType::I64s:
        case ColumnType::U64s:
        case ColumnType::F32s:
            return "4|" + number;
        default:
            return number;
    }
}

std::string FillTableText(const TableLayout& layout, int rows) {
    std::string text;
    int seed = 0;
    // Runs through 2 to 100, then 1, and begins again. Neighbouring cells so get different
    // numbers, and a mix-up of two columns shows.
    const auto other = [&] { return ++seed % 100 + 1; };  // the narrowest columns hold no more
    if (!layout.constants.empty()) text += "[CONST]\r\n";
    for (const TableColumn& constant : layout.constants) {
        text += Row({std::string(constant.name), FullCell(constant, other())});
    }
    for (const TableSection& section : layout.sections) {
        const std::vector<std::string> names = NamesLine(section);
        text += "[FIELDNAMES]\r\n" + Row(names) + "[" + std::string(section.name) + "]\r\n";
        // Only the first key column decides how many rows are possible.
        const TableColumn& key = section.columns[section.key[0]];
        // FullCell() repeats itself once all members but the first were used, and a repeated key
        // would clash. An enum with four members therefore gets three rows at most.
        const int most = key.type == ColumnType::Enum ? EnumNames::Find(key.names)->Members().size() - 1 : rows;
        // Sections with several key columns are grouped only when there are enough rows to fill a
        // group of 50.
        const int perKey = section.key.size() == 1 || rows < 50 ? 1 : 50;
        for (int row = 0; row < std::min(rows, most); ++row) {
            // In groups of 50, row 120 has the keys 3, 21 and 1. Without groups the first key
            // counts the rows and the others stay 1. There is room for three key columns, so a
            // section must not have more.
            const int keys[] = {row / perKey + 1, row % perKey + 1, 1};
            // Cells that no column reads keep the "x", so reading one by mistake is noticed.
            std::vector<std::string> cells(names.size(), "x");
            for (std::size_t i = 0; i < section.columns.size(); ++i) {
                const TableColumn& column = section.columns[i];
                if (column.type == ColumnType::Joined) continue;
                // The place of this column among the keys. For other columns the search ends
                // behind the last key, which gives the number of keys.
                const auto part = std::ranges::find(section.key, i) - section.key.begin();
                const bool isKey = part < static_cast<int>(section.key.size());
                cells[column.cell] = FullCell(column, isKey ? keys[part] : other());
            }
            text += Row(cells);
        }
    }
    return text;
}

// Binary

namespace {

using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;
using flatbuffers::uoffset_t;
using Object = Offset<void>;

// FlatBuffers leaves out a field that equals the given default, here zero, and a reader gets zero
// for a missing field. The type decides how many bytes are written, so it must be the one that the
// reader expects.
template <class T>
void AddNumber(FlatBufferBuilder& out, int slot, T number) {
    out.AddElement<T>(flatbuffers::FieldIndexToOffset(slot), number, T());
}

// The arguments fill the slots 0, 1, 2 and so on in their order. Each is written in its own type,
// which is why callers cast.
template <class... Numbers>
Object WriteNumbers(FlatBufferBuilder& out, Numbers... numbers) {
    const uoffset_t start = out.StartTable();
    int slot = 0;
    (AddNumber(out, slot++, numbers), ...);
    return out.EndTable(start);
}
// The objects must be finished already, since FlatBuffers can't build one while another table is
// open. A null one leaves its slot empty but still counts, so those behind it keep their places.
template <class... Objects>
Object WriteObjects(FlatBufferBuilder& out, Objects... objects) {
    const uoffset_t start = out.StartTable();
    int slot = 0;
    (out.AddOffset(flatbuffers::FieldIndexToOffset(slot++), objects), ...);
    return out.EndTable(start);
}

Object Write(FlatBufferBuilder& out, const ObjID& id) {
    return WriteNumbers(out, id.ContentID(), id.Value1(), id.Value2());
}
Object Write(FlatBufferBuilder& out, std::string_view text) {
    return out.CreateString(text.data(), text.size()).o;
}
Object Write(FlatBufferBuilder& out, const ObjValue& value) {
    // Created before the table is started, as a vector can't be built inside an open table.
    const Object values = out.CreateVector(value.Values).o;
    const uoffset_t start = out.StartTable();
    AddNumber(out, 0, value.ContentID);
    // The type is given explicitly, so the field has eight bytes whatever the type of First is.
    AddNumber<std::int64_t>(out, 1, value.First);
    out.AddOffset(flatbuffers::FieldIndexToOffset(2), values);
    return out.EndTable(start);
}
Object Write(FlatBufferBuilder& out, const engine::Vec2& vector) {
    return WriteNumbers(out, vector.x, vector.y);
}
Object Write(FlatBufferBuilder& out, const engine::Vec3& vector) {
    return WriteNumbers(out, vector.x, vector.y, vector.z);
}
Object Write(FlatBufferBuilder& out, const glm::ivec3& vector) {
    return WriteNumbers(out, vector.x, vector.y, vector.z);
}
// Years count from 1900 and months from 0, but days from 1: 2021/3/5 is written as 121, 2, 5. The
// time of day is dropped.
Object Write(FlatBufferBuilder& out, DateTime time) {
    const std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(time));
    return WriteNumbers(out, static_cast<int>(day.year()) - 1900,
                        static_cast<std::int32_t>(static_cast<unsigned>(day.month())) - 1,
                        static_cast<std::int32_t>(static_cast<unsigned>(day.day())));
}
// A span of 1:30 becomes 1, 30, 0. Hours aren't split into days, so 25 hours stay 25.
Object Write(FlatBufferBuilder& out, TimeSpan time) {
    return WriteNumbers(out, static_cast<std::int32_t>(time / 1h), static_cast<std::int32_t>(time % 1h / 1min),
                        static_cast<std::int32_t>(time % 1min / 1s));
}
// This overload is chosen over the template for periods below, as a plain function wins when both
// match equally. So the two days are stored in one record as single bytes.
Object Write(FlatBufferBuilder& out, const DurWeek& period) {
    return WriteNumbers(out, static_cast<std::int8_t>(period.Start), static_cast<std::int8_t>(period.End));
}
// Takes any type with a Start, such as DurDate and DurTime, and writes both ends as objects of
// their own. The constraint keeps other types from ending up here.
template <class Period>
requires requires(Period period) {
    period.Start;
}
Object Write(FlatBufferBuilder& out, const Period& period) {
    const Object start = Write(out, period.Start), end = Write(out, period.End);
    return WriteObjects(out, start, end);
}
Object Write(FlatBufferBuilder& out, const BuffProperties& properties) {
    std::vector<Object> groups;
    // The inner loop moves `first` on to the next effect, so the outer one has no step. Properties
    // of one effect must lie next to each other: A, A, B gives two groups, but A, B, A would give
    // three.
    for (auto first = properties.begin(); first != properties.end();) {
        const std::uint64_t effect = first->ContentID();
        std::vector<Object> ids;
        for (; first != properties.end() && first->ContentID() == effect; ++first) ids.push_back(Write(out, *first));
        const Object members = out.CreateVector(ids).o;
        const uoffset_t start = out.StartTable();
        AddNumber(out, 0, effect);
        out.AddOffset(flatbuffers::FieldIndexToOffset(1), members);
        groups.push_back(out.EndTable(start));
    }
    // The groups aren't returned as a bare vector but as the only field of a table.
    return WriteObjects(out, Object(out.CreateVector(groups).o));
}

template <class T>
Object WriteList(FlatBufferBuilder& out, const void* value) {
    List<T> items;
    // Copies the list itself, not its items. It isn't accessed through a cast pointer because
    // columns of enums come here as lists of std::int32_t, so their members must have that size.
    std::memcpy(&items, value, sizeof(items));
    if constexpr (std::is_arithmetic_v<T>) {
        // Numbers lie in the vector directly. Other items are finished one by one first, and the
        // vector then holds only offsets to them.
        return out.CreateVector(items.data(), items.size()).o;
    } else {
        std::vector<Object> objects;
        for (const T& item : items) objects.push_back(Write(out, item));
        return out.CreateVector(objects).o;
    }
}
template <class T>
Object WritePeriod(FlatBufferBuilder& out, const void* value) {
    const auto& period = *static_cast<const std::optional<T>*>(value);
    // A missing period gives a null object, so its field is left out of the record and stays
    // distinct from a period of zeros.
    return period ? Write(out, *period) : Object();
}

// Writes a value that is stored outside of the row's own record. Null for numbers, which are stored in it.
Object WriteValue(FlatBufferBuilder& out, const TableColumn& column, const void* value) {
    switch (column.type) {
        case ColumnType::Text:
            return Write(out, *static_cast<const std::string_view*>(value));
        case ColumnType::Id:
            return Write(out, *static_cast<const ObjID*>(value));
        case ColumnType::Vec2:
            return Write(out, *static_cast<const engine::Vec2*>(value));
        case ColumnType::Vec3:
            return Write(out, *static_cast<const engine::Vec3*>(value));
        case ColumnType::IVec3:
            return Write(out, *static_cast<const glm::ivec3*>(value));
        case ColumnType::Date:
            return WritePeriod<DurDate>(out, value);
        case ColumnType::Time:
            return WritePeriod<DurTime>(out, value);
        case ColumnType::Week:
            return WritePeriod<DurWeek>(out, value);
        case ColumnType::Buffs:
            return Write(out, *static_cast<const BuffProperties*>(value));
        case ColumnType::Object: {
            const std::string json = column.writeJson(value);
            // The text goes into slot 2. The two null objects before it only move it there and
            // aren't written.
            return json.empty() ? Object() : WriteObjects(out, Object(), Object(), Write(out, json));
        }
        case ColumnType::I32s:
        // Enums share the list of 32-bit numbers, without their names.
        case ColumnType::Enums:
            return WriteList<std::int32_t>(out, value);
        case ColumnType::U16s:
            return WriteList<std::uint16_t>(out, value);
        case ColumnType::U32s:
            return WriteList<std::uint32_t>(out, value);
        case ColumnType::I64s:
            return WriteList<std::int64_t>(out, value);
        case ColumnType::U64s:
            return WriteList<std::uint64_t>(out, value);
        case ColumnType::F32s:
            return WriteList<float>(out, value);
        case ColumnType::Texts:
            return WriteList<std::string_view>(out, value);
        case ColumnType::Ids:
            return WriteList<ObjID>(out, value);
        case ColumnType::ObjValues:
            return WriteList<ObjValue>(out, value);
        case ColumnType::Vec3s:
            return WriteList<engine::Vec3>(out, value);
        case ColumnType::Times:
            return WriteList<DurTime>(out, value);
        case ColumnType::Weeks:
            return WriteList<DurWeek>(out, value);
        default:
            return {};
    }
}

void AddStored(FlatBufferBuilder& out, const TableColumn& column, const void* value) {
    // Read in the type that the column has in memory, then written below in the size it has in the
    // file, which may be smaller.
    std::int64_t bits = NumberAt(value, column.type);
    const auto add = [&]<class T>(T number) {
        // The argument only carries the type. The low bytes are copied as they are, so signed
        // numbers and fractions can pass as unsigned ones of the same size. This counts on a
        // little-endian machine and on WhatIsTooLong() having been asked before.
        std::memcpy(&number, &bits, sizeof(T));
        AddNumber(out, column.slot, number);
    };
    switch (SizeOfNumber(column.stored)) {
        case 1:
            return add(std::uint8_t());
        case 2:
            return add(std::uint16_t());
        case 4:
            return add(std::uint32_t());
        default:
            return add(std::uint64_t());
    }
}

// Writes a record of the columns, and behind them the objects in `more`.
Object WriteRecord(FlatBufferBuilder& out, std::span<const TableColumn> columns, const void* values,
                   std::span<const std::pair<int, Object>> more = {}) {
    const auto valueOf = [&](const TableColumn& column) {
        return static_cast<const std::byte*>(values) + column.offset;
    };
    // The record is written in two rounds. All objects are built first and their offsets kept,
    // since none can be built once the record's own table has been started.
    std::vector<std::pair<int, Object>> objects(more.begin(), more.end());
    for (const TableColumn& column : columns) {
        // Relies on the order of ColumnType: everything up to LastNumber is stored in the record
        // itself. A new type of number must be put before that mark.
        if (column.type > ColumnType::LastNumber)
            objects.emplace_back(column.slot, WriteValue(out, column, valueOf(column)));
    }
    const uoffset_t start = out.StartTable();
    for (const TableColumn& column : columns) {
        if (column.type <= ColumnType::LastNumber) AddStored(out, column, valueOf(column));
    }
    for (const auto& [slot, object] : objects) out.AddOffset(flatbuffers::FieldIndexToOffset(slot), object);
    return out.EndTable(start);
}

}  // namespace

// Makes the key readable for a message. Texts and ids are no numbers and need their own ways,
// while an enum appears as its number.
static std::string KeyText(const TableColumn& key, const std::byte* columns) {
    const void* const value = columns + key.offset;
    if (key.type == ColumnType::Text) return std::string(*static_cast<const std::string_view*>(value));
    if (key.type == ColumnType::Id) return static_cast<const ObjID*>(value)->ToString();
    return std::to_string(NumberAt(value, key.type));
}

// Lists the numbers that are too large for their columns: the player would find another number, or no row at all.
static std::string WhatIsTooLong(const Table& table) {
    const TableLayout& layout = table.Layout();
    std::string all;
    // The name of the row is passed as a function, so it is put together only for a number that
    // doesn't fit.
    const auto check = [&](std::span<const TableColumn> columns, const void* values, const auto& rowName) {
        for (const TableColumn& column : columns) {
            if (column.type > ColumnType::LastNumber) continue;
            const std::int64_t number = NumberAt(static_cast<const std::byte*>(values) + column.offset, column.type);
            // Sends the number through the stored type and back. In an unsigned column of one
            // byte, 300 comes back as 44 and is reported, while 200 survives.
            const std::int64_t kept = NumberAt(&number, column.stored);
            if (NumberAt(&kept, column.type) == number) continue;
            // Goes on after the first hit, so that one run shows all numbers that must be changed,
            // a line for each.
            all += std::string(all.empty() ? "" : "\n") + std::string(layout.name) + ": " + rowName() + ", " +
                   std::string(column.name) + ": too long for the column: " + std::to_string(number);
        }
    };
    check(layout.constants, layout.constantValues, [] { return std::string("[CONST]"); });
    for (std::size_t i = 0; i < layout.sections.size(); ++i) {
        const TableSection& section = layout.sections[i];
        const Table::AnyRows rows = table.All(i);
        for (std::size_t row = 0; row < rows.count; ++row) {
            // The type of the rows isn't known here, so they are walked by their size in bytes.
            // The const_cast is needed for the signature of columns(), and the values are only
            // read.
            const void* const at = static_cast<const std::byte*>(rows.first) + row * section.row.size;
            const auto* const columns = static_cast<const std::byte*>(section.row.columns(const_cast<void*>(at)));
            check(section.columns, columns, [&] {
                return "[" + std::string(section.name) + "] " + KeyText(section.columns[section.key[0]], columns);
            });
        }
    }
    return all;
}

std::string WriteTableBinary(const Table& table, SizeInFront size) {
    // Must come before anything is written, as AddStored() cuts numbers to size without a check.
    if (const std::string why = WhatIsTooLong(table); !why.empty()) throw std::runtime_error(why);
    const TableLayout& layout = table.Layout();
    FlatBufferBuilder out;
    std::vector<std::pair<int, Object>> sections;
    for (std::size_t i = 0; i < layout.sections.size(); ++i) {
        const TableSection& section = layout.sections[i];
        const Table::AnyRows rows = table.All(i);
        std::vector<Object> records;
        for (std::size_t row = 0; row < rows.count; ++row) {
            const void* const at = static_cast<const std::byte*>(rows.first) + row * section.row.size;
            records.push_back(WriteRecord(out, section.columns, section.row.columns(const_cast<void*>(at))));
        }
        // The rows of a section become one vector, which goes into the root record under the
        // section's slot.
        sections.emplace_back(section.slot, out.CreateVector(records).o);
    }
    // Constants and sections are fields of the same record, so their slots must not overlap. The
    // constants come from the layout, not from `table`, so they are those in place at the time of
    // this call.
    const Object root = WriteRecord(out, layout.constants, layout.constantValues, sections);
    // With the size in front, four bytes with the length precede the buffer. FlatBuffers demands
    // an identifier of exactly four characters.
    size == SizeInFront::Yes ? out.FinishSizePrefixed(root, "QFBB") : out.Finish(root, "QFBB");
    // The builder frees its buffer on return, so the bytes are copied into the string. The length
    // is needed, since they contain zeros.
    return {reinterpret_cast<const char*>(out.GetBufferPointer()), out.GetSize()};
}

}  // namespace game
