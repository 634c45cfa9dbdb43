// Where data files and assets are. Data is either built into the application or kept up to date by the patcher, as
// files; NBuildSettings::usePatch tells which, and may change until the tables load.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace game::GamePath {

enum class PathType { NONE, FIXED, PATCHED, CACHED };  // FIXED: always built in; CACHED: written by the client
enum class LoadingType { NONE, RESOURCES, EXTERNAL };  // RESOURCES: built in, without extension; EXTERNAL: a file
enum class eAssetType {
    NONE,
    CUTSCENE,
    EFFECT,
    FIELD,
    FIELD_UNIT,
    FIELD_HERO,
    FIELD_FIXTURE,
    FIELD_SKIN,
    GUILD,
    SOUND,
    TERRITORY,
    UNIT_BATTLE,
    UNIT_HQ,
    UNIT_TERRITORY,
    WOLRDMAP,
    GUILDFLAG,
    UI_NPCMODEL,
    ENV_BATTLE,
    MOVIE,
    DIRECTORGUI,
    GUI_HUD,
};

inline constexpr std::string_view QdtMapField = "map/main";
inline constexpr std::string_view QdtMapBattle = "map/battle";
inline constexpr std::string_view ReplayQDT = "replayqdt";
inline constexpr std::string_view JsonMapBattle = "BattleJson/";
inline constexpr std::string_view Atlas = "atlas";
inline constexpr std::string_view UI = "ui";
inline constexpr std::string_view UIModelLighting = "ui/3DModelView_Lighting";
inline constexpr std::string_view UISlot = "ui/item";
inline constexpr std::string_view HUD = "ui/HUD";
inline constexpr std::string_view Spine = "unit_spine";
inline constexpr std::string_view UI_FILE_PATH = "Resources_Asset/ui";
inline constexpr std::string_view Font = "font";
inline constexpr std::string_view Projectile = "projectile";

std::string PersistentDataPath();

// Whether a name from data, a message or an archive stays inside the folder that it is put into. Call this before
// making a path of any such name.
bool StaysInFolder(std::string_view name);
// Whether a download may write a file of this name. The player's settings are in the same folder as the patched data.
bool IsForDownloads(std::string_view name);

LoadingType ConvertLoadingType(PathType type);
std::string GetLocalRoot(PathType type);
std::string GetDataFilePath(std::string_view filePath, PathType type);  // empty when the path leaves its root
std::string GetFieldMapDataFilePath(std::string_view name);
std::string GetHeightMapDataFilePath(std::string_view name);
std::string GetBattleMapDataFilePath(std::string_view name);
// Where map editors keep their files.
std::string GetBattleMapDataFilePathInEditor(std::string_view folder, std::string_view name);
std::string GetJsonBattleMapDataFilePathInEditor(std::string_view folder, std::string_view name);
std::string GetReplayQDTDataRoot();
std::string GetReplayQDTDataDirectoryPath(std::int64_t battleVersion);
std::string GetReplayQDTDataFilePath(std::int64_t battleVersion, std::int64_t replayQDTID);

// The bundle, or the folder of the built-in resources, that holds an asset; empty when there is none.
std::string_view GetPathOrAssetBundleName(eAssetType type, std::string_view filename);
std::string_view GetShaderPathOrAssetBundleName(std::string_view filename);
std::string GetStreamUrl(std::string_view filename);  // a movie's file

}  // namespace game::GamePath
