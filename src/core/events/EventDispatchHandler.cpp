/*
 * Delivers an event to its listeners, then works through the events they raised meanwhile, oldest
 * first. m_invokedCount is both the length of the running chain and the sign that a delivery is
 * under way, which sends nested calls to the queue.
 */
#include "core/events/EventDispatchHandler.h"

#include "core/QDebug.h"

namespace game {

// When listeners raise further events, the chain is logged from kNoticeableCount events on, and cut after kMostCount.
static constexpr int kNoticeableCount = 5;
static constexpr int kMostCount = 10;

void EventDispatchHandler::OnAttached(const Listener& listener, std::string_view eventID) {
    m_idListeners[eventID].Add(listener);
}

void EventDispatchHandler::ClearAllEvent() {
    m_reservedEvents.clear();
    m_cleared = true;
}

void EventDispatchHandler::InvokeEvent(std::string_view eventID, const EventParam& param) {
    if (InvokingNow()) return Reserve(eventID, param);
    // Resets the count on every way out, even by an exception. If it stayed above 0, later events
    // would only be queued.
    struct Idle {
        int& count;
        ~Idle() { count = 0; }
    } const idleAtEnd{m_invokedCount};
    if (m_reservedEvents.empty()) {
        ++m_invokedCount;
        Deliver(eventID, param);
    } else {
        Reserve(eventID, param);  // events that a cut chain left behind come first
    }
    if (!m_reservedEvents.empty()) DeliverReserved(eventID);
}

void EventDispatchHandler::Reserve(std::string_view eventID, const EventParam& param) {
    m_reservedEvents.push_back({std::string(eventID), KeptEventParam(param)});
}

void EventDispatchHandler::DeliverReserved(std::string_view firstEventID) {
    std::string lastEventID;
    // An event delivered directly has already counted as 1, so nine reserved ones can follow it.
    // If the queue held leftovers at the start, ten are delivered. The rest stay for the next
    // InvokeEvent.
    while (!m_reservedEvents.empty() && m_invokedCount < kMostCount) {
        // Taken out of the queue before delivery, since listeners may append to the vector and
        // move its elements.
        const ReservedEvent event = std::move(m_reservedEvents.front());
        m_reservedEvents.erase(m_reservedEvents.begin());
        ++m_invokedCount;
        Deliver(event.eventID, *event.param);
        lastEventID = event.eventID;
    }
    if (m_invokedCount < kNoticeableCount) return;
    QDebug::LogError("[Dispatch.InvokeEvent()] invoked count is {0}!!! - firstEventID: {1} ~ finishedEventID: {2}",
                     m_invokedCount, firstEventID, lastEventID);
}

void EventDispatchHandler::Deliver(std::string_view eventID, const EventParam& param) {
    const auto found = m_idListeners.find(eventID);
    CallOrder* const idListeners = found == m_idListeners.end() ? nullptr : &found->second;
    m_wholeListeners.Arrange();
    if (idListeners) idListeners->Arrange();

    m_cleared = false;
    const auto Call = [&](const auto& listener) {
        // Set when a listener calls ClearAllEvent; the remaining listeners are then skipped.
        if (m_cleared) return;
        engine::guarded([&] { return "a listener of " + std::string(eventID); },
                        [&] { listener.callback.callAlive(eventID, param); });
    };
    // Whole listeners come first whatever their priority, which orders listeners only within each
    // group.
    m_wholeListeners.CallEach(Call);
    if (idListeners) idListeners->CallEach(Call);
}

}  // namespace game
