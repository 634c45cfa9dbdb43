// Why what he does may change nothing, or something else.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct Seen;
struct Thing;

std::string WhyNothingComesOf(const Thing& thing, const Seen& seen, bool isTouchedAgain);

// A field may take another number than he has typed. Empty: it has what he wanted.
std::string WhatWasWritten(std::string_view typed, std::string_view before, std::string_view now);

}  // namespace game
