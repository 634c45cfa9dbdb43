// Small ranges for `for` loops, built from a container's own iterators.
#pragma once
#include <type_traits>
#include <utility>

namespace game {

template <class Walk>
struct Range {
    Walk first, last;

    const Walk& begin() const { return first; }
    const Walk& end() const { return last; }
    bool empty() const { return first == last; }
};

// An iterator like `Walk` that returns `Show(element)` for each element.
template <class Walk, auto Show>
class ShowingWalk : public Walk {
public:
    using reference = decltype(Show(*std::declval<const Walk&>()));
    using value_type = std::remove_cvref_t<reference>;
    using pointer = void;

    ShowingWalk() = default;
    explicit ShowingWalk(Walk walk) : Walk(std::move(walk)) {}

    reference operator*() const { return Show(Walk::operator*()); }
    void operator->() const = delete;
    ShowingWalk& operator++() {
        Walk::operator++();
        return *this;
    }
    ShowingWalk operator++(int) {
        const ShowingWalk before = *this;
        ++*this;
        return before;
    }
};

template <auto Show, class View>
class Showing {
public:
    explicit Showing(View view) : m_view(std::move(view)) {}
    auto begin() const { return ShowingWalk<std::remove_cvref_t<decltype(m_view.begin())>, Show>(m_view.begin()); }
    auto end() const { return ShowingWalk<std::remove_cvref_t<decltype(m_view.end())>, Show>(m_view.end()); }
    bool empty() const { return m_view.empty(); }

private:
    View m_view;
};

}  // namespace game
