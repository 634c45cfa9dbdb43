/*
 * Converts between bytes and Base64 with OpenSSL's block functions, which do no trimming or
 * padding checks of their own, so FromBase64 adds both.
 */
#include "core/text/Base64.h"

#include <openssl/evp.h>

namespace game {

static unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
static const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string ToBase64(std::string_view bytes) {
    // Each started group of 3 bytes takes 4 letters: 4 bytes give (4 + 2) / 3 * 4 = 8. The library
    // also writes a final zero, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()));
    return text;
}

Result<std::string> FromBase64(std::string_view text) {
    std::string letters(text);
    // The range from tab to carriage return includes line feeds, so wrapped text is accepted.
    std::erase_if(letters, [](char letter) { return letter == ' ' || (letter >= '\t' && letter <= '\r'); });
    const std::size_t end = std::min(letters.find('='), letters.size());
    const std::size_t padding = letters.size() - end;
    std::string bytes(letters.size() / 4 * 3, '\0');
    const bool wellFormed =
        letters.size() % 4 == 0 && padding <= 2 && letters.find_first_not_of('=', end) == letters.npos;
    // The library passes over some letters at the end, and then writes less.
    if (!wellFormed || EVP_DecodeBlock(Bytes(bytes), Bytes(letters), static_cast<int>(letters.size())) !=
                           static_cast<int>(bytes.size()))
        return Error("no Base64 text of ", text.size(), " letters");
    // The library decodes padding as zero bytes. "QQ==" gives 3 bytes, of which 2 are cut off.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace game
