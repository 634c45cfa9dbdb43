// Encrypts the player's settings. A text always gives the same result, so that an encrypted key finds its value again.
// This only hides settings from people who look into the file: the cipher's key is in the client (BS_LocalData).
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game::Encryption {

std::string Encrypt(std::string_view source);
// Returns nothing, and logs an error, for a text that Encrypt didn't write.
std::optional<std::string> Decrypt(std::string_view source);

}  // namespace game::Encryption
