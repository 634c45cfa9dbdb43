// Encrypts values. Another encryptor with the same salt and seeds can decrypt them, and has the same serial code.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game {

struct A_EncryptorInitializer {
    int symKeyBitSize = 256;
    int symBlockBitSize = 128;
    std::string saltBlocks;  // 8 bytes or more
    std::string seed1;       // for the serial code
    std::string seed2;       // for the key

    void SetAsDefault();  // random seeds, so nobody else has the key
};

class A_Encryptor {
public:
    // `hash` and `cipher` are names as in core/crypto/Cipher.h, but the cipher's without key size and mode.
    explicit A_Encryptor(std::string hash = "SHA256", std::string cipher = "AES")
        : m_hash(std::move(hash)), m_cipher(std::move(cipher)) {}

    bool Initialize(const A_EncryptorInitializer& init);  // works once; false without a salt or a first seed
    bool Initialized() const { return !m_key.empty(); }
    const std::string& SerialCode() const { return m_serialCode; }

    std::string MakeHash(std::string_view key) const;  // in hexadecimal
    // These return nothing before Initialize, for empty input, and for data that was encrypted with another key.
    std::optional<std::string> EncryptData(std::string_view original) const;
    std::optional<std::string> DecryptData(std::string_view encrypted) const;

private:
    std::string m_hash, m_cipher;
    std::string m_key, m_iv;
    std::string m_serialCode;
};

}  // namespace game
