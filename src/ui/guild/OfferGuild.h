// Invites a player without a guild to join one, from the window of this name, or to found his own. `left` is told once
// he does either.
#pragma once
#include <functional>
#include <string_view>

namespace game {

void OfferGuild(std::string_view listWindow, std::function<void()> left = {});

}  // namespace game
