// Zip archives of a single file, with a password if one is given.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game::ZQCompress {

bool IsPkZipCompressedData(std::string_view data);
bool IsGZipCompressedData(std::string_view data);
bool IsCompressed(std::string_view data);  // in either format
bool IsCompressedFile(const std::string& fileName);

Result<> Compress(const std::string& fullPathName, const std::string& outputFilename, int compressLevel,
                  const std::string& password = {});
// These extract the first file of the archive.
Result<std::string> Extract(const std::string& filename, const std::string& password = {});
Result<std::string> ExtractFrom(std::string_view archive, const std::string& password = {});  // in memory
Result<> Extract(const std::string& filename, const std::string& outputFilename, const std::string& password);

}  // namespace game::ZQCompress
