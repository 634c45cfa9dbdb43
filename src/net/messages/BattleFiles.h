// The maps that battles and the field are on, and the tables that replays were fought with: these are kept until the
// battle engine changes. A map's name comes with data and stays in its folder.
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
Result<std::string> LoadFieldMapDataFile(std::string_view name);  // as it is: the field's map reads it

bool ExistReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);
Nested<proto::BT_BATTLE_QDT_DATA> LoadReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);
bool SaveReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID, proto::Bytes buffer);
bool DeleteReplayQDTFile(std::int64_t battleVersion, std::int64_t replayQDTID);  // true: there is none any more
bool DeleteAllReplayQDTFolder(std::int64_t keepBattleVersion);

}  // namespace Util
}  // namespace game
