// What buttons, fields and numbers are about whose own names say too little, by where they are (README.md). A price has
// its unit here, and a window without a title, under an empty name, what it is called.
#pragma once
#include <optional>
#include <string_view>

namespace game {

// `place` is the window, or anything between it and the thing; empty: anywhere. None: its name, or what stands on it,
// will do. Empty: unless something stands on it, it leads nowhere, or where another one does. With "{0}" they hold for
// texts and pictures, too, not only for numbers; "{1}" to "{3}" are the numbers in a text. A text of "-" is left out.
std::optional<std::string_view> KnownWords(std::string_view place, std::string_view name);

// What to say when a touch of this button has changed nothing.
std::string_view WhyNothing(std::string_view button);

}  // namespace game
