#include "data/loading/DataFile.h"

#include "core/crypto/Cipher.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/NEncrypt.h"

namespace game::Util {

Result<std::string> GetFileStream(const std::string& fullPathName) {
    auto content = ReadFile(fullPathName);
    if (!content) return content;
    auto restored = RestoreContent(std::move(*content));
    if (!restored) return Error(fullPathName, ": ", restored.Why());
    return restored;
}

Result<std::string> RestoreContent(std::string content) {
    const auto kind = NEncrypt::IsForwarded(content);
    // The guess for images would take many a text for one.
    if (kind == NEncrypt::enc_type::ENC_NONE || kind == NEncrypt::enc_type::ENC_TGA) return content;
    auto restored = NEncrypt::Decrypt(std::move(content), NEncrypt::enc_type::ENC_DEFAULT);
    if (!restored) return Error("scrambled content that cannot be restored");
    return std::move(*restored);
}

std::string DecodeText(std::string content) {
    if (content.starts_with("\xEF\xBB\xBF")) return content.substr(3);
    const bool bigEndian = content.starts_with("\xFE\xFF");
    if (!bigEndian && !content.starts_with("\xFF\xFE")) return content;
    std::u16string text;
    for (std::size_t i = 2; i + 1 < content.size(); i += 2) {
        const auto first = static_cast<unsigned char>(content[i]), second = static_cast<unsigned char>(content[i + 1]);
        text += static_cast<char16_t>(bigEndian ? first << 8 | second : second << 8 | first);
    }
    return FromUtf16(text);
}

std::string HashFileName(const std::string& path) {
    const std::filesystem::path file(path);
    return (file.parent_path() / ToHex(Digest("MD5", ToLower(file.filename().string())))).string();
}

}  // namespace game::Util
