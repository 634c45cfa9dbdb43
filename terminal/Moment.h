// What the game does just now, as far as a touch or its answer has to wait for it.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct Seen;
struct Thing;

void EndTyping();       // who reads has a whole text at once, and need not touch it first to see its end
double EndOfToast();    // of the tip that comes last
bool IsRewardFlying();  // to its counter
bool IsLeavingPlace();  // between his base and the field map: where he still is doesn't matter any more
bool IsInPlace();       // in his base or on the field map, which are there
bool IsFighting();
bool IsDrawing();                      // the window of draws folds, and shows what he gets
bool IsUnfolding(const Thing& thing);  // its window of draws is, and overlooks touches until then
bool IsRenewing(const Thing& thing);   // so does a market where goods give way to others

bool IsUsedUp(std::string_view subject);  // what a window is about, and was his
const Thing* WayBack(const Seen& seen);   // which some windows have of their own; null: the phone's button does it

std::string WhyStuck();  // what keeps the client where it is, when for long nothing has changed

}  // namespace game
