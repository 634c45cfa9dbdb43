// Rows and lists that data tables hand out. They belong to the table and never change.
#pragma once
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <optional>
#include <span>

namespace game {

// Parameter type of functions that only read a few ids or numbers: a table's column, a message's field or a vector.
template <class T>
using List = std::span<const T>;

// Rows of one kind: a whole section, those that share a key, or a selection. They are in the order of their file, but
// rows that share the first part of their key stand together.
template <class Row>
class Rows {
public:
    class Iterator {
    public:
        using value_type = Row;
        using difference_type = std::ptrdiff_t;
        using iterator_category = std::forward_iterator_tag;

        Iterator() = default;
        Iterator(const Row* first, const std::uint32_t* chosen, std::size_t place)
            : m_first(first), m_chosen(chosen), m_place(place) {}
        const Row& operator*() const { return m_first[m_chosen ? m_chosen[m_place] : m_place]; }
        const Row* operator->() const { return &**this; }
        Iterator& operator++() {
            ++m_place;
            return *this;
        }
        Iterator operator++(int) { return {m_first, m_chosen, m_place++}; }
        bool operator==(const Iterator&) const = default;

    private:
        const Row* m_first = nullptr;
        const std::uint32_t* m_chosen = nullptr;
        std::size_t m_place = 0;
    };

    Rows() = default;
    // `chosen` holds the rows' positions, counted from `first`. Without it, the rows stand side by side from there.
    Rows(const Row* first, std::size_t count, const std::uint32_t* chosen = nullptr)
        : m_first(first), m_count(count), m_chosen(chosen) {}

    std::size_t size() const { return m_count; }
    bool empty() const { return m_count == 0; }
    const Row& operator[](std::size_t place) const { return m_first[m_chosen ? m_chosen[place] : place]; }
    const Row* First() const { return empty() ? nullptr : &(*this)[0]; }

    // The lowest and the highest value of a column.
    template <class T, class Columns>
    std::optional<T> Min(T Columns::*column) const {
        std::optional<T> least;
        for (const Row& row : *this) {
            if (!least || row.*column < *least) least = row.*column;
        }
        return least;
    }
    template <class T, class Columns>
    std::optional<T> Max(T Columns::*column) const {
        std::optional<T> most;
        for (const Row& row : *this) {
            if (!most || *most < row.*column) most = row.*column;
        }
        return most;
    }

    Iterator begin() const { return {m_first, m_chosen, 0}; }
    Iterator end() const { return {m_first, m_chosen, m_count}; }

private:
    const Row* m_first = nullptr;
    std::size_t m_count = 0;
    const std::uint32_t* m_chosen = nullptr;
};

}  // namespace game
