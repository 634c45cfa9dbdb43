// What buttons are for whose own names say too little, by where they are.
#pragma once
#include <optional>
#include <string_view>

namespace game {

// None: its name, or what stands on it, will do. Empty: unless something stands on it, it leads nowhere, or where
// another one does.
std::optional<std::string_view> KnownWords(std::string_view window, std::string_view parent, std::string_view name);

}  // namespace game
