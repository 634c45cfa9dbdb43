// Opens data files: what the patcher brought in scrambled form comes back restored, and texts as UTF-8.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"
#include "core/system/MappedFile.h"

namespace game::Util {

Result<std::string> GetFileStream(const std::string& fullPathName);  // the file's whole content
Result<FileBytes> MapFileStream(const std::string& fullPathName);    // the same; see MapFile
Result<std::string> RestoreContent(std::string content);             // the same for what is in memory already
std::string DecodeText(std::string content);                         // heeds a byte-order mark and takes it away

std::string HashFileName(const std::string& path);  // for folders that keep each file under its name's MD5

}  // namespace game::Util
