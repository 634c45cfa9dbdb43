// The common base of dictionaries with many values for each key: MultiValueDictionary (lists), MultiValueSetDictionary
// (sets) and their sorted variants. Each is a map from a key to a bucket of values, with all functions of a map.
//
//     MultiValueDictionary<EnumCategory, ObjID> heroesOf;
//     heroesOf.Add(category, hero);
//     for (const ObjID& hero : heroesOf.GetValues(category)) ...
//     for (const auto& [category, hero] : heroesOf.Repository()) ...
//
// A key is added with its first value and removed with its last. A bucket lives as long as anything refers to it, so a
// loop over its values may go on after the key is gone. Loops allocate nothing, and throw if they go on after a change.
#pragma once
#include <algorithm>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <utility>
#include <vector>

#include "core/containers/HashTable.h"
#include "core/containers/Range.h"

namespace game {

// Iterates over a list, and checks that the list hasn't moved, so a change meanwhile can't lead into freed memory.
template <class List>
class ListWalk {
public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = typename List::value_type;
    using difference_type = std::ptrdiff_t;
    using reference = const value_type&;
    using pointer = const value_type*;

    ListWalk() = default;
    ListWalk(const List& list, pointer value)
        : m_list(&list), m_value(value), m_first(list.data()), m_last(list.data() + list.size()) {}

    reference operator*() const { return *m_value; }
    pointer operator->() const { return m_value; }
    ListWalk& operator++() {
        CheckWalk(m_list->data() == m_first && m_list->data() + m_list->size() == m_last);
        ++m_value;
        return *this;
    }
    ListWalk operator++(int) {
        const ListWalk before = *this;
        ++*this;
        return before;
    }
    bool operator==(const ListWalk& other) const { return m_value == other.m_value; }

private:
    const List* m_list = nullptr;
    pointer m_value = nullptr;
    pointer m_first = nullptr;
    pointer m_last = nullptr;
};

// The values of one key; empty if the key is missing.
template <class Bucket>
class ValueEnumerable {
    static constexpr bool kIsList = requires(const Bucket& bucket) { bucket.data(); };

public:
    using iterator = typename std::conditional_t<kIsList, std::type_identity<ListWalk<Bucket>>,
                                                 std::type_identity<typename Bucket::const_iterator>>::type;

    ValueEnumerable() = default;
    explicit ValueEnumerable(std::shared_ptr<const Bucket> values) : m_values(std::move(values)) {}

    iterator begin() const {
        if (!m_values) return {};
        if constexpr (kIsList) {
            return {*m_values, m_values->data()};
        } else {
            return m_values->begin();
        }
    }
    iterator end() const {
        if (!m_values) return {};
        if constexpr (kIsList) {
            return {*m_values, m_values->data() + m_values->size()};
        } else {
            return m_values->end();
        }
    }
    bool empty() const { return !m_values || m_values->empty(); }

private:
    std::shared_ptr<const Bucket> m_values;
};

// Iterates over every value of every key.
template <class Map>
class RepoEnumerator {
    using Bucket = typename Map::mapped_type::element_type;
    using Entry = typename Map::const_iterator;

public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = std::pair<const typename Map::key_type&, const typename Bucket::value_type&>;
    using difference_type = std::ptrdiff_t;
    using reference = value_type;
    using pointer = void;

    using Enumerable = Range<RepoEnumerator>;

    RepoEnumerator() = default;
    RepoEnumerator(Entry entry, Entry last) : m_entry(entry), m_last(last) { OpenBucket(); }

    reference operator*() const { return {m_entry->first, *m_value}; }
    RepoEnumerator& operator++() {
        ++m_value;
        if (m_value == m_values.end()) {
            ++m_entry;
            OpenBucket();
        }
        return *this;
    }
    RepoEnumerator operator++(int) {
        const RepoEnumerator before = *this;
        ++*this;
        return before;
    }
    bool operator==(const RepoEnumerator& other) const { return m_entry == other.m_entry && m_value == other.m_value; }

private:
    void OpenBucket() {
        for (; m_entry != m_last; ++m_entry) {
            m_values = ValueEnumerable<Bucket>(m_entry->second);
            m_value = m_values.begin();
            if (!m_values.empty()) return;
        }
        m_values = {};
        m_value = {};
    }

    Entry m_entry, m_last;
    ValueEnumerable<Bucket> m_values;
    typename ValueEnumerable<Bucket>::iterator m_value;
};

template <class Map>
class MultiValueBase : public Map {
public:
    using Key = typename Map::key_type;
    using Bucket = typename Map::mapped_type::element_type;
    using Value = typename Bucket::value_type;
    using ValueEnumerable = game::ValueEnumerable<Bucket>;
    using RepoEnumerator = game::RepoEnumerator<Map>;

    MultiValueBase() = default;
    explicit MultiValueBase(const Map& dictionary) : Map(dictionary) {}  // shares the buckets
    MultiValueBase(const MultiValueBase& other) : Map() {                // copies the buckets
        for (const auto& [key, bucket] : other) {
            if (bucket) this->emplace(key, std::make_shared<Bucket>(*bucket));
        }
    }
    MultiValueBase(MultiValueBase&&) = default;
    MultiValueBase& operator=(MultiValueBase other) noexcept {
        this->swap(other);
        return *this;
    }

