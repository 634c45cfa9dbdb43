// A dictionary with many values for each key. Every value also has a handle of its own. The values of a key stay in the
// order in which they were added, until they are sorted.
//
//     listener->iter = m_listeners.Insert(eventID, listener);
//     for (const auto& listener : m_listeners.GetValues(eventID)) ...
//     m_listeners.Delete(listener->iter);
#pragma once
#include <concepts>
#include <utility>
#include <vector>

#include "core/containers/IteratorContainerBase.h"

namespace game {

template <class TKey, class TValue>
class IterMultiValueDictionary : public IteratorContainerBase<TKey, TValue> {
    using Base = IteratorContainerBase<TKey, TValue>;
    using Cells = typename MultiValueDictionary<TKey, typename Base::Cell*>::ValueEnumerable;

public:
    using typename Base::Cell;

    KEYIter Insert(const TKey& key, TValue value) { return this->Store(key, std::move(value)); }
    template <class Pairs>
    std::vector<KEYIter> InsertRange(const Pairs& pairs) {
        std::vector<KEYIter> iters;
        for (const auto& [key, value] : pairs) iters.push_back(Insert(key, value));
        return iters;
    }
    template <class Values>
    std::vector<KEYIter> InsertRange(const TKey& key, const Values& values) {
        std::vector<KEYIter> iters;
        for (const TValue& value : values) iters.push_back(Insert(key, value));
        return iters;
    }
    bool DeleteRange(KeyArg<TKey> key) {
        const auto iters = GetIterIDs(key);
        const std::vector<KEYIter> ending(iters.begin(), iters.end());
        for (const KEYIter iter : ending) this->Delete(iter);
        return !ending.empty();
    }

    int KeyCount() const { return static_cast<int>(this->m_keys.size()); }
    int GetValueCount(KeyArg<TKey> key) const { return this->m_keys.GetValuesCount(key); }
    auto GetValues(KeyArg<TKey> key) const { return Showing<&Base::ValueOf, Cells>(this->m_keys.GetValues(key)); }
    auto GetIterator(KeyArg<TKey> key) const { return Showing<&Base::CellOf, Cells>(this->m_keys.GetValues(key)); }
    auto GetIterIDs(KeyArg<TKey> key) const { return Showing<&Base::IterOf, Cells>(this->m_keys.GetValues(key)); }
    using Base::GetIterIDs;

    // `index` counts the values of the key. Throws if there is no such value.
    TValue& at(KeyArg<TKey> key, int index) { return this->m_keys.at(key)->at(static_cast<std::size_t>(index))->Value; }
    const TValue& at(KeyArg<TKey> key, int index) const {
        return const_cast<IterMultiValueDictionary*>(this)->at(key, index);
    }
    KEYIter Find(KeyArg<TKey> key, int index) const {
        const Cell* const cell = CellAt(key, index);
        return cell ? cell->Iter : KEYIter::INVALID;
    }
    KEYIter FindFirst(KeyArg<TKey> key) const { return Find(key, 0); }
    KEYIter FindLast(KeyArg<TKey> key) const { return Find(key, GetValueCount(key) - 1); }
    // The first entry of the key for which `wanted(key, value)` is true.
    template <class Wanted>
    requires std::predicate<const Wanted&, const TKey&, const TValue&> KEYIter Find(KeyArg<TKey> key,
                                                                                    const Wanted& wanted)
    const { return Base::FirstOf(GetIterator(key), wanted); }
    using Base::Find;
    // These return a default value if there is none.
    TValue TryGetValue(KeyArg<TKey> key, int index) const {
        const Cell* const cell = CellAt(key, index);
        return cell ? cell->Value : TValue();
    }
    TValue TryGetFirstValue(KeyArg<TKey> key) const { return TryGetValue(key, 0); }
    TValue TryGetLastValue(KeyArg<TKey> key) const { return TryGetValue(key, GetValueCount(key) - 1); }

    // Equal values keep their order.
    template <class Less>
    void Sort(KeyArg<TKey> key, const Less& less) {
        if (const auto cells = this->m_keys.GetValueContainer(key)) Base::SortCells(*cells, less);
    }
    template <class Less>
    void SortAll(const Less& less) {
        for (const auto& [key, cells] : this->m_keys) Base::SortCells(*cells, less);
    }
    template <class Target>
    void Export(KeyArg<TKey> key, Target& target) const {
        for (const TValue& value : GetValues(key)) target.insert(target.end(), value);
    }

private:
    const Cell* CellAt(KeyArg<TKey> key, int index) const {
        const auto cells = this->m_keys.GetValueContainer(key);
        return cells && index >= 0 && static_cast<std::size_t>(index) < cells->size() ? (*cells)[index] : nullptr;
    }
};

}  // namespace game
