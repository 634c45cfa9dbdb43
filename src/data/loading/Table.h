// A data table: rows by key, and constants, read from the game's files at start-up.
//     if (const auto* row = COMMON_BUILDING_INFO::Instance().GetTABLE(kind, level, sublevel)) Pay(row->Consumptions);
//     for (const auto& row : COMMON_VIP_INFO::Instance().GetTABLE()) Show(row.VIP_LEVEL, row.VIP_REWARD);
//     if (level < COMMON_SNIPER_LV_INFO::MAX_LEVEL) ...
// Each table is a class of its own, data/tables/NAME.h; README.md tells how to give one more than the generator does.
#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "data/loading/TableKey.h"

namespace game {

struct TableData;
struct TableLayout;

class Table {
public:
    Table(const Table&) = delete;
    virtual ~Table();

    std::string_view Name() const;
    const TableLayout& Layout() const { return m_layout; }
    bool Loaded() const;

    // False when the file is missing or damaged, which the log tells; what was read by then stays. Throws when a text
    // file lacks a section.
    bool Load();
    bool LoadFixed();  // the text form that is built into the application
    bool LoadText(std::string_view text, std::string_view path);
    bool LoadBinary(std::string_view content, std::string_view path);
    void Free();

    // Runs when all tables are loaded, on any thread, beside those of other tables. It may read the rows of every
    // table, but not what another PostLoad makes.
    virtual bool PostLoad() { return true; }

    // For what walks tables of any kind; Layout() tells what the rows are.
    struct AnyRows {
        const void* first = nullptr;
        std::size_t count = 0;
        const std::uint32_t* chosen = nullptr;

        template <class Row>
        operator Rows<Row>() const {
            return {static_cast<const Row*>(first), count, chosen};
        }
    };
    AnyRows All(std::size_t section) const;

protected:
    explicit Table(std::size_t number);  // in AllTables()

    // The generated lookups stand on these. `words` is the length of the key: an object id has three.
    const void* Find(std::size_t section, const TableKey& key, std::size_t words) const;
    AnyRows FindAll(std::size_t section, const TableKey& key, std::size_t words) const;
    AnyRows FindGroup(std::size_t group, const TableKey& key) const;

    // For PostLoad: the table's own rows, to fill what their columns don't hold.
    template <class Row>
    std::span<Row> OwnRows(std::size_t section) {
        const AnyRows rows = All(section);
        return {static_cast<Row*>(const_cast<void*>(rows.first)), rows.count};
    }
    // For PostLoad: adds rows behind those of the file. One whose key is taken is logged and left out. The rows that
    // were there stay where they are for everyone who holds them, but lookups give new ones.
    template <class Row>
    void AddRows(std::size_t section, const std::vector<Row>& rows) {
        Add(section, {rows.data(), rows.size()});
    }

private:
    void Begin();
    bool End(bool isComplete);
    void Add(std::size_t section, const AnyRows& rows);

    const TableLayout& m_layout;
    std::unique_ptr<TableData> m_data;
};

}  // namespace game
