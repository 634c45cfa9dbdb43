// A dictionary with one value for each key. Every entry also has a handle of its own.
#pragma once
#include <stdexcept>
#include <utility>

#include "core/containers/IteratorContainerBase.h"

namespace game {

template <class TKey, class TValue>
class IterDictionary : public IteratorContainerBase<TKey, TValue> {
    using Base = IteratorContainerBase<TKey, TValue>;

public:
    // Throws if the key exists already.
    KEYIter Insert(const TKey& key, TValue value) {
        if (this->m_keys.contains(key)) throw std::logic_error("this key is already in the dictionary");
        return this->Store(key, std::move(value));
    }
    // Throws if the key is missing.
    TValue& at(KeyArg<TKey> key) { return this->m_keys.at(key)->front()->Value; }
    const TValue& at(KeyArg<TKey> key) const { return this->m_keys.at(key)->front()->Value; }

    KEYIter Find(KeyArg<TKey> key) const {
        const auto cells = this->m_keys.GetValues(key);
        return cells.empty() ? KEYIter::INVALID : (*cells.begin())->Iter;
    }
    template <class Wanted>
    requires std::predicate<const Wanted&, const TKey&, const TValue&> KEYIter Find(const Wanted& wanted)
    const { return Base::Find(wanted); }
    // A default value if the key is missing.
    TValue TryGetValue(KeyArg<TKey> key) const {
        const auto cells = this->m_keys.GetValues(key);
        return cells.empty() ? TValue() : (*cells.begin())->Value;
    }
    // Keys that `map` has already keep their values.
    template <class Map>
    void Export(Map& map) const {
        for (const auto& [key, value] : *this) map.emplace(key, value);
    }
};

}  // namespace game
