/*
 * Provides file contents as a view plus an owner. Copies of FileBytes share the owner, and the
 * view is valid as long as one of them lives.
 */
#include "core/system/MappedFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace game {

FileBytes::FileBytes(std::string content) {
    // The text moves to its final place before the view is taken, as moving a short string changes
    // its address.
    const auto text = std::make_shared<const std::string>(std::move(content));
    bytes = *text;
    owner = text;
}

Result<FileBytes> MapFile(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts = {};
    const bool isFile = file >= 0 && fstat(file, &facts) == 0 && S_ISREG(facts.st_mode);
    const auto size = static_cast<std::size_t>(facts.st_size);
    void* const start = isFile && size ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    // The mapping outlives the descriptor.
    if (file >= 0) close(file);
    // mmap refuses a length of zero, so an empty file is answered without it.
    if (isFile && !size) return FileBytes();
    if (start == MAP_FAILED) return Error(path, " cannot be read");
    FileBytes mapped;
    mapped.bytes = {static_cast<const char*>(start), size};
    mapped.owner = std::shared_ptr<const void>(start, [size](void* memory) { munmap(memory, size); });
    return mapped;
}

}  // namespace game
