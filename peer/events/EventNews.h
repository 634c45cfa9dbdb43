// News of events for the player, and the rewards that he is sent when they end.
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_POINT.h"
#include "peer/Answer.h"

namespace peer {
struct Player;

void BeginDay(Player& me);
void RewardPlace(Player& me, std::int32_t ranking);  // for the player's place in a ranking that has ended
std::vector<game::answer::INFO_MISSION_SCHEDULE> Schedules(Player& me);
std::vector<game::answer::INFO_POINT_REWARD> TakenSteps(Player& me);  // rewards for points that the player has taken
void CountHunt(Player& me, const game::ObjID& monster, int fights, Answers& answers);

bool HasChallengePass(Player& me);
bool HasSeasonPass(Player& me);
bool HasSeasonPlus(Player& me);  // the better pass, with buffs and more points

}  // namespace peer
