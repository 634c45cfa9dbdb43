/*
 * Decides where a file lies and which asset group a name belongs to. A data path is made in steps:
 * the name is checked by StaysInFolder, the path type gives a loading type and a root, and both
 * are joined. For patched data the usePatch setting switches between the persistent folder and the
 * built-in resources, and the loading type and the root must switch together. Asset groups come
 * from an ordered list of name prefixes. Apart from the editor's paths, names that could leave
 * their folder give an empty path, which callers have to expect.
 */
#include "data/settings/GamePath.h"

#include <algorithm>
#include <filesystem>

#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"

namespace game::GamePath {

std::string PersistentDataPath() {
    return engine::dataFolder();
}

// Judges the text alone and never looks at the disk. Any ".." part is refused, even in "a/../b",
// which would stay inside; "a..b" is fine because whole parts are compared.
bool StaysInFolder(std::string_view name) {
    // The same names are used on every platform, so both separators and drive letters count on all of them.
    std::string path(name);
    std::ranges::replace(path, '\\', '/');
    // The length 2 makes the zero character part of the search. Without it the view would end
    // there and only the colon would be looked for.
    return !path.starts_with('/') && path.find_first_of(std::string_view(":\0", 2)) == path.npos &&
           std::ranges::count(Split(path, '/'), "..") == 0;
}

bool IsForDownloads(std::string_view name) {
    std::string path(name);
    // Normalizing removes detours before the first part is taken: ".\Preferences\a" becomes
    // "preferences/a" and is refused. As only the start is compared, "preferences.xml" is refused
    // too.
    std::ranges::replace(path, '\\', '/');
    // Some phones have folders that ignore letter case.
    const std::string first = std::filesystem::path(ToLower(path)).lexically_normal().begin()->string();
    return StaysInFolder(name) && !first.starts_with("preferences");
}

static bool UsesPatch() {
    return NBuildSettings::Instance().usePatch;
}
LoadingType ConvertLoadingType(PathType type) {
    switch (type) {
        case PathType::CACHED:
            return LoadingType::EXTERNAL;
        // GetLocalRoot asks the same setting. If the two differed, a resource name would get the
        // persistent folder in front, or the other way round.
        case PathType::PATCHED:
            return UsesPatch() ? LoadingType::EXTERNAL : LoadingType::RESOURCES;
        case PathType::FIXED:
            return LoadingType::RESOURCES;
        case PathType::NONE:
            break;
    }
    return LoadingType::NONE;
}

std::string GetLocalRoot(PathType type) {
    if (type == PathType::CACHED) return PersistentDataPath();
    if (type == PathType::PATCHED) return UsesPatch() ? PersistentDataPath() : "pzq_qdt";
    // FIXED and NONE have no root, so GetDataFilePath returns their paths without a prefix.
    return {};
}

// With patches, "maps/a.bytes" of type PATCHED becomes the persistent folder plus "/maps/a.bytes";
// without them it is "pzq_qdt/maps/a".
std::string GetDataFilePath(std::string_view filePath, PathType type) {
    if (filePath.empty()) return {};
    if (!StaysInFolder(filePath)) {
        QDebug::LogError("A data path leaves its folder: {0}", filePath);
        return {};
    }
    std::filesystem::path path(filePath);
    // Resources are named without an extension. Only the part from the last dot goes, so
    // "a.b.bytes" becomes "a.b".
    if (ConvertLoadingType(type) == LoadingType::RESOURCES) path.replace_extension();
    const std::string root = GetLocalRoot(type);
    return root.empty() ? path.string() : root + "/" + path.string();
}

// The extension is always added, even where GetDataFilePath takes it off again. Otherwise a name
// with a dot, such as "a.1", would lose its own ending.
static std::string Map(std::string_view folder, std::string_view name, std::string_view extension) {
    return GetDataFilePath(std::string(folder).append("/").append(name).append(extension), PathType::PATCHED);
}
std::string GetFieldMapDataFilePath(std::string_view name) {
    return Map(QdtMapField, name, ".bytes");
}
std::string GetHeightMapDataFilePath(std::string_view name) {
    return Map(QdtMapBattle, name, ".raw");
}
std::string GetBattleMapDataFilePath(std::string_view name) {
    return Map(QdtMapBattle, name, ".bytes");
}
// Editor paths are joined to the caller's folder as they are, without a root or the check of
// StaysInFolder. The ending is appended as text so that a dot in the name stays.
std::string GetBattleMapDataFilePathInEditor(std::string_view folder, std::string_view name) {
    return (std::filesystem::path(folder) / name).string().append(".bytes");
}
std::string GetJsonBattleMapDataFilePathInEditor(std::string_view folder, std::string_view name) {
    return (std::filesystem::path(folder) / name).string().append("_info.json");
}

// Replay data is CACHED, so it lies in the persistent folder whether patches are used or not.
std::string GetReplayQDTDataRoot() {
    return GetDataFilePath(ReplayQDT, PathType::CACHED);
}
std::string GetReplayQDTDataDirectoryPath(std::int64_t battleVersion) {
    return GetReplayQDTDataRoot() + "/" + std::to_string(battleVersion);
}
// One folder per battle version: version 12 and id 345 give "12/345.bytes" below the root. The
// folders aren't created here.
std::string GetReplayQDTDataFilePath(std::int64_t battleVersion, std::int64_t replayQDTID) {
    return GetReplayQDTDataDirectoryPath(battleVersion) + "/" + std::to_string(replayQDTID) + ".bytes";
}

// The first matching row counts, so a longer prefix comes before a shorter one. An empty prefix matches every name.
using enum eAssetType;
struct AssetGroup {
    eAssetType type;
    std::string_view start, group;
};
// The order shows with "cv": "cv_battle_01" finds "sound_cv_battle" first, while "cv_other" falls
// through to "sound_cv". With "cv" further up, the longer rows would never be reached.
constexpr AssetGroup kAssetGroups[] = {
    {CUTSCENE, "cutscene_intro", "cutscene_intro"},
    {CUTSCENE, "cutscene_recruit", "cutscene_recruit"},
    {CUTSCENE, "cutscene_story", "cutscene_story"},
    {CUTSCENE, "cutscene_directing", "cutscene_directing"},
    {CUTSCENE, "cutscene_tutorial", "cutscene_tutorial"},
    {CUTSCENE, "cutscene_unitproduce", "cutscene_unitproduce"},
    {CUTSCENE, "cutscene_territory", "cutscene_territory"},
    {CUTSCENE, "movie", "movie"},
    {EFFECT, "fx_battle", "effect_battle"},
    {EFFECT, "fx_field", "effect_field"},
    {EFFECT, "fx_intro", "effect_intro"},
    {EFFECT, "fx_path", "effect_path"},
    {EFFECT, "fx_projectile", "effect_projectile"},
    {EFFECT, "fx_skill", "effect_skill"},
    {EFFECT, "fx_story", "effect_story"},
    {EFFECT, "fx_territory", "effect_territory"},
    {EFFECT, "fx_ui", "effect_ui"},
    {FIELD, "fov_basecamp", "field_basecamp"},
    {FIELD, "fov_customize", "field_customize"},
    {FIELD, "fdc_", "field_dummy"},
    {FIELD, "fo_etc", "field_etc"},
    {FIELD, "fovc_etc", "field_etc"},
    {FIELD, "fov_etc", "field_etc"},
    {FIELD, "fo_gd", "field_guild"},
    {FIELD, "fov_gd", "field_guild"},
    {FIELD, "fov_mon", "field_monster"},
    {FIELD, "fov_st", "field_structure"},
    {FIELD, "fo_city", "field_fixture"},
    {FIELD_UNIT, "", "unit_field"},
    {FIELD_HERO, "", "unit_field_hero"},
    {FIELD_FIXTURE, "", "field_fixture"},
    {FIELD_SKIN, "", "unit_battle_ship"},
    {GUILD, "fov_gd", "field_guild"},
    {SOUND, "sfx_battle", "sound_sfx_battle"},
    {SOUND, "sfx_direct", "sound_sfx_direct"},
    {SOUND, "sfx_field", "sound_sfx_field"},
    {SOUND, "sfx_facility", "sound_sfx_facility"},
    {SOUND, "sfx_ui", "sound_sfx_ui"},
    {SOUND, "cv_battle", "sound_cv_battle"},
    {SOUND, "cv_chapter", "sound_cv_chapter"},
    {SOUND, "cv_herocamp", "sound_cv_herocamp"},
    {SOUND, "cv_tutorial", "sound_cv_tutorial"},
    {SOUND, "cv", "sound_cv"},
    {SOUND, "bgm", "sound_bgm"},
    {TERRITORY, "territory", "territory"},
    {UNIT_BATTLE, "aircraft_", "unit_battle_aircraft"},
    {UNIT_BATTLE, "artillery_", "unit_battle_artillery"},
    {UNIT_BATTLE, "battle_hero_", "unit_battle_hero"},
    {UNIT_BATTLE, "magicobject_", "unit_battle_magicobject"},
    {UNIT_BATTLE, "monster_", "unit_battle_monster"},
    {UNIT_BATTLE, "soldier_", "unit_battle_soldier"},
    {UNIT_BATTLE, "structure_", "unit_battle_structure"},
    {UNIT_BATTLE, "territory_", "unit_battle_territory"},
    {UNIT_BATTLE, "vehicle_", "unit_battle_vehicle"},
    {UNIT_HQ, "aircraft_", "unit_hq_aircraft"},
    {UNIT_HQ, "hero_", "unit_hq_hero"},
    {UNIT_HQ, "monster_", "unit_hq_monster"},
    {UNIT_HQ, "soldier_", "unit_hq_soldier"},
    {UNIT_HQ, "vehicle_", "unit_hq_vehicle"},
    {UNIT_TERRITORY, "aircraft_", "unit_territory_aircraft"},
    {UNIT_TERRITORY, "soldier_", "unit_territory_soldier"},
    {UNIT_TERRITORY, "vehicle_", "unit_territory_vehicle"},
    {UNIT_TERRITORY, "defensebase_missile_", "unit_territory_missile"},
    {UNIT_TERRITORY, "monster", "unit_territory_monster"},
    {UNIT_TERRITORY, "guild_present_", "unit_territory_resource"},
    {UNIT_TERRITORY, "territory_prop_", "unit_territory_resource"},
    {UNIT_TERRITORY, "animal", "unit_territory_hunting"},
    {WOLRDMAP, "worldmap", "worldmap"},
    {UI_NPCMODEL, "", "unit_hq_npc"},
    {ENV_BATTLE, "", "battle_envdata"},
};

// The type is compared before the name, so "aircraft_01" is in a different group for UNIT_BATTLE,
// UNIT_HQ and UNIT_TERRITORY. Prefixes are case-sensitive. An empty result means that no group
// matches.
std::string_view GetPathOrAssetBundleName(eAssetType type, std::string_view filename) {
    // For these two types the word can be anywhere in the name.
    if (type == DIRECTORGUI) return filename.find("DirectorGUI") != filename.npos ? "cutscene" : "";
    if (type == GUI_HUD) return filename.find("WHUD") != filename.npos ? HUD : "";
    // MOVIE has no rows of its own; its names are found among the cutscenes, where the "movie"
    // prefix is listed.
    if (type == MOVIE) type = CUTSCENE;
    for (const AssetGroup& row : kAssetGroups) {
        if (row.type == type && filename.starts_with(row.start)) return row.group;
    }
    return {};
}
std::string_view GetShaderPathOrAssetBundleName(std::string_view filename) {
    return filename.starts_with("shader") ? "shader" : "";
}
std::string GetStreamUrl(std::string_view filename) {
    if (!StaysInFolder(filename)) return {};
    const std::filesystem::path folder(engine::assetsFolder());
    // "movie_a" gives "movie/movie_a.mp4" in the assets folder. A name without a group lies
    // directly in that folder, as an empty part adds nothing.
    return (folder / GetPathOrAssetBundleName(MOVIE, filename) / filename).string() + ".mp4";
}

}  // namespace game::GamePath
