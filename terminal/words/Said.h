// Translates the text view's own words into the language of the game. The English words in the code are the key to
// sentences.txt. Without a translation there, they stay English.
//     player.tell(*Format(Said("New troops: {1} {0}."), count, name));
#pragma once
#include <string>
#include <string_view>

namespace game {

std::string_view SaidWords(std::string_view english);  // may be `english` itself
inline std::string Said(std::string_view english) {
    return std::string(SaidWords(english));
}

}  // namespace game
