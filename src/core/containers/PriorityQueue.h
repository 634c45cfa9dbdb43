// A queue whose smallest item comes first. Equal items come in any order.
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

namespace game {

template <class T>
class PriorityQueue {
public:
    std::size_t Count() const { return m_heap.size(); }
    void Enqueue(T item) {
        m_heap.push_back(std::move(item));
        std::ranges::push_heap(m_heap, std::greater());
    }
    const T& Peek() const { return m_heap.front(); }  // Peek and Dequeue need at least one item
    T Dequeue() {
        std::ranges::pop_heap(m_heap, std::greater());
        T smallest = std::move(m_heap.back());
        m_heap.pop_back();
        return smallest;
    }
    bool Contains(const T& item) const { return std::ranges::find(m_heap, item) != m_heap.end(); }
    void Clear() { m_heap.clear(); }

    auto begin() const { return m_heap.begin(); }  // the smallest, then the others in no order
    auto end() const { return m_heap.end(); }

private:
    std::vector<T> m_heap;
};

}  // namespace game
