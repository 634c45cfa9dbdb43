// Keeps the last event of a type, as the dispatcher tells it.
//     const Heard<SQUAD_UPDATE> told;
//     Receive(answer::GS_SQUAD_REGISTER_ACK{…});
//     EXPECT_EQ(told.event->squadIDs, …);
#pragma once
#include <optional>

#include "core/events/GameEventHandler.h"

namespace game {

template <class Event>
struct Heard {
    Heard() { Dispatcher().AttachListener(m_listener, eEventPriority::Normal, {Event::ID}); }
    ~Heard() { Dispatcher().DetachListener(m_listener); }
    std::optional<Event> event;

private:
    static auto& Dispatcher() { return GameEventHandler::Instance().Dispatcher(); }
    void Hear(std::string_view, const EventParam& param) { event = *param.As<Event>(); }
    engine::Callable<void(std::string_view, const EventParam&)> m_listener{this, &Heard::Hear};
};

}  // namespace game
