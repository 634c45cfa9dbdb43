// The client's map: fast to search, faster to iterate, and always in the same order, which HashTable.h explains.
#pragma once
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "core/containers/HashTable.h"

namespace game {

template <class Key, class Value, class Hash = KeyHash<Key>, class Equal = std::equal_to<>>
class HashMap : public HashTable<Key, std::pair<const Key, Value>, Hash, Equal> {
    using Base = HashTable<Key, std::pair<const Key, Value>, Hash, Equal>;

public:
    using mapped_type = Value;
    using typename Base::const_iterator;
    using iterator = typename Base::template Walker<typename Base::value_type>;

    HashMap() = default;
    HashMap(std::initializer_list<typename Base::value_type> entries) {
        for (const auto& [key, value] : entries) emplace(key, value);
    }

    using Base::begin;
    using Base::end;
    using Base::erase;
    using Base::find;
    iterator begin() { return this->template Begin<typename Base::value_type>(); }
    iterator end() { return this->template End<typename Base::value_type>(); }
    iterator find(KeyArg<Key> key) { return this->template Find<typename Base::value_type>(key); }
    iterator erase(iterator entry) { return this->Erase(entry); }

    Value& operator[](KeyArg<Key> key) { return emplace(key).first->second; }
    const Value& at(KeyArg<Key> key) const {
        const const_iterator found = find(key);
        if (found == end()) throw std::out_of_range("no such key in this map");
        return found->second;
    }
    Value& at(KeyArg<Key> key) { return const_cast<Value&>(std::as_const(*this).at(key)); }

    // If the map has the key, nothing changes, and the arguments aren't touched either.
    template <class... Args>
    std::pair<iterator, bool> emplace(KeyArg<Key> key, Args&&... args) {
        return this->Add(key, std::piecewise_construct, std::forward_as_tuple(key),
                         std::forward_as_tuple(std::forward<Args>(args)...));
    }
    // Counts as a change for iterators even if the map had the key.
    template <class Other>
    std::pair<iterator, bool> insert_or_assign(KeyArg<Key> key, Other&& value) {
        const auto result = emplace(key, std::forward<Other>(value));
        if (!result.second) {
            result.first->second = std::forward<Other>(value);
            this->CountChange();
        }
        return result;
    }
};

template <class Key, class Value, class Hash, class Equal, class Unwanted>
std::size_t erase_if(HashMap<Key, Value, Hash, Equal>& map, Unwanted unwanted) {
    const std::size_t before = map.size();
    for (auto entry = map.begin(); entry != map.end();) entry = unwanted(*entry) ? map.erase(entry) : ++entry;
    return before - map.size();
}

// The first key with this value.
template <class Key, class T, class... Rest>
std::optional<Key> TryGetKey(const HashMap<Key, T, Rest...>& map, const std::type_identity_t<T>& value) {
    for (const auto& [key, each] : map) {
        if (each == value) return key;
    }
    return std::nullopt;
}

}  // namespace game
