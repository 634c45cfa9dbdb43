// Plays a battle again that was fought before.
#pragma once
#include <cstdint>

#include "net/messages/Record.h"
#include "platform/servers/S3URL.h"

namespace game {

// Plays a replay from a mail or a download. It needs the tables that the battle was fought with: either `tables` has
// them, or they were saved earlier under `tablesID`. The player is told when a replay can't be played.
void PlayBattleReplay(proto::Bytes replay, std::int64_t tablesID, proto::Bytes tables);

namespace BattleReplayManager {
// Downloads the replay and its tables from the servers, and plays it. An id below 1 means that there is no such file.
void StartDownload(std::int64_t replayID, std::int64_t tablesID, EnumAuthServerType servers = S3URL::GetClientServer());
}  // namespace BattleReplayManager

}  // namespace game
