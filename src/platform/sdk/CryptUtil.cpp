#include "platform/sdk/CryptUtil.h"

#include "core/crypto/Cipher.h"
#include "core/text/Text.h"

namespace game::Corvane {

bool CryptUtil::isReady() const {
    return iv.size() == DEFAULT_LENGTH && key.size() == DEFAULT_LENGTH && AESMode >= 0;
}

game::Result<std::string> CryptUtil::AES_ENCODE(std::string_view plainText) const {
    const char* const cipher = AESMode == kStream ? "AES-128-CFB8" : "AES-128-CBC";
    const auto bytes = Encipher(cipher, plainText, FromHex(key).value_or(""), FromHex(iv).value_or(""));
    return bytes ? game::Result(ToHex(*bytes)) : bytes;
}

}  // namespace game::Corvane
