#include "data/loading/TableIndex.h"

#include <algorithm>
#include <bit>
#include <numeric>

namespace game {

static const std::string_view& TextOf(std::int64_t word) {
    return *reinterpret_cast<const std::string_view*>(static_cast<std::intptr_t>(word));
}

TableIndex::TableIndex(std::vector<TableKey> keys, const Shape& shape) : m_shape(shape), m_keys(std::move(keys)) {
    // For each row, the first that shares the words: a number for its group, in order of appearance.
    std::vector<std::vector<std::uint32_t>> groups;
    for (std::size_t words = shape.leading ? 1 : shape.words; words <= shape.words; ++words) {
        groups.push_back(Fill(words));
    }
    std::vector<std::uint32_t> order(m_keys.size());
    std::iota(order.begin(), order.end(), 0);
    if (shape.of == Of::Rows) {
        std::erase_if(order, [&](std::uint32_t row) { return groups.back()[row] != row; });
    }
    m_repeated = order.size() < m_keys.size();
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
    for (const std::uint32_t row : m_order) ordered.push_back(m_keys[row]);
    m_keys = std::move(ordered);
    Fill(shape.words);
}

TableIndex::Found TableIndex::Find(const TableKey& key, std::size_t words) const {
    const std::vector<Slot>& slots = m_slots[words - 1];
    if (slots.empty()) return {};
    const std::size_t mask = slots.size() - 1;
    for (std::size_t place = Hash(key, words) & mask;; place = (place + 1) & mask) {
        const Slot& slot = slots[place];
        if (!slot.count || Same(m_keys[slot.first], key, words)) return {slot.first, slot.count};
    }
}

std::vector<std::uint32_t> TableIndex::Fill(std::size_t words) {
    std::vector<Slot>& slots = m_slots[words - 1];
    slots.assign(std::bit_ceil(m_keys.size() * 2 + 1), {});
    const std::size_t mask = slots.size() - 1;
    std::vector<std::uint32_t> groups(m_keys.size());
    for (std::uint32_t row = 0; row < m_keys.size(); ++row) {
        std::size_t place = Hash(m_keys[row], words) & mask;
        while (slots[place].count && !Same(m_keys[slots[place].first], m_keys[row], words)) place = (place + 1) & mask;
        Slot& slot = slots[place];
        if (!slot.count++) slot.first = row;
        groups[row] = slot.first;
    }
    return groups;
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
