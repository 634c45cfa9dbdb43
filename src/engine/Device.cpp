/*
 * Answers questions about the simulated phone from one shared Device, created on first use. Disk
 * space and memory are measured on the real machine unless the Device's fields override them.
 */
#include "engine/Device.h"

#include <malloc.h>

#include <algorithm>
#include <filesystem>
#include <utility>

#include "engine/Application.h"

namespace engine {

Device& device() {
    static Device phone;
    return phone;
}

double freeDiskMB() {
    if (device().freeDiskMB) return *device().freeDiskMB;
    std::error_code failure;
    const auto space = std::filesystem::space(dataFolder(), failure);
    // Counts mebibytes, so 3221225472 bytes give 3072; if the folder can't be queried, the result
    // is 0.
    return failure ? 0 : static_cast<double>(space.available) / (1 << 20);
}

std::size_t usedMemory() {
    const auto facts = ::mallinfo2();
    return device().usedMemory.value_or(facts.uordblks + facts.hblkhd);
}

void openAddress(std::string address) {
    device().openedAddress = std::move(address);
}

void showAlert(Alert alert) {
    device().alerts.push_back(std::move(alert));
}

bool clickAlert(std::string_view button) {
    auto& alerts = device().alerts;
    if (alerts.empty()) return false;
    const auto& buttons = alerts.back().buttons;
    const auto found = std::find_if(buttons.begin(), buttons.end(), [&](const auto& b) { return b.text == button; });
    if (found == buttons.end()) return false;
    // The handler is copied because pop_back destroys its button, and the alert closes first so
    // that the handler can show another.
    const auto onClick = found->onClick;
    alerts.pop_back();
    if (onClick) onClick();
    return true;
}

}  // namespace engine
