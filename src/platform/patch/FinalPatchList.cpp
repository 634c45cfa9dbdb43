/*
 * Turns the server's patch list into a map from path to version, size and digest. Load reads a
 * file, unpacks it if its name ends with .zip, and passes the text to LoadFromText, which turns
 * exceptions into a Result. Rows are decoded in one place, EachFile, which hands each file with
 * its folder to a callback. ReadFinalList2 replaces the previous list, ReadPatchList adds to it,
 * and LoadBuiltInQDT fills a separate static map.
 */
#include "platform/patch/FinalPatchList.h"

#include <archive.h>
#include <archive_entry.h>

#include <algorithm>
#include <memory>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/ListCompressor.h"
#include "platform/patch/PatchServerInfo.h"

namespace game::QPatch {

constexpr std::size_t kMaxTextSize = 256 << 20;

// A number that can't be read becomes 0. "final" in any case becomes VER_FINAL, which as -9999
// compares lower than ordinary versions.
static float ReadVersion(const std::string& text) {
    return ToLower(text) == "final" ? PatchFileInfo::VER_FINAL : ParseData<float>(text).value_or(0);
}

// Either a zip archive with a file "final.patchlist", or a bzip2 stream behind the length of the text.
static Result<std::string> Unpack(std::string_view bytes) {
    const std::unique_ptr<archive, decltype(&archive_read_free)> packed(archive_read_new(), archive_read_free);
    const bool isZip = bytes.starts_with("PK\3\4");
    if (isZip) {
        archive_read_support_format_zip_seekable(packed.get());
    } else {
        archive_read_support_format_raw(packed.get());
        archive_read_support_filter_bzip2(packed.get());
        // Skips the length, which isn't part of the bzip2 data; min keeps remove_prefix within
        // bounds when fewer than 4 bytes came.
        bytes.remove_prefix(std::min<std::size_t>(bytes.size(), 4));
    }
    archive_read_open_memory(packed.get(), bytes.data(), bytes.size());
    archive_entry* entry = nullptr;
    while (archive_read_next_header(packed.get(), &entry) == ARCHIVE_OK) {
        const char* const name = archive_entry_pathname(entry);
        if (isZip && ToLower(name ? name : "").find("final.patchlist") == std::string::npos) continue;
        std::string text, chunk(1 << 18, '\0');
        la_ssize_t size = 0;
        while ((size = archive_read_data(packed.get(), chunk.data(), chunk.size())) > 0 && text.size() < kMaxTextSize)
            text.append(chunk, 0, static_cast<std::size_t>(size));
        // 0 marks the end of the entry. A negative size is a read error, and a positive one means
        // the text had reached kMaxTextSize while data was still coming; both give up without a
        // look at further entries.
        if (size == 0) return text;
        break;
    }
    return Error("no patch list in the archive");
}

Result<> FinalPatchList::Load(const std::string& file) {
    Result<std::string> content = ReadFile(file);
    // The name decides whether to unpack and the first bytes decide how, so a bzip2 stream named
    // .zip works too.
    if (content && ToLower(file).ends_with(".zip")) content = Unpack(*content);
    if (!content) return Failure{content.Why()};
    return LoadFromText(std::move(*content));
}

Result<> FinalPatchList::LoadFromText(std::string text) {
    NDataReader reader;
    if (const auto read = reader.LoadFrom(std::move(text)); !read) return read;
    try {
        ReadFinalList2(reader);
        return {};
    } catch (const std::exception& failure) {
        return Error(failure.what());
    }
}

struct Columns {  // -1: the list has no such column
    int crc, level, language, prepack;
};
// Calls add(folder, name, info) for each file. A row such as "?/data/ui" isn't a file but sets the
// folder to "/data/ui" for the rows after it. Name, version, size and platform are in columns 0 to
// 3; the others are where `columns` says.
template <class Add>
static void EachFile(const NDataReader& reader, bool isShort, const Columns& columns, const Add& add) {
    std::string folder;
    for (const NDataRow& row : reader["FinalList2"]) {
        const std::string name = isShort ? ListCompressor::Expand(row[0].str) : row[0].str;
        if (name.starts_with('?')) {
            folder = name.substr(1);
            continue;
        }
        PatchFileInfo info;
        info.Version = ReadVersion(row[1].str);
        info.FileSize = row.GetColumn<int>(2).value_or(0);
        const std::string platform = row[3];
        if (platform.size() == 1 && std::string_view("ACIW").find(platform[0]) != std::string_view::npos)
            info.PlatfromChar = platform[0];
        // An absent column keeps the default of PatchFileInfo, such as LangCode -1 for all
        // languages, whereas an unreadable number in a present column becomes 0.
        if (columns.crc != -1) info.CRC = row[columns.crc].str;
        if (columns.level != -1) info.PatchLevel = row.GetColumn<int>(columns.level).value_or(0);
        if (columns.language != -1) info.LangCode = row.GetColumn<int>(columns.language).value_or(0);
        if (columns.prepack != -1) info.bUsePrepack = row.GetColumn<bool>(columns.prepack).value_or(false);
        add(folder, name, std::move(info));
    }
}

std::string PatchFileInfo::VersionString() const {
    return Version == VER_FINAL ? "final" : *Format("{0}", Version);
}
std::string PatchFileInfo::ToString() const {
    return *Format("{0} {1} {2} {3} {4} {5}", CRC, std::string_view(&PlatfromChar, 1), PatchLevel, LangCode,
                   VersionString(), bUseCustomCache);
}

void FinalPatchList::ReadFinalList2(NDataReader& reader) {
    const float version = ReadVersion(reader["Header"]["PatchVersion"].str);
    const bool isShort = reader["Header"]["UseListCompressor"];
    // Checked before anything is cleared, so a text without this section leaves the previous list
    // in place.
    if (!reader["FinalList2"]) throw std::runtime_error("the patch list lists no files");
    Version = version;
    FilesList.clear();
    preResourceLastVersionList.clear();
    preResourceAllVersionList.clear();
    reader.ReadFieldNames();
    const Columns columns{reader.GetFieldIndex("CRC"), reader.GetFieldIndex("PatchLevel"),
                          reader.GetFieldIndex("LangCode"), reader.GetFieldIndex("UsePrepack")};
    EachFile(reader, isShort, columns, [&](const std::string& folder, const std::string& name, PatchFileInfo info) {
        if (info.bUsePrepack) preResourceLastVersionList.insert(info.Version);
        const std::string path = folder.ends_with('/') ? folder + name : folder + "/" + name;
        // Has to come before try_emplace, which copies info into the map.
        if (CheckCustomCacheInfo) info.bUseCustomCache = CheckCustomCacheInfo(path);
        const auto [known, isNew] = FilesList.try_emplace(path, info);
        if (isNew) return;
        QDebug::LogError("Warning - duplicated patch list item : {0} / already:{1} new:{2}", path,
                         known->second.Version, info.Version);
        // Of two rows for one path the higher version wins; on a tie the first stays.
        if (info.Version > known->second.Version) known->second = info;
    });
    for (const NDataRow& row : reader["prepackVersionList"]) preResourceAllVersionList.insert(row[0]);
}

// Doesn't clear FilesList or set Version, so the rows merge into what is already there, and a
// higher version replaces a lower one.
void FinalPatchList::ReadPatchList(const NDataReader& reader) {
    EachFile(reader, false, {-1, -1, -1, -1}, [&](const std::string& folder, const std::string& name, auto info) {
        const std::string path = folder.ends_with('/') ? folder + name : folder + "/" + name;
        if (path.find("duplicationfilelist") != path.npos) return;
        const auto [known, isNew] = FilesList.try_emplace(path, info);
        if (!isNew && info.Version > known->second.Version) known->second = info;
    });
}

int FinalPatchList::GetVersionCount(float version) const {
    return static_cast<int>(
        std::ranges::count_if(FilesList, [&](const auto& file) { return file.second.Version == version; }));
}
// Turns "Data\UI\main.qdt" into "/data/ui/main.qdt". Reading the list doesn't change the case of
// its paths, so the lookup counts on lower-case ones there. The pointer goes into FilesList and
// dangles once ReadFinalList2 clears it.
const PatchFileInfo* FinalPatchList::GetPatchFileInfo(std::string_view resFileName) const {
    std::string path = ToLower(resFileName);
    std::ranges::replace(path, '\\', '/');
    if (!path.starts_with('/')) path.insert(0, "/");
    const auto found = FilesList.find(path);
    return found == FilesList.end() ? nullptr : &found->second;
}

bool FinalPatchList::LoadBuiltInQDT(SystemInfo& systemInfo) {
    BuiltInFiles.clear();
    NDataReader reader;
    // A build without such a list is a normal case and counts as success.
    if (!reader.LoadFromResources("final.patchlist")) return true;
    try {
        const float version = ReadVersion(reader["Header"]["PatchVersion"].str);
        if (version != PatchFileInfo::VER_FINAL) systemInfo.defaultVersion = version;  // no step begins at "final"
        constexpr Columns kColumns{4, 5, 6, 7};
        EachFile(reader, reader["Header"]["UseListCompressor"], kColumns,
                 [](const std::string&, const std::string& name, PatchFileInfo info) {
                     // The key has no folder, so of two files with the same name the later row
                     // stays.
                     BuiltInFiles.insert_or_assign(name, std::move(info));
                 });
        return static_cast<bool>(reader["FinalList2"]);
    } catch (const std::exception& failure) {
        QDebug::LogError("The process failed: {0}", failure);
        return false;
    }
}

}  // namespace game::QPatch
