// Combines several lambdas into one callable, with an overload for each type of argument:
//     std::visit(Overloaded{[](const Title& title) { … }, [](const Row& row) { … }}, item);
#pragma once

namespace game {

template <class... F>
struct Overloaded : F... {
    using F::operator()...;
};
template <class... F>
Overloaded(F...) -> Overloaded<F...>;

}  // namespace game
