// Plays the part of a phone's plugins: those of the login platform, and small ones of the game's makers. The platform's
// plugins ask a LoginSite, and remember who has logged in.
#pragma once
#include <string>

namespace phone {

void InstallPlugins(std::string platformUrl);  // "http://127.0.0.1:9002/platform/"

}  // namespace phone
