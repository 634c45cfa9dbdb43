// The data of an event: any plain struct, or nothing. It points to the original struct, so raising allocates nothing.
#pragma once
#include <memory>
#include <typeinfo>

namespace game {

class EventParam {
public:
    EventParam() = default;
    template <class Event>
    EventParam(const Event& event)
        : m_type(&typeid(Event)), m_event(&event), m_copy([](const void* event) -> std::shared_ptr<const void> {
              return std::make_shared<Event>(*static_cast<const Event*>(event));
          }) {}

    explicit operator bool() const { return m_event; }
    template <class Event>
    const Event* As() const {  // null when there is none, or one of another class
        return m_type && *m_type == typeid(Event) ? static_cast<const Event*>(m_event) : nullptr;
    }

private:
    friend class KeptEventParam;
    const std::type_info* m_type = nullptr;
    const void* m_event = nullptr;
    std::shared_ptr<const void> (*m_copy)(const void*) = nullptr;
};

// A copy of the data, for an event that has to wait: by then, the original is gone.
class KeptEventParam {
public:
    explicit KeptEventParam(const EventParam& param)
        : m_param(param), m_event(param ? param.m_copy(param.m_event) : nullptr) {
        m_param.m_event = m_event.get();
    }
    const EventParam& operator*() const { return m_param; }

private:
    EventParam m_param;
    std::shared_ptr<const void> m_event;
};

}  // namespace game
