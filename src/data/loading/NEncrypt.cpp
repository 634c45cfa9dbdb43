/*
 * Scrambles and restores game files in memory, and whole files on disk through ProcessFile. Tables
 * get a header and have their entire body mixed; models, textures and images keep their size and
 * change only near the start. IsForwarded recognizes each form by its first bytes, and both
 * Encrypt and Decrypt ask it first, so nothing is scrambled or restored twice. Each restoring step
 * must exactly undo its scrambling step, in reverse order.
 */
#include "data/loading/NEncrypt.h"

#include <cstring>
#include <random>
#include <vector>

#include "core/system/File.h"

namespace game::NEncrypt {
namespace {

// A table's header: "QCR" and a zero, version, encoding, size of the plain content, key, and eleven zeros.
constexpr std::string_view kTableMark("QCR\0\1\0", 6);
// These positions, like the constants below, are part of the file format. Changing one makes
// existing files unreadable.
constexpr std::size_t kHeaderSize = 24, kEncodingAt = 6, kSizeAt = 8, kKeyAt = 12;
constexpr std::uint32_t kChainBase = 0x5A17C3E9;
constexpr std::uint32_t kOffsets[] = {7, 3, 11, 1, 17, 5, 13, 2, 19, 9, 23, 4, 15, 8, 21, 6, 12, 10, 14};
constexpr std::uint8_t kKeyOffset = 37;

// Each mark is as long as the start that it replaces, 20 bytes here and 4 for textures, so no
// content moves.
constexpr std::string_view kNifMark = "QDSNIF....@....@....", kNifStart = "Gamebryo File Format";
constexpr std::string_view kDdsMark = "QDS@", kDdsStart = "DDS ";
constexpr std::uint32_t kNifShift = 0x13572468, kDdsShift = 0x24681357;

// Image types go up to 33. Scrambling subtracts the shift, so the bytes from 222 on mean a scrambled image.
constexpr std::uint8_t kTgaShift = 34, kTgaThreshold = 221;
constexpr std::uint16_t kTgaFactor = 0x1357;

// Copies the value out and back because the position may be unaligned, such as 21 in models. Sums
// wrap around, so adding 0 - shift undoes adding shift. The caller checks that the bytes exist.
template <class T>
void Add(std::string& content, std::size_t at, T change) {
    T value;
    std::memcpy(&value, &content[at], sizeof(T));
    value = static_cast<T>(value + change);
    std::memcpy(&content[at], &value, sizeof(T));
}

std::uint8_t Byte(std::string_view content, std::size_t at) {
    // Where char is signed, 224 would otherwise be read as -32 and fail the comparison with the
    // threshold.
    return static_cast<std::uint8_t>(content[at]);
}

std::size_t Partner(std::size_t i, std::size_t count) {
    // The remainder keeps the partner inside the body. A word can be its own partner, and then the
    // swap does nothing.
    return (i + kOffsets[i % std::size(kOffsets)]) % count;
}
// Both functions work on whole words. Bytes that are left over at the end stay readable.
void ScrambleBody(char* body, std::size_t size, std::uint8_t key) {
    if (size < 4) return;
    std::vector<std::uint32_t> words(size / 4);
    std::memcpy(words.data(), body, words.size() * 4);
    std::uint32_t chain = kChainBase - key, before = 0;
    for (std::uint32_t& word : words) {
        // Each word depends on the scrambled word before it, so repeated words don't look alike:
        // with a key byte of 40, the words 10 and 10 become chain + 10 and -40, modulo 2^32.
        word = before = chain + word - before;
        chain -= key;
    }
    for (std::size_t i = 0; i < words.size(); ++i) std::swap(words[i], words[Partner(i, words.size())]);
    std::memcpy(body, words.data(), words.size() * 4);
}
void RestoreBody(char* body, std::size_t size, std::uint8_t key) {
    if (size < 4) return;
    std::vector<std::uint32_t> words(size / 4);
    std::memcpy(words.data(), body, words.size() * 4);
    // Swaps overlap, so they are undone from last to first. Three words a b c are scrambled to b a
    // c and then b c a; going back, the swap of the last two must come first.
    for (std::size_t i = words.size(); i-- > 0;) std::swap(words[i], words[Partner(i, words.size())]);
    std::uint32_t chain = kChainBase - key, before = 0;
    for (std::uint32_t& word : words) {
        const std::uint32_t scrambled = word;
        word = scrambled + before - chain;
        // The next word was chained to the scrambled value, so that one is kept, not the restored
        // one.
        before = scrambled;
        chain -= key;
    }
    std::memcpy(body, words.data(), words.size() * 4);
}

std::string EncryptTable(const std::string& content, char16_t key) {
    // One generator for each thread, so no lock is needed.
    static thread_local std::minstd_rand random(std::random_device{}());
    // A random key gives a byte from 37 to 100. A given key of 10 gives 47, and large sums are cut
    // to one byte. The header stores the sum, so restoring must not add the offset again.
    const auto keyByte = static_cast<std::uint8_t>((key == kRandomKey ? random() % 64 : key) + kKeyOffset);
    const auto size = static_cast<std::uint32_t>(content.size());
    std::string scrambled(kHeaderSize, '\0');
    scrambled.replace(0, kTableMark.size(), kTableMark);
    scrambled[kEncodingAt] = 3;
    std::memcpy(&scrambled[kSizeAt], &size, sizeof(size));
    scrambled[kKeyAt] = static_cast<char>(keyByte);
    scrambled += content;
    // With empty content this points at the string's terminator, which ScrambleBody leaves alone
    // because the size is below 4.
    ScrambleBody(&scrambled[kHeaderSize], content.size(), keyByte);
    return scrambled;
}
std::optional<std::string> DecryptTable(std::string content) {
    // The caller has checked with IsForwarded that the header is complete, so these positions can
    // be read.
    if (content[kEncodingAt] != 3) return content;  // older encodings leave everything as it is
    std::uint32_t size;
    std::memcpy(&size, &content[kSizeAt], sizeof(size));
    const std::uint8_t keyByte = Byte(content, kKeyAt);
    // Size and key have to be read before the header goes.
    content.erase(0, kHeaderSize);
    if (content.size() < size) return std::nullopt;  // the file is cut off
    RestoreBody(content.data(), content.size(), keyByte);
    return content;
}

bool TurnNif(std::string& content, bool restore) {
    if (content.size() < 65) return false;
    content.replace(0, kNifMark.size(), restore ? kNifStart : kNifMark);
    // Bytes 21 to 24 change only if a line break is found at 20 to 63; when there is none, npos
    // fails the test. With the break at 38 it stays in place, so restoring makes the same choice.
    if (content.find('\n', 20) < 64) Add(content, 21, restore ? 0 - kNifShift : kNifShift);
    return true;
}
bool TurnDds(std::string& content, bool restore) {
    if (content.size() < 32) return false;
    content.replace(0, kDdsMark.size(), restore ? kDdsStart : kDdsMark);
    // Shifts the seven words at 4 to 28. The rest of the texture stays as it is.
    for (std::size_t at = 4; at < 32; at += 4) Add(content, at, restore ? kDdsShift : 0 - kDdsShift);
    return true;
}
bool TurnTga(std::string& content, bool restore) {
    if (content.size() < 18) return false;
    const int sign = restore ? -1 : 1;
    const auto words = [&] {
        // Covers bytes 3 to 16 with a growing shift: 0 for the first word, 4951 for the second,
        // 9902 for the third.
        for (int i = 0; i < 7; ++i) Add(content, 3 + i * 2, static_cast<std::uint16_t>(sign * i * kTgaFactor));
    };
    Add(content, 2, static_cast<std::uint8_t>(-sign * kTgaShift));
    // Byte 17 is shifted by the scrambled value of byte 7, so restoring takes the steps in reverse order.
    if (!restore) words();
    Add(content, 17, static_cast<std::uint8_t>(sign * Byte(content, 7)));
    if (restore) words();
    return true;
}

bool Turn(std::string& content, enc_type kind, bool restore) {
    switch (kind) {
        case enc_type::ENC_NIF:
            return TurnNif(content, restore);
        case enc_type::ENC_DDS:
            return TurnDds(content, restore);
        case enc_type::ENC_TGA:
            return TurnTga(content, restore);
        // Tables don't come here; Encrypt and Decrypt handle them before calling Turn.
        default:
            return false;
    }
}

}  // namespace

bool IsForwarded(std::string_view content, enc_type kind) {
    // Guards the reads below and those of DecryptTable. Shorter content counts as plain.
    if (content.size() < kHeaderSize) return false;
    switch (kind) {
        case enc_type::ENC_DEFAULT:
            return content.starts_with("QCR") && content[4] == 1 && content[kEncodingAt] >= 1 &&
                   content[kEncodingAt] <= 3;
        case enc_type::ENC_NIF:
            return content.starts_with(kNifMark);
        case enc_type::ENC_DDS:
            return content.starts_with("QDS");
        case enc_type::ENC_TGA:
            // Images have no mark. Type 2 is scrambled to 224 and is recognized, but so is a UTF-8
            // text whose third byte is 0xE3, or 227.
            return Byte(content, 2) > kTgaThreshold;
        case enc_type::ENC_NONE:
            break;
    }
    return false;
}
enc_type IsForwarded(std::string_view content) {
    // The mark of models begins with that of textures, so models are checked first.
    for (const enc_type kind : {enc_type::ENC_DEFAULT, enc_type::ENC_NIF, enc_type::ENC_DDS, enc_type::ENC_TGA}) {
        if (IsForwarded(content, kind)) return kind;
    }
    return enc_type::ENC_NONE;
}

std::optional<std::string> Encrypt(std::string content, enc_type kind, char16_t key) {
    // A second pass would need two restores, so scrambled content is refused. The key matters only
    // for tables.
    if (IsForwarded(content, kind)) return std::nullopt;
    if (kind == enc_type::ENC_DEFAULT) return EncryptTable(content, key);
    return Turn(content, kind, false) ? std::optional(std::move(content)) : std::nullopt;
}
std::optional<std::string> Decrypt(std::string content, enc_type kind) {
    if (!IsForwarded(content, kind)) return std::nullopt;
    if (kind == enc_type::ENC_DEFAULT) return DecryptTable(std::move(content));
    return Turn(content, kind, true) ? std::optional(std::move(content)) : std::nullopt;
}

static enc_type KindOf(const std::filesystem::path& file) {
    const auto extension = file.extension();
    return extension == ".nif"   ? enc_type::ENC_NIF
           : extension == ".dds" ? enc_type::ENC_DDS
           : extension == ".tga" ? enc_type::ENC_TGA
                                 : enc_type::ENC_DEFAULT;
}
bool ProcessFile(const std::filesystem::path& file, PT direction, char16_t key) {
    const auto content = ReadFile(file);
    if (!content) return false;
    enc_type found = IsForwarded(*content);
    if (found == enc_type::ENC_TGA && KindOf(file) != found) found = enc_type::ENC_NONE;  // texts can look like images
    // PT_ENC never restores and PT_DEC does nothing else. Any other direction switches the file to
    // its opposite state.
    const bool restore = direction != PT::PT_ENC && found != enc_type::ENC_NONE;
    if (direction == PT::PT_DEC && !restore) return false;
    // The file is already in the wanted form, which counts as success without writing.
    if (!restore && IsForwarded(*content, KindOf(file))) return true;

    const auto turned = restore ? Decrypt(*content, found) : Encrypt(*content, KindOf(file), key);
    if (!turned) return false;
    std::error_code failure;
    // The time is taken before writing and put back afterwards, so the file keeps its old date.
    // Errors go to failure and don't change the result.
    const auto time = std::filesystem::last_write_time(file, failure);
    if (!WriteFile(file, *turned)) return false;
    std::filesystem::last_write_time(file, time, failure);
    return true;
}
bool CheckCrypt(const std::filesystem::path& file) {
    const auto content = ReadFile(file);
    // Does a full restore in memory and drops it, so a table that is cut off fails. Models,
    // textures and images also give false, because only the table form is tried.
    return content && Decrypt(*content, enc_type::ENC_DEFAULT);
}

}  // namespace game::NEncrypt
