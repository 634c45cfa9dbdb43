// What the player is told about the field map: what stands where, how his marches get on, and what they bring.
#pragma once
#include <cstdint>
#include <set>
#include <span>
#include <string_view>
#include <vector>

#include "core/Enums.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_FIELD.h"
#include "peer/Answer.h"

namespace peer {
struct Player;

std::vector<game::answer::INFO_FIELD_TASK> MarchesNow(Player& me);  // the player's own, and others that concern him
game::answer::GS_FIELD_EYESIGHT_UPDATE_ACK See(Player& me, const game::proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked);
std::vector<game::answer::INFO_GAMEOBJECT> Describe(Player& me, std::span<const game::ObjID> places);

bool IsFought(const game::answer::INFO_FIELD_TASK& march);
Answer Tell(const game::answer::INFO_FIELD_TASK& march);
Answer TellPlace(Player& me, const game::ObjID& place);  // what stands there now
Answer TellGone(Player& me, const std::vector<game::answer::INFO_GAMEOBJECT>& objects);
Answer TellOutposts(Player& me);
void ForgetPlans(Player& me);  // gives up outposts that no squads go to build any more, and returns their price
void TellMarches(Player& me, Answers& answers);  // that have got further, and what they bring

std::set<game::EnumCategory> TroopsOf(const std::vector<game::answer::INFO_SQUAD>& squads);
std::vector<game::ObjID> Rewards(std::int64_t rewards, std::string_view column);  // of COMMON_REWARDS_INFO
std::vector<game::ObjID> SpoilsOf(const game::ObjID& monster, int fights);
// How a fight has ended. The player also gets the reward for a first victory.
game::answer::INFO_FIELD_BATTLE_RESULT Outcome(Player& me, const game::ObjID& march, const game::ObjID& monster,
                                               bool isWon);

}  // namespace peer
