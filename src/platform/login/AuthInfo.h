// How the player logs in, and whether the client remembers enough to log in without asking.
#pragma once
#include <string>

namespace game::Util {

std::string GetAuthURL();  // empty until a server is chosen
bool HasStoredAuthInfo();  // account and keys of the last login are saved
bool HasAuthInfo();        // the same, and the login server is known
bool IsGUEST();            // the account can't be used on other devices
bool IsGoogleLogin();
bool IsAchievement();                                          // logged in with Google and in its game service
void ShowCorvaneError(const std::string& msg, int nLocation);  // shows an error of the platform, then quits the game

}  // namespace game::Util
