/*
 * Checks installed files against the server's digest list and notes what has to be fetched again.
 * Run downloads the list, ListFiles reduces it to the files that the server's patterns, the patch
 * level and the language select, and their digests are compared by index. Depending on the mode,
 * broken files are then written to a list for Launcher's next run, or the installed version is
 * lowered to one that FindRollBackVersion finds. Launcher reads PatchErrorLevel and ErrorString
 * after Run has ended.
 */
#include "platform/patch/FileVerifier.h"

#include <algorithm>
#include <filesystem>

#include "core/Enums.h"
#include "core/system/File.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/settings/GamePath.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/DownloderAsyncMK2.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

FileVerifier::FileVerifier(Launcher& owner) : PatchErrorLevel(ERRORLEVEL::SUCCESS), m_owner(owner) {}

// Folders end with a slash; the root is "/".
static bool FitsFolder(std::string_view pattern, std::string_view folder) {
    if (pattern.ends_with('*')) return folder.starts_with(pattern.substr(0, pattern.size() - 1));
    const auto slash = pattern.rfind('/');
    return folder == (slash == pattern.npos ? "/" : pattern.substr(0, slash + 1));
}
static bool FitsFile(std::string_view pattern, std::string_view name) {
    if (pattern.ends_with('*') || pattern.ends_with('/')) return true;
    if (pattern.find('*') != pattern.npos) {
        const auto dot = name.rfind('.');
        return dot != name.npos && name.substr(dot) == pattern.substr(std::min(pattern.rfind('.'), pattern.size()));
    }
    return name == pattern.substr(pattern.rfind('/') + 1);
}

Result<std::vector<FileVerifier::ListedFile>> FileVerifier::ListFiles(std::string list) const {
    NDataReader reader;
    if (const auto read = reader.LoadFrom(std::move(list)); !read) return Failure{read.Why()};
    const NDataSection rows = reader["FinalList2"];
    if (!rows) return Error("final.patchlist.txt lists no files");
    std::vector<std::string> patterns = m_owner.fileVerifierInfo.verifyFolderList;
    for (std::string& pattern : patterns) std::ranges::replace(pattern, '\\', '/');

    std::vector<ListedFile> files;
    std::string folder = "/";
    const std::string* pattern = nullptr;  // the first pattern that fits the folder
    for (const NDataRow& row : rows) {
        const std::string name = row[0];
        // "?/data/ui" opens the folder "data/ui/", and a bare "?/" gives "/", the root. Files
        // ahead of the first such row are skipped, because pattern is still null.
        if (const auto marker = name.find("?/"); marker != name.npos) {
            folder = ToLower(name.substr(marker + 2)) + "/";
            const auto found = std::ranges::find_if(patterns, [&](auto& known) { return FitsFolder(known, folder); });
            pattern = found == patterns.end() ? nullptr : &*found;
            continue;
        }
        // A language that is absent or unreadable counts as -1, which fits each device; likewise a
        // missing patch level counts as 0.
        const int language = row.GetColumn<int>(6).value_or(-1);
        if (!pattern || !FitsFile(*pattern, name) || row.GetColumn<int>(5).value_or(0) > m_owner.local.patchLevel ||
            (language >= 0 && language != m_owner.local.langCode))
            continue;
        const std::string path = folder == "/" ? name : folder + name;
        // The path comes from a downloaded text and is appended to the local root, so one that
        // leads out of the folder rejects the whole list.
        if (!GamePath::StaysInFolder(path)) return Error("a listed file leaves its folder: ", path);
        files.push_back({path, row[1].str, row[2].str, row[4].str});
    }
    return files;
}

engine::Routine FileVerifier::Run() {
    DownloderAsyncMK2 downloder(m_owner.systemInfo);
    co_await downloder.DownloadString(m_owner.InfoUrl("pack", "final.patchlist.txt"));
    const auto files = downloder.ErrorLevel == ERRORLEVEL::SUCCESS
                           ? ListFiles(std::move(downloder.Text))
                           : Result<std::vector<ListedFile>>(Error(downloder.ErrorString));
    if (!files) {
        PatchErrorLevel = ERRORLEVEL::ERR_URLFILE;
        ErrorString = files.Why();
        co_return;
    }
    std::vector<std::string> paths, digests;
    for (const ListedFile& file : *files) paths.push_back(m_owner.local.root + file.path);
    co_await Util::ReadDigests(paths, digests);

    std::vector<ListedFile> broken;
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < files->size(); ++i) {
        const ListedFile& file = (*files)[i];
        if (digests[i] == file.md5) continue;
        PatchErrorLevel = ERRORLEVEL::ERR_FILEVERIFY;
        // An empty digest stands for a missing file. ErrorString ends up with the last broken
        // file, while the log gets each.
        ErrorString = digests[i].empty() ? *Format("file is missing! [Filename : {0}]", m_owner.local.root + file.path)
                                         : *Format("file is not right version! [Filename : {0}] [MD5 : {1}]",
                                                   m_owner.local.root + file.path, digests[i]);
        Logger::WriteLog(ErrorString, PatchErrorLevel);
        broken.push_back(file);
        lines.push_back(*Format("{0}\t{1}\t{2}\t{3}", file.path, file.version, file.size, file.md5));
    }
    const std::string list = m_owner.local.root + kBrokenFileList;
    if (broken.empty()) {
        Logger::WriteLog("File is All Right");
        // Launcher adds a task when this list exists, so a stale one must go once the files are
        // right. Removing a file that doesn't exist is no error.
        std::filesystem::remove(list);
        co_return;
    }
    m_owner.Handler().OnErrorFileVerifier(lines);
    if (m_owner.fileVerifierInfo.mode == FileVerifierInfo::FILEVERIFIERMODE::FILE) {
        std::string text = "[FieldNames]\nfileName\tVersion\tsize\tCRC\n\n[List]\n";
        for (const std::string& line : lines) text += line + "\n";
        WriteFile(list, text);
        co_return;
    }
    float version = m_owner.local.resourceVersion;
    co_await FindRollBackVersion(broken, version);
    if (version != -1) m_owner.local.RollBackPatchedVersion(version);
}

// Lowers `version` to the highest one below all broken files from which the server has a step; -1 if there is none.
engine::Routine FileVerifier::FindRollBackVersion(const std::vector<ListedFile>& broken, float& version) const {
    // With version 12 installed and broken files from 9 and 11, the search starts at 8, so that
    // both are patched again. A version that isn't a number counts as 0 and gives -1.
    for (const ListedFile& file : broken) version = std::min(version, ParseNumber<float>(file.version).value_or(0) - 1);
    for (; version >= m_owner.systemInfo.defaultVersion; --version) {
        DownloderAsyncMK2 downloder(m_owner.systemInfo);
        co_await downloder.DownloadString(m_owner.InfoUrl(Launcher::ResourcePack(), *Format("{0}.txt", version)));
        if (downloder.ErrorLevel == ERRORLEVEL::SUCCESS) co_return;
    }
    version = -1;
}

}  // namespace game::QPatch
