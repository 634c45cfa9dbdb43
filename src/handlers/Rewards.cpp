/*
 * Brings rewards into the model and prepares what the player is shown for them. Heroes are stored
 * before their scenes are queued and their event is raised, so listeners find them in place.
 * RewardedMissions changes nothing and leaves raising its events to the caller.
 */
#include "handlers/Rewards.h"

#include "core/events/Raise.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "events/PlayEvents.h"
#include "events/jobs/HeroJobs.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_ITEM.h"
#include "net/proto/INFO_MISSION.h"

namespace game {

void WelcomeHeroes(const proto::List<proto::INFO_HERO>& heroes) {
    Store(heroes);
    if (heroes.empty()) return;
    AFTER_CONTENT_HERO_ASSGIN_SQUAD recruited;
    for (const auto& hero : heroes) {
        // The reference points into the vector and may dangle after the next emplace_back, so it
        // is used within this pass only.
        const ObjID& id = recruited.HeroIDs.emplace_back(hero.HeroID());
        const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(id.KIND());
        if (row && !row->RecruitCutScene.empty()) SubSequentJobManager::Push(SubSequentJob_RecuitHero{id.KIND()});
    }
    Raise(recruited);
}

void StoreFor(EnumCategory target, const proto::List<proto::INFO_ITEM>& items) {
    // Both containers get the full list, but only this one is told the target.
    User::InventoryContainer().Upsert(ObjID(target, 0), items);
    User::EquipInventoryContainer().Upsert(items);
}

std::vector<UI_MISSION_REWARD_RECEIVE> RewardedMissions(const proto::List<proto::INFO_MISSION>& missions,
                                                        const std::vector<ObjID>& rewards) {
    std::vector<UI_MISSION_REWARD_RECEIVE> rewarded;
    for (const auto& mission : missions) {
        const auto kind = static_cast<std::int64_t>(ObjID(mission.MissionObjID()).KIND());
        const auto* const row = COMMON_MISSION_INFO::Instance().GetTABLE(kind);
        if (static_cast<EnumMissionState>(mission.State()) != EnumMissionState::MissionFinished || !row) continue;
        // The rewards aren't divided among missions: two finished missions and three rewards give
        // two events with the same three items.
        rewarded.push_back({.type = static_cast<EnumMissionType>(row->MissionType), .KIND = kind, .items = rewards});
    }
    return rewarded;
}

}  // namespace game
