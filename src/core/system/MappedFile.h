// Maps files into memory instead of copying them.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

// Bytes, and the text or mapped file that keeps them alive.
struct FileBytes {
    FileBytes() = default;
    FileBytes(std::string content);
    std::string_view bytes;
    std::shared_ptr<const void> owner;
};

// Only for files that are replaced by renaming, never overwritten: if a mapped file is truncated, reading the missing
// part ends the program.
Result<FileBytes> MapFile(const std::string& path);

}  // namespace game
