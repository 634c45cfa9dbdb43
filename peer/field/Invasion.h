// An invasion that is always in its second round: this server leads against its neighbour, with a siege on each side.
//     data.InvasionInfo = Invasion::Now(now, world.startTime);
#pragma once
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/INFO_SERVER.h"

namespace peer::Invasion {

game::answer::INFO_SERVER_INVASION Now(std::int64_t now, std::int64_t serverStart);  // seconds since 1970
game::answer::GS_SERVER_INVASION_SCORE_INFO_ACK Score();
game::answer::GS_SERVER_INVASION_RANK_LIST_ACK Ranking();
game::answer::GS_SERVER_INVASION_USER_LIST_ACK Invaders();
// Sieges for cities. `ownPoints` are those of the siege that still goes on.
game::answer::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK Sieges(std::int64_t ownPoints);

}  // namespace peer::Invasion
