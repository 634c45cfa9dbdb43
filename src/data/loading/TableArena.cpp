/*
 * Hands out memory from growing blocks that are freed together with the arena. Copy stores equal
 * bytes once, by looking them up in sets of views that point into those blocks. ForgetCopies drops
 * the sets but leaves the stored bytes valid.
 */
#include "data/loading/TableArena.h"

#include <boost/unordered/unordered_flat_set.hpp>
#include <cstring>

namespace game {

struct TableArena::Copies {
    using Set = boost::unordered_flat_set<std::string_view, std::hash<std::string_view>>;
    Set texts, lists;  // separate, as texts aren't aligned like lists
};

TableArena::TableArena() = default;

TableArena::~TableArena() {
    for (const Owned& objects : m_owned) objects.destroy(objects.first, objects.count);
}

const void* TableArena::Copy(const void* bytes, std::size_t size, std::size_t alignment) {
    if (!size) return nullptr;
    if (!m_copies) m_copies = std::make_unique<Copies>();
    Copies::Set& copies = alignment == 1 ? m_copies->texts : m_copies->lists;
    const std::string_view wanted(static_cast<const char*>(bytes), size);
    if (const auto known = copies.find(wanted); known != copies.end()) return known->data();
    void* const copy = Take(size, alignment);
    std::memcpy(copy, bytes, size);
    copies.emplace(static_cast<const char*>(copy), size);
    return copy;
}

void TableArena::ForgetCopies() {
    m_copies.reset();
}

void* TableArena::Take(std::size_t size, std::size_t alignment) {
    void* place = m_free;
    if (!std::align(alignment, size, place, m_left)) {
        // Blocks double from 1 KiB to 64 KiB, which the seventh reaches.
        const std::size_t block = 1024 << std::min<std::size_t>(m_blocks.size(), 6);  // most tables are small
        // Adding the alignment leaves room for padding, so the second align can't fail even for a
        // request larger than a block.
        m_left = std::max(block, size + alignment);
        m_blocks.push_back(std::make_unique_for_overwrite<std::byte[]>(m_left));
        place = m_blocks.back().get();
        std::align(alignment, size, place, m_left);
    }
    m_free = static_cast<std::byte*>(place) + size;
    // Padding is already taken off, as std::align lowers m_left itself.
    m_left -= size;
    return place;
}

}  // namespace game
