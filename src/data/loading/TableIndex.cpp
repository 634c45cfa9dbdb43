/*
 * Builds hash tables over the keys of a section's rows and finds rows through them. A slot holds
 * the number of a group of rows with equal keys and some bits of their hash, but no key. Lookups
 * compare with the rows in memory, so these must stay where they are while the index is used. The
 * constructor reads the keys, lets Fill group them and works out an order in which equal keys lie
 * side by side. Find can then answer with a first position and a count, which refer to m_order
 * unless that is empty.
 */
#include "data/loading/TableIndex.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "data/loading/TableData.h"

namespace game {

// The word of a text is the address of a string_view, which must live as long as the key is used.
static const std::string_view& TextOf(std::int64_t word) {
    return *reinterpret_cast<const std::string_view*>(static_cast<std::intptr_t>(word));
}

TableIndex::TableIndex(const SectionRows& rows, std::span<const std::uint8_t> key, Of of)
    : m_columns(static_cast<const std::byte*>(rows.type.columns(rows.first))), m_rowSize(rows.type.size) {
    const std::span<const TableColumn> columns = rows.layout.sections[rows.section].columns;
    const bool isId = columns[key[0]].type == ColumnType::Id;
    if (isId) {  // an object id is a key of three words
        static_assert(sizeof(ObjID) == 3 * sizeof(std::uint64_t));
        for (Word& word : m_words) {
            word = {columns[key[0]].offset + m_wordCount++ * std::uint32_t{sizeof(std::uint64_t)}, ColumnType::U64};
        }
    } else {
        for (const std::uint8_t column : key) m_words[m_wordCount++] = {columns[column].offset, columns[column].type};
    }
    m_isPlain = true;
    for (std::uint32_t i = 0; i < m_wordCount; ++i) {
        const auto [offset, type] = m_words[i];
        // Plain keys can be compared right in the row with memcmp. Two I64 columns at offsets 8
        // and 16 are plain, but not at 16 and 8. An I32 isn't, as KeyOf widens it.
        const bool isNext = offset == m_words[0].offset + i * sizeof(std::int64_t);
        m_isPlain &= isNext && (type == ColumnType::I64 || type == ColumnType::U64);
    }

    std::vector<TableKey> keys;
    keys.reserve(rows.count);
    for (std::size_t row = 0; row < rows.count; ++row) keys.push_back(KeyOf(row));
    std::vector<std::vector<std::uint32_t>> groups;  // the group of each row, for each number of words
    // A key of three columns also gets tables for its first one and first two, so rows can be
    // found by the start of a key. Object ids and groups are found by the whole key.
    for (std::size_t words = of == Of::Rows && !isId ? 1 : m_wordCount; words <= m_wordCount; ++words) {
        groups.push_back(Fill(keys, words));
    }
    std::vector<std::uint32_t> order;
    order.reserve(keys.size());
    for (std::uint32_t row = 0; row < keys.size(); ++row) {
        // Groups are numbered as they first appear. With Of::Rows, keys A, B, A have the groups 0,
        // 1, 0: rows 0 and 1 are taken, but row 2 isn't, as its group 0 differs from the size 2.
        const bool isFirst = groups.back()[row] == order.size();
        if (isFirst || of == Of::Groups) order.push_back(row);
    }
    m_repeated = order.size() < keys.size();
    // Orders by first appearance, not by value: (5,1), (3,1), (5,2) become (5,1), (5,2), (3,1).
    // Rows that share their first words thus lie together.
    const auto before = [&](std::uint32_t one, std::uint32_t other) {
        for (const auto& group : groups) {
            if (group[one] != group[other]) return group[one] < group[other];
        }
        return one < other;
    };
    if (!m_repeated && std::ranges::is_sorted(order, before)) return;
    std::ranges::sort(order, before);
    m_order = std::move(order);
    if (of == Of::Rows) return;  // the caller sorts the rows and indexes them again
    std::vector<TableKey> ordered;
    ordered.reserve(m_order.size());
    for (const std::uint32_t row : m_order) ordered.push_back(keys[row]);
    // Filled again, so that the first positions of the groups count in m_order, where A, B, A has
    // become A, A, B.
    Fill(ordered, m_wordCount);
}

// Lookups are so short that every call within them matters, so these two are always inlined.
template <class Same>
[[gnu::always_inline]] inline std::size_t TableIndex::Groups::Seek(std::uint64_t hash, const Same& same) const {
    // Scales the upper half of the hash to the number of slots without a division: with 7 slots,
    // 0x80000000 gives 3. The slot's tag comes from the lower half and spares calls of `same`.
    std::size_t place = (hash >> 32) * slots.size() >> 32;
    // An empty slot is 0 and ends the search. Reserve makes more slots than groups, so there is
    // one.
    while (const std::uint32_t slot = slots[place]) {
        const bool maybe = ((slot ^ static_cast<std::uint32_t>(hash)) & ~numberBits) == 0;
        if (maybe && same((slot & numberBits) - 1)) break;
        if (++place == slots.size()) place = 0;
    }
    return place;
}
template <class Has>
[[gnu::always_inline]] inline TableIndex::Found TableIndex::FindIf(std::uint64_t hash, std::size_t words,
                                                                   const Has& has) const {
    const Groups& groups = m_groups[words - 1];
    if (groups.slots.empty()) return {};
    const auto first = [&](std::uint32_t group) { return groups.firsts.empty() ? group : groups.firsts[group]; };
    const std::size_t place = groups.Seek(
        hash, [&](std::uint32_t group) { return has(m_order.empty() ? first(group) : m_order[first(group)]); });
    if (!groups.slots[place]) return {};
    const std::uint32_t group = (groups.slots[place] & groups.numberBits) - 1;
    // `firsts` has an extra entry for the end: with {0, 2, 3}, group 0 has two rows from 0 on, and
    // group 1 has one at 2.
    return {first(group), groups.firsts.empty() ? 1 : first(group + 1) - first(group)};
}

static std::uint64_t HashOfNumbers(const TableKey& key, std::size_t words) {
    constexpr std::uint64_t kFactors[] = {0x9E3779B97F4A7C15, 0xC2B2AE3D27D4EB4F, 0x165667B19E3779F9};
    std::uint64_t hash = 0;
    // Each word has its own factor, so that (1,2) and (2,1) get different sums.
    for (std::size_t i = 0; i < words; ++i) hash += kFactors[i] * static_cast<std::uint64_t>(key.words[i]);
    return (hash ^ hash >> 32) * kFactors[0];
}

// For keys whose words lie in the row just as in a TableKey.
template <std::size_t words>
[[gnu::always_inline]] inline TableIndex::Found TableIndex::FindPlain(const TableKey& key) const {
    return FindIf(HashOfNumbers(key, words), words, [&](std::size_t row) {
        const std::byte* const first = m_columns + row * m_rowSize + m_words[0].offset;
        return std::memcmp(first, key.words.data(), words * sizeof(key.words[0])) == 0;
    });
}

TableIndex::Found TableIndex::Find(const TableKey& key, std::size_t words) const {
    if (!m_isPlain) return FindAny(key, words);
    return words == 1 ? FindPlain<1>(key) : words == 2 ? FindPlain<2>(key) : FindPlain<3>(key);
}
// A function of its own, so that lookups by numbers don't pay for what texts need.
TableIndex::Found TableIndex::FindAny(const TableKey& key, std::size_t words) const {
    return FindIf(Hash(key, words), words, [&](std::size_t row) { return Same(KeyOf(row), key, words); });
}

TableKey TableIndex::KeyOf(std::size_t row) const {
    TableKey key(0);
    for (std::size_t i = 0; i < m_wordCount; ++i) {
        const std::byte* const value = m_columns + row * m_rowSize + m_words[i].offset;
        // Numbers are widened by the column's type, and a key to look up must be made the same
        // way. Enums are read without a sign, so -1 becomes 4294967295.
        key.words[i] = m_words[i].type == ColumnType::Text
                           ? TableKey::Word(*reinterpret_cast<const std::string_view*>(value)).bits
                           : NumberAt(value, m_words[i].type);
    }
    return key;
}

void TableIndex::Groups::Reserve(std::size_t count) {
    // Half of the slots stay free: with fewer, searches take long, and more would waste memory.
    slots.assign(count * 2 + 1, 0);
    slots.shrink_to_fit();
    // The low bits of a slot must hold the numbers 1 to `count`: 3 groups need two bits, 4 need
    // three. The bits above them are left for the hash.
    numberBits = static_cast<std::uint32_t>(std::bit_ceil(count + 1) - 1);
}

// Returns the number of the group with this hash. A new group gets the number `next`.
template <class Same>
std::uint32_t TableIndex::Groups::Number(std::uint64_t hash, std::uint32_t next, const Same& same) {
    std::uint32_t& slot = slots[Seek(hash, same)];
    if (!slot) slot = (static_cast<std::uint32_t>(hash) & ~numberBits) | (next + 1);
    return (slot & numberBits) - 1;
}

// Groups the rows by the first `words` words of their keys. Returns the group of each row.
std::vector<std::uint32_t> TableIndex::Fill(const std::vector<TableKey>& keys, std::size_t words) {
    Groups& groups = m_groups[words - 1];
    std::vector<std::uint32_t>& firsts = groups.firsts;
    groups.Reserve(keys.size());
    firsts.clear();
    std::vector<std::uint32_t> groupOf;
    groupOf.reserve(keys.size());
    for (std::uint32_t row = 0; row < keys.size(); ++row) {
        const auto same = [&](std::uint32_t group) { return Same(keys[firsts[group]], keys[row], words); };
        groupOf.push_back(groups.Number(Hash(keys[row], words), firsts.size(), same));
        if (groupOf.back() == firsts.size()) firsts.push_back(row);
    }
    if (firsts.size() == keys.size()) {
        firsts = std::vector<std::uint32_t>();  // a mere {} would keep the memory
        return groupOf;
    }
    groups.Reserve(firsts.size());
    for (std::uint32_t group = 0; group < firsts.size(); ++group) {
        // The groups are known to differ, so each takes a free slot of the smaller table without
        // comparing keys.
        groups.Number(Hash(keys[firsts[group]], words), group, [](std::uint32_t) { return false; });
    }
    firsts.push_back(keys.size());
    firsts.shrink_to_fit();
    return groupOf;
}

std::uint64_t TableIndex::Hash(TableKey key, std::size_t words) const {
    for (std::size_t i = 0; i < words; ++i) {
        if (m_words[i].type != ColumnType::Text) continue;
        // Equal texts at different addresses must get the same hash, so the address is replaced in
        // this copy of the key.
        key.words[i] = static_cast<std::int64_t>(std::hash<std::string_view>()(TextOf(key.words[i])));
    }
    return HashOfNumbers(key, words);
}

bool TableIndex::Same(const TableKey& one, const TableKey& other, std::size_t words) const {
    for (std::size_t i = 0; i < words; ++i) {
        const bool isText = m_words[i].type == ColumnType::Text;
        if (isText ? TextOf(one.words[i]) != TextOf(other.words[i]) : one.words[i] != other.words[i]) return false;
    }
    return true;
}

}  // namespace game
