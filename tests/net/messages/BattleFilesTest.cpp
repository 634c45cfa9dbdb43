/*
 * Saves, loads and deletes the tables of replays and reads battle maps, all within a folder made
 * for the test. The replay files are sorted by a first number, and deleting the outdated ones
 * spares the number given.
 */
#include "data/DataFolder.h"
#include "engine/Device.h"
#include "net/answer/INFO_TERRAIN.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/INFO_TERRAIN.h"
#include "net/request/BT_BATTLE.h"

namespace game {
namespace {

struct BattleFiles : DataFolder {
    const std::vector<std::uint8_t> tables =
        ToBytes(request::BT_BATTLE_QDT_DATA{.QDTData = request::INFO_COMBAT_QDT_DATA{}});
    // The device is shared between tests, so the simulated free space must not outlast this one.
    ~BattleFiles() override { engine::device().freeDiskMB.reset(); }
};

TEST_F(BattleFiles, KeepTheTablesOfReplaysUntilTheEngineChanges) {
    EXPECT_FALSE(Util::DeleteAllReplayQDTFolder(12));
    ASSERT_TRUE(Util::SaveReplayQDTFile(11, 7, std::vector<std::uint8_t>(5000)));
    ASSERT_TRUE(Util::SaveReplayQDTFile(11, 7, tables));  // nothing of the longer file stays
    const auto loaded = Util::LoadReplayQDTFile(11, 7);
    ASSERT_TRUE(loaded);
    EXPECT_TRUE(loaded->QDTData());
    EXPECT_FALSE(Util::LoadReplayQDTFile(11, 8));

    ASSERT_TRUE(Util::SaveReplayQDTFile(12, 7, tables));
    // Removes what was saved under 11 and keeps 12.
    EXPECT_TRUE(Util::DeleteAllReplayQDTFolder(12));
    EXPECT_FALSE(Util::ExistReplayQDTFile(11, 7));
    EXPECT_TRUE(Util::ExistReplayQDTFile(12, 7));
    EXPECT_TRUE(Util::DeleteReplayQDTFile(12, 7));
    EXPECT_FALSE(Util::ExistReplayQDTFile(12, 7));
    // Deleting a file that is already gone counts as success.
    EXPECT_TRUE(Util::DeleteReplayQDTFile(12, 7));
}

TEST_F(BattleFiles, SaveNothingWithoutRoomForTwice) {
    engine::device().freeDiskMB = 0;
    // Twice 524,287 is 1,048,574 bytes, just short of a full megabyte, and passes with 0 MB free.
    // One byte more makes it 1,048,576, which no longer fits.
    EXPECT_TRUE(Util::SaveReplayQDTFile(1, 1, std::vector<std::uint8_t>(524'287)));
    EXPECT_FALSE(Util::SaveReplayQDTFile(1, 2, std::vector<std::uint8_t>(524'288)));
    EXPECT_FALSE(Util::SaveReplayQDTFile(1, 3, {}));
    EXPECT_FALSE(Util::ExistReplayQDTFile(1, 2));
}

TEST_F(BattleFiles, ReadMapsFromTheirFolderOnly) {
    const auto map = ToBytes(answer::INFO_TERRAIN_DATA{.MapWidth = 40});
    const std::string_view content(reinterpret_cast<const char*>(map.data()), map.size());
    Write("map/battle/map_a.bytes", content);
    Write("map/battle/damaged.bytes", content.substr(0, 9));
    // A valid map outside the battle folder, so that "../secret" can fail only because of its
    // path.
    Write("map/secret.bytes", content);
    Write("map/main/cells.bytes", "cells");
    // The name is matched in lower case, so "Map_A" finds map_a.bytes.
    const auto loaded = Util::LoadBattleMapInfoFromFBFile("Map_A");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->MapWidth(), 40);
    for (const char* name : {"damaged", "missing", "../secret"}) {
        EXPECT_FALSE(Util::LoadBattleMapInfoFromFBFile(name)) << name;
    }
    // Field maps come from a folder of their own and are returned as raw text, without being
    // checked as a message.
    EXPECT_EQ(*Util::LoadFieldMapDataFile("cells"), "cells");
}

}  // namespace
}  // namespace game
