// Lets a routine wait for a callback, and holds the value that the callback was called with:
//     Coming<MessageBox::Feedback> answer;
//     MessageBox::ShowConfirmMsg(text, answer);
//     co_await answer.Come();
//     if (answer->Yes()) ...
// Copies share the value. After several calls it is the last one. Coming<> only tells that the callback was called.
#pragma once
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>

#include "engine/Routine.h"

namespace game {

template <class T = std::monostate>
class Coming {
public:
    template <class... Parts>
    requires std::is_constructible_v<T, Parts...>
    void operator()(Parts&&... parts) const { m_value->emplace(std::forward<Parts>(parts)...); }

    bool HasCome() const { return m_value->has_value(); }
    engine::Wait Come() const {
        return engine::until([value = m_value] { return value->has_value(); });
    }
    const T& operator*() const { return m_value->value(); }  // throws if the callback hasn't been called
    const T* operator->() const { return &**this; }

private:
    std::shared_ptr<std::optional<T>> m_value = std::make_shared<std::optional<T>>();
};

}  // namespace game
