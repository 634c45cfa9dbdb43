// Enciphers texts for the platform's web services, where the platform has no plugin for that.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game::Corvane {

struct CryptUtil {
    static constexpr int DEFAULT_LENGTH = 32;
    static constexpr int kStream = 1;  // the mode in which the result is as long as the text; all others fill blocks

    std::string iv, key;  // as hexadecimal digits
    int AESMode = -1;     // -1: not chosen yet

    bool isReady() const;
    game::Result<std::string> AES_ENCODE(std::string_view plainText) const;  // in hexadecimal digits
};

}  // namespace game::Corvane
