// Names in the log, once each, what is called but not built yet: NotBuilt("Language::GetLanguageCode").
#pragma once
#include <string_view>

namespace game {

void NotBuilt(std::string_view what);

}  // namespace game
