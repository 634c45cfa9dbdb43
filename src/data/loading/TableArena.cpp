#include "data/loading/TableArena.h"

namespace game {

TableArena::~TableArena() {
    for (const Owned& objects : m_owned) objects.destroy(objects.first, objects.count);
}

void* TableArena::Take(std::size_t size, std::size_t alignment) {
    void* place = m_free;
    if (!std::align(alignment, size, place, m_left)) {
        constexpr std::size_t kBlock = 64 * 1024;
        m_left = std::max(kBlock, size + alignment);
        m_blocks.push_back(std::make_unique_for_overwrite<std::byte[]>(m_left));
        place = m_blocks.back().get();
        std::align(alignment, size, place, m_left);
    }
    m_free = static_cast<std::byte*>(place) + size;
    m_left -= size;
    return place;
}

}  // namespace game
