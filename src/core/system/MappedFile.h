// Files without a copy in memory.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

// Bytes, and what holds them: a text or a file.
struct FileBytes {
    FileBytes() = default;
    FileBytes(std::string content);
    std::string_view bytes;
    std::shared_ptr<const void> owner;
};

// Only for files that are replaced by renaming, never written over: what is cut off a mapped file ends the program.
Result<FileBytes> MapFile(const std::string& path);

}  // namespace game
