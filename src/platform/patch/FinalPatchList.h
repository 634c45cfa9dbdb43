// All files of the patched data, as the server lists them: version, size and digest of each.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "core/Result.h"
#include "core/TSingleton.h"

namespace game {
class NDataReader;
}

namespace game::QPatch {

struct SystemInfo;

struct PatchFileInfo {
    static constexpr float VER_FINAL = -9999;  // "final"
    static constexpr float VER_INVAILD = -1;

    float Version = VER_INVAILD;
    int FileSize = 0;
    char PlatfromChar = '?';  // C for all platforms, or A, I, W
    std::string CRC;          // an MD5 digest
    int PatchLevel = -1;
    int LangCode = -1;  // -1: for all languages
    bool bUsePrepack = false;
    bool bUseCustomCache = false;

    std::string VersionString() const;  // "final", or the number
    std::string ToString() const;
};

class FinalPatchList final : public TSingleton<FinalPatchList> {
public:
    float Version = 0;
    std::map<std::string, PatchFileInfo, std::less<>> FilesList;  // by path, "/data/ui/main.qdt"
    std::set<float> preResourceLastVersionList;                   // of files that come in prepacks
    std::set<float> preResourceAllVersionList;

    Result<> Load(const std::string& file);  // a text, or an archive that holds one
    Result<> LoadFromText(std::string text);
    void ReadPatchList(const NDataReader& reader);  // an older format without header and column names
    int GetVersionCount(float version) const;       // number of files with this version
    const PatchFileInfo* GetPatchFileInfo(std::string_view resFileName) const;  // null when it isn't listed

    // Tells which files are kept in a custom cache. Must be set before the list is read.
    std::function<bool(const std::string& path)> CheckCustomCacheInfo;

    // Lists the files that the build itself contains, if any. A fresh device then starts with their version.
    static bool LoadBuiltInQDT(SystemInfo& systemInfo);
    static inline std::map<std::string, PatchFileInfo, std::less<>> BuiltInFiles;  // by name, without a folder

private:
    friend class TSingleton<FinalPatchList>;
    FinalPatchList() = default;
    void ReadFinalList2(NDataReader& reader);
};

}  // namespace game::QPatch
