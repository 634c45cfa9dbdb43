// Offers a player without a guild to join one, in the window `listWindow`, or to found his own. `left` is called when
// he goes to do either.
#pragma once
#include <functional>
#include <string_view>

namespace game {

void OfferGuild(std::string_view listWindow, std::function<void()> left = {});

}  // namespace game
