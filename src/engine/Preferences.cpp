/*
 * Keeps keys and texts in memory and mirrors every change to a log file. Reading replays that log
 * into m_values; from then on lookups use only memory, while set and remove change the map first
 * and then append one record. Rewrite replaces the log by one record per living key, which drops
 * outdated records and repairs a damaged end. A closed m_file means that the next change has to
 * rewrite everything, and m_readable being false keeps all changes in memory only.
 */
#include "engine/Preferences.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <cerrno>
#include <charconv>
#include <cstring>
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/Application.h"
#include "engine/Log.h"

namespace engine {

// The file is a sequence of changes, each with its own checksums. For each key, the last change counts.
struct ChangeHeader {
    std::uint32_t headerSum;  // of the rest of the header, so that the next intact change is found after a damaged one
    // Of the key and the value together.
    std::uint32_t dataSum;
    std::uint32_t keySize;
    // An empty text has size 0, so it stays distinct from a removal.
    std::uint32_t valueSize;  // kRemoved: the key is removed
};
static constexpr std::uint32_t kRemoved = ~0u;
static constexpr std::size_t kSpareSize = 1 << 20;  // bytes of outdated changes that aren't worth a rewrite

static std::uint32_t Sum(const void* data, std::size_t size) {
    return static_cast<std::uint32_t>(crc32_z(0, static_cast<const Bytef*>(data), size));
}
// Leaves out the sum itself, which is the first field, but covers dataSum and both sizes.
static std::uint32_t HeaderSum(const ChangeHeader& header) {
    return Sum(&header.dataSum, sizeof header - sizeof header.headerSum);
}
// The header takes 16 bytes, so the key "hp" with the text "100" counts 16 + 2 + 3 = 21.
static std::size_t SizeOf(std::string_view key, std::string_view value) {
    return sizeof(ChangeHeader) + key.size() + value.size();
}

// Appends one record; a null value records a removal. Space for the header is reserved first and
// filled last, because headerSum covers dataSum and dataSum needs the key and value in place. The
// start is kept as an offset since appending may move the text.
static void AddChange(std::string& to, std::string_view key, const std::string_view* value) {
    const std::size_t start = to.size();
    ChangeHeader header{0, 0, static_cast<std::uint32_t>(key.size()),
                        value ? static_cast<std::uint32_t>(value->size()) : kRemoved};
    to.append(sizeof header, '\0').append(key);
    if (value) to.append(*value);
    header.dataSum = Sum(to.data() + start + sizeof header, to.size() - start - sizeof header);
    header.headerSum = HeaderSum(header);
    std::memcpy(to.data() + start, &header, sizeof header);
}

// The views point into the text that was given to ReadChange, which must outlive them.
struct Change {
    std::string_view key;
    std::optional<std::string_view> value;
    std::size_t size = 0;
};
// CutOff: the text ends before the change does. Bad: a checksum doesn't match.
enum class ReadState { Good, CutOff, Bad };

// Sets `change` only when it returns Good. The header's sum is checked before its sizes are used,
// so damaged sizes aren't taken for a change that was cut off.
static ReadState ReadChange(std::string_view from, Change& change) {
    ChangeHeader header;
    if (from.size() < sizeof header) return ReadState::CutOff;
    std::memcpy(&header, from.data(), sizeof header);
    if (header.headerSum != HeaderSum(header)) return ReadState::Bad;
    const std::size_t valueSize = header.valueSize == kRemoved ? 0 : header.valueSize;
    from.remove_prefix(sizeof header);
    if (from.size() < header.keySize + valueSize) return ReadState::CutOff;
    if (header.dataSum != Sum(from.data(), header.keySize + valueSize)) return ReadState::Bad;
    change = {from.substr(0, header.keySize), {}, sizeof header + header.keySize + valueSize};
    if (header.valueSize != kRemoved) change.value = from.substr(header.keySize, valueSize);
    return ReadState::Good;
}

// A single write may take only part of the data or be interrupted by a signal, so it goes on until
// nothing is left.
static bool WriteAll(int file, std::string_view data) {
    while (!data.empty()) {
        const ssize_t written = ::write(file, data.data(), data.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        data.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

Preferences::Preferences(std::string path) : m_path(std::move(path)) {
    Read();
}

Preferences::~Preferences() {
    if (m_file >= 0) ::close(m_file);
}

// Replays the file from its start, so later changes overwrite earlier ones. A missing file is a
// normal first start; any other failure to open it turns off writing, so that a file that couldn't
// be read isn't replaced by an empty one.
void Preferences::Read() {
    m_file = ::open(m_path.c_str(), O_RDWR | O_APPEND | O_CLOEXEC);
    struct stat facts {};
    if (m_file < 0 || ::fstat(m_file, &facts) != 0) {
        if (errno == ENOENT) return;  // the first change creates the file
        log(m_path + " cannot be opened: " + std::strerror(errno));
        m_damaged = true;
        m_readable = false;
        return;
    }
    ::fchmod(m_file, S_IRUSR | S_IWUSR);
    std::string content(static_cast<std::size_t>(facts.st_size), '\0');
    std::size_t size = 0;
    while (size < content.size()) {
        const ssize_t got = ::read(m_file, content.data() + size, content.size() - size);
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) break;
        size += static_cast<std::size_t>(got);
    }
    // Fewer bytes than the file's size means that reading failed or ended early.
    m_damaged = size < content.size();
    content.resize(size);

    bool whole = !m_damaged;
    Change change;
    for (std::string_view rest = content; !rest.empty();) {
        const ReadState state = ReadChange(rest, change);
        if (state == ReadState::Good) {
            if (change.value) {
                m_values.insert_or_assign(std::string(change.key), std::string(*change.value));
            } else if (const auto found = m_values.find(change.key); found != m_values.end()) {
                m_values.erase(found);
            }
            rest.remove_prefix(change.size);
            continue;
        }
        whole = false;
        if (state == ReadState::CutOff) break;  // the program was killed while it wrote this change
        m_damaged = true;
        // Moves on byte by byte until a header with a matching sum turns up. With fewer than 16
        // bytes left ReadChange returns CutOff, which ends this search and then the outer loop.
        do {
            rest.remove_prefix(1);
        } while (ReadChange(rest, change) == ReadState::Bad);
    }
    // The difference between these two sizes is what outdated changes take up; Append and purge
    // decide by it.
    m_fileSize = content.size();
    for (const auto& [key, value] : m_values) m_usedSize += SizeOf(key, value);
    if (m_damaged) log(m_path + " is damaged; what can be read is kept");
    // Behind a change that was cut off, others would be lost. Once the file is closed, the next writes everything anew.
    if (!whole && !Rewrite() && m_file >= 0) ::close(std::exchange(m_file, -1));
}

// Writes a new file that then replaces the old one, so that there is a complete file at any moment.
bool Preferences::Rewrite() {
    // Built from m_values alone, so callers must have made their change there before.
    std::string content;
    for (const auto& [key, value] : m_values) {
        const std::string_view text = value;
        AddChange(content, key, &text);
    }
    const std::string beside = m_path + ".new", folder = std::filesystem::path(m_path).parent_path();
    std::error_code failure;
    if (!folder.empty()) std::filesystem::create_directories(folder, failure);
    const int file = ::open(beside.c_str(), O_RDWR | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, S_IRUSR | S_IWUSR);
    // The new file must be on the disk before it takes the old name, or a loss of power could
    // leave that name on incomplete content. On failure m_file isn't touched, so an old file that
    // is still open remains in use.
    if (file < 0 || !WriteAll(file, content) || ::fsync(file) != 0 || ::rename(beside.c_str(), m_path.c_str()) != 0) {
        log(m_path + " cannot be written: " + std::strerror(errno));
        if (file >= 0) ::close(file);
        ::unlink(beside.c_str());
        return false;
    }
    // The renaming is an entry in the folder, so the folder has to be synced as well.
    if (const int at = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); at >= 0) {
        ::fsync(at);
        ::close(at);
    }
    // The old descriptor refers to the replaced file; later changes must go to the new one.
    if (m_file >= 0) ::close(m_file);
    m_file = file;
    m_fileSize = m_usedSize = content.size();
    return true;
}

// Expects m_values and m_usedSize to be up to date already. With 100,000 used bytes, a rewrite is
// due once the file exceeds 400,000 + 1,048,576 bytes. If that rewrite fails while the old file is
// open, the change is appended there as usual.
void Preferences::Append(std::string_view key, const std::string_view* value) {
    if (!m_readable) return;
    const bool outdated = m_fileSize > 4 * m_usedSize + kSpareSize;
    if ((m_file < 0 || outdated) && Rewrite()) return;  // the new file already has this change
    if (m_file < 0) return;
    std::string change;
    AddChange(change, key, value);
    if (WriteAll(m_file, change)) {
        m_fileSize += change.size();
        return;
    }
    // Part of the change may be in the file. Once the file is closed, the next change writes everything anew.
    log(m_path + " cannot be written: " + std::strerror(errno));
    ::close(std::exchange(m_file, -1));
}

const std::string* Preferences::Find(std::string_view key) const {
    const auto found = m_values.find(key);
    return found == m_values.end() ? nullptr : &found->second;
}

// Accepts a text only if the number fills it completely: "12" is read as 12, while "12a", " 12",
// an empty text or a number out of range give the fallback.
template <class Number>
static Number ParseOr(const std::string* text, Number fallback) {
    Number number{};
    if (!text) return fallback;
    const auto [end, failure] = std::from_chars(text->data(), text->data() + text->size(), number);
    return failure == std::errc() && end == text->data() + text->size() ? number : fallback;
}

std::string Preferences::get(std::string_view key, std::string_view fallback) const {
    const std::string* const found = Find(key);
    return found ? *found : std::string(fallback);
}
int Preferences::get(std::string_view key, int fallback) const {
    return ParseOr(Find(key), fallback);
}
float Preferences::get(std::string_view key, float fallback) const {
    return ParseOr(Find(key), fallback);
}

void Preferences::set(std::string_view key, std::string_view value) {
    const auto found = m_values.find(key);
    if (found != m_values.end()) {
        // Setting the same text again doesn't make the file grow.
        if (found->second == value) return;
        // For a shorter text the unsigned difference wraps round, and the sum still comes out
        // right: from 5 to 3 characters, m_usedSize falls by 2.
        m_usedSize += value.size() - found->second.size();
        found->second = value;
    } else {
        m_usedSize += SizeOf(key, value);
        m_values.emplace(key, value);
    }
    Append(key, &value);
}
void Preferences::set(std::string_view key, int value) {
    set(key, std::to_string(value));
}
void Preferences::set(std::string_view key, float value) {
    // Without a given precision, to_chars writes the shortest text that reads back as the same
    // float, such as "0.1".
    char text[32];
    set(key, std::string_view(text, std::to_chars(text, std::end(text), value).ptr));
}

void Preferences::remove(std::string_view key) {
    const auto found = m_values.find(key);
    // A key that doesn't exist needs no record in the file.
    if (found == m_values.end()) return;
    m_usedSize -= SizeOf(key, found->second);
    const std::string kept(key);  // `key` may refer to the text that is erased here
    m_values.erase(found);
    Append(kept, nullptr);
}

// Writes an empty file instead of one removal per key, so the old texts don't stay behind in it.
void Preferences::removeAll() {
    m_values.clear();
    m_usedSize = 0;
    if (m_readable) Rewrite();
}

// Appended changes have reached the system but perhaps not the disk, which fdatasync makes sure
// of. Without an open file everything is written anew, unless there is nothing to keep.
void Preferences::save() {
    if (m_file >= 0) {
        ::fdatasync(m_file);
    } else if (m_readable && !m_values.empty()) {
        Rewrite();
    }
}

void Preferences::purge() {
    // Equal sizes mean that the file holds no outdated changes.
    if (m_readable && m_fileSize > m_usedSize) Rewrite();
}

static std::unique_ptr<Preferences> s_preferences;

// Created at the first call. A reference from here is invalid after closePreferences.
Preferences& preferences() {
    if (!s_preferences) s_preferences = std::make_unique<Preferences>(dataFolder() + "/preferences");
    return *s_preferences;
}
void closePreferences() {
    s_preferences.reset();
}

}  // namespace engine
