// The common base of HashMap and HashSet. Iteration follows the order in which entries were added, but a new entry
// takes the place of the one removed last.
//
// Entries never move, so a reference is valid until its own entry is removed. An iterator that moves on after entries
// were added or removed throws instead of reading freed memory. In a loop, remove entries by `it = table.erase(it)`, or
// use `erase_if`.
#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <functional>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

inline void CheckWalk(bool unchanged) {
    if (!unchanged) throw std::logic_error("a container was changed while being walked");
}

// The type of a key parameter. Strings are passed as string_view, so a search never constructs one.
template <class Key>
using KeyArg = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

// std::hash, except that strings, pairs and tuples are hashed part by part.
template <class Key>
struct KeyHash : std::hash<Key> {};

inline std::uint64_t MixHash(std::uint64_t mixed, std::uint64_t part) {
    return (mixed ^ mixed >> 32 ^ part) * 0x9E3779B97F4A7C15;
}
template <>
struct KeyHash<std::string> {  // eight bytes at a time, since most strings are long names; the last bytes maybe twice
    std::size_t operator()(std::string_view text) const {
        constexpr std::size_t kPart = sizeof(std::uint64_t);
        const auto partAt = [&](std::size_t begin, std::size_t size) {
            std::uint64_t part = 0;
            std::memcpy(&part, text.data() + begin, size);
            return part;
        };
        std::uint64_t mixed = MixHash(0, text.size());
        if (text.size() < kPart) return text.empty() ? mixed : MixHash(mixed, partAt(0, text.size()));
        for (std::size_t i = 0; i + kPart < text.size(); i += kPart) mixed = MixHash(mixed, partAt(i, kPart));
        return MixHash(mixed, partAt(text.size() - kPart, kPart));
    }
};
template <class... Parts>
struct KeyHash<std::tuple<Parts...>> {
    std::size_t operator()(const std::tuple<Parts...>& key) const {
        std::uint64_t mixed = 0;
        std::apply([&](const Parts&... parts) { ((mixed = MixHash(mixed, KeyHash<Parts>()(parts))), ...); }, key);
        return mixed;
    }
};
template <class First, class Second>
struct KeyHash<std::pair<First, Second>> {
    std::size_t operator()(const std::pair<First, Second>& key) const {
        return KeyHash<std::tuple<First, Second>>()(key);
    }
};

template <class Key, class Entry, class Hash, class Equal>
class HashTable {
    struct Slot;

protected:
    template <class Value>
    class Walker {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using reference = Value&;
        using pointer = Value*;

        Walker() = default;
        operator Walker<const Value>() const { return {m_table, m_index, m_slot}; }

        reference operator*() const { return m_slot->entry; }
        pointer operator->() const { return &m_slot->entry; }
        Walker& operator++() {
            CheckWalk(m_changes == m_table->m_changes);
            do {
                ++m_index;
                if (m_index == m_table->m_end) {
                    m_slot = nullptr;
                    break;
                }
                m_slot = m_index % kBlock == 0 ? &m_table->At(m_index) : m_slot + 1;
            } while (m_slot->next != kUsed);
            return *this;
        }
        Walker operator++(int) {
            const Walker before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Walker& other) const { return m_slot == other.m_slot; }

    private:
        friend HashTable;
        template <class>
        friend class Walker;
        Walker(const HashTable* table, std::uint32_t index, Slot* slot)
            : m_table(table), m_slot(slot), m_index(index), m_changes(table->m_changes) {}

        const HashTable* m_table = nullptr;
        Slot* m_slot = nullptr;  // null at the end
        std::uint32_t m_index = 0;
        std::uint32_t m_changes = 0;
    };

public:
    using key_type = Key;
    using value_type = Entry;
    using size_type = std::size_t;
    using const_iterator = Walker<const Entry>;

