// Leads the player to where he gets a skin or an emoticon: the shop, a ranking, an event; or tells him why he can't go
// now. Popups open above the caller. A full window takes its place, so the caller opens it and then closes itself:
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
