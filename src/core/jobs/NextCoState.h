// For components that are always in one of several states. Each state is a routine that ends by starting the next one.
// A class lists its states by name:
//     static void describe(engine::Class<Monster>& c) {
//         c.with(CoStates{{"Idle", StateRoutine<&Monster::Idle>}, {"Move", StateRoutine<&Monster::Move>}});
//     }
//     m_coState = NextCoState(*this, "Move");
#pragma once
#include <string_view>
#include <vector>

#include "engine/SceneObject.h"

namespace game {

struct NamedCoState {
    std::string_view name;
    engine::Routine (*start)(engine::Component&);
};
using CoStates = std::vector<NamedCoState>;

template <class T>
T& StateOwner(engine::Routine (T::*)(), engine::Component& component) {
    return static_cast<T&>(component);
}
template <auto Method>
engine::Routine StateRoutine(engine::Component& component) {
    return (StateOwner(Method, component).*Method)();
}

// Starts the routine of a state. That of the previous state goes on until it ends by itself or its handle stops it.
engine::RoutineHandle NextCoState(engine::Component& component, std::string_view state);

}  // namespace game
