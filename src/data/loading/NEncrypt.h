// Scrambles data files and restores them. The patcher brings tables in scrambled form; asset files only have the first
// bytes of their header changed. This hides content from a casual look but protects nothing.
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace game::NEncrypt {

enum class enc_type { ENC_NONE, ENC_DEFAULT, ENC_NIF, ENC_DDS, ENC_TGA };  // none, tables, models, textures, images
enum class PT { PT_ENC, PT_DEC, PT_AUTO };

inline constexpr char16_t kRandomKey = 0xFFFF;  // each file gets a key of its own, written into its header

enc_type IsForwarded(std::string_view content);  // how it is scrambled; for TGA images a guess by their third byte
bool IsForwarded(std::string_view content, enc_type kind);
std::optional<std::string> Encrypt(std::string content, enc_type kind, char16_t key = kRandomKey);
std::optional<std::string> Decrypt(std::string content, enc_type kind);

// Scrambles a file or restores it in place, with PT_AUTO whichever applies, and keeps its modification time. With
// PT_ENC, a scrambled file stays as it is. False when a file can't be scrambled, or has nothing to restore.
bool ProcessFile(const std::filesystem::path& file, PT direction, char16_t key = kRandomKey);
bool CheckCrypt(const std::filesystem::path& file);  // whether it is a scrambled table that can be restored

}  // namespace game::NEncrypt
