/*
 * Turns map and replay files into verified messages, and checks for, writes and deletes the replay
 * files. Both message loaders take the same path: the file is read into a local string, viewed as
 * bytes and handed to Nested, which keeps its own copy. A file that can't be read becomes empty
 * bytes and so a Nested that tests false. Replay files are found by battle version and id through
 * one path function, so saving, loading and deleting agree on the place.
 */
#include "net/messages/BattleFiles.h"

#include <filesystem>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/DataFile.h"
#include "data/loading/Loader.h"
#include "data/settings/GamePath.h"
#include "engine/Device.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/INFO_TERRAIN.h"

namespace game::Util {

// The result is a view, so the string must outlive it and stay unchanged.
static proto::Bytes AsBytes(const std::string& content) {
    return {reinterpret_cast<const std::uint8_t*>(content.data()), content.size()};
}
static Result<std::string> ReadMap(std::string_view folder, std::string_view name) {
    return Loader::ReadAllBytes(std::string(folder).append("/").append(name).append(".bytes"));
}

Nested<proto::INFO_TERRAIN_DATA> LoadBattleMapInfoFromFBFile(std::string_view battleMapInfoFilename) {
    const std::string name = ToLower(battleMapInfoFilename);
    if (name != battleMapInfoFilename) {
        // Capitals are only reported; loading goes on with the lower-case name.
        QDebug::LogError("Capital letters are not allowed! {0}", battleMapInfoFilename);
    }
    const auto content = ReadMap(GamePath::QdtMapBattle, name);
    return Nested<proto::INFO_TERRAIN_DATA>(content ? AsBytes(*content) : proto::Bytes());
}
Result<std::string> LoadFieldMapDataFile(std::string_view name) {
    return ReadMap(GamePath::QdtMapField, name);
}

bool ExistReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID) {
    return IsExistFile(GamePath::GetReplayQDTDataFilePath(battleVersion, replayQDTID));
}

Nested<proto::BT_BATTLE_QDT_DATA> LoadReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID) {
    const std::string path = GamePath::GetReplayQDTDataFilePath(battleVersion, replayQDTID);
    // A missing file counts as empty content and isn't logged here; a failed read is.
    const auto content = IsExistFile(path) ? GetFileStream(path) : std::string();
    if (!content) QDebug::LogError("{0}", content.Why());
    return Nested<proto::BT_BATTLE_QDT_DATA>(content ? AsBytes(*content) : proto::Bytes());
}

bool SaveReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID, proto::Bytes buffer) {
    if (buffer.empty()) return false;
    // Twice the size in whole MiB, rounded down: 3 MiB requires 6, and less than 512 KiB requires
    // 0.
    const auto requireSpace = static_cast<std::int64_t>(buffer.size() * 2 >> 20);
    const auto availableSpace = static_cast<std::int64_t>(engine::freeDiskMB());
    if (availableSpace < requireSpace) {
        QDebug::LogError("availableSpace : {0}, requireSpace: {1}", availableSpace, requireSpace);
        return false;
    }
    const std::string_view content(reinterpret_cast<const char*>(buffer.data()), buffer.size());
    const auto written = WriteFile(GamePath::GetReplayQDTDataFilePath(battleVersion, replayQDTID), content);
    if (!written) QDebug::LogError("{0}", written.Why());
    return bool(written);
}

bool DeleteReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID) {
    std::error_code failure;
    // With an error code, remove doesn't throw, and a file that is already missing sets no error,
    // so it counts as deleted.
    std::filesystem::remove(GamePath::GetReplayQDTDataFilePath(battleVersion, replayQDTID), failure);
    if (failure) QDebug::LogError("{0}", failure.message());
    return !failure;
}
// A filesystem error stops the loop and returns false, but folders removed before it stay removed.
bool DeleteAllReplayQDTFolder(std::int64_t keepBattleVersion) try {
    const std::string root = GamePath::GetReplayQDTDataRoot(), kept = std::to_string(keepBattleVersion);
    if (!std::filesystem::exists(root)) return false;
    for (const auto& entry : std::filesystem::directory_iterator(root)) {
        // With 12 to keep, the folder named 12 stays, and so do files directly in the root.
        if (entry.is_directory() && entry.path().filename() != kept) std::filesystem::remove_all(entry.path());
    }
    return true;
} catch (const std::filesystem::filesystem_error& failure) {
    QDebug::LogError("{0}", failure.what());
    return false;
}

}  // namespace game::Util