    HashTable() = default;
    HashTable(const HashTable& other) : HashTable() {
        reserve(other.size());
        for (const Entry& entry : other) Add(KeyOf(entry), entry);
    }
    HashTable(HashTable&& other) noexcept { swap(other); }
    HashTable& operator=(HashTable other) noexcept {
        swap(other);
        return *this;
    }
    ~HashTable() { EndEntries(); }

    std::size_t size() const { return m_count; }
    bool empty() const { return m_count == 0; }
    const_iterator begin() const { return Begin<const Entry>(); }
    const_iterator end() const { return End<const Entry>(); }
    const_iterator find(KeyArg<Key> key) const { return Find<const Entry>(key); }
    bool contains(KeyArg<Key> key) const { return FindLink(key) != nullptr; }

    std::size_t erase(KeyArg<Key> key) {
        Link* const link = const_cast<Link*>(FindLink(key));
        if (link) Remove(link);
        return link ? 1 : 0;
    }
    void clear() {
        HashTable ended;
        swap(ended);  // first, since an entry's destructor may call back into this table
        // Dropping a large table that holds little is cheaper than wiping it for reuse.
        if (ended.m_links.size() > 1024 && ended.m_end < ended.m_links.size() / 16) return;
        ended.EndAll();
        if (m_end == 0) swap(ended);  // reuses the memory
    }
    void reserve(std::size_t count) {
        if (count * 2 > m_links.size()) Grow(std::bit_ceil(std::max<std::size_t>(count * 2, 8)));
    }
    void swap(HashTable& other) noexcept {
        m_links.swap(other.m_links);
        m_blocks.swap(other.m_blocks);
        std::swap(m_shift, other.m_shift);
        std::swap(m_count, other.m_count);
        std::swap(m_end, other.m_end);
        std::swap(m_free, other.m_free);
        ++m_changes;
        ++other.m_changes;
    }

protected:
    template <class Value>
    Walker<Value> Begin() const {
        for (std::uint32_t i = 0; i < m_end; ++i) {
            if (Slot& slot = At(i); slot.next == kUsed) return {this, i, &slot};
        }
        return End<Value>();
    }
    template <class Value>
    Walker<Value> End() const {
        return {this, 0, nullptr};
    }
    template <class Value>
    Walker<Value> Find(KeyArg<Key> key) const {
        const Link* const link = FindLink(key);
        if (!link) return End<Value>();
        return {this, link->slot, &At(link->slot)};
    }
    template <class Value>
    Walker<Value> Erase(Walker<Value> entry) {
        Walker<Value> next = entry;
        ++next;
        std::size_t place = HashOf(KeyOf(*entry)) >> m_shift;
        while (m_links[place].slot != entry.m_index) place = Next(place);
        Remove(&m_links[place]);
        // Allows for this one change only: if the entry's destructor has made others, the next step must throw.
        next.m_changes = entry.m_changes + 1;
        return next;
    }
    // Constructs the entry from `parts` if the key is new.
    template <class... Parts>
    std::pair<Walker<Entry>, bool> Add(KeyArg<Key> key, Parts&&... parts) {
        reserve(m_count + 1);
        const std::uint32_t hash = HashOf(key);
        std::size_t place = hash >> m_shift;
        for (; m_links[place].slot != kNone; place = Next(place)) {
            if (Holds(m_links[place], hash, key)) {
                const std::uint32_t known = m_links[place].slot;
                return {{this, known, &At(known)}, false};
            }
        }
        const std::uint32_t index = m_free != kNone ? m_free : m_end;
        if (index / kBlock == m_blocks.size()) m_blocks.push_back(std::make_unique<Slot[]>(kBlock));
        Slot& slot = At(index);
        ::new (static_cast<void*>(&slot.entry)) Entry(std::forward<Parts>(parts)...);
        if (index == m_free) {
            m_free = slot.next;
        } else {
            ++m_end;
        }
        slot.next = kUsed;
        m_links[place] = {hash, index};
        ++m_count;
        ++m_changes;
        return {{this, index, &slot}, true};
    }
    void CountChange() { ++m_changes; }

private:
    static constexpr std::uint32_t kNone = ~0u;
    static constexpr std::uint32_t kUsed = kNone - 1;
    static constexpr std::uint32_t kBlock = 4;  // slots in a block; few, since many tables have only one or two entries

