// Phones whose screens need adjustments: for a notch, a home bar, a margin or another shape of the chat bar.
#pragma once
#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_ADJUSTMENT_INFO.h"

namespace game {

class CLIENT_ADJUSTMENT_INFO final : public gen::CLIENT_ADJUSTMENT_INFO {
public:
    const tagTABLE* FindDevice(std::string_view model) const;

    // These are about the phone that the game runs on. A phone that isn't listed needs nothing.
    bool HasHomeBar() const;
    bool HasNotch() const;
    int GetMarginSize() const;
    ChatBarType GetChatBarStyle() const;
};

}  // namespace game
