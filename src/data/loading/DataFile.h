// Reads data files. Restores those that the patcher brought in scrambled form, and converts texts to UTF-8.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"
#include "core/system/MappedFile.h"

namespace game::Util {

Result<std::string> GetFileStream(const std::string& fullPathName);  // the file's whole content
Result<FileBytes> MapFileStream(const std::string& fullPathName);    // the same without a copy; see MapFile
Result<std::string> RestoreContent(std::string content);             // the same for content that is in memory
std::string DecodeText(std::string content);                         // to UTF-8; removes the byte-order mark

std::string HashFileName(const std::string& path);  // for folders where files are named by the MD5 of their names

}  // namespace game::Util
