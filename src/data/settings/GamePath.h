// Where data files and assets lie. Data is either built into the application or a file that the patcher keeps up to
// date; NBuildSettings::usePatch decides which, and may change until the tables load.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace game::GamePath {

enum class PathType { NONE, FIXED, PATCHED, CACHED };  // built in for good; patched; written by the client itself
enum class LoadingType { NONE, RESOURCES, EXTERNAL };  // a built-in resource, without extension; a file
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

// Whether a name that came with data, a message or an archive keeps to the folder it is put into.
// Everything that makes a path of such a name asks here.
bool StaysInFolder(std::string_view name);
// Whether a download may put a file of that name among the patched data: the player's settings lie there, too.
bool IsForDownloads(std::string_view name);

LoadingType ConvertLoadingType(PathType type);
std::string GetLocalRoot(PathType type);
std::string GetDataFilePath(std::string_view filePath, PathType type);  // empty when the path leaves its root
std::string GetFieldMapDataFilePath(std::string_view name);
std::string GetHeightMapDataFilePath(std::string_view name);
std::string GetBattleMapDataFilePath(std::string_view name);
// Where tools that make maps keep them.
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
