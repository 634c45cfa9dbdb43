// Shortens names in the patch list: common words are stored as codes in capitals.
#pragma once
#include <string>

namespace game::QPatch::ListCompressor {

std::string Expand(std::string name);   // "SW_A" is "sword_attack"
std::string Shorten(std::string name);  // the reverse

}  // namespace game::QPatch::ListCompressor
