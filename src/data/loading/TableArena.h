// Memory for a table's lists and texts. It is allocated piece by piece and freed with the table.
#pragma once
#include <algorithm>
#include <cstddef>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "data/loading/Rows.h"

namespace game {

class TableArena {
public:
    TableArena();
    TableArena(const TableArena&) = delete;
    ~TableArena();

    // Creates objects with their default values, side by side.
    template <class T>
    std::span<T> New(std::size_t count) {
        T* const first = static_cast<T*>(Take(count * sizeof(T), alignof(T)));
        std::uninitialized_value_construct_n(first, count);
        if constexpr (!std::is_trivially_destructible_v<T>) {
            m_owned.push_back(
                {first, count, [](void* objects, std::size_t n) { std::destroy_n(static_cast<T*>(objects), n); }});
        }
        return {first, count};
    }
    // Equal copies share their memory, since tables repeat most of their texts and lists.
    template <class T>
    List<T> Copy(List<T> items) {
        if constexpr (std::is_trivially_copyable_v<T>) {
            static_assert(alignof(T) <= alignof(void*));  // so that lists of all types can share memory
            return {static_cast<const T*>(Copy(items.data(), items.size_bytes(), alignof(void*))), items.size()};
        } else {
            return Join(items, {});
        }
    }
    std::string_view Copy(std::string_view text) {
        return {static_cast<const char*>(Copy(text.data(), text.size(), 1)), text.size()};
    }
    // Returns a new list with `more` at its end. A row's list itself never changes.
    template <class T>
    List<T> Join(List<T> items, std::type_identity_t<List<T>> more) {
        const std::span<T> joined = New<T>(items.size() + more.size());
        std::ranges::copy(more, std::ranges::copy(items, joined.begin()).out);
        return joined;
    }
    void ForgetCopies();  // frees the index of earlier copies; later ones don't share memory with them

private:
    struct Owned {
        void* first;
        std::size_t count;
        void (*destroy)(void* first, std::size_t count);
    };

    struct Copies;

    void* Take(std::size_t size, std::size_t alignment);
    const void* Copy(const void* bytes, std::size_t size, std::size_t alignment);

    std::vector<std::unique_ptr<std::byte[]>> m_blocks;
    std::byte* m_free = nullptr;
    std::size_t m_left = 0;
    std::vector<Owned> m_owned;
    std::unique_ptr<Copies> m_copies;
};

}  // namespace game
