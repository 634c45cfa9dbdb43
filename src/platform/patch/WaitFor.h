// Lets frames pass until another thread is done: co_await WaitFor(digest); Use(digest.get());
#pragma once
#include <chrono>
#include <future>

#include "engine/Routine.h"

namespace game::QPatch {

template <class T>
engine::Routine WaitFor(const std::future<T>& work) {
    do {
        co_await engine::nextFrame();
    } while (work.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
}

}  // namespace game::QPatch
