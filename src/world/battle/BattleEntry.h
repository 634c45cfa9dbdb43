// The data that a battle begins with: from the server's notice, from a replay, or made by the client itself. Copies
// share the bytes.
#pragma once
#include <cstdint>

#include "net/messages/Nested.h"

namespace game {
namespace proto {
struct BT_BATTLE_ENTER_DATA;
struct BT_BATTLE_INIT_DATA;
struct BT_BATTLE_QDT_DATA;
struct INFO_COMBAT_REPLAY_DATA;
}  // namespace proto

struct BattleEntry {
    std::int64_t PlayerDBID = 0;  // the player from whose side the battle is seen
    bool ReplayMode = false;
    Nested<proto::BT_BATTLE_ENTER_DATA> EnterData{proto::Bytes()};
    Nested<proto::BT_BATTLE_QDT_DATA> ReplayQDT{proto::Bytes()};    // the tables that a replay was fought with
    Nested<proto::INFO_COMBAT_REPLAY_DATA> Replay{proto::Bytes()};  // the replay itself, with its players
};

}  // namespace game
