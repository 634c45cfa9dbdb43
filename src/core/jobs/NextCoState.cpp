/*
 * Finds a state's routine by name and runs it on the component. The search goes from the
 * component's own class up through its bases, so a derived class can replace a state.
 */
#include "core/jobs/NextCoState.h"

#include "core/QDebug.h"

namespace game {

engine::RoutineHandle NextCoState(engine::Component& component, std::string_view state) {
    for (const engine::ClassInfo* info = &component.classInfo(); info; info = info->base) {
        const auto* states = info->fact<CoStates>();
        for (const NamedCoState& known : states ? *states : CoStates()) {
            if (known.name == state) return component.run(known.start(component));
        }
    }
    QDebug::LogError("MonoBehavior Coroutine FSM extention fail chainging state. Method ({0}) not found.", state);
    return {};
}

}  // namespace game
