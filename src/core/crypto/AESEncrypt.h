// Bytes under a pass phrase, as the server writes its files. So the details are fixed: AES-256-CBC with a key made by
// PBKDF2, whose first half is also the first vector. Without a salt, the salt depends on the length of the pass phrase.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game::AESEncrypt {

inline constexpr int DefaultIterations = 1000;

Result<std::string> Encrypt(std::string_view bytes, std::string_view password);
Result<std::string> Encrypt(std::string_view bytes, std::string_view password, std::string_view salt, int iterations);

// Fail for a wrong pass phrase or damaged bytes.
Result<std::string> Decrypt(std::string_view bytes, std::string_view password);
Result<std::string> Decrypt(std::string_view bytes, std::string_view password, std::string_view salt, int iterations);

}  // namespace game::AESEncrypt
