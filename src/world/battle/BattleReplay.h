// A battle that was fought before, once more.
#pragma once
#include <cstdint>

#include "net/messages/Record.h"
#include "platform/servers/S3URL.h"

namespace game {

// The replay as a mail or a download brings it. It needs the tables that it was fought with: either they come along, or
// they are kept from the last time under their number. What can't be played is told to the player.
void PlayBattleReplay(proto::Bytes replay, std::int64_t tablesID, proto::Bytes tables);

namespace BattleReplayManager {
// Loads both from where the servers keep them, and plays it. Below 1 there is nothing of that number.
void StartDownload(std::int64_t replayID, std::int64_t tablesID,
                   EnumAuthServerType servers = S3URL::GetAuthServerType());
}  // namespace BattleReplayManager

}  // namespace game
