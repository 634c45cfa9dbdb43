// Makes words for the player from names in the code, and texts that are safe to print in a terminal.
#pragma once
#include <string>
#include <string_view>

namespace game {

// Words from a name in the code: "m_btnGotoShop" gives "Go to shop". Empty: the name says nothing.
std::string PlainWords(std::string_view name);

// The text on one line, without characters that control a terminal: other players may have written it.
std::string OneLine(std::string_view text);

bool IsTextKey(std::string_view text);  // such as "COMMON_UI_BUTTON_BUY", which stands where a text is missing

}  // namespace game
