/*
 * Computes digests, derives keys from passwords and enciphers or deciphers bytes through OpenSSL,
 * which looks up each algorithm by its name. Encipher and Decipher share Run and differ only in a
 * flag. Failures take two ways: unknown hashes and failed hashing throw, while Run returns an
 * Error that the caller has to check.
 */
#include "core/Cipher.h"

#include <openssl/evp.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace game {

static unsigned char* Bytes(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}
static const unsigned char* Bytes(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

static const EVP_MD* Hash(const char* name) {
    if (const EVP_MD* hash = EVP_get_digestbyname(name)) return hash;
    throw std::logic_error(std::string("no such hash: ") + name);
}

std::string Digest(const char* hash, std::string_view bytes) {
    // OpenSSL needs room for the longest digest and reports the real size, to which the text is
    // then cut: SHA-256 leaves 32 raw bytes, not hexadecimal digits.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned int size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), &size, Hash(hash), nullptr)) throw std::bad_alloc();
    digest.resize(size);
    return digest;
}

std::string DeriveKey(const char* hash, std::size_t length, std::string_view password, std::string_view salt,
                      int iterations) {
    std::string key(length, '\0');
    // A length of 0 gives an empty key without even looking up the hash, and iteration counts
    // below 1 run as 1.
    if (length != 0 && !PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                                          static_cast<int>(salt.size()), std::max(iterations, 1), Hash(hash),
                                          static_cast<int>(length), Bytes(key)))
        throw std::bad_alloc();
    return key;
}

static Result<std::string> Run(const char* name, std::string_view bytes, std::string_view key, std::string_view iv,
                               bool encipher) {
    const EVP_CIPHER* const cipher = EVP_get_cipherbyname(name);
    if (!cipher) return Error("no such cipher: ", name);
    // OpenSSL gets only pointers to the key and the vector and reads as many bytes as the cipher
    // needs, so a shorter one would be read past its end. AES-256-CBC, for example, needs 32 and
    // 16 bytes.
    if (static_cast<int>(key.size()) != EVP_CIPHER_get_key_length(cipher) ||
        static_cast<int>(iv.size()) != EVP_CIPHER_get_iv_length(cipher))
        return Error("key or first vector of a wrong length for ", name);

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> run(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding can lengthen the output by up to one block: 16 bytes become 32 under AES-CBC.
    std::string result(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int size = 0, rest = 0;
    if (!run || !EVP_CipherInit_ex(run.get(), cipher, nullptr, Bytes(key), Bytes(iv), encipher) ||
        !EVP_CipherUpdate(run.get(), Bytes(result), &size, Bytes(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(run.get(), Bytes(result) + size, &rest))
        return Error(encipher ? "can't encipher " : "wrong key or damaged data: ", bytes.size(), " bytes of ", name);
    // Update wrote `size` bytes and Final the last `rest` bytes behind them; the remainder of the
    // buffer is cut off.
    result.resize(size + rest);
    return result;
}

Result<std::string> Encipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(cipher, bytes, key, iv, true);
}

Result<std::string> Decipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(cipher, bytes, key, iv, false);
}

}  // namespace game
