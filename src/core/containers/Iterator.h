// Handles for single entries of a container. Several entries may share a key, but a handle is unique, even across
// containers. A record that is in several containers keeps a handle for each, to be removed by it.
#pragma once
#include <cstdint>

namespace game {

enum class KEYIter : std::uint32_t { INVALID = 0 };

class IterDef {
public:
    static KEYIter MakeNew() {
        if (++m_accumKEY == 0) ++m_accumKEY;
        return static_cast<KEYIter>(m_accumKEY);
    }
    static bool IsValid(KEYIter iter) { return iter != KEYIter::INVALID; }

private:
    static inline std::uint32_t m_accumKEY = 0;  // used on the main thread only
};

// An entry with its handle. Two entries are equal if their handles are.
template <class TKey, class TValue>
struct Iterator {
    KEYIter Iter = KEYIter::INVALID;
    TKey Key{};
    TValue Value{};

    operator KEYIter() const { return Iter; }
    bool operator==(const Iterator& other) const { return Iter == other.Iter; }
};

}  // namespace game
