#include "Threads.h"

#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>

#include "Connections.h"
#include "engine/Frame.h"
#include "peer/Clock.h"

// How often the other threads have gone to sleep so far.
static long Sleeps() {
    rusage all{}, own{};
    ::getrusage(RUSAGE_THREAD, &own);
    ::getrusage(RUSAGE_SELF, &all);
    return all.ru_nvcsw - own.ru_nvcsw;
}

static bool IsAnyAwake() {
    const std::string own = std::to_string(::gettid());
    std::error_code ended;
    for (std::filesystem::directory_iterator thread("/proc/self/task", ended), end; !ended && thread != end;
         thread.increment(ended)) {
        if (thread->path().filename() == own) continue;
        std::string facts;  // such as "12 (a name) S ..."
        std::getline(std::ifstream(thread->path() / "stat"), facts);
        const auto state = facts.rfind(") ");
        if (state != facts.npos && (facts[state + 2] == 'R' || facts[state + 2] == 'D')) return true;
    }
    return false;
}

// While the threads are looked at one by one, one of them may wake another that was already found asleep, and then fall
// asleep before it is looked at. That is noticed by the number of times that threads have gone to sleep.
bool othersWork() {
    const long sleeps = Sleeps();
    return isAnythingOnItsWay() || IsAnyAwake() || Sleeps() != sleeps;
}

void letOthersRest() {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (othersWork() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

void stepAlone(double seconds) {
    letOthersRest();
    const std::lock_guard nothingArrives(peer::SendingMutex());
    engine::step(seconds);
}
