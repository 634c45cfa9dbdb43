/*
 * Wraps the EVP functions of OpenSSL for hashing, key derivation and encryption. A single Encipher
 * or Decipher prepares a context, runs the bytes through Finish and frees the context. KeyedCipher
 * instead keeps one prepared context for each direction and rewinds it before each text. An
 * unknown hash name throws, whereas an unknown cipher name or a wrong length comes back as an
 * Error, which the KeyedCipher constructor turns into an exception.
 */
#include "core/crypto/Cipher.h"

#include <openssl/evp.h>

#include <algorithm>
#include <fstream>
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
    // The buffer has room for the largest digest and is cut to the real size afterwards, to 32
    // bytes for SHA256.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned int size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), &size, Hash(hash), nullptr)) throw std::bad_alloc();
    digest.resize(size);
    return digest;
}

Result<std::string> DigestOfFile(const char* hash, const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return Error(path, " cannot be opened");
    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> run(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    if (!run || !EVP_DigestInit_ex(run.get(), Hash(hash), nullptr)) throw std::bad_alloc();
    std::string chunk(1 << 18, '\0');
    do {
        file.read(chunk.data(), static_cast<std::streamsize>(chunk.size()));
        // The last read usually comes up short and sets the fail state, yet its bytes count. So
        // they are hashed before the loop tests the file: 600000 bytes arrive as 262144, 262144
        // and 75712.
        EVP_DigestUpdate(run.get(), chunk.data(), static_cast<std::size_t>(file.gcount()));
    } while (file);
    // Reaching the end also makes the stream false, so only bad() tells a read error from a normal
    // end.
    if (file.bad()) return Error(path, " cannot be read");
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned int size = 0;
    EVP_DigestFinal_ex(run.get(), Bytes(digest), &size);
    digest.resize(size);
    return digest;
}

std::string DeriveKey(const char* hash, std::size_t length, std::string_view password, std::string_view salt,
                      int iterations) {
    std::string key(length, '\0');
    // A length of 0 skips the derivation and returns an empty key. Iteration counts below 1 are
    // raised to 1.
    if (length != 0 && !PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                                          static_cast<int>(salt.size()), std::max(iterations, 1), Hash(hash),
                                          static_cast<int>(length), Bytes(key)))
        throw std::bad_alloc();
    return key;
}

using CipherRun = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

static Result<CipherRun> Prepare(const char* name, std::string_view key, std::string_view iv, bool encipher) {
    const EVP_CIPHER* const cipher = EVP_get_cipherbyname(name);
    if (!cipher) return Error("no such cipher: ", name);
    // OpenSSL gets bare pointers below and reads as many bytes as the cipher needs, so shorter
    // input would be read past its end. AES-256-CBC needs a key of 32 bytes and a vector of 16.
    if (static_cast<int>(key.size()) != EVP_CIPHER_get_key_length(cipher) ||
        static_cast<int>(iv.size()) != EVP_CIPHER_get_iv_length(cipher))
        return Error("key or first vector of a wrong length for ", name);
    CipherRun run(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    if (!run || !EVP_CipherInit_ex(run.get(), cipher, nullptr, Bytes(key), Bytes(iv), encipher))
        return Error("can't start ", name);
    return run;
}

static Result<std::string> Finish(EVP_CIPHER_CTX* run, std::string_view bytes) {
    // Padding can make the result longer than the input: 16 bytes become 32 with AES in CBC mode.
    // The spare block leaves room for that.
    std::string result(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int size = 0, rest = 0;
    // Update writes the blocks that are complete, and Final appends the last one behind them. When
    // deciphering, Final also checks the padding, which is where a wrong key usually shows.
    if (!EVP_CipherUpdate(run, Bytes(result), &size, Bytes(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(run, Bytes(result) + size, &rest))
        return Error(EVP_CIPHER_CTX_is_encrypting(run) ? "can't encipher " : "wrong key or damaged data: ",
                     bytes.size(), " bytes of ", EVP_CIPHER_CTX_get0_name(run));
    result.resize(size + rest);
    return result;
}

static Result<std::string> Run(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv,
                               bool encipher) {
    const Result<CipherRun> run = Prepare(cipher, key, iv, encipher);
    return run ? Finish(run->get(), bytes) : Failure{run.Why()};
}
Result<std::string> Encipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(cipher, bytes, key, iv, true);
}
Result<std::string> Decipher(const char* cipher, std::string_view bytes, std::string_view key, std::string_view iv) {
    return Run(cipher, bytes, key, iv, false);
}

// Defined here so that the header needs no OpenSSL types. The destructor is in this file for the
// same reason: unique_ptr needs the complete type to delete it.
struct KeyedCipher::Runs {
    Result<CipherRun> encipher, decipher;
};
KeyedCipher::KeyedCipher(const char* cipher, std::string_view key, std::string_view iv)
    : m_runs(new Runs{Prepare(cipher, key, iv, true), Prepare(cipher, key, iv, false)}), m_iv(iv) {
    if (!m_runs->encipher) throw std::invalid_argument(m_runs->encipher.Why());
}
KeyedCipher::~KeyedCipher() = default;

static Result<std::string> Restart(const CipherRun& run, std::string_view bytes, const std::string& iv) {
    // The null arguments keep the cipher and the prepared key, and -1 keeps the direction; only
    // the vector is set again. Without this, a text would be chained to the end of the previous
    // one. The call changes the shared context, so two threads must not use the same direction of
    // one object at once.
    if (!EVP_CipherInit_ex(run.get(), nullptr, nullptr, nullptr, Bytes(iv), -1)) return Error("can't restart a cipher");
    return Finish(run.get(), bytes);
}
Result<std::string> KeyedCipher::Encipher(std::string_view bytes) {
    return Restart(*m_runs->encipher, bytes, m_iv);
}
Result<std::string> KeyedCipher::Decipher(std::string_view bytes) {
    return Restart(*m_runs->decipher, bytes, m_iv);
}

}  // namespace game
