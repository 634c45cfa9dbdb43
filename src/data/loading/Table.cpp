/*
 * Stores the rows of a table in raw, typed memory and finds them by key. A row is made in the slot
 * behind the finished ones by MakeNext, filled through its columns, and accepted or refused by
 * KeepNext. TableData::Keep then puts a section in order, drops repeated keys, builds the indexes
 * and publishes the result, which the lookups read through RowsOf. A load starts with Begin, which
 * puts fresh data in place, and finishes with End. Add rebuilds a whole section, as its storage
 * can't grow.
 */
#include "data/loading/Table.h"

#include <algorithm>
#include <cstring>
#include <mutex>
#include <set>

#include "core/QDebug.h"
#include "data/loading/Loader.h"
#include "data/loading/Parser.h"
#include "data/loading/TableData.h"
#include "engine/Log.h"

namespace game {

// Rows

SectionRows::SectionRows(const TableLayout& layout, std::size_t section, std::size_t most)
    : layout(layout),
      section(section),
      type(layout.sections[section].row),
      first(static_cast<std::byte*>(operator new(std::max<std::size_t>(most, 1) * type.size,
                                                 std::align_val_t(type.alignment)))) {}

// A row that was made but not accepted sits behind the others and needs destroying, too: with 5
// rows and hasNext set, the loop runs 6 times. The alignment must match the one given to operator
// new.
SectionRows::~SectionRows() {
    for (std::size_t i = 0; i < count + hasNext; ++i) type.destroy(Row(i));
    operator delete(first, std::align_val_t(type.alignment));
}

// A refused row is still in the slot and is destroyed before the slot is used again. The caller
// must have asked for enough room in the constructor, since the storage is never enlarged.
std::byte* SectionRows::MakeNext() {
    if (hasNext) type.destroy(Row(count));
    type.make(Row(count));
    hasNext = true;
    return static_cast<std::byte*>(type.columns(Row(count)));
}

// For a Joined column, `cell` and `slot` are the indexes of the two text columns to join: "icon"
// and "gold" become "icon/gold". The arena takes a copy because the joined string is a temporary.
static void JoinTexts(std::byte* columns, std::span<const TableColumn> all, TableArena& arena) {
    const auto text = [&](std::size_t column) -> std::string_view& {
        return *reinterpret_cast<std::string_view*>(columns + all[column].offset);
    };
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i].type != ColumnType::Joined) continue;
        text(i) = arena.Copy(std::string(text(all[i].cell)) + "/" + std::string(text(all[i].slot)));
    }
}

// Joined texts are filled in first, so postExecute can read them. If it throws or returns false,
// `count` doesn't move and the next MakeNext replaces the row.
bool SectionRows::KeepNext(TableArena& arena) {
    void* const row = Row(count);
    JoinTexts(static_cast<std::byte*>(type.columns(row)), layout.sections[section].columns, arena);
    bool stays = false;
    engine::guarded([] { return "A row is left out" + Parser::PlaceText(); },
                    [&] { stays = type.postExecute(row, arena); });
    if (stays) {
        hasNext = false;
        ++count;
    }
    return stays;
}

// Slot `count` must be vacant, so this can't be mixed with a row that MakeNext has left pending.
void SectionRows::Copy(const void* row) {
    type.copy(Row(count), row);
    ++count;
}

