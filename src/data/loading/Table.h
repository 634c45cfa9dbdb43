// A data table: rows, found by key, and constants. It is read from the game's files at start-up.
//     if (const auto* row = COMMON_BUILDING_INFO::Instance().GetTABLE(kind, level, sublevel)) Pay(row->Consumptions);
//     for (const auto& row : COMMON_VIP_INFO::Instance().GetTABLE()) Show(row.VIP_LEVEL, row.VIP_REWARD);
//     if (level < COMMON_SNIPER_LV_INFO::MAX_LEVEL) ...
// Each table is a class of its own, data/tables/NAME.h. README.md tells how to extend a generated class.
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

    // Returns false, and logs an error, when the file is missing or damaged; what was read until then stays. Throws
    // when a text file lacks a section.
    bool Load();
    bool LoadFixed();  // the text form that is built into the application
    bool LoadText(std::string_view text, std::string_view path);
    bool LoadBinary(std::string_view content, std::string_view path);
    void Free();

    // Called once all tables are loaded, on any thread and in parallel with the PostLoad of other tables. It may read
    // the rows of every table, but not what another PostLoad makes.
    virtual bool PostLoad() { return true; }

    // For code that handles tables of any kind. Layout() describes the rows.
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
    explicit Table(std::size_t number);  // index in AllTables()

    // The generated lookup functions call these. `words` is the length of the key: an object id has three.
    const void* Find(std::size_t section, const TableKey& key, std::size_t words) const;
    AnyRows FindAll(std::size_t section, const TableKey& key, std::size_t words) const;
    AnyRows FindGroup(std::size_t group, const TableKey& key) const;

    // For PostLoad: adds rows to those of the file. A row whose key is taken is logged and left out. Pointers to
    // the old rows stay valid, but lookups return copies of them from now on.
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
