// Reads the maps of battles and of the field, and stores the tables that replays were fought with until the battle
// engine changes. Map names come from data, so a name that leads out of the maps' folder is refused.
//     const auto map = Util::LoadBattleMapInfoFromFBFile(row->BattleMapInfoFilename);
//     if (!map) return;
//     ShowTeams(map->Team());
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Result.h"
#include "net/messages/Nested.h"

namespace game {
namespace proto {
struct BT_BATTLE_QDT_DATA;
struct INFO_TERRAIN_DATA;
}  // namespace proto

namespace Util {

Nested<proto::INFO_TERRAIN_DATA> LoadBattleMapInfoFromFBFile(std::string_view battleMapInfoFilename);
Result<std::string> LoadFieldMapDataFile(std::string_view name);  // the raw bytes, which the field map parses

bool ExistReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);
Nested<proto::BT_BATTLE_QDT_DATA> LoadReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);
bool SaveReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID, proto::Bytes buffer);
bool DeleteReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);  // true: the file no longer exists
bool DeleteAllReplayQDTFolder(std::int64_t keepBattleVersion);

}  // namespace Util
}  // namespace game
