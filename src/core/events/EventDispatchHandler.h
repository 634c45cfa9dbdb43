// Delivers events at once: when InvokeEvent returns, all listeners have been called. An event that a listener raises
// meanwhile waits until the current one has reached all listeners; after ten such events, until the next one is raised.
#pragma once
#include "core/containers/HashMap.h"
#include "core/events/EventHandlerBase.h"
#include "core/events/EventParam.h"
#include "engine/Callable.h"

namespace game {

using OnEventDispatchDelegate = engine::Callable<void(std::string_view eventID, const EventParam& param)>;

class EventDispatchHandler : public EventHandlerBase<OnEventDispatchDelegate> {
public:
    void InvokeEvent(std::string_view eventID, const EventParam& param = {});
    bool InvokingNow() const { return m_invokedCount > 0; }
    void ClearAllEvent() override;  // also ends a delivery that is running

private:
    struct ReservedEvent {
        std::string eventID;
        KeptEventParam param;
    };

    void OnAttached(const Listener& listener, std::string_view eventID) override;
    void Reserve(std::string_view eventID, const EventParam& param);
    void DeliverReserved(std::string_view firstEventID);
    void Deliver(std::string_view eventID, const EventParam& param);

    HashMap<std::string, CallOrder> m_idListeners;
    std::vector<ReservedEvent> m_reservedEvents;
    int m_invokedCount = 0;  // events delivered by the running call
    bool m_cleared = false;
};

}  // namespace game
