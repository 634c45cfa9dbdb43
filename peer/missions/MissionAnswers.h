// What the game server answers about missions, the steps of their rewards, and stories.
#pragma once
#include <vector>

#include "net/answer/INFO_MISSION.h"
#include "peer/Answer.h"

namespace peer {
struct Player;

void TellMoved(Answers& answers, const std::vector<game::answer::INFO_MISSION>& missions);

}  // namespace peer
