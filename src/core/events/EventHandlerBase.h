// Keeps the listeners and the events they want: the common base of the immediate dispatcher and the deferred updater.
//
// A listener is identified by its callback: the same method of the same object is the same listener. It is detached by
// naming the callback again, or by the destruction of its component.
#pragma once
#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

enum class eEventPriority { Highest, Normal, Lowest };  // called in this order

using EventIDs = std::set<std::string, std::less<>>;

template <class Callback>
struct EventListener {
    Callback callback;
    eEventPriority priority;
    bool whole;         // listens to all events
    EventIDs eventIDs;  // otherwise only to these
    bool attached = true;

    bool Alive() const { return attached && callback; }
};

// Listeners in the order in which they are called: by priority, then by arrival. A listener that is added during
// CallEach is called only after the next Arrange.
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
        const auto before = [](const Listener& a, const Listener& b) { return a->priority < b->priority; };
        std::stable_sort(m_arrived.begin(), m_arrived.end(), before);
        const auto known = static_cast<std::ptrdiff_t>(m_listeners.size());
        m_listeners.insert(m_listeners.end(), m_arrived.begin(), m_arrived.end());
        std::inplace_merge(m_listeners.begin(), m_listeners.begin() + known, m_listeners.end(), before);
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

    // A listener that is attached already keeps its priority and adds the ids to its own. Returns false if there is
    // nothing to attach, or if the listener hears all events anyway.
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
        const auto found = Seek(callback);
        if (found == m_listeners.end()) return;
        found->second->attached = false;
        m_listeners.erase(found);
    }

    virtual void ClearAllEvent() = 0;
    void ClearAllListener() {
        for (const auto& [target, listener] : m_listeners) listener->attached = false;
        m_listeners.clear();
    }
    std::size_t ListenerCount() const {
        return static_cast<std::size_t>(std::count_if(m_listeners.begin(), m_listeners.end(),
                                                      [](const auto& entry) { return entry.second->Alive(); }));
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
    using Listeners = std::unordered_multimap<const void*, Listener>;  // by the object that they call

    typename Listeners::const_iterator Seek(const Callback& callback) const {
        // A new object may have the address of a destroyed one, and must not be taken for it.
        auto [listener, end] = m_listeners.equal_range(callback.target());
        while (listener != end && !(listener->second->callback == callback && listener->second->Alive())) ++listener;
        return listener == end ? m_listeners.end() : listener;
    }
    Listener Find(const Callback& callback) const {
        const auto found = Seek(callback);
        return found == m_listeners.end() ? nullptr : found->second;
    }
    Listener Insert(const Callback& callback, eEventPriority priority, bool whole) {
        if (m_listeners.size() >= m_crowded) {
            std::erase_if(m_listeners, [](const auto& entry) { return !entry.second->Alive(); });
            m_crowded = 2 * m_listeners.size() + 16;
        }
        const Listener listener(new EventListener<Callback>{callback, priority, whole, {}});
        return m_listeners.emplace(callback.target(), listener)->second;
    }

    Listeners m_listeners;
    std::size_t m_crowded = 0;  // the size at which dead listeners are removed
};

}  // namespace game
