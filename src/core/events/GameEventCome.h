// Lets a routine wait for an event that meets a condition:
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
        void Leave() { GameEventHandler::Instance().Dispatcher().DetachListener(call); }
        ~Listener() { Leave(); }
    };
    const auto listener = std::make_shared<Listener>();
    listener->call = [&self = *listener, wanted](std::string_view, const EventParam& param) {
        const Event* const event = param.As<Event>();
        if (!event || !wanted(*event)) return;
        self.come = true;
        self.Leave();
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listener->call, eEventPriority::Lowest, {Event::ID});
    return engine::until([listener] { return listener->come; });
}

}  // namespace game
