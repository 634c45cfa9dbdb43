/*
 * Turns a pass phrase into a key, runs one AES pass with it and wipes the key. The short overloads
 * fill in a salt and the default iteration count, then call the full ones, which differ only in
 * the task they hand to Run.
 */
#include "core/crypto/AESEncrypt.h"

#include <openssl/crypto.h>

#include "core/crypto/Cipher.h"
#include "core/text/Text.h"

namespace game {

static std::string SaltFor(std::string_view password) {
    // Hashes the length as decimal text: a pass phrase of six UTF-16 units gives the raw SHA-256
    // digest of "6".
    return Digest("SHA256", std::to_string(ToUtf16(password).size()));
}

template <class Task>
static Result<std::string> Run(Task task, std::string_view bytes, std::string_view password, std::string_view salt,
                               int iterations) {
    std::string key = DeriveKey("SHA256", 32, password, salt, iterations);
    auto result = task("AES-256-CBC", bytes, key, std::string_view(key).substr(0, 16));
    // Wiping has to wait until the task is done, because the key and the vector are views into
    // this string.
    OPENSSL_cleanse(key.data(), key.size());
    return result;
}

Result<std::string> AESEncrypt::Encrypt(std::string_view bytes, std::string_view password) {
    return Encrypt(bytes, password, SaltFor(password), DefaultIterations);
}

Result<std::string> AESEncrypt::Encrypt(std::string_view bytes, std::string_view password, std::string_view salt,
                                        int iterations) {
    return Run(Encipher, bytes, password, salt, iterations);
}

Result<std::string> AESEncrypt::Decrypt(std::string_view bytes, std::string_view password) {
    return Decrypt(bytes, password, SaltFor(password), DefaultIterations);
}

Result<std::string> AESEncrypt::Decrypt(std::string_view bytes, std::string_view password, std::string_view salt,
                                        int iterations) {
    return Run(Decipher, bytes, password, salt, iterations);
}

}  // namespace game
