// What the player's neighbours do: Nora takes revenge, and a friend calls him to joint attacks and helps him.
#pragma once
#include <vector>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/chat/ChatRooms.h"

namespace peer {
struct Player;

void SufferRevenge(Player& me);  // also what happened while the player was away
void MeetFriend(Player& me);     // the friend lives near the player while both are in one guild
void FollowFriend(Player& me);   // the friend's joint attacks, also without the player
// The base that the march goes to fires missiles at it. Returns what is left of the march's first squad.
game::answer::INFO_SQUAD Fire(Player& me, const std::vector<game::ObjID>& missiles,
                              const game::answer::INFO_FIELD_TASK& march);
Quarrel QuarrelNow(Player& me);

}  // namespace peer
