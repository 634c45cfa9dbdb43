#include "data/loading/TableIndex.h"

#include <algorithm>
#include <numeric>

#include "data/loading/TableData.h"

namespace game {

static const std::string_view& TextOf(std::int64_t word) {
    return *reinterpret_cast<const std::string_view*>(static_cast<std::intptr_t>(word));
}

TableIndex::TableIndex(const SectionRows& rows, std::span<const std::uint8_t> key, const Shape& shape)
    : m_rows(&rows), m_key(key), m_shape(shape) {
    std::vector<TableKey> keys;
    keys.reserve(rows.count);
    for (std::size_t row = 0; row < rows.count; ++row) keys.push_back(rows.Key(row, key));
    // For each row, the first that shares the words: a number for its group, in order of appearance.
    std::vector<std::vector<std::uint32_t>> groups;
    for (std::size_t words = shape.leading ? 1 : shape.words; words <= shape.words; ++words) {
        groups.push_back(Fill(keys, words));
    }
    std::vector<std::uint32_t> order(keys.size());
    std::iota(order.begin(), order.end(), 0);
    if (shape.of == Of::Rows) {
        std::erase_if(order, [&](std::uint32_t row) { return groups.back()[row] != row; });
    }
    m_repeated = order.size() < keys.size();
    const auto before = [&](std::uint32_t one, std::uint32_t other) {
        for (const auto& group : groups) {
            if (group[one] != group[other]) return group[one] < group[other];
        }
        return one < other;
    };
    if (!m_repeated && std::ranges::is_sorted(order, before)) return;
    std::ranges::sort(order, before);
    m_order = std::move(order);
    if (shape.of == Of::Rows) return;  // the rows move, and are indexed anew
    std::vector<TableKey> ordered;
    ordered.reserve(m_order.size());
    for (const std::uint32_t row : m_order) ordered.push_back(keys[row]);
    Fill(ordered, shape.words);
}

TableIndex::Found TableIndex::Find(const TableKey& key, std::size_t words) const {
    const Slots& slots = m_slots[words - 1];
    if (slots.empty()) return {};
    for (std::size_t place = FirstPlace(key, words, slots);; place = (place + 1) % slots.size()) {
        const Found& slot = slots[place];
        if (!slot.count) return {};
        const std::uint32_t row = m_order.empty() ? slot.first : m_order[slot.first];
        if (Same(m_rows->Key(row, m_key), key, words)) return slot;
    }
}

std::vector<std::uint32_t> TableIndex::Fill(const std::vector<TableKey>& keys, std::size_t words) {
    // A third stays free: less makes searches long, more is memory for nothing.
    const auto forGroups = [](std::size_t count) { return Slots(count + count / 2 + 1); };
    Slots slots = forGroups(keys.size());
    std::vector<std::uint32_t> groups(keys.size());
    std::size_t count = 0;
    for (std::uint32_t row = 0; row < keys.size(); ++row) {
        std::size_t place = FirstPlace(keys[row], words, slots);
        while (slots[place].count && !Same(keys[slots[place].first], keys[row], words)) {
            place = (place + 1) % slots.size();
        }
        Found& slot = slots[place];
        if (!slot.count++) {
            slot.first = row;
            ++count;
        }
        groups[row] = slot.first;
    }
    Slots& kept = m_slots[words - 1];
    if (count == keys.size()) {
        kept = std::move(slots);
        return groups;
    }
    kept = forGroups(count);
    for (const Found& slot : slots) {
        if (!slot.count) continue;
        std::size_t place = FirstPlace(keys[slot.first], words, kept);
        while (kept[place].count) place = (place + 1) % kept.size();
        kept[place] = slot;
    }
    return groups;
}

std::size_t TableIndex::FirstPlace(const TableKey& key, std::size_t words, const Slots& slots) const {
    return (Hash(key, words) >> 32) * slots.size() >> 32;
}

std::uint64_t TableIndex::Hash(const TableKey& key, std::size_t words) const {
    std::uint64_t hash = 0;
    for (std::size_t i = 0; i < words; ++i) {
        const std::uint64_t word = m_shape.isText[i] ? std::hash<std::string_view>()(TextOf(key.words[i]))
                                                     : static_cast<std::uint64_t>(key.words[i]);
        hash = (hash ^ word) * 0x9E3779B97F4A7C15;
        hash ^= hash >> 32;
    }
    return hash;
}

bool TableIndex::Same(const TableKey& one, const TableKey& other, std::size_t words) const {
    for (std::size_t i = 0; i < words; ++i) {
        if (m_shape.isText[i] ? TextOf(one.words[i]) != TextOf(other.words[i]) : one.words[i] != other.words[i]) {
            return false;
        }
    }
    return true;
}

}  // namespace game
