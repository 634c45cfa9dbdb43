#include "platform/patch/LocalState.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <limits>

#include "core/system/File.h"
#include "core/text/Format.h"
#include "core/time/Time.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/Logger.h"
#include "platform/patch/PatchServerInfo.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

constexpr const char *kPatchLevel = "PatchLevel.ini", *kPrepatchedVersion = "PrepatchedVersion.txt",
                     *kUseLangCode = "UseLangCode.ini", *kInstallDivision = "InstallDivision.txt";
static std::string PatchedVersionFile(int level) {
    return "PatchedVersion." + std::to_string(level) + ".txt";
}
static std::string LangVersionFile(int code) {
    return "PatchedLangVersion." + std::to_string(code) + ".txt";
}

StorageFault WhyNotWritable(const std::string& folder) {
    std::error_code failure;
    if (!std::filesystem::is_directory(folder, failure)) return StorageFault::NoFolder;
    return ::access(folder.c_str(), W_OK) == 0 ? StorageFault::NoSpace : StorageFault::NoAccess;
}

template <class T>
T LocalState::Read(const std::string& file, std::string_view key, T missing) const {
    NDataReader reader;
    if (!IsExistFile(root + file) || !reader.LoadFromFile(root + file)) return missing;
    return reader["Local"].ReadKeyDataNoException<T>(key, std::move(missing));
}
static std::string Now() {
    return FormatTime(ToLocalTime(DeviceNow()), "MM/dd/yyyy HH:mm:ss");
}
template <class T>
Result<> LocalState::Write(const std::string& file, std::string_view key, T value) const {
    return WriteFile(root + file, *Format("[Local]\n{0} = {1}\nModified = {2}\n", key, value, Now()));
}

// Customer support reads these lines.
static void LogWritten(std::string_view line, const std::string& path) {
    Logger::WriteLog(*Format(line, path));
}
constexpr std::string_view kMade = "초기화 : {0} 파일을 생성했습니다.";

Result<> LocalState::CheckLocalInfoFile(const SystemInfo& server) {
    constexpr float kNone = std::numeric_limits<float>::lowest();
    patchLevel = Read(kPatchLevel, "PatchLevel", -1);
    if (patchLevel < 0 && !SavePatchLevel(server.defaultPatchLevel, server))
        return Error("초기화 : 패치레벨 기록 실패!! [defaultPatchLevel : ", server.defaultPatchLevel, "]");
    prepatchVersion = Read(kPrepatchedVersion, "PrepatchedVersion", kNone);
    if (server.usePrepack && prepatchVersion < server.defaultVersion) {
        if (!SavePrepatchedVersion(server.defaultVersion))
            return Error("초기화 : 프리 패치버전 기록 실패!! [defaultVersion : ", server.defaultVersion, "]");
        LogWritten(kMade, root + kPrepatchedVersion);
    }
    // A new build may bring newer files than the device has. The version at the device's level stands for all levels.
    resourceVersion = Read(PatchedVersionFile(patchLevel), "PatchedVersion", server.defaultVersion);
    const bool isOutdated = resourceVersion < server.defaultVersion;
    for (int level = server.maxPatchLevel; level >= 0; --level) {
        const std::string file = PatchedVersionFile(level);
        if (!isOutdated && Read(file, "PatchedVersion", kNone) != kNone) continue;
        if (!Write(file, "PatchedVersion", server.defaultVersion))
            return Error("초기화 : 버전세팅 오류. [defaultVersion : ", server.defaultVersion, "]");
        LogWritten(kMade, root + file);
    }
    if (isOutdated) resourceVersion = server.defaultVersion;
    return {};
}

Result<> LocalState::CheckLocalLangInfoFile(const LangInfo& server) {
    langCode = Read(kUseLangCode, "LangCode", -1);
    if (langCode < 0) {
        langCode = server.systemLangCode;
        if (const auto saved = SaveLangCode(langCode); !saved) return saved;
    }
    for (int code = server.maxLangCode; code >= 0; --code) {
        if (Read(LangVersionFile(code), "LangVersion", -1.0f) >= server.defaultVersion) continue;
        if (const auto saved = SaveLangVersion(server.defaultVersion, code); !saved) return saved;
        LogWritten(kMade, root + LangVersionFile(code));
    }
    return {};
}

float LocalState::ReadLocalPatchedVersion(int level) const {
    return Read(PatchedVersionFile(level), "PatchedVersion", 0.0f);
}
float LocalState::ReadLocalLangVersion(int code) const {
    return Read(LangVersionFile(code), "LangVersion", 0.0f);
}

float LocalState::ReadLocalResourceVersion() const {
    return Read(PatchedVersionFile(Read(kPatchLevel, "PatchLevel", 0)), "PatchedVersion", -1.0f);
}

Result<> LocalState::SavePatchLevel(int level, const SystemInfo& server) {
    patchLevel = Util::GetLastVersionFromCacheList(root) == -1 ? level : std::max(level, server.maxPatchLevel);
    const auto saved = Write(kPatchLevel, "PatchLevel", patchLevel);
    if (saved) LogWritten("패치레벨 : {0} 파일에 기록 완료.", root + kPatchLevel);
    return saved;
}
Result<> LocalState::SaveLangCode(int code) const {
    const auto saved = Write(kUseLangCode, "LangCode", code);
    if (saved) LogWritten("언어코드 : {0} 파일에 기록 완료.", root + kUseLangCode);
    return saved;
}

Result<> LocalState::SavePatchedVersion(float version, int level) {
    resourceVersion = version;
    if (level != -1) return Write(PatchedVersionFile(level), "PatchedVersion", version);
    for (level = patchLevel; level >= 0; --level) {
        if (const auto saved = SavePatchedVersion(version, level); !saved) return saved;
    }
    return {};
}
Result<> LocalState::SavePrepatchedVersion(float version) {
    prepatchVersion = version;
    return Write(kPrepatchedVersion, "PrepatchedVersion", version);
}
Result<> LocalState::SaveLangVersion(float version, int code) {
    return Write(LangVersionFile(code), "LangVersion", version);
}
Result<> LocalState::SavePatchedDate() const {
    const std::string file = root + "PatchedDate.txt";
    auto saved = WriteFile(file, "[Local]\ndate = " + Now() + "\n");
    if (saved) LogWritten("패치성공 : {0} 파일에 패치시간 기록 완료.", file);
    return saved;
}

Result<> LocalState::RollBackPatchedVersion(float version) {
    // Forget the installed parts, or a pack that is fetched again would count as installed.
    std::error_code failure;
    std::filesystem::remove(root + kInstallDivision, failure);
    return SavePatchedVersion(version, -1);
}

Result<> LocalState::WriteDivision(std::string_view packName, int division) const {
    return WriteFile(root + kInstallDivision,
                     *Format("[Local]\nPackTitle = {0}\nDivision = {1}\n", Util::GetPackTitle(packName), division));
}
bool LocalState::IsAlreadyInstalledDivision(std::string_view packName, int division) const {
    // After a pack's last part, the saved version shows that the pack is installed. If this is still asked then, the
    // version was lost, and perhaps more: the pack is installed again.
    const int installed = Read(kInstallDivision, "Division", 1);
    return installed > 1 && division >= installed &&
           Read(kInstallDivision, "PackTitle", std::string()) == Util::GetPackTitle(packName);
}

}  // namespace game::QPatch
