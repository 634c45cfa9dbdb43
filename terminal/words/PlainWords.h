// Words for a person where the game has none, and texts as a terminal may have them.
#pragma once
#include <string>
#include <string_view>

namespace game {

// From how a thing is called in the code: "m_btnGotoShop" gives "Go to shop". Empty when it says nothing.
std::string PlainWords(std::string_view name);

// On one line, without anything that steers a terminal: other players wrote some of it.
std::string OneLine(std::string_view text);

bool IsTextKey(std::string_view text);  // "COMMON_UI_BUTTON_BUY": its text is missing

}  // namespace game
