// Unpacks a zip archive into a folder, on threads of its own from the moment it is made. Each file appears whole or not
// at all, and nothing is written when a name in the archive would leave the folder.
//     Unpacker unpacker(archive, folder, listedSize);
//     co_await engine::until([&] { return unpacker.IsDone(); });
//     if (const auto unpacked = unpacker.Outcome(); !unpacked) ...
#pragma once
#include <atomic>
#include <cstdint>
#include <future>
#include <string>
#include <vector>

#include "core/Result.h"

namespace game::QPatch {

class Unpacker {
public:
    Unpacker(std::string archive, std::string folder, std::int64_t maxSize);
    ~Unpacker();  // stops the unpacking

    bool IsDone() const;
    std::int64_t UnpackedSize() const { return m_size; }               // so far
    Result<> Outcome();                                                // waits for the end; call it once
    const std::vector<std::string>& Files() const { return m_files; }  // valid once it is done; in the archive's order

private:
    Result<> Unpack();
    Result<> UnpackFiles(std::atomic<std::size_t>& next);

    const std::string m_archive, m_folder;
    const std::int64_t m_maxSize;
    std::vector<std::string> m_files;
    std::atomic<std::int64_t> m_size = 0;
    std::atomic<bool> m_stop = false;
    std::future<Result<>> m_work;  // must be the last member: it uses the others
};

}  // namespace game::QPatch
