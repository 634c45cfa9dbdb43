// Lets a routine wait for an event, or for one that is as wanted:
//     co_await GameEventCome<DATA_BASE_INFO_DISTRICT>([kind](const auto& changed) { return changed.kind == kind; });
#pragma once
#include <memory>

#include "core/events/GameEventHandler.h"
#include "engine/Routine.h"

namespace game {

template <GameEventValue Event, class Wanted>
engine::Wait GameEventCome(Wanted wanted) {
    struct Listener {
        OnEventDispatchDelegate call;
        bool come = false;
        ~Listener() { GameEventHandler::Instance().Dispatcher().DetachListener(call); }
    };
    const auto listener = std::make_shared<Listener>();
    listener->call = [&come = listener->come, wanted](std::string_view, const EventParam& param) {
        const Event* const event = param.As<Event>();
        if (event && !come) come = wanted(*event);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listener->call, eEventPriority::Lowest, {Event::ID});
    return engine::until([listener] { return listener->come; });
}
template <GameEventValue Event>
engine::Wait GameEventCome() {
    return GameEventCome<Event>([](const Event&) { return true; });
}

}  // namespace game
