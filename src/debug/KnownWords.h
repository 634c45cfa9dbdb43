// What buttons, fields and numbers are about whose own names say too little, by where they are. A price has its unit
// here, and a window without a title, under an empty name, what it is called.
#pragma once
#include <optional>
#include <string_view>

namespace game {

// `place` is the window, or anything between it and the thing; empty: anywhere. None: its name, or what stands on it,
// will do. Empty: unless something stands on it, it leads nowhere, or where another one does.
std::optional<std::string_view> KnownWords(std::string_view place, std::string_view name);

}  // namespace game
