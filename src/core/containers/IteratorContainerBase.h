// The common base of IterMultiValueDictionary (many values for a key), IterDictionary (one value) and IterList (no
// keys). Entries are found by key or by a handle of their own (Iterator.h): one store holds all entries, and each key
// lists its own. To change a container in a loop, iterate over a copy of the handles, and check each with Contains.
#pragma once
#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

#include "core/containers/HashMap.h"
#include "core/containers/Iterator.h"
#include "core/containers/MultiValueDictionary.h"
#include "core/containers/Range.h"

namespace game {

template <class TKey, class TValue>
class IteratorContainerBase {
public:
    using Cell = game::Iterator<TKey, TValue>;

    IteratorContainerBase() = default;
    IteratorContainerBase(const IteratorContainerBase& other) {  // the same entries under new handles
        for (const Cell& cell : other.Iterator()) Store(cell.Key, cell.Value);
    }
    IteratorContainerBase(IteratorContainerBase&&) = default;
    IteratorContainerBase& operator=(IteratorContainerBase other) noexcept {
        m_repo.swap(other.m_repo);
        m_keys.swap(other.m_keys);
        return *this;
    }

    int Count() const { return static_cast<int>(m_repo.size()); }
    bool Empty() const { return m_repo.empty(); }
    bool Contains(KEYIter iter) const { return m_repo.contains(iter); }
    TValue GetValue(KEYIter iter) const { return m_repo.at(iter).Value; }  // throws when it is gone
    TValue SeekValue(KEYIter iter) const {                                 // a default value when it is gone
        const auto found = m_repo.find(iter);
        return found == m_repo.end() ? TValue() : found->second.Value;
    }
    std::optional<TKey> SeekKey(KEYIter iter) const {
        const auto found = m_repo.find(iter);
        return found == m_repo.end() ? std::nullopt : std::optional(found->second.Key);
    }
    std::optional<std::pair<TKey, TValue>> Seek(KEYIter iter) const {
        const auto found = m_repo.find(iter);
        if (found == m_repo.end()) return {};
        return std::pair(found->second.Key, found->second.Value);
    }
    bool SetValue(KEYIter iter, TValue value) {
        const auto found = m_repo.find(iter);
        if (found == m_repo.end()) return false;
        std::swap(found->second.Value, value);
        return true;
    }

    bool Delete(KEYIter iter) {
        const auto found = m_repo.find(iter);
        if (found == m_repo.end()) return false;
        Entry& entry = found->second;
        entry.cells->erase(std::find(entry.cells->begin(), entry.cells->end(), &entry));
        if (entry.cells->empty()) m_keys.erase(entry.Key);
        m_repo.erase(found);
        return true;
    }
    std::optional<std::pair<TKey, TValue>> Pop(KEYIter iter) {
        std::optional<std::pair<TKey, TValue>> item = Seek(iter);
        Delete(iter);
        return item;
    }
    void Clear() {
        m_keys.clear();
        m_repo.clear();
    }

    // The first entry for which `wanted(key, value)` is true.
    template <class Wanted>
    KEYIter Find(const Wanted& wanted) const {
        return FirstOf(Iterator(), wanted);
    }

    // All entries in the order of the store, whatever was sorted: the fastest way to iterate.
    auto Iterator() const { return Showing<&StoredCellOf, Range<StoreWalk>>({m_repo.begin(), m_repo.end()}); }
    // These iterate key by key: over the handles, or over the keys with their values.
    auto GetIterIDs() const { return Keyed<&KeyedIterOf>(); }
    auto begin() const { return Keyed<&KeyedPairOf>().begin(); }
    auto end() const { return Keyed<&KeyedPairOf>().end(); }

protected:
    using CellList = std::vector<Cell*>;

    KEYIter Store(const TKey& key, TValue value) {
        std::shared_ptr<CellList>& cells = m_keys[key];
        if (!cells) cells = std::make_shared<CellList>();
        const KEYIter iter = IterDef::MakeNew();
        const auto [entry, added] = m_repo.emplace(iter, iter, key, std::move(value), cells.get());
        if (!added) throw std::logic_error("all handles are in use");
        cells->push_back(&entry->second);
        return iter;
    }
    template <class Cells, class Wanted>
    static KEYIter FirstOf(const Cells& cells, const Wanted& wanted) {
        for (const Cell& cell : cells) {
            if (wanted(cell.Key, cell.Value)) return cell.Iter;
        }
        return KEYIter::INVALID;
    }
    template <class Less>
    static void SortCells(CellList& cells, const Less& less) {
        CellList sorted = cells;  // a copy, since `less` may throw
        std::stable_sort(sorted.begin(), sorted.end(),
                         [&](const Cell* left, const Cell* right) { return less(left->Value, right->Value); });
        cells.swap(sorted);
    }

    static const Cell& CellOf(Cell* cell) { return *cell; }
    static KEYIter IterOf(Cell* cell) { return cell->Iter; }
    static const TValue& ValueOf(Cell* cell) { return cell->Value; }

    // Views of all entries, key by key.
    using KeyedCell = std::pair<const TKey&, Cell* const&>;
    static const Cell& KeyedCellOf(const KeyedCell& entry) { return *entry.second; }
    static KEYIter KeyedIterOf(const KeyedCell& entry) { return entry.second->Iter; }
    static const TValue& KeyedValueOf(const KeyedCell& entry) { return entry.second->Value; }
    static std::pair<const TKey&, const TValue&> KeyedPairOf(const KeyedCell& entry) {
        return {entry.second->Key, entry.second->Value};
    }
    template <auto Show>
    auto Keyed() const {
        using Cells = typename MultiValueDictionary<TKey, Cell*>::RepoEnumerator::Enumerable;
        return Showing<Show, Cells>(m_keys.Repository());
    }

    struct Entry : Cell {
        Entry(KEYIter iter, const TKey& key, TValue&& value, CellList* list)
            : Cell{iter, key, std::move(value)}, cells(list) {}
        CellList* cells;  // the entries of the same key
    };
    HashMap<KEYIter, Entry> m_repo;
    MultiValueDictionary<TKey, Cell*> m_keys;

private:
    using StoreWalk = typename HashMap<KEYIter, Entry>::const_iterator;
    static const Cell& StoredCellOf(const std::pair<const KEYIter, Entry>& entry) { return entry.second; }
};

}  // namespace game
