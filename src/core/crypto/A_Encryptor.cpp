/*
 * Derives a key, an initialization vector and a serial code from a salt and two seeds, then
 * encrypts and decrypts with them. Initialize has to succeed first: until then m_key is empty,
 * which Initialized reports and Run answers with nothing.
 */
#include "core/crypto/A_Encryptor.h"

#include <openssl/rand.h>

#include <stdexcept>

#include "core/crypto/Cipher.h"
#include "core/text/Base64.h"
#include "core/text/Text.h"

namespace game {

static constexpr std::size_t kShortestSalt = 8;
static constexpr int kIterations = 1000;

static std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1)
        throw std::runtime_error("no random bytes");
    return bytes;
}

void A_EncryptorInitializer::SetAsDefault() {
    symKeyBitSize = 256;
    symBlockBitSize = 128;
    // A salt that the caller has set is kept, while both seeds are replaced on each call.
    if (saltBlocks.empty()) saltBlocks = RandomBytes(kShortestSalt);
    seed1 = seed2 = RandomBytes(32);
}

bool A_Encryptor::Initialize(const A_EncryptorInitializer& init) {
    if (Initialized()) return true;
    if (init.saltBlocks.size() < kShortestSalt || init.seed1.empty()) return false;
    const std::size_t keySize = init.symKeyBitSize / 8, blockSize = init.symBlockBitSize / 8;
    m_serialCode = ToBase64(DeriveKey("SHA1", blockSize, MakeHash(init.seed1), init.saltBlocks, kIterations));
    // One derivation yields both parts: with the default sizes, 256 / 8 + 128 / 8 = 48 bytes, of
    // which the first 32 are the key and the last 16 the vector.
    const std::string key = DeriveKey("SHA1", keySize + blockSize, MakeHash(init.seed2), init.saltBlocks, kIterations);
    m_key = key.substr(0, keySize);
    m_iv = key.substr(keySize);
    // Completes the name, for example "AES" to "AES-256-CBC". This appends to the member, so it
    // must not run twice; the check at the top sees to that.
    m_cipher += "-" + std::to_string(init.symKeyBitSize) + "-CBC";
    return true;
}

std::string A_Encryptor::MakeHash(std::string_view key) const {
    return key.empty() ? std::string() : ToHex(Digest(m_hash.c_str(), key));
}

template <class Task>
static std::optional<std::string> Run(Task task, const std::string& cipher, std::string_view bytes,
                                      std::string_view key, std::string_view iv) {
    if (key.empty() || bytes.empty()) return std::nullopt;
    auto result = task(cipher.c_str(), bytes, key, iv);
    // The reason for a failure is dropped here; callers only learn that there is no result.
    return result ? std::optional(std::move(*result)) : std::nullopt;
}

std::optional<std::string> A_Encryptor::EncryptData(std::string_view original) const {
    return Run(Encipher, m_cipher, original, m_key, m_iv);
}

std::optional<std::string> A_Encryptor::DecryptData(std::string_view encrypted) const {
    return Run(Decipher, m_cipher, encrypted, m_key, m_iv);
}

}  // namespace game
