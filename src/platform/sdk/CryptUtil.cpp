#include "platform/sdk/CryptUtil.h"

#include <charconv>

#include "core/crypto/Cipher.h"
#include "core/text/Text.h"

namespace game::Corvane {

bool CryptUtil::isReady() const {
    return iv.size() == DEFAULT_LENGTH && key.size() == DEFAULT_LENGTH && AESMode >= 0;
}

static std::string FromHex(std::string_view digits) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2) {
        unsigned char byte = 0;
        std::from_chars(digits.data() + i, digits.data() + i + 2, byte, 16);
        bytes += static_cast<char>(byte);
    }
    return bytes;
}
game::Result<std::string> CryptUtil::AES_ENCODE(std::string_view plainText) const {
    const char* const cipher = AESMode == kStream ? "AES-128-CFB8" : "AES-128-CBC";
    const auto bytes = Encipher(cipher, plainText, FromHex(key), FromHex(iv));
    return bytes ? game::Result(ToHex(*bytes)) : bytes;
}

}  // namespace game::Corvane
