/*
 * Gathers event ids in a set, so an id raised twice counts once, and hands the whole set to each
 * interested listener when InvokeEvents runs.
 */
#include "core/events/EventUpdateHandler.h"

#include <utility>

#include "engine/Log.h"

namespace game {

static bool Shares(const EventIDs& some, const EventIDs& others) {
    return std::any_of(some.begin(), some.end(), [&](const std::string& id) { return others.contains(id); });
}

void EventUpdateHandler::OnAttached(const Listener& listener, std::string_view) {
    // The base calls this after inserting each new id, so the size is 1 only for the first. That
    // enters a listener once, however many ids it has.
    if (listener->eventIDs.size() == 1) m_idListeners.Add(listener);
}

void EventUpdateHandler::AddEvent(std::string_view eventID) {
    if (!m_calledEvents.contains(eventID)) m_calledEvents.emplace(eventID);
}

void EventUpdateHandler::ClearAllEvent() {
    m_calledEvents.clear();
    m_cleared = true;
}

void EventUpdateHandler::InvokeEvents() {
    if (m_invokingNow || skipUpdate) return;
    if (!definedIDToAlwaysUpdate.empty()) AddEvent(definedIDToAlwaysUpdate);
    if (m_calledEvents.empty()) return;

    // Emptying the member first lets listeners add ids for the next update without changing the
    // set being passed around.
    const EventIDs called = std::exchange(m_calledEvents, {});
    m_wholeListeners.Arrange();
    m_idListeners.Arrange();
    m_invokingNow = true;
    m_cleared = false;
    const auto Call = [&](const auto& listener) {
        // One common id is enough: a listener for A and B is called when B and C were raised.
        if (m_cleared || !(listener.whole || Shares(called, listener.eventIDs))) return;
        engine::guarded([&] { return "a listener of " + *called.begin() + " and what else was raised"; },
                        [&] { listener.callback(called); });
    };
    m_wholeListeners.CallEach(Call);
    m_idListeners.CallEach(Call);
    m_invokingNow = false;
}

}  // namespace game
