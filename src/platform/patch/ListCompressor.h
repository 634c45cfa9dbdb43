// Names in the patch list may be stored short: words of ours stand there as codes in capitals.
#pragma once
#include <string>

namespace game::QPatch::ListCompressor {

std::string Expand(std::string name);   // "SW_A" is "sword_attack"
std::string Shorten(std::string name);  // and back

}  // namespace game::QPatch::ListCompressor
