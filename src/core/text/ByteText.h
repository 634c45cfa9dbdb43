// Reads texts from byte fields of server messages.
#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace game::Util {

// Both drop the zeros before and after a text: servers differ in how many they send.
std::string GetString(std::span<const std::uint8_t> utf16);      // low byte first
std::string GetAnsiString(std::span<const std::uint8_t> ascii);  // "?" for what isn't ASCII

}  // namespace game::Util
