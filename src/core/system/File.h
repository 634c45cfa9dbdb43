// Reads and writes whole files.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

bool IsExistFile(const std::filesystem::path& path);
Result<std::string> ReadFile(const std::filesystem::path& path);
// Creates missing folders, writes a temporary file and renames it, so that no reader ever sees half a file.
Result<> WriteFile(const std::filesystem::path& path, std::string_view content);

}  // namespace game
