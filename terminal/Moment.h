// Tells what the game is doing at the moment, for touches and answers that have to wait for it.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct Seen;
struct Thing;

void EndTyping();       // shows texts at once that would appear letter by letter
double EndOfToast();    // when the last visible tip ends
bool IsRewardFlying();  // to its counter
bool IsLeavingPlace();  // on the way from the base to the field map, or back
bool IsInPlace();       // in the base or on the field map, once it is loaded
bool IsFighting();
bool IsUnderCover(const Seen& seen);   // of a screen that takes each touch and key, as during a login
bool IsDrawing();                      // the window of draws has folded away to show the rewards
bool IsUnfolding(const Thing& thing);  // its window of draws ignores touches until it has unfolded
bool IsRenewing(const Thing& thing);   // its market ignores touches while it replaces goods

bool IsUsedUp(std::string_view subject);  // subject: see SeenPart; true: an item of which the player has none
const Thing* WayBack(const Seen& seen);   // what "back" touches in some windows; null: the phone's own button does it

std::string WhyStuck();  // what the client waits for when nothing has changed for long

}  // namespace game
