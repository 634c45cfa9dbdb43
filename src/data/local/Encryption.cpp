#include "data/local/Encryption.h"

#include "core/QDebug.h"
#include "core/crypto/Cipher.h"
#include "core/text/Base64.h"
#include "data/settings/NBuildSettings.h"

namespace game::Encryption {

static KeyedCipher& Cipher() {
    static KeyedCipher cipher = [] {
        const BS_LocalData& settings = NBuildSettings::Instance().GetApplier<BS_LocalData>();
        return KeyedCipher("DES-EDE3-CBC", settings.cipherKey, settings.cipherIV);
    }();
    return cipher;
}

std::string Encrypt(std::string_view source) {
    return ToBase64(*Cipher().Encipher(source));
}

std::optional<std::string> Decrypt(std::string_view source) {
    Result<std::string> text = FromBase64(source);
    if (text) text = Cipher().Decipher(*text);
    if (text) return std::move(*text);
    QDebug::LogError("Exception : {0}", text.Why());
    return std::nullopt;
}

}  // namespace game::Encryption
