/*
 * Turns texts into encrypted Base64 and back, with triple DES in CBC mode and the key and IV from
 * the build settings.
 */
#include "data/Encryption.h"

#include "core/Base64.h"
#include "core/Cipher.h"
#include "core/QDebug.h"
#include "data/NBuildSettings.h"

namespace game::Encryption {

static constexpr const char* kCipher = "DES-EDE3-CBC";

// Fetched at the first use and then kept, so later changes to the settings have no effect here.
static const BS_LocalData& Settings() {
    static const BS_LocalData settings = NBuildSettings::Instance().GetApplier<BS_LocalData>();
    return settings;
}

std::string Encrypt(std::string_view source) {
    return ToBase64(*Encipher(kCipher, source, Settings().cipherKey, Settings().cipherIV));
}

std::optional<std::string> Decrypt(std::string_view source) {
    Result<std::string> text = FromBase64(source);
    // Runs only if the Base64 was valid, so the log below names whichever step failed first.
    if (text) text = Decipher(kCipher, *text, Settings().cipherKey, Settings().cipherIV);
    if (text) return std::move(*text);
    QDebug::LogError("Exception : {0}", text.Why());
    return std::nullopt;
}

}  // namespace game::Encryption