    // For sets, returns whether the value is new.
    auto Add(KeyArg<Key> key, Value value) { return Put(Open(key), std::move(value)); }
    // The key exists afterwards, even if `values` is empty.
    template <class Values = std::initializer_list<Value>>
    void AddRange(KeyArg<Key> key, const Values& values) {
        const std::vector<Value> added(std::begin(values), std::end(values));  // a copy: they may be the key's own
        Bucket& bucket = Open(key);
        for (const Value& value : added) Put(bucket, value);
    }
    void Merge(const MultiValueBase& toMergeWith) {
        for (const auto& [key, bucket] : toMergeWith) AddRange(key, ValueEnumerable(bucket));
    }

    bool Remove(KeyArg<Key> key, const Value& value) {
        const auto entry = this->find(key);
        if (entry == this->end() || !entry->second) return false;
        const bool removed = Take(*entry->second, value);
        if (entry->second->empty()) this->erase(entry);
        return removed;
    }
    template <class Unwanted>
    int RemoveAll(KeyArg<Key> key, const Unwanted& unwanted) {
        const auto entry = this->find(key);
        if (entry == this->end() || !entry->second) return 0;
        const int removed = TakeAll(entry->second, unwanted);
        if (entry->second->empty()) this->erase(entry);
        return removed;
    }
    template <class Unwanted>
    int RemoveAll(const Unwanted& unwanted) {
        int removed = 0;
        for (auto entry = this->begin(); entry != this->end();) {
            if (entry->second) removed += TakeAll(entry->second, unwanted);
            entry = !entry->second || entry->second->empty() ? this->erase(entry) : std::next(entry);
        }
        return removed;
    }

    bool ContainsValue(KeyArg<Key> key, const Value& value) const {
        const Bucket* const bucket = Find(key).get();
        return bucket && Holds(*bucket, value);
    }
    bool ContainsValue(const Value& value) const {
        return std::any_of(this->begin(), this->end(),
                           [&](const auto& entry) { return entry.second && Holds(*entry.second, value); });
    }
    // The first value for which `wanted` is true, or a default value.
    template <class Wanted>
    Value FindValue(KeyArg<Key> key, const Wanted& wanted) const {
        for (const Value& value : GetValues(key)) {
            if (wanted(value)) return value;
        }
        return Value();
    }
    int GetValuesCount(KeyArg<Key> key) const {
        const Bucket* const bucket = Find(key).get();
        return bucket ? static_cast<int>(bucket->size()) : 0;
    }
    int ValueCount() const {
        std::size_t count = 0;
        for (const auto& [key, bucket] : *this) count += bucket ? bucket->size() : 0;
        return static_cast<int>(count);
    }

    ValueEnumerable GetValues(KeyArg<Key> key) const { return ValueEnumerable(Find(key)); }
    typename RepoEnumerator::Enumerable Repository() const {
        return {{this->begin(), this->end()}, {this->end(), this->end()}};
    }
    typename RepoEnumerator::Enumerable GetRepository(KeyArg<Key> key) const {
        const auto entry = std::as_const(*this).find(key);
        const auto next = entry == this->end() ? entry : std::next(entry);
        return {{entry, next}, {next, next}};
    }
    // Returns the stored bucket, so changes to it change the dictionary; but a key stays when its bucket is emptied
    // this way. If the key is missing, returns null or, with `returnEmptySet`, an empty bucket that isn't stored.
    std::shared_ptr<Bucket> GetValueContainer(KeyArg<Key> key, bool returnEmptySet = false) const {
        const std::shared_ptr<Bucket>& bucket = Find(key);
        return bucket || !returnEmptySet ? bucket : std::make_shared<Bucket>();
    }

private:
    const std::shared_ptr<Bucket>& Find(KeyArg<Key> key) const {
        static const std::shared_ptr<Bucket> none;
        const auto entry = this->find(key);
        return entry == this->end() ? none : entry->second;
    }
    Bucket& Open(KeyArg<Key> key) {
        std::shared_ptr<Bucket>& bucket = this->emplace(key, nullptr).first->second;
        if (!bucket) bucket = std::make_shared<Bucket>();
        return *bucket;
    }

    static constexpr bool kIsSet = requires(Bucket & bucket, const Value& value) { bucket.contains(value); };
    static auto Put(Bucket& bucket, Value value) {
        if constexpr (kIsSet) {
            return bucket.insert(std::move(value)).second;
        } else {
            bucket.push_back(std::move(value));
        }
    }
    static bool Holds(const Bucket& bucket, const Value& value) {
        if constexpr (kIsSet) {
            return bucket.contains(value);
        } else {
            return std::find(bucket.begin(), bucket.end(), value) != bucket.end();
        }
    }
    static bool Take(Bucket& bucket, const Value& value) {
        if constexpr (kIsSet) {
            return bucket.erase(value) > 0;
        } else {
            const auto found = std::find(bucket.begin(), bucket.end(), value);
            if (found == bucket.end()) return false;
            bucket.erase(found);
            return true;
        }
    }
    template <class Unwanted>
    static int TakeAll(const std::shared_ptr<Bucket>& bucket, const Unwanted& unwanted) {
        Bucket kept;  // a copy, since std::erase_if leaves moved-from values behind when `unwanted` throws
        for (const Value& value : ValueEnumerable(bucket)) {
            if (!unwanted(value)) Put(kept, value);
        }
        const std::size_t removed = bucket->size() - kept.size();
        if (removed > 0) bucket->swap(kept);
        return static_cast<int>(removed);
    }
};

}  // namespace game
