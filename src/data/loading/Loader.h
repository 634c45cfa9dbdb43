// Reads the files of data tables and texts by their relative path, from the patched folder or the built-in resources.
// Any thread may read.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"
#include "core/system/MappedFile.h"

namespace game::Loader {

inline bool BinaryLoad = false;          // tables are read in binary form; set it before they load
inline bool FileNameEncryption = false;  // patched texts are stored under the MD5 of their names

Result<std::string> ReadAllBytes(std::string_view filePath);   // "qdt/common/common_vip_info_b.qfb"
Result<FileBytes> MapAllBytes(std::string_view filePath);      // the same without a copy in memory
Result<std::string> ReadAllText(std::string_view filePath);    // "qdt/common/common_vip_info.qdt", as UTF-8
Result<std::string> ReadFixedText(std::string_view filePath);  // always from the built-in resources
Result<std::string> ReadResource(const std::string& path);     // a built-in resource by its exact name

}  // namespace game::Loader
