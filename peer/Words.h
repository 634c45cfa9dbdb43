// Translates what these servers say into the player's language. The English text in the code is the key, and words.txt
// has the German text. What is missing there stays English.
//     tab.TabName = InLanguage(language, "Heroes");
#pragma once
#include <string>
#include <string_view>

namespace peer {

std::string InLanguage(int language, std::string_view english);  // language: an eLANGUAGE_CODE

}  // namespace peer
