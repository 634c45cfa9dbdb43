// What the player's neighbours do: Nora takes revenge, and a friend calls him and helps him.
#pragma once
#include <vector>

#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/chat/ChatRooms.h"

namespace peer {
struct Player;

void SufferRevenge(Player& me);  // also what has happened while he was away
void MeetFriend(Player& me);     // who lives near him while they are in one guild
void FollowFriend(Player& me);   // to a joint attack, or not
// From the base to which the march goes. Who is left of its first squad.
game::answer::INFO_SQUAD Fire(Player& me, const std::vector<game::ObjID>& missiles,
                              const game::answer::INFO_FIELD_TASK& march);
Quarrel QuarrelNow(Player& me);

}  // namespace peer
