// A set for few values, in ascending order.
#pragma once
#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace game {

template <class Value, class Less = std::less<>>
class SortedSet {
public:
    using value_type = Value;
    using const_iterator = typename std::vector<Value>::const_iterator;

    std::size_t size() const { return m_values.size(); }
    bool empty() const { return m_values.empty(); }
    const_iterator begin() const { return m_values.begin(); }
    const_iterator end() const { return m_values.end(); }
    const Value* data() const { return m_values.data(); }
    bool contains(const Value& value) const { return std::binary_search(begin(), end(), value, Less()); }

    std::pair<const_iterator, bool> insert(Value value) {
        const const_iterator place = std::lower_bound(begin(), end(), value, Less());
        if (place != end() && !Less()(value, *place)) return {place, false};
        return {m_values.insert(place, std::move(value)), true};
    }
    std::size_t erase(const Value& value) {
        const auto [first, last] = std::equal_range(begin(), end(), value, Less());
        const std::size_t removed = static_cast<std::size_t>(last - first);
        m_values.erase(first, last);
        return removed;
    }
    void clear() { m_values.clear(); }
    void swap(SortedSet& other) noexcept { m_values.swap(other.m_values); }

private:
    std::vector<Value> m_values;
};

}  // namespace game
