// Who listens to which events: what the immediate dispatcher and the deferred updater have in common.
//
// A listener is its callback: two that call the same method of the same object are one. It leaves by being named again,
// or by its component's destruction.
#pragma once
#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game {

enum class eEventPriority { Highest, Normal, Lowest };  // called in this order

using EventIDs = std::set<std::string, std::less<>>;

template <class Callback>
struct EventListener {
    Callback callback;
    eEventPriority priority;
    bool whole;         // hears every event
    EventIDs eventIDs;  // else these
    bool attached = true;

    bool Alive() const { return attached && callback; }
};

// Listeners as they are called: by priority, equal ones as they came. What comes or goes during a walk waits for the
// next Arrange.
template <class Callback>
class EventCallOrder {
public:
    using Listener = std::shared_ptr<EventListener<Callback>>;

    void Add(const Listener& listener) {
        if (m_arrived.size() == m_arrived.capacity()) std::erase_if(m_arrived, IsGone);
        m_arrived.push_back(listener);
    }
    void Arrange() {
        if (!m_arrived.empty() || m_someGone) Rearrange();
    }
    template <class Call>
    void CallEach(const Call& call) {
        for (const Listener& listener : m_listeners) {
            if (listener->Alive()) {
                call(*listener);
            } else {
                m_someGone = true;
            }
        }
    }

private:
    static bool IsGone(const Listener& listener) { return !listener->Alive(); }
    void Rearrange() {
        for (const Listener& listener : m_arrived) {
            const auto behind = std::find_if(m_listeners.begin(), m_listeners.end(), [&](const Listener& other) {
                return other->priority > listener->priority;
            });
            m_listeners.insert(behind, listener);
        }
        m_arrived.clear();
        std::erase_if(m_listeners, IsGone);
        m_someGone = false;
    }

    std::vector<Listener> m_listeners, m_arrived;
    bool m_someGone = false;
};

template <class Callback>
class EventHandlerBase {
public:
    EventHandlerBase() = default;
    EventHandlerBase(const EventHandlerBase&) = delete;
    virtual ~EventHandlerBase() = default;

    // An attached listener keeps its priority and gains the ids. False: nothing to attach, or it hears every event.
    bool AttachListener(const Callback& callback, eEventPriority priority,
                        const std::vector<std::string_view>& eventIDs) {
        if (!callback || eventIDs.empty()) return false;
        Listener listener = Find(callback);
        if (!listener) listener = Insert(callback, priority, false);
        if (listener->whole) return false;
        for (const std::string_view id : eventIDs) {
            if (listener->eventIDs.emplace(id).second) OnAttached(listener, id);
        }
        return true;
    }
    bool AttachWholeListener(const Callback& callback, eEventPriority priority) {  // false: already attached
        if (!callback || Find(callback)) return false;
        m_wholeListeners.Add(Insert(callback, priority, true));
        return true;
    }
    void DetachListener(const Callback& callback) {
        const Listener listener = Find(callback);
        if (!listener) return;
        listener->attached = false;
        std::erase(m_listeners, listener);
    }

    virtual void ClearAllEvent() = 0;
    void ClearAllListener() {
        for (const Listener& listener : m_listeners) listener->attached = false;
        m_listeners.clear();
    }
    std::size_t ListenerCount() const {
        return static_cast<std::size_t>(
            std::count_if(m_listeners.begin(), m_listeners.end(), [](const Listener& each) { return each->Alive(); }));
    }
    void Reset() {
        ClearAllEvent();
        ClearAllListener();
    }

protected:
    using CallOrder = EventCallOrder<Callback>;
    using Listener = typename CallOrder::Listener;

    virtual void OnAttached(const Listener& listener, std::string_view eventID) = 0;  // once for each id

    CallOrder m_wholeListeners;

private:
    Listener Find(const Callback& callback) const {
        // A new object may stand where a destroyed one stood, and must not be taken for it.
        const auto found = std::find_if(m_listeners.begin(), m_listeners.end(), [&](const Listener& listener) {
            return listener->callback == callback && listener->Alive();
        });
        return found == m_listeners.end() ? nullptr : *found;
    }
    Listener Insert(const Callback& callback, eEventPriority priority, bool whole) {
        std::erase_if(m_listeners, [](const Listener& listener) { return !listener->Alive(); });
        return m_listeners.emplace_back(new EventListener<Callback>{callback, priority, whole, {}});
    }

    std::vector<Listener> m_listeners;
};

}  // namespace game
