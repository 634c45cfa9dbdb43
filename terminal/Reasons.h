// Explains to the player why a touch has changed nothing, or why a field holds something else than he has typed.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct Seen;
struct Thing;

std::string WhyNothingComesOf(const Thing& thing, const Seen& seen, bool isTouchedAgain);

// A field may take another number than the player has typed. Empty: it has taken what he typed.
std::string WhatWasWritten(std::string_view typed, std::string_view before, std::string_view now);

}  // namespace game
