// The text view's own words in the language of the game: the English ones stand in the code and are the key,
// sentences.txt has others. What has none there stays English.
//     Tell(*Format(Said("New troops: {1} {0}."), count, name));
#pragma once
#include <string>
#include <string_view>

namespace game {

std::string_view SaidWords(std::string_view english);  // may be `english` itself
inline std::string Said(std::string_view english) {
    return std::string(SaidWords(english));
}

}  // namespace game
