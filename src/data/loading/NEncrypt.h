// Scrambles data files and restores them. The patcher brings tables in scrambled form; asset files only have the first
// bytes of their own header disturbed. This hides content from a casual look and protects nothing.
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace game::NEncrypt {

enum class enc_type { ENC_NONE, ENC_DEFAULT, ENC_NIF, ENC_DDS, ENC_TGA };  // tables; models, textures and images
enum class PT { PT_ENC, PT_DEC, PT_AUTO };

inline constexpr char16_t kRandomKey = 0xFFFF;  // each file gets a key of its own, written into its header

enc_type IsForwarded(std::string_view content);  // how it is scrambled; TGA images only by a guess at their third byte
bool IsForwarded(std::string_view content, enc_type kind);
std::optional<std::string> Encrypt(std::string content, enc_type kind, char16_t key = kRandomKey);
std::optional<std::string> Decrypt(std::string content, enc_type kind);

// Scrambles, restores or turns round a file where it lies and keeps its time; false when there was nothing to do it to.
bool ProcessFile(const std::filesystem::path& file, PT direction, char16_t key = kRandomKey);
bool CheckCrypt(const std::filesystem::path& file);  // a scrambled table that restores

}  // namespace game::NEncrypt
