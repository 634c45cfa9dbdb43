// Enciphers values with a key made of two seeds. Whoever has the same seeds and salt can read them, and knows by the
// serial code that they are the same.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game {

struct A_EncryptorInitializer {
    int symKeyBitSize = 256;
    int symBlockBitSize = 128;
    std::string saltBlocks;  // 8 bytes or more
    std::string seed1;       // of the serial code
    std::string seed2;       // of the key

    void SetAsDefault();  // a key that nobody else has
};

class A_Encryptor {
public:
    // A hash and a cipher by their names in core/crypto/Cipher.h, the cipher's without size and mode.
    explicit A_Encryptor(std::string hash = "SHA256", std::string cipher = "AES")
        : m_hash(std::move(hash)), m_cipher(std::move(cipher)) {}

    bool Initialize(const A_EncryptorInitializer& init);  // once; false without a salt or a first seed
    bool Initialized() const { return !m_key.empty(); }
    const std::string& SerialCode() const { return m_serialCode; }

    std::string MakeHash(std::string_view key) const;  // in hexadecimal
    // Nothing before it is initialized, for nothing, and for what another key has written.
    std::optional<std::string> EncryptData(std::string_view original) const;
    std::optional<std::string> DecryptData(std::string_view encrypted) const;

private:
    std::string m_hash, m_cipher;
    std::string m_key, m_iv;
    std::string m_serialCode;
};

}  // namespace game
