// Encrypts bytes with a pass phrase, as the server does with its files. So the details are fixed: AES-256-CBC with a
// key from PBKDF2, whose first half is also the initialization vector. Without a salt, the salt depends on the length
// of the pass phrase.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game::AESEncrypt {

inline constexpr int DefaultIterations = 1000;

Result<std::string> Encrypt(std::string_view bytes, std::string_view password);
Result<std::string> Encrypt(std::string_view bytes, std::string_view password, std::string_view salt, int iterations);

// These fail for a wrong pass phrase or damaged bytes.
Result<std::string> Decrypt(std::string_view bytes, std::string_view password);
Result<std::string> Decrypt(std::string_view bytes, std::string_view password, std::string_view salt, int iterations);

}  // namespace game::AESEncrypt
