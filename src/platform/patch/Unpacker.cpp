/*
 * Works in two stages on background threads. The constructor starts Unpack, which reads all names,
 * refuses bad ones and creates the folders; then one or more threads run UnpackFiles and draw file
 * numbers from a shared counter. The list of files is complete before the second stage and stays
 * unchanged, so the threads read it without a lock. The atomics for size and stop connect the
 * threads with each other and with the owner. Errors travel back through the futures to Outcome.
 */
#include "platform/patch/Unpacker.h"

#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <locale.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>
#include <set>
#include <thread>

#include "data/settings/GamePath.h"

namespace game::QPatch {

using Archive = std::unique_ptr<archive, decltype(&archive_read_free)>;

// Each thread that reads the archive has to call this itself: uselocale affects only the calling
// thread, and a handle has a single read position.
static Archive Open(const std::string& file) {
    // The library reads names in the encoding of the thread's locale, and the program's locale is ASCII.
    static const locale_t utf8 = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    ::uselocale(utf8);
    Archive zip(archive_read_new(), archive_read_free);
    archive_read_support_format_zip_seekable(zip.get());
    archive_read_set_options(zip.get(), "hdrcharset=UTF-8");
    archive_read_open_filename(zip.get(), file.c_str(), 1 << 16);  // a failure shows at the first entry
    return zip;
}
static Failure WhatFailed(archive* zip, const std::string& file) {
    // The library may have no message, in which case this is null.
    const char* const why = archive_error_string(zip);
    return Error(file, ": ", why ? why : "damaged");
}

Unpacker::Unpacker(std::string archive, std::string folder, std::int64_t maxSize)
    : m_archive(std::move(archive)),
      m_folder(std::move(folder)),
      m_maxSize(maxSize),
      m_work(std::async(std::launch::async, [this] { return Unpack(); })) {}

Unpacker::~Unpacker() {
    // Threads that write files give up at their next block. The future from std::async then waits
    // in its destructor, before the members that the threads use are gone.
    m_stop = true;
}

bool Unpacker::IsDone() const {
    // A wait of zero only asks. It needs a valid future, so it must not be called after Outcome,
    // whose get() empties it.
    return m_work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
Result<> Unpacker::Outcome() {
    // get() rethrows what the thread threw, for example when a folder can't be created, and it
    // becomes an ordinary failure here.
    try {
        return m_work.get();
    } catch (const std::exception& failure) {
        return Error(m_archive, ": ", failure.what());
    }
}

Result<> Unpacker::Unpack() {
    const Archive zip = Open(m_archive);
    std::set<std::string> folders, names;
    archive_entry* entry = nullptr;
    int read = 0;
    // Warnings are accepted. The end of the archive is a positive code and would pass the first
    // comparison, so it needs its own test.
    while ((read = archive_read_next_header(zip.get(), &entry)) >= ARCHIVE_WARN && read != ARCHIVE_EOF) {
        const char* const utf8 = archive_entry_pathname_utf8(entry);
        std::string name = utf8 ? utf8 : "";
        std::ranges::replace(name, '\\', '/');
        if (name.empty() || name.ends_with('/') || !GamePath::IsForDownloads(name))
            return Error(m_archive, " holds what is no file of the folder: ", name);
        // Normalizing makes "a/./b" and "a/b" the same path, so that the comparison of counts
        // below notices the duplicate.
        const std::filesystem::path file = (std::filesystem::path(m_folder) / name).lexically_normal();
        folders.insert(file.parent_path());
        names.insert(file);
        // Entry n of the archive gets index n, without gaps. UnpackFiles finds its entries by this
        // rule.
        m_files.push_back(file);
    }
    if (read != ARCHIVE_EOF) return WhatFailed(zip.get(), m_archive);
    for (const std::string& folder : folders) std::filesystem::create_directories(folder);

    // A file that the archive holds twice is written twice, so the order matters.
    const bool isOrdered = names.size() < m_files.size();
    // The core count may be reported as 0, hence the lower bound. 20 files allow at most 20 / 8 +
    // 1 = 3 threads, however many cores there are.
    const std::size_t threads =
        isOrdered ? 1 : std::clamp<std::size_t>(std::thread::hardware_concurrency(), 1, m_files.size() / 8 + 1);
    std::atomic<std::size_t> next = 0;
    // Declared after the counter and so destroyed before it: if an exception leaves this method,
    // the futures wait for their threads while the counter still exists.
    std::vector<std::future<Result<>>> others;
    for (std::size_t i = 1; i < threads; ++i)
        others.push_back(std::async(std::launch::async, [&] { return UnpackFiles(next); }));
    Result<> result = UnpackFiles(next);
    for (auto& other : others) {
        // A thread that was merely told to stop reports success, so each result is looked at and a
        // failure replaces a success.
        if (const Result<> unpacked = other.get(); !unpacked) result = unpacked;
    }
    // A failing thread that sets the flag also returns an error, so the flag without an error
    // means that the destructor asked for the stop.
    if (m_stop && result) return Error(m_archive, ": stopped");
    // Only what has reached the disk may be recorded as installed.
    if (const int folder = ::open(m_folder.c_str(), O_RDONLY | O_DIRECTORY); result && folder != -1) {
        ::syncfs(folder);
        ::close(folder);
    }
    return result;
}

// Each thread reads the archive by itself and takes the next file that no other thread has taken.
Result<> Unpacker::UnpackFiles(std::atomic<std::size_t>& next) {
    const Archive zip = Open(m_archive);
    std::size_t at = 0;
    for (std::size_t mine = next++; mine < m_files.size(); mine = next++) {
        archive_entry* entry = nullptr;
        // The numbers a thread draws only grow, so it can read forwards. After entry 0 it may draw
        // 3: the headers 1, 2 and 3 are read, and the last one is its file.
        for (; at <= mine; ++at) {
            if (archive_read_next_header(zip.get(), &entry) < ARCHIVE_WARN) return WhatFailed(zip.get(), m_archive);
        }
        const std::string beside = m_files[mine] + ".new";
        std::ofstream file(beside, std::ios::binary);
        const void* block = nullptr;
        std::size_t size = 0;
        la_int64_t offset = 0;
        int read = 0;
        while ((read = archive_read_data_block(zip.get(), &block, &size, &offset)) == ARCHIVE_OK) {
            if (m_stop) return {};  // the reason is known where it was stopped
            // The sum covers all threads. With a limit of 1000 and 900 counted, a block of 200
            // makes 1100 and ends the work before it is written.
            if ((m_size += static_cast<std::int64_t>(size)) > m_maxSize) {
                m_stop = true;
                return Error(m_archive, " holds more than it should");
            }
            if (!file.write(static_cast<const char*>(block), static_cast<std::streamsize>(size))) break;
        }
        // Closing flushes the buffer, so a full disk may show only now. The stream is therefore
        // tested afterwards.
        file.close();
        if (!file || read != ARCHIVE_EOF) {
            m_stop = true;  // for the other threads
            std::filesystem::remove(beside);
            return file ? WhatFailed(zip.get(), m_archive) : Error(m_files[mine], " cannot be written");
        }
        // Both names are in one folder, so this replaces an older file in a single step.
        std::filesystem::rename(beside, m_files[mine]);
    }
    return {};
}

}  // namespace game::QPatch
