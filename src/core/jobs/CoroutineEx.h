// Runs a routine that has a result. The routine sets it through a reference; until then the result is `first`:
//     CoroutineEx<bool> asked(this, [](bool& answer) -> engine::Routine { … answer = false; }, true);
//     co_await asked.Coroutine.done();
//     if (!asked.Result()) …
#pragma once
#include <memory>
#include <utility>

#include "engine/Component.h"

namespace game {

template <class TResult>
class CoroutineEx {
public:
    template <class F>
    CoroutineEx(engine::Component* owner, F routine, TResult first)
        : m_result(std::make_shared<TResult>(std::move(first))) {
        if (owner) Coroutine = owner->run([routine, result = m_result] { return routine(*result); });
    }
    const TResult& Result() const { return *m_result; }

    engine::RoutineHandle Coroutine;  // empty without an owner

private:
    std::shared_ptr<TResult> m_result;  // the routine may outlive this object
};

}  // namespace game
