// Hashes and ciphers, by the names that the crypto library gives them: "SHA256", "AES-256-CBC".
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

std::string Digest(const char* hash, std::string_view bytes);
Result<std::string> DigestOfFile(const char* hash, const std::string& path);  // however large it is
std::string DeriveKey(const char* hash, std::size_t length, std::string_view password, std::string_view salt,
                      int iterations);  // PBKDF2

// Pads the last block. Fails if the key or the initialization vector has the wrong length for the cipher.
Result<std::string> Encipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv);
// Also fails for a wrong key or damaged bytes, but not always, since only the padding reveals them.
Result<std::string> Decipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv);

// The same for many short texts with one key: preparing the key takes longer than encrypting a text.
class KeyedCipher {
public:
    KeyedCipher(const char* cipher, std::string_view key, std::string_view iv);  // throws for a wrong length
    ~KeyedCipher();
    Result<std::string> Encipher(std::string_view bytes);
    Result<std::string> Decipher(std::string_view bytes);

private:
    struct Runs;
    std::unique_ptr<Runs> m_runs;
    std::string m_iv;
};

}  // namespace game
