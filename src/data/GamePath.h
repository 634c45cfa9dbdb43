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

inline constexpr std::string_view QdtMapField = "map/main", QdtMapBattle = "map/battle", ReplayQDT = "replayqdt",
                                  JsonMapBattle = "BattleJson/", Atlas = "atlas", UI = "ui",
                                  UIModelLighting = "ui/3DModelView_Lighting", UISlot = "ui/item", HUD = "ui/HUD",
                                  Spine = "unit_spine", UI_FILE_PATH = "Resources_Asset/ui", Font = "font",
                                  Projectile = "projectile";

std::string PersistentDataPath();

// Whether a name that came with data, a message or an archive keeps to the folder it is put into.
// Everything that makes a path of such a name asks here.
bool StaysInFolder(std::string_view name);

LoadingType ConvertLoadingType(PathType type);
std::string GetLocalRoot(PathType type);
std::string GetDataFilePath(std::string_view filePath, PathType type);  // empty when the path leaves its root
std::string GetFieldMapDataFilePath(std::string_view name);
std::string GetHeightMapDataFilePath(std::string_view name);
std::string GetBattleMapDataFilePath(std::string_view name);
std::string GetReplayQDTDataRoot();
std::string GetReplayQDTDataDirectoryPath(std::int64_t battleVersion);
std::string GetReplayQDTDataFilePath(std::int64_t battleVersion, std::int64_t replayQDTID);

// The bundle, or the folder of the built-in resources, that holds an asset; empty when there is none.
std::string_view GetPathOrAssetBundleName(eAssetType type, std::string_view filename);
std::string_view GetShaderPathOrAssetBundleName(std::string_view filename);
std::string GetStreamUrl(std::string_view filename);  // a movie's file

}  // namespace game::GamePath
