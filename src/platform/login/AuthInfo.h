// How the player logs in, and whether the client remembers enough to do so without asking him.
#pragma once
#include <string>

namespace game::Util {

std::string GetAuthURL();  // empty until a server is chosen
bool HasStoredAuthInfo();  // of the last login,
bool HasAuthInfo();        // and an address for it
bool IsGUEST();            // without an account that he could log in with elsewhere
bool IsGoogleLogin();
bool IsAchievement();                                          // and its games know him
void ShowCorvaneError(const std::string& msg, int nLocation);  // of the platform; the game can only end

}  // namespace game::Util