    struct Slot {
        Slot() {}
        ~Slot() {}
        union {
            Entry entry;
        };
        std::uint32_t next = kNone;  // kUsed, or the next free slot after this one
    };
    struct Link {
        std::uint32_t hash = 0;
        std::uint32_t slot = kNone;
    };

    static const Key& KeyOf(const Entry& entry) {
        if constexpr (std::is_same_v<Key, Entry>) {
            return entry;
        } else {
            return entry.first;
        }
    }
    static std::uint32_t HashOf(KeyArg<Key> key) {
        return static_cast<std::uint32_t>(std::uint64_t{Hash()(key)} * 0x9E3779B97F4A7C15 >> 32);
    }
    Slot& At(std::uint32_t index) const { return m_blocks[index / kBlock][index % kBlock]; }
    std::size_t Next(std::size_t place) const { return (place + 1) & (m_links.size() - 1); }
    bool Holds(const Link& link, std::uint32_t hash, KeyArg<Key> key) const {
        return link.hash == hash && Equal()(KeyOf(At(link.slot).entry), key);
    }
    const Link* FindLink(KeyArg<Key> key) const {
        if (m_count == 0) return nullptr;
        const std::uint32_t hash = HashOf(key);
        for (std::size_t place = hash >> m_shift; m_links[place].slot != kNone; place = Next(place)) {
            if (Holds(m_links[place], hash, key)) return &m_links[place];
        }
        return nullptr;
    }
    void Grow(std::size_t places) {
        const std::vector<Link> old = std::exchange(m_links, std::vector<Link>(places));
        m_shift = 32 - std::countr_zero(m_links.size());
        for (const Link& link : old) {
            if (link.slot == kNone) continue;
            std::size_t place = link.hash >> m_shift;
            while (m_links[place].slot != kNone) place = Next(place);
            m_links[place] = link;
        }
    }
    void Remove(Link* link) {
        const std::uint32_t index = link->slot;
        // Links further on may be there only because this place was taken. They move up to close the gap.
        std::size_t gap = static_cast<std::size_t>(link - m_links.data());
        const std::size_t last = m_links.size() - 1;
        for (std::size_t place = Next(gap); m_links[place].slot != kNone; place = Next(place)) {
            const std::size_t wanted = m_links[place].hash >> m_shift;
            if (((place - wanted) & last) < ((place - gap) & last)) continue;
            m_links[gap] = m_links[place];
            gap = place;
        }
        m_links[gap] = {};
        --m_count;
        ++m_changes;
        Slot& slot = At(index);
        slot.next = kNone;
        std::destroy_at(&slot.entry);  // may call back into this table, so the slot becomes free only afterwards
        slot.next = std::exchange(m_free, index);
    }
    void EndEntries() {
        for (std::uint32_t i = 0; i < m_end; ++i) {
            if (Slot& slot = At(i); slot.next == kUsed) {
                slot.next = kNone;
                std::destroy_at(&slot.entry);
            }
        }
    }
    void EndAll() {
        EndEntries();
        m_links.assign(m_links.size(), Link());
        m_count = m_end = 0;
        m_free = kNone;
    }

    std::vector<Link> m_links;                      // open addressing; never full
    std::vector<std::unique_ptr<Slot[]>> m_blocks;  // blocks never move, so neither do entries
    int m_shift = 32;
    std::uint32_t m_count = 0;
    std::uint32_t m_end = 0;       // slots ever used since the last clear
    std::uint32_t m_free = kNone;  // the slot freed last
    std::uint32_t m_changes = 0;
};

}  // namespace game
