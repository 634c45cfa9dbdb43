// A queue with two ends. Taking from an empty one throws.
#pragma once
#include <algorithm>
#include <deque>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

// Iteration is read-only, so the contents change only by pushing, popping and clearing.
template <class T>
class Deque {
public:
    Deque() = default;
    // Copies the values in their order; the first one becomes the front.
    template <class Values>
    explicit Deque(const Values& collection) : m_values(std::begin(collection), std::end(collection)) {}

    int Count() const { return static_cast<int>(m_values.size()); }
    bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
    std::vector<T> ToArray() const { return {begin(), end()}; }
    auto begin() const { return m_values.begin(); }
    auto end() const { return m_values.end(); }

    void PushFront(T item) { m_values.push_front(std::move(item)); }
    void PushBack(T item) { m_values.push_back(std::move(item)); }
    // The reference survives pushes at either end, but not the removal of this item.
    const T& PeekFront() const { return Filled().front(); }
    const T& PeekBack() const { return Filled().back(); }
    T PopFront() {
        // The item is copied out before pop_front destroys it. On an empty queue this line throws,
        // and nothing has changed.
        T item = PeekFront();
        m_values.pop_front();
        return item;
    }
    T PopBack() {
        T item = PeekBack();
        m_values.pop_back();
        return item;
    }
    void Clear() { m_values.clear(); }

private:
    // front() and back() of an empty std::deque are undefined, so both peeks, and through them the
    // pops, pass this check.
    const std::deque<T>& Filled() const {
        if (m_values.empty()) throw std::out_of_range("nothing is left in this queue");
        return m_values;
    }

    std::deque<T> m_values;
};

}  // namespace game
