// The rankings of all players of this server, and of all guilds.
#pragma once
#include <cstdint>
#include <string>

#include "net/answer/GS_RANK.h"
#include "net/answer/INFO_MISSION.h"
#include "net/proto/GS_RANK.h"
#include "peer/player/Power.h"

namespace peer {

class GuildHall;

struct Ranked {
    std::int64_t userID = 0;
    std::string name = {};
    int castleLevel = 0;
    Power power = {};
    std::int64_t huntPoints = 0;  // for the challenge
    std::int64_t hardHuntPoints = 0;
    std::int64_t warPoints = 0, seasonPoints = 0;  // for the great war
    std::int64_t labScore = 0;                     // of the forgotten laboratory
    std::int64_t shot = 0;                         // with the machine gun
    int rank = 1;                                  // military rank
    int server = 1;                                // where he lives, and all others whom the rankings list
    std::int64_t playersBeaten = 0, raidersBeaten = 0, imperialsBeaten = 0;
};
std::int64_t KillsOf(int level);  // of other players, by the level of their headquarters
// `first`: the player as he was when he first came.
game::answer::INFO_RANKING Standing(std::int32_t ranking, const Ranked& player, const Ranked& first,
                                    const GuildHall& guilds);
// The player's own rank in each of the rankings that list him.
game::answer::GS_RANK_RANKUSER_NFY RanksOf(std::int64_t userID, const game::answer::GS_RANK_SIMPLE_ACK& rankings);
game::answer::GS_RANK_LIST_ACK Ranking(const game::proto::GS_RANK_LIST_REQ& asked, const Ranked& player,
                                       const GuildHall& guilds);
int PlaceIn(std::int32_t ranking, const Ranked& player, const GuildHall& guilds);  // 0: the player isn't listed

constexpr std::int32_t kWeekOfPower = 46'049;  // ranking of battle power whose winner gets a skin each week
game::answer::INFO_MISSION_SCHEDULE WeekOfBattlePower(std::int64_t now);  // the event that shows it

}  // namespace peer
