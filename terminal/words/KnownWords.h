// Finds words for buttons, fields and numbers whose own names say too little, by where they stand (see README.md).
// Prices get their units this way. Windows without a title get one, under an empty name.
#pragma once
#include <optional>
#include <string_view>

namespace game {

// `place` is the name of the window, or of anything between it and the thing; empty: anywhere. None: the thing's own
// name or text will do. Empty: unless the thing has a text, it leads nowhere, or to the same place as another. Words
// with "{0}" are for texts and pictures, too, not only for numbers; "{1}" to "{3}" are the numbers in a text. A text
// whose words are "-" is left out.
std::optional<std::string_view> KnownWords(std::string_view place, std::string_view name);

// What to say when a touch of this button has changed nothing.
std::string_view WhyNothing(std::string_view button);

}  // namespace game
