// Gives a test the same random numbers in each run. So a test that fails by bad luck fails on every machine.
// LUCK=7 ./test Journey tries other numbers.
#include <cstdlib>
#include <mutex>
#include <random>

static std::mt19937 Numbers() {
    const char* const luck = std::getenv("LUCK");
    return luck ? std::mt19937(static_cast<unsigned>(std::atoi(luck))) : std::mt19937();
}

// The standard library seeds itself with this. A program may replace a function of a shared library by its own.
std::random_device::result_type std::random_device::_M_getval() {
    static std::mutex mutex;
    static std::mt19937 numbers = Numbers();
    const std::lock_guard lock(mutex);
    return numbers();
}
