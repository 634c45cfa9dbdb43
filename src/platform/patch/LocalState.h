// What the patcher remembers in small files of the patched folder: the installed versions, and how far a pack in
// several parts has come. A file that is missing or damaged counts as the server's default, and comes again.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/Result.h"

namespace game::QPatch {

struct LangInfo;
struct SystemInfo;

// Why nothing can be written into a folder, as a player may act on it.
enum class StorageFault { NoFolder, NoAccess, NoSpace };
StorageFault WhyNotWritable(const std::string& folder);

class LocalState {
public:
    std::string root;           // the patched folder, with a slash at its end
    int patchLevel = 0;         // how much of the data this device takes
    float resourceVersion = 0;  // of the data at that level
    float prepatchVersion = 0;
    int langCode = 0;

    // At the start of a run: what is missing is written anew, and too low versions are raised to the default.
    Result<> CheckLocalInfoFile(const SystemInfo& server);
    Result<> CheckLocalLangInfoFile(const LangInfo& server);

    float ReadLocalPatchedVersion(int level) const;  // 0 when there is none
    float ReadLocalLangVersion(int code) const;

    float ReadLocalResourceVersion() const;  // at this device's level; -1 when there is none

    // What this device takes from the next run on.
    Result<> SavePatchLevel(int level, const SystemInfo& server);  // one that has a list of cached files takes all
    Result<> SaveLangCode(int code) const;

    Result<> SavePatchedVersion(float version, int level);  // -1: of all levels that this device takes
    Result<> SavePrepatchedVersion(float version);
    Result<> SaveLangVersion(float version, int code);
    Result<> SavePatchedDate() const;
    Result<> RollBackPatchedVersion(float version);  // what came after it is fetched again

    // The parts of a pack count down to 1.
    Result<> WriteDivision(std::string_view packName, int division) const;
    bool IsAlreadyInstalledDivision(std::string_view packName, int division) const;

private:
    template <class T>
    T Read(const std::string& file, std::string_view key, T missing) const;
    template <class T>
    Result<> Write(const std::string& file, std::string_view key, T value) const;
};

}  // namespace game::QPatch
