// Collects the ids of raised events, and once a frame passes them to each listener in a single call.
#pragma once
#include "core/events/EventHandlerBase.h"
#include "engine/Callable.h"

namespace game {

using OnEventUpdateDelegate = engine::Callable<void(const EventIDs& eventIDs)>;  // valid only during the call

class EventUpdateHandler : public EventHandlerBase<OnEventUpdateDelegate> {
public:
    void AddEvent(std::string_view eventID);  // during an update: added to the next one
    template <class IDs>
    void AddEvents(const IDs& eventIDs) {
        for (const auto& id : eventIDs) AddEvent(id);
    }
    void InvokeEvents();
    bool InvokingNow() const { return m_invokingNow; }
    void ClearAllEvent() override;  // also ends an update that is running

    bool skipUpdate = false;              // while true, ids are only collected
    std::string definedIDToAlwaysUpdate;  // an id that each update contains, raised or not; empty: none

private:
    void OnAttached(const Listener& listener, std::string_view eventID) override;

    CallOrder m_idListeners;
    EventIDs m_calledEvents;
    bool m_invokingNow = false;
    bool m_cleared = false;
};

}  // namespace game
