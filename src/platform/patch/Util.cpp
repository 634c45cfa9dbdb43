/*
 * Computes digests on a separate thread, takes pack names apart, parses status lines and looks up
 * versions in folders. Most pack functions start from GetPackTitle, which removes folder,
 * extension and part, and then cut the title with Before and After. Missing or unreadable numbers
 * become 0 or -1 without an error, so callers have to know which of the two a function uses.
 */
#include "platform/patch/Util.h"

#include <algorithm>
#include <atomic>
#include <filesystem>

#include "core/ByteReader.h"
#include "core/crypto/Cipher.h"
#include "core/system/File.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "platform/patch/Status.h"
#include "platform/patch/WaitFor.h"

namespace game::QPatch::Util {

Result<std::string> GetMD5(const std::string& path) {
    const Result<std::string> digest = DigestOfFile("MD5", path);
    if (!digest) return Failure{digest.Why()};
    return ToHex(*digest);
}

// The caller's vector is held by reference and has to live until the routine ends. It is filled
// only after all files are read, with the digest of file i at index i.
engine::Routine ReadDigests(std::vector<std::string> files, std::vector<std::string>& digests) {
    std::atomic<bool> stop = false;
    auto reading = std::async(std::launch::async, [&] {
        std::vector<std::string> read(files.size());
        for (std::size_t i = 0; i < files.size() && !stop; ++i) {
            if (!IsExistFile(files[i])) continue;
            const Result<std::string> digest = GetMD5(files[i]);
            // This word can't equal a digest in hexadecimal digits, so the file counts as
            // different, while a missing file keeps its empty text.
            read[i] = digest ? *digest : "unreadable";
        }
        return read;
    });
    // Declared last and so destroyed first: the flag is set before the destructor of the future
    // waits for the thread, which then finishes at most the current file. A shared_ptr calls its
    // deleter even for a null pointer.
    const std::shared_ptr<void> stopping(nullptr, [&](void*) { stop = true; });  // if the waiting routine ends early
    co_await WaitFor(reading);
    digests = reading.get();
}

// Without the mark, find gives npos and the whole text is kept, so optional pieces of a name can
// be cut off unconditionally.
static std::string_view Before(std::string_view text, std::string_view mark) {
    return text.substr(0, text.find(mark));
}
// Without the mark the result is empty, unlike in Before. GetPackLevel relies on that to see that
// a level is missing.
static std::string_view After(std::string_view text, std::string_view mark) {
    const auto found = text.find(mark);
    return found == text.npos ? "" : text.substr(found + mark.size());
}

std::string GetPackTitle(std::string_view packName) {
    // Without a slash, npos + 1 wraps to 0 and the whole name is kept. "packs/Pre2.4_2.5[4],1.ZIP"
    // ends up as "pre2.4_2.5[4]".
    const std::string name = ToLower(packName.substr(packName.rfind('/') + 1));
    return std::string(Before(Before(name, ".zip"), ","));
}
bool IsPrepack(std::string_view packName) {
    return packName.find("pre") != packName.npos;
}

float GetPackStartVersion(std::string_view packName) {
    // The views below point into this string, so it has to be a named variable that outlives them.
    const std::string title = GetPackTitle(packName);
    std::string_view version = Before(title, "_");
    if (IsPrepack(version)) version.remove_prefix(3);
    return ParseNumber<float>(version).value_or(0);
}
float GetPackEndVersion(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    // "2.4_2.5[4](1)" becomes "2.5[4](1)" after the underscore, then "2.5(1)" can't arise: the cut
    // at the first bracket leaves "2.5" at once.
    return ParseNumber<float>(Before(Before(After(title, "_"), "["), "(")).value_or(0);
}
int GetPackLevel(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    const std::string_view level = Before(After(title, "["), "]");
    // A name without a level falls back to its language code: "1.0_2.5(3)" gives 3. Only if that
    // is missing too, or the level is no number, is the result -1.
    return level.empty() ? GetPackLangCode(packName) : ParseNumber<int>(level).value_or(-1);
}
int GetPackLangCode(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    return ParseNumber<int>(Before(After(title, "("), ")")).value_or(-1);
}

float GetInfoFileVersion(std::string_view path) {
    const std::string name = ToLower(path.substr(path.rfind('/') + 1));
    return ParseNumber<float>(Before(Before(Before(name, ".txt"), "["), "(")).value_or(-1);
}
int GetInfoFileLevel(std::string_view path) {
    return ParseNumber<int>(Before(After(path, "["), "]")).value_or(-1);
}

Status GetStatus(std::string_view line) {
    const std::vector<std::string_view> values = Split(line, '\t');
    std::size_t place = 0;
    // Past the end of the line this gives empty text, so a short line can't read out of bounds.
    const auto next = [&] { return place < values.size() ? values[place++] : std::string_view(); };
    // The fold runs from left to right, so the order of the arguments is the order of the columns.
    // Moving one shifts the values of the others.
    const auto read = [&]<class... T>(T&... into) { ((into = ParseNumber<T>(next()).value_or(T())), ...); };
    Status status;
    int type = 0;
    status.totalStatus = next();
    read(status.totalDownloadSize, status.totalDownloadProcessedSize, status.totalInstallSize,
         status.totalInstallProcessedSize, status.totalSize, status.totalProcessedSize, status.totalProcessedPercent);
    status.taskStatus = next();
    read(status.taskSize, status.taskProcessedSize);
    next();  // percentage of the task, which isn't kept
    read(status.taskReconnectCount, status.taskReconnectCountMax, type, status.totalTaskCount,
         status.totalTaskProcessedCount, status.totalPackCount, status.totalProcessedPackCount, status.packDownloadSize,
         status.packDownloadProcessedSize, status.packInstallSize, status.packInstallProcessedSize,
         status.fullPackCount);
    status.taskType = static_cast<TASKTYPE>(type);
    return status;
}

bool IsFirstPatch(const std::string& folder) {
    return !IsExistFile(folder + "/PatchedDate.txt");
}
int GetLastVersionFromCacheList(const std::string& folder) {
    const auto content = ReadFile(folder + "/cachelist.txt");
    if (!content) return -1;
    // A list without records gives 0, which differs from the -1 for a list that can't be read.
    int last = 0;
    for (ByteReader reader(*content); reader.Left() > 0;) {
        reader.ReadText();
        const auto version = reader.Read<std::int32_t>();
        reader.Read<std::int64_t>();
        // Tested after all three fields, so a record that breaks off at the end of the file isn't
        // counted.
        if (reader) last = std::max(last, version);
    }
    return last;
}

std::vector<float> GetVersionDir(const std::string& folder) {
    std::vector<float> versions;
    // With an error code a missing folder gives an empty result and no exception.
    std::error_code failure;
    for (const auto& entry : std::filesystem::directory_iterator(folder, failure)) {
        const auto version = ParseNumber<float>(entry.path().filename().string());
        if (version && entry.is_directory(failure)) versions.push_back(*version);
    }
    std::ranges::sort(versions);
    return versions;
}
float GetPreVersion(const std::vector<float>& versions, float version) {
    const auto found = std::ranges::find(versions, version);
    // In 1.0, 1.5, 2.0 the version before 1.5 is 1.0. A version that isn't listed, such as 3.0,
    // gives the last one, 2.0, and an empty list gives 0.
    return found == versions.begin() ? 0 : *std::prev(found);
}
std::vector<float> GetEntryVers(const std::vector<float>& versions, float after, float upTo) {
    // Otherwise the first bound could lie behind the second, which is no valid range.
    if (after > upTo) return {};
    // The list has to be sorted. The lower limit is excluded and the upper one included: of 1.0,
    // 1.5, 2.0, 2.5, after 1.0 and up to 2.0, this gives 1.5 and 2.0.
    return {std::ranges::upper_bound(versions, after), std::ranges::upper_bound(versions, upTo)};
}

}  // namespace game::QPatch::Util
