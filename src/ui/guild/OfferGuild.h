// Invites a player without a guild to join one, from the window of this name, or to found his own.
#pragma once
#include <string_view>

namespace game {

void OfferGuild(std::string_view listWindow);

}  // namespace game
