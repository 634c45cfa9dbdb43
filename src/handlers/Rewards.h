// What several handlers do with the rewards of a message.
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

void WelcomeHeroes(const proto::List<proto::INFO_HERO>& heroes);  // stores them; each may introduce himself

void StoreFor(EnumCategory target, const proto::List<proto::INFO_ITEM>& items);  // they are seen to fly there

// Of the missions whose reward was handed out just now.
std::vector<UI_MISSION_REWARD_RECEIVE> RewardedMissions(const proto::List<proto::INFO_MISSION>& missions,
                                                        const std::vector<ObjID>& rewards = {});

}  // namespace game
