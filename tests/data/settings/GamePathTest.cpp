/*
 * Turns asset names into the places they are read from and compares the results. The path type and
 * NBuildSettings::usePatch decide between the data folder and the built-in resources; usePatch
 * lives in a singleton, so the first test sets it before each lookup. A name that could lead out
 * of its folder gives an empty path. Type and name together give the group an asset is kept in.
 */
#include "data/DataFolder.h"
#include "data/settings/GamePath.h"

namespace game {
namespace {
using GamePath::eAssetType;
using GamePath::PathType;

struct GamePathTest : DataFolder {};

TEST_F(GamePathTest, FindsDataInThePatchedFolderOrInTheResources) {
    struct Case {
        const char* path;
        PathType type;
        std::string patched, builtIn;
    };
    // Only PATCHED follows usePatch. Without the patch, qdt/a.b.qdt loses just its last extension
    // and moves below pzq_qdt. FIXED names a resource, CACHED a file in the data folder, and NONE
    // hands the path back as it came.
    const Case cases[] = {
        {"qdt/a.b.qdt", PathType::PATCHED, folder + "/qdt/a.b.qdt", "pzq_qdt/qdt/a.b"},
        {"a/b.txt", PathType::FIXED, "a/b", "a/b"},
        {"a/b.txt", PathType::CACHED, folder + "/a/b.txt", folder + "/a/b.txt"},
        {"x.qdt", PathType::NONE, "x.qdt", "x.qdt"},
        {"", PathType::PATCHED, "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.path);
        NBuildSettings::Instance().usePatch = true;
        EXPECT_EQ(GamePath::GetDataFilePath(c.path, c.type), c.patched);
        NBuildSettings::Instance().usePatch = false;
        EXPECT_EQ(GamePath::GetDataFilePath(c.path, c.type), c.builtIn);
    }
    EXPECT_EQ(GamePath::GetHeightMapDataFilePath("7"), "pzq_qdt/map/battle/7");
    EXPECT_EQ(GamePath::GetReplayQDTDataFilePath(12, 34), folder + "/replayqdt/12/34.bytes");
    EXPECT_EQ(GamePath::GetBattleMapDataFilePathInEditor("a/b/", "m"), "a/b/m.bytes");
    EXPECT_EQ(GamePath::GetJsonBattleMapDataFilePathInEditor("", "m"), "m_info.json");
    // The group movie becomes a folder below assets, while logo is looked for directly in assets.
    EXPECT_EQ(GamePath::GetStreamUrl("movie_opening"), folder + "/assets/movie/movie_opening.mp4");
    EXPECT_EQ(GamePath::GetStreamUrl("logo"), folder + "/assets/logo.mp4");
}

TEST_F(GamePathTest, RefusesNamesThatLeaveTheirFolder) {
    struct Case {
        std::string_view name;
        bool stays;
    };
    // Two dots are refused only where they form a whole path segment, so a..b and ..a pass. Slash
    // and backslash both end a segment. The last name is given with its length 3, because a plain
    // C string would end at the zero byte and lose what makes it invalid.
    const Case cases[] = {
        {"qdt/common/a..b.qdt", true}, {"..a/b", true}, {"../a", false},  {"a/../../b", false}, {"a\\..\\b", false},
        {"/etc/passwd", false},        {"\\a", false},  {"C:\\a", false}, {"a/..", false},      {{"a\0b", 3}, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(GamePath::StaysInFolder(c.name), c.stays);
        // Callers see a refusal as an empty path, so both functions must agree on every name.
        EXPECT_EQ(!GamePath::GetDataFilePath(c.name, PathType::PATCHED).empty(), c.stays);
    }
}

TEST_F(GamePathTest, PutsAssetsIntoTheGroupOfTheirName) {
    struct Case {
        eAssetType type;
        const char *name, *group;
    };
    // The longer prefix wins: cv_battle_01 goes to sound_cv_battle, while cv_misc falls back to
    // sound_cv. The underscore matters, as monsterX gets no group. FIELD_SKIN has its group even
    // without a name.
    const Case cases[] = {
        {eAssetType::SOUND, "cv_battle_01", "sound_cv_battle"},
        {eAssetType::SOUND, "cv_misc", "sound_cv"},
        {eAssetType::EFFECT, "FX_battle_01", ""},
        {eAssetType::UNIT_TERRITORY, "monster_tank", "unit_territory_monster"},
        {eAssetType::UNIT_BATTLE, "monsterX", ""},
        {eAssetType::FIELD_SKIN, "", "unit_battle_ship"},
        {eAssetType::MOVIE, "movie_opening", "movie"},
        {eAssetType::GUI_HUD, "GUI_WHUD_City", "ui/HUD"},
        {eAssetType::GUILDFLAG, "fov_gd", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(GamePath::GetPathOrAssetBundleName(c.type, c.name), c.group);
    }
}

}  // namespace
}  // namespace game
