// Phones whose screens need more than the rest: a notch, a home bar, a margin, a chat bar of another shape.
#pragma once
#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_ADJUSTMENT_INFO.h"

namespace game {

class CLIENT_ADJUSTMENT_INFO final : public gen::CLIENT_ADJUSTMENT_INFO {
public:
    const tagTABLE* FindDevice(std::string_view model) const;

    // What the phone that the game runs on needs: nothing when it isn't listed.
    bool HasHomeBar() const;
    bool HasNotch() const;
    int GetMarginSize() const;
    ChatBarType GetChatBarStyle() const;
};

}  // namespace game
