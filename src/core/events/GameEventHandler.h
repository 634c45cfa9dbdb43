// Tells listeners about changes of state: at once, or once a frame.
//
// An event is a plain struct with an `ID`. Raising one allocates nothing; only an event that has to wait is copied:
//     GameEventHandler::Instance().InvokeDispatchedEvent(LANGUAGE_CHANGED{languageOld, languageNew});
// A listener is attached with a callback, and detached with the same callback. Destroyed components are detached
// automatically; all other objects must detach themselves in time, singletons in OnDestroySingleton:
//     hub.Dispatcher().AttachListener({this, &Guild::OnGameEvent}, eEventPriority::Normal, {LANGUAGE_CHANGED::ID});
//     void Guild::OnGameEvent(std::string_view eventID, const EventParam& param) {
//         if (const auto* changed = param.As<LANGUAGE_CHANGED>()) ...
#pragma once
#include "core/TSingleton.h"
#include "core/events/EventDispatchHandler.h"
#include "core/events/EventUpdateHandler.h"

namespace game {

template <class Event>
concept GameEventValue = requires {
    std::string_view(Event::ID);
};

class GameEventHandler : public TSingleton<GameEventHandler> {
public:
    EventDispatchHandler& Dispatcher() { return m_dispatcher; }
    EventUpdateHandler& Updater() { return m_updater; }

    void InvokeDispatchedEvent(std::string_view eventID, const EventParam& param = {}) {
        m_dispatcher.InvokeEvent(eventID, param);
    }
    template <GameEventValue Event>
    void InvokeDispatchedEvent(const Event& event) {
        InvokeDispatchedEvent(Event::ID, event);
    }

    void AddUpdatedEvent(std::string_view eventID) { m_updater.AddEvent(eventID); }
    template <class IDs>
    void AddUpdatedEvents(const IDs& eventIDs) {
        m_updater.AddEvents(eventIDs);
    }

    void InvokeAndAddEvent(std::string_view eventID, const EventParam& param = {}) {
        InvokeDispatchedEvent(eventID, param);
        AddUpdatedEvent(eventID);
    }
    template <GameEventValue Event>
    void InvokeAndAddEvent(const Event& event) {
        InvokeAndAddEvent(Event::ID, event);
    }

    void Reset() {
        m_dispatcher.Reset();
        m_updater.Reset();
    }

private:
    friend TSingleton;
    GameEventHandler() = default;

    EventDispatchHandler m_dispatcher;
    EventUpdateHandler m_updater;
};

}  // namespace game
