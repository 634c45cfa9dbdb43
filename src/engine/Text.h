// Measures and cuts texts. They are UTF-8 here, but the game's limits count UTF-16 units, as its server does.
#pragma once
#include <string>
#include <string_view>

namespace engine {

char32_t nextCodePoint(std::string_view text, std::size_t& at);  // moves `at` past it; U+FFFD: invalid bytes
void appendCodePoint(std::string& text, char32_t character);
std::size_t units(std::string_view text);
std::string cut(std::string_view text, std::size_t units);  // never in the middle of a character

}  // namespace engine
