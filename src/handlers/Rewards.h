// Functions for the rewards in a message, shared by several handlers.
#pragma once
#include <vector>

#include "events/UIEvents.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_HERO;
struct INFO_ITEM;
struct INFO_MISSION;
}  // namespace proto

void WelcomeHeroes(const proto::List<proto::INFO_HERO>& heroes);  // stores them; each may get a scene of his own

// Stores the items. `target` is where the player sees them fly.
void StoreFor(EnumCategory target, const proto::List<proto::INFO_ITEM>& items);

// One event for each mission whose reward has just been handed out.
std::vector<UI_MISSION_REWARD_RECEIVE> RewardedMissions(const proto::List<proto::INFO_MISSION>& missions,
                                                        const std::vector<ObjID>& rewards = {});

}  // namespace game
