// Whole files, read and written at once.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

bool IsExistFile(const std::filesystem::path& path);
Result<std::string> ReadFile(const std::filesystem::path& path);
// Makes missing folders, writes beside the file and renames, so that no reader ever meets half a file.
Result<> WriteFile(const std::filesystem::path& path, std::string_view content);

}  // namespace game
