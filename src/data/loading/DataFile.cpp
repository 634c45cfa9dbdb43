/*
 * Turns files as they lie on disk into readable content. GetFileStream and MapFileStream fetch the
 * bytes and pass scrambled ones to RestoreContent, adding the path to its errors. DecodeText is a
 * separate step for callers that want text, and has to come after restoring, because the
 * byte-order mark is part of the scrambled content.
 */
#include "data/loading/DataFile.h"

#include <unicode/unistr.h>

#include "core/crypto/Cipher.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/NEncrypt.h"

namespace game::Util {

static bool IsScrambled(std::string_view content) {
    const auto kind = NEncrypt::IsForwarded(content);
    // The check for images only guesses, and would mistake many texts for images.
    return kind != NEncrypt::enc_type::ENC_NONE && kind != NEncrypt::enc_type::ENC_TGA;
}

Result<std::string> GetFileStream(const std::string& fullPathName) {
    auto content = ReadFile(fullPathName);
    if (!content) return content;
    auto restored = RestoreContent(std::move(*content));
    if (!restored) return Error(fullPathName, ": ", restored.Why());
    return restored;
}

Result<FileBytes> MapFileStream(const std::string& fullPathName) {
    auto file = MapFile(fullPathName);
    // A plain file stays mapped and a failed mapping is returned with its error. Only scrambled
    // content is copied, since restoring changes the bytes.
    if (!file || !IsScrambled(file->bytes)) return file;
    auto restored = RestoreContent(std::string(file->bytes));
    if (!restored) return Error(fullPathName, ": ", restored.Why());
    return FileBytes(std::move(*restored));
}

Result<std::string> RestoreContent(std::string content) {
    if (!IsScrambled(content)) return content;
    // Only the table form is restored. Content with the mark of a model or texture gets nothing
    // from Decrypt and ends in the error below.
    auto restored = NEncrypt::Decrypt(std::move(content), NEncrypt::enc_type::ENC_DEFAULT);
    if (!restored) return Error("scrambled content that cannot be restored");
    return std::move(*restored);
}

std::string DecodeText(std::string content) {
    using namespace std::string_view_literals;
    static constexpr struct {
        std::string_view mark;
        const char* encoding;
    } kMarks[] = {{"\xFF\xFE"sv, "UTF-16LE"},
                  {"\xFE\xFF"sv, "UTF-16BE"},
                  {"\0\0\xFF\xFE"sv, "UTF-32LE"},
                  {"\0\0\xFE\xFF"sv, "UTF-32BE"},
                  {"+/v"sv, "UTF-7"}};
    // This is already UTF-8, so only the three bytes of the mark have to go.
    if (content.starts_with("\xEF\xBB\xBF")) return content.substr(3);
    for (const auto& [mark, encoding] : kMarks) {
        if (!content.starts_with(mark)) continue;
        // The mark of UTF-7 ends in the middle of an encoded letter, so it is decoded with the text.
        const std::size_t start = mark[0] == '+' ? 0 : mark.size();
        icu::UnicodeString letters(content.data() + start, static_cast<std::int32_t>(content.size() - start), encoding);
        // Removes the UTF-7 mark, which has by now become U+FEFF. The other marks were skipped by
        // start.
        if (letters.startsWith(u'\uFEFF')) letters.remove(0, 1);
        std::string text;
        return letters.toUTF8String(text);
    }
    // Without a mark the text is taken to be UTF-8 and isn't checked.
    return content;
}

std::string HashFileName(const std::string& path) {
    const std::filesystem::path file(path);
    // Only the file name is hashed, in lower case: "a/B.qdt" and "a/b.qdt" give the same result,
    // but the folder keeps its spelling.
    return (file.parent_path() / ToHex(Digest("MD5", ToLower(file.filename().string())))).string();
}

}  // namespace game::Util
