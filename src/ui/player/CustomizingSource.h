// The way to where a skin or an emoticon is to be had: the shop, a ranking, an event. If he can't go now, he hears why.
// Popups open above the caller. A full window takes its place, so the caller opens it, and makes way as it likes:
//     GotoCustomizingSource(*row, [this](const OpenSource& open) { if (open()) Leave(); });
#pragma once
#include <functional>

namespace game {
namespace gen {
struct COMMON_CUSTOMIZING_INFO_TABLE;
}

using OpenSource = std::function<bool()>;  // false: it didn't open
void GotoCustomizingSource(const gen::COMMON_CUSTOMIZING_INFO_TABLE& thing,
                           const std::function<void(const OpenSource&)>& makeWay);

}  // namespace game
