// The client's set. It has the same order as a HashMap, and the same rules for references and iterators.
#pragma once
#include <initializer_list>
#include <utility>

#include "core/containers/HashTable.h"

namespace game {

template <class Key, class Hash = KeyHash<Key>, class Equal = std::equal_to<>>
class HashSet : public HashTable<Key, Key, Hash, Equal> {
    using Base = HashTable<Key, Key, Hash, Equal>;

public:
    using typename Base::const_iterator;
    using iterator = const_iterator;

    HashSet() = default;
    HashSet(std::initializer_list<Key> keys) { insert(keys.begin(), keys.end()); }

    using Base::erase;
    const_iterator erase(const_iterator key) { return this->Erase(key); }

    std::pair<const_iterator, bool> insert(Key key) {
        const auto [entry, added] = this->Add(key, std::move(key));
        return {entry, added};
    }
    template <class Iterator>
    void insert(Iterator first, Iterator last) {
        for (; first != last; ++first) insert(*first);
    }
};

template <class Key, class Hash, class Equal, class Unwanted>
std::size_t erase_if(HashSet<Key, Hash, Equal>& set, Unwanted unwanted) {
    const std::size_t before = set.size();
    for (auto key = set.begin(); key != set.end();) key = unwanted(*key) ? set.erase(key) : ++key;
    return before - set.size();
}

}  // namespace game
