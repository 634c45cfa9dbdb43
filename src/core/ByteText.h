// Texts in byte fields of server messages, and bytes as hexadecimal digits.
#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace game::Util {

// These two leave out the zeros around a text: servers differ in how many they send.
std::string GetString(std::span<const std::uint8_t> utf16);      // low byte first
std::string GetAnsiString(std::span<const std::uint8_t> ascii);  // "?" for what isn't ASCII

std::string Byte2Hex(std::span<const std::uint8_t> bytes);  // "0aff"

}  // namespace game::Util
