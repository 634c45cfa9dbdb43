/*
 * Finds the row of the phone that the game runs on by its model name and answers every question
 * about its screen from that row. The search runs once, on the first question, and its result is
 * kept in a static, so the table must be loaded before anything asks.
 */
#include "data/tables/CLIENT_ADJUSTMENT_INFO.h"

#include <algorithm>
#include <ranges>

#include "core/Enums.h"
#include "engine/Device.h"

namespace game {

// Some rows have the model in quotes.
const CLIENT_ADJUSTMENT_INFO::tagTABLE* CLIENT_ADJUSTMENT_INFO::FindDevice(std::string_view model) const {
    // Without this, an empty model would equal a row whose identifier is blank or just a pair of
    // quotes.
    if (model.empty()) return nullptr;
    for (const tagTABLE& phone : GetTABLE()) {
        // Quotes are skipped only on the table's side, and letter case counts.
        const auto isName = [](char letter) { return letter != '"'; };
        if (std::ranges::equal(phone.DeviceIdentifiyer | std::views::filter(isName), model)) return &phone;
    }
    return nullptr;
}

static const CLIENT_ADJUSTMENT_INFO::tagTABLE& ThisDevice() {
    // Returned for a phone without a row, so the getters below need no null check.
    static const CLIENT_ADJUSTMENT_INFO::tagTABLE unlisted;
    const auto* const phone = CLIENT_ADJUSTMENT_INFO::Instance().FindDevice(engine::device().model);
    return phone ? *phone : unlisted;
}

bool CLIENT_ADJUSTMENT_INFO::HasHomeBar() const {
    return ThisDevice().HasHomeBar;
}
bool CLIENT_ADJUSTMENT_INFO::HasNotch() const {
    return ThisDevice().HasNotch;
}
int CLIENT_ADJUSTMENT_INFO::GetMarginSize() const {
    return ThisDevice().MarginSize;
}
ChatBarType CLIENT_ADJUSTMENT_INFO::GetChatBarStyle() const {
    return static_cast<ChatBarType>(ThisDevice().ChatBarStyle);
}

}  // namespace game
