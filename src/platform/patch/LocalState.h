// Keeps the patcher's state in small files of the patched folder: the installed versions, and which parts of a pack are
// installed. A missing or damaged file counts as the server's default version, so the data is fetched again.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/Result.h"

namespace game::QPatch {

struct LangInfo;
struct SystemInfo;

// Why nothing can be written into a folder, told apart by what the player can do about it.
enum class StorageFault { NoFolder, NoAccess, NoSpace };
StorageFault WhyNotWritable(const std::string& folder);

class LocalState {
public:
    std::string root;           // the patched folder, with a slash at its end
    int patchLevel = 0;         // how much of the data this device takes
    float resourceVersion = 0;  // of the data at that level
    float prepatchVersion = 0;
    int langCode = 0;

    // At the start of a run, these write missing files anew and raise versions that are below the default.
    Result<> CheckLocalInfoFile(const SystemInfo& server);
    Result<> CheckLocalLangInfoFile(const LangInfo& server);

    float ReadLocalPatchedVersion(int level) const;  // 0 when there is none
    float ReadLocalLangVersion(int code) const;

    float ReadLocalResourceVersion() const;  // at this device's level; -1 if there is none

    // What this device takes from the next run on.
    Result<> SavePatchLevel(int level, const SystemInfo& server);  // a device with a list of cached files takes all
    Result<> SaveLangCode(int code) const;

    Result<> SavePatchedVersion(float version, int level);  // level -1: all levels that this device takes
    Result<> SavePrepatchedVersion(float version);
    Result<> SaveLangVersion(float version, int code);
    Result<> SavePatchedDate() const;
    Result<> RollBackPatchedVersion(float version);  // everything after this version is fetched again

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