static void LogRepeatedKey(const SectionRows& rows, std::size_t row, std::uint32_t place, bool isText) {
    const TableSection& section = rows.layout.sections[rows.section];
    const auto* const columns = static_cast<const std::byte*>(rows.type.columns(rows.Row(row)));
    const auto words = rows.index.KeyOf(row).words;
    Parser::Place where(rows.layout.name, section.name);
    where.row = place + isText;  // lines of a text are counted from 1
    const std::string at = Parser::PlaceText();
    const TableColumn& first = section.columns[section.key[0]];
    if (first.type == ColumnType::Id) {
        QDebug::LogError("Duplicated Key {0}{1}", reinterpret_cast<const ObjID*>(columns + first.offset)->ToString(),
                         at);
    } else if (first.type == ColumnType::Text) {
        QDebug::LogError("Duplicated Key {0} Line: {1}{2}",
                         *reinterpret_cast<const std::string_view*>(columns + first.offset), place, at);
    } else if (section.key.size() == 3) {
        QDebug::LogError("Duplicated Key3 {0}:{1}:{2}{3}", words[0], words[1], words[2], at);
    } else if (section.key.size() == 2) {
        QDebug::LogError("Duplicated Key2 {0}:{1}{2}", words[0], words[1], at);
    } else {
        QDebug::LogError(isText ? "Duplicated Key {0}{1}" : "Duplicated Key{0}{1}", words[0], at);
    }
}

// `places` gives each row's position in its source, which differs from its index once rows were
// refused: if the second of three was, row 1 has place 2.
void TableData::Keep(std::unique_ptr<SectionRows> rows, const std::vector<std::uint32_t>& places, bool isText) {
    const TableLayout& layout = rows->layout;
    const TableSection& section = layout.sections[rows->section];
    rows->index = TableIndex(*rows, section.key, TableIndex::Of::Rows);
    // An empty order means that the rows can stay as they are. Otherwise it lists the rows to
    // keep: for three rows and the order 2, 0, row 1 is logged, and rows 2 and 0 are copied to
    // slots 0 and 1. The index is then built again, as the positions have changed.
    if (const auto& order = rows->index.Order(); !order.empty()) {
        if (rows->index.Repeated()) {
            std::vector<bool> stays(rows->count);
            for (const std::uint32_t row : order) stays[row] = true;
            for (std::size_t row = 0; row < rows->count; ++row) {
                if (!stays[row]) LogRepeatedKey(*rows, row, places[row], isText);
            }
        }
        auto ordered = std::make_unique<SectionRows>(layout, rows->section, order.size());
        for (const std::uint32_t row : order) ordered->Copy(rows->Row(row));
        rows = std::move(ordered);
        rows->index = TableIndex(*rows, section.key, TableIndex::Of::Rows);
    }
    // Groups of other sections get an empty index, so that FindGroup can use the layout's group
    // number directly.
    for (const TableGroup& group : layout.groups) {
        rows->groups.push_back(group.section == rows->section ? TableIndex(*rows, group.key, TableIndex::Of::Groups)
                                                              : TableIndex());
    }
    // This comes after the indexes are built. Together with the acquire in RowsOf, it ensures that
    // a thread that sees the new rows also sees their indexes.
    sections[rows->section].store(rows.get(), std::memory_order_release);
    kept.push_back(std::move(rows));
}

// Constants

void ResetConstants(const TableLayout& layout) {
    std::memset(layout.constantValues, 0, layout.constantsSize);
}

// Points the text to a copy that lasts until the program ends and doesn't depend on a table's
// arena. Nodes of a set don't move, so views stay valid as it grows. The lock is needed because
// tables can load on several threads.
void KeepConstantText(std::string_view& text) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> texts;
    const std::lock_guard lock(mutex);
    text = *texts.emplace(text).first;
}

// Tables

Table::Table(std::size_t number) : m_layout(*AllTables()[number]) {}
Table::~Table() = default;

std::string_view Table::Name() const {
    return m_layout.name;
}

bool Table::Loaded() const {
    return m_data && m_data->isComplete;
}

// Makes the table empty, which it stays if its file can't be read.
void Table::Begin() {
    auto data = std::make_unique<TableData>(m_layout);
    // The old data is handed on instead of destroyed, so rows given out earlier outlive this call.
    data->previous = std::move(m_data);
    m_data = std::move(data);
}

bool Table::End(bool isComplete) {
    m_data->arena.ForgetCopies();
    return m_data->isComplete = isComplete;
}

// The view points into the result. Load and LoadFixed pass a temporary, which lives until their
// whole expression, parsing included, is finished.
static std::string_view OrNothing(const Result<std::string>& text) {
    return text ? std::string_view(*text) : std::string_view();
}

