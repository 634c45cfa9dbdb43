/*
 * Reads and writes whole files and returns file system trouble as an Error. WriteFile fills a
 * neighbour file and renames it over the target; ReadFile takes no lock and relies on that.
 */
#include "core/system/File.h"

#include <array>
#include <fstream>
#include <mutex>

namespace game {

bool IsExistFile(const std::filesystem::path& path) {
    std::error_code failure;
    // A folder or an unreadable path gives false, not an exception.
    return std::filesystem::is_regular_file(path, failure);
}

Result<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code failure;
    const auto size = std::filesystem::file_size(path, failure);
    if (failure) return Error(path.string(), ": ", failure.message());
    std::string content(size, '\0');
    std::ifstream file(path, std::ios::binary);
    // Also fails when the file has shrunk since its size was taken.
    if (!file.read(content.data(), static_cast<std::streamsize>(size))) return Error(path.string(), " cannot be read");
    return content;
}

Result<> WriteFile(const std::filesystem::path& path, std::string_view content) {
    // Only one thread at a time writes a file. The temporary file always has the same name, so that one left by a
    // killed program is overwritten.
    static std::array<std::mutex, 16> mutexes;
    // Equal paths get the same mutex. Different ones may share one, which only costs waiting.
    const std::lock_guard lock(mutexes[std::filesystem::hash_value(path) % mutexes.size()]);
    std::filesystem::path beside = path;
    beside += ".new";
    std::error_code failure;
    // A failure here is passed over, as opening the file below then fails too.
    std::filesystem::create_directories(path.parent_path(), failure);
    {
        std::ofstream file(beside, std::ios::binary);
        // Flushed before the check, so that a full disk is noticed before the old file is
        // replaced.
        file.write(content.data(), static_cast<std::streamsize>(content.size())).flush();
        if (!file) {
            std::filesystem::remove(beside, failure);
            return Error(path.string(), " cannot be written");
        }
    }
    std::filesystem::rename(beside, path, failure);
    if (!failure) return {};
    // Built before the clean-up, which overwrites `failure`.
    const Failure why = Error(path.string(), ": ", failure.message());
    std::filesystem::remove(beside, failure);
    return why;
}

}  // namespace game
