// Gives a test the same random numbers in each run. So a test that fails by bad luck fails on every machine.
#include <mutex>
#include <random>

// The standard library seeds itself with this. A program may replace a function of a shared library by its own.
std::random_device::result_type std::random_device::_M_getval() {
    static std::mutex mutex;
    static std::mt19937 numbers;
    const std::lock_guard lock(mutex);
    return numbers();
}
