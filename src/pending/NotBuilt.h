// Names in the log, once each, what is called but not built yet: NotBuilt("Language::GetLanguageCode").
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

void NotBuilt(std::string_view what);
std::string AllNotBuilt();                // that were met so far, with commas between them
std::vector<std::string> TakeNotBuilt();  // those called since it was asked before

}  // namespace game
