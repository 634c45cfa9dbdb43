// The cipher of the player's settings. Equal texts always give the same letters, so an enciphered key finds its value
// again. It hides settings from whoever looks into the file; the key itself is in the client (BS_LocalData).
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game::Encryption {

std::string Encrypt(std::string_view source);
// Nothing for what Encrypt didn't write, and a line in the log.
std::optional<std::string> Decrypt(std::string_view source);

}  // namespace game::Encryption
