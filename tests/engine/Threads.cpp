#include "Threads.h"

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>

bool othersWork() {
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

void letOthersRest() {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (othersWork() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}
