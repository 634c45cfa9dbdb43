// A hand-written table: reads rows from the section [Table] of a text and finds them by keys. For tools and
// experiments; the tables of the game are generated.
//     struct Ship {
//         int kind, harbor;
//         explicit Ship(const NDataRow& row) : kind(row[0]), harbor(row[1]) {}
//     };
//     TableBase<Ship> ships;
//     const auto& byKind = ships.AddIndex(&Ship::kind);
//     const auto& byHarbor = ships.AddGroup(&Ship::harbor);
//     if (ships.Load("ships.txt")) Sail(byKind.Seek(7), byHarbor.Seek(2));
#pragma once
#include <algorithm>
#include <list>
#include <map>
#include <memory>
#include <vector>

#include "core/QDebug.h"
#include "data/settings/NDataReader.h"

namespace game {

template <class TData>
class TableBase {
    struct Keys {
        virtual ~Keys() = default;
        virtual void Insert(const TData& row) = 0;
        virtual void Delete(const TData& row) = 0;
        virtual void Clear() = 0;
    };

public:
    template <class TKey>
    class Table_Indexer final : public Keys {  // one row for each key: the latest
    public:
        explicit Table_Indexer(TKey TData::*key) : m_key(key) {}
        const TData* Seek(const TKey& key) const {
            const auto found = m_table.find(key);
            return found == m_table.end() ? nullptr : found->second;
        }

    private:
        void Insert(const TData& row) override { m_table[row.*m_key] = &row; }
        void Delete(const TData& row) override {
            if (Seek(row.*m_key) == &row) m_table.erase(row.*m_key);  // else a later row has the key
        }
        void Clear() override { m_table.clear(); }

        TKey TData::*m_key;
        std::map<TKey, const TData*> m_table;
    };

    template <class TKey>
    class Table_GroupBy final : public Keys {  // all rows that share a key, in their order
    public:
        explicit Table_GroupBy(TKey TData::*key) : m_key(key) {}
        std::vector<const TData*> Seek(const TKey& key) const {
            const auto found = m_table.find(key);
            return found == m_table.end() ? std::vector<const TData*>() : found->second;
        }

    private:
        void Insert(const TData& row) override { m_table[row.*m_key].push_back(&row); }
        void Delete(const TData& row) override { std::erase(m_table[row.*m_key], &row); }
        void Clear() override { m_table.clear(); }

        TKey TData::*m_key;
        std::map<TKey, std::vector<const TData*>> m_table;
    };

    template <class TKey>
    const Table_Indexer<TKey>& AddIndex(TKey TData::*key) {
        return Add(std::make_unique<Table_Indexer<TKey>>(key));
    }
    template <class TKey>
    const Table_GroupBy<TKey>& AddGroup(TKey TData::*key) {
        return Add(std::make_unique<Table_GroupBy<TKey>>(key));
    }

    // These replace all rows, but only if there is a [Table] to read. A row that can't be read is logged and left out.
    Result<> Load(const std::string& fileName) {
        NDataReader reader;
        const auto read = reader.Load(fileName);
        return read ? LoadFrom(reader) : read;
    }
    Result<> LoadFrom(const NDataReader& reader) {
        const NDataSection table = reader["Table"];
        if (!table) return Error("no [Table] in ", reader.FileName());
        Clear();
        for (const NDataRow& row : table) {
            try {
                Insert(TData(row));
            } catch (const std::exception& failure) {
                QDebug::LogError("{0}({1}): {2}", reader.FileName(), row.LineAtFile(), failure);
            }
        }
        return {};
    }

    // For changes while the game runs: rows of the text replace those with the same key, and all others stay.
    template <class TKey>
    Result<> PatchFrom(const NDataReader& reader, TKey TData::*key) {
        const NDataSection table = reader["Table"];
        if (!table) return Error("no [Table] in ", reader.FileName());
        for (const NDataRow& row : table) {
            try {
                TData data(row);
                const auto old = std::ranges::find(m_rows, data.*key, key);
                if (old == m_rows.end()) continue;
                for (const auto& keys : m_keys) keys->Delete(*old);
                *old = std::move(data);
                for (const auto& keys : m_keys) keys->Insert(*old);
            } catch (const std::exception& failure) {
                QDebug::LogError("~~RTP error! {0}({1}): {2}", reader.FileName(), row.LineAtFile(), failure);
            }
        }
        return {};
    }

    const TData& Insert(TData data) {
        const TData& row = m_rows.emplace_back(std::move(data));
        for (const auto& keys : m_keys) keys->Insert(row);
        return row;
    }
    void Delete(const TData& row) {
        for (const auto& keys : m_keys) keys->Delete(row);
        m_rows.remove_if([&](const TData& other) { return &other == &row; });
    }
    void Clear() {
        for (const auto& keys : m_keys) keys->Clear();
        m_rows.clear();
    }
    int Count() const { return static_cast<int>(m_rows.size()); }
    auto begin() const { return m_rows.begin(); }
    auto end() const { return m_rows.end(); }

private:
    template <class T>
    const T& Add(std::unique_ptr<T> keys) {
        const T& added = *keys;
        for (const TData& row : m_rows) static_cast<Keys&>(*keys).Insert(row);
        m_keys.push_back(std::move(keys));
        return added;
    }

    std::list<TData> m_rows;
    std::vector<std::unique_ptr<Keys>> m_keys;
};

}  // namespace game
