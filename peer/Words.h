// What these servers say in the player's language: the English words stand in the code and are the key,
// German ones in words.txt. What has none there stays English.
//     tab.TabName = InLanguage(request.Language, "Heroes");
#pragma once
#include <string>
#include <string_view>

namespace peer {

std::string InLanguage(int language, std::string_view english);  // as eLANGUAGE_CODE numbers them

}  // namespace peer
