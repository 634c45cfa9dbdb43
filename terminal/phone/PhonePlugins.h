// What a phone has besides the game: the platform's own side, and the small plugins of the game's makers. The
// platform's side asks a LoginSite, and remembers who has logged in.
#pragma once
#include <string>

namespace phone {

void InstallPlugins(std::string platformUrl);  // "http://127.0.0.1:9002/platform/"

}  // namespace phone