bool Table::Load() {
    const bool isText = !Loader::BinaryLoad || m_layout.keepTextLoad || !m_layout.hasBinaryForm;
    const std::string path = std::string(m_layout.file) + (isText ? ".qdt" : "_b.qfb");
    if (isText) return LoadText(OrNothing(Loader::ReadAllText(path)), path);
    if (const Result<FileBytes> content = Loader::MapAllBytes(path)) return LoadBinary(content->bytes, path);
    QDebug::LogError("Load Failed - {0}", path);
    // Without this, the rows of an earlier load would remain visible after the failure.
    Begin();
    return false;
}

bool Table::LoadFixed() {
    const std::string path = std::string(m_layout.file) + ".qdt";
    Begin();
    m_data->isFixed = true;
    return End(game::LoadText(*m_data, m_layout, OrNothing(Loader::ReadFixedText(path)), path));
}

bool Table::LoadText(std::string_view text, std::string_view path) {
    Begin();
    return End(game::LoadText(*m_data, m_layout, text, path));
}

bool Table::LoadBinary(std::string_view content, std::string_view path) {
    Begin();
    return End(game::LoadBinary(*m_data, m_layout, content, path));
}

// Ends the life of all rows handed out, including those of earlier loads that are still held
// through `previous`. Lookups then find nothing.
void Table::Free() {
    m_data.reset();
}

static const SectionRows* RowsOf(const TableData* data, std::size_t section) {
    return data ? data->sections[section].load(std::memory_order_acquire) : nullptr;
}

Table::AnyRows Table::All(std::size_t section) const {
    const SectionRows* const rows = RowsOf(m_data.get(), section);
    return rows ? AnyRows{rows->first, rows->count} : AnyRows();
}

const void* Table::Find(std::size_t section, const TableKey& key, std::size_t words) const {
    return FindAll(section, key, words).first;
}

// Matching rows stand side by side, so one run describes them: first 4 and count 3 mean rows 4 to
// 6.
Table::AnyRows Table::FindAll(std::size_t section, const TableKey& key, std::size_t words) const {
    const SectionRows* const rows = RowsOf(m_data.get(), section);
    if (!rows) return {};
    const TableIndex::Found found = rows->index.Find(key, words);
    return found.count ? AnyRows{rows->Row(found.first), found.count} : AnyRows();
}

Table::AnyRows Table::FindGroup(std::size_t group, const TableKey& key) const {
    const TableGroup& by = m_layout.groups[group];
    const SectionRows* const rows = RowsOf(m_data.get(), by.section);
    if (!rows) return {};
    const TableIndex& index = rows->groups[group];
    const TableIndex::Found found = index.Find(key, index.Words());
    if (!found.count) return {};
    // With an order, `first` is a position in that list and not a row: for the order 0, 3, 1, 4,
    // first 2 and count 2 select rows 1 and 4.
    if (index.Order().empty()) return {rows->Row(found.first), found.count};
    return {rows->first, found.count, index.Order().data() + found.first};
}

void Table::Add(std::size_t section, const AnyRows& more) {
    if (!m_data) Begin();
    const SectionRows* const known = RowsOf(m_data.get(), section);
    const std::size_t knownCount = known ? known->count : 0;
    auto rows = std::make_unique<SectionRows>(m_layout, section, knownCount + more.count);
    std::vector<std::uint32_t> places;
    const auto add = [&](const void* row) {
        places.push_back(static_cast<std::uint32_t>(rows->count));
        rows->Copy(row);
    };
    // Known rows go first, so places continue behind them: after 100 known rows, the first new one
    // has place 100 and is logged as row 101. New rows must be of the section's own row type,
    // since they are stepped through by its size.
    for (std::size_t i = 0; i < knownCount; ++i) add(known->Row(i));
    for (std::size_t i = 0; i < more.count; ++i) add(static_cast<const std::byte*>(more.first) + i * rows->type.size);
    m_data->Keep(std::move(rows), places, true);
}

}  // namespace game
