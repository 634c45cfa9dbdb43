// Missions and their rewards, including those of the chronicle.
#include "core/events/Raise.h"
#include "events/PlayEvents.h"
#include "events/jobs/StoryJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "net/proto/GS_CHRONICLE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_WORLDMISSION.h"

namespace game {

void OnRecvHandle::GS_MISSION_REWARD_ACK(const proto::GS_MISSION_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.Squads());
    WelcomeHeroes(message.Heros());
    std::vector<ObjID> rewards;
    // The last counts belong to this answer only if it brought items. With an empty list they
    // could stem from an earlier store, so the rewards then stay empty.
    if (!message.Item().empty()) rewards = User::InventoryContainer().LastHandledItemCounts();
    Store(message.Missions(), message.NewMark());
    Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
    // Built after the missions are stored, with the one list of rewards handed over for all of
    // them. If three missions were rewarded, three entries result and the last is raised.
    const auto rewarded = RewardedMissions(message.Missions(), rewards);
    if (!rewarded.empty()) Raise(rewarded.back());  // the rewards came together, and are shown once
}
void OnRecvHandle::GS_MISSION_REWARD_NFY(const proto::GS_MISSION_REWARD_NFY& message) {
    Store(message.Asset(), message.Item(), message.Squads());
    WelcomeHeroes(message.Heros());
    Store(message.Missions());
    std::vector<ObjID> rewards;
    // Here the rewards are the ids from the message itself, not the changes counted by the
    // inventory.
    for (const auto& item : message.Item()) rewards.push_back(item.ItemID());
    // Unlike the answer above, this raises an event for each rewarded mission, so three missions
    // give three events.
    for (const auto& rewarded : RewardedMissions(message.Missions(), rewards)) Raise(rewarded);
    Store(message.NewMark());
    Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
}

void OnRecvHandle::GS_MISSION_CHAPTER_UNLOCK_ACK(const proto::GS_MISSION_CHAPTER_UNLOCK_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark(), message.TriggerEvent());
    // Raised only if the message brought trigger events, and after they are stored, so that
    // listeners can find them.
    if (!message.TriggerEvent().empty()) Raise(GameEvent::ID::TRIGGEREVENT_COMPLETE_CONDITION);
    Store(message.Missions());
    if (!message.Missions().empty()) Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
    // The job and the unlock event follow even if the message held no missions.
    SubSequentJobManager::Push(SubSequentJob_ChapterMissionStart{message.KIND()});
    Raise(INSERT_CHAPTER_MISSION_UNLOCK{static_cast<std::int32_t>(message.KIND())});
}
void OnRecvHandle::GS_MISSION_CHAPTER_REWARD_SELECT_ACK(const proto::GS_MISSION_CHAPTER_REWARD_SELECT_ACK& message) {
    auto& missions = User::MissionContainer();
    // The old reward is dropped before the new missions arrive, so that it can't be mixed up with
    // theirs.
    missions.ResetReward();
    // The missions are stored inside LockGameEvent, and the mission event is then raised once by
    // hand, provided there were any.
    missions.LockGameEvent([&] { Store(message.Missions()); });
    if (!message.Missions().empty()) Raise(GameEvent::ID::DATA_BASE_INFO_MISSION);
}

void OnRecvHandle::GS_CHRONICLE_WORLDMISSION_ACK(const proto::GS_CHRONICLE_WORLDMISSION_ACK& message) {
    // Stored under the lock like the chapter rewards, but with no event raised afterwards. The
    // notification below stores the same kind of data without the lock.
    User::WorldMissionContainer().LockGameEvent([&] { Store(message.WorldMission()); });
}
void OnRecvHandle::GS_WORLDMISSION_INFO_NFY(const proto::GS_WORLDMISSION_INFO_NFY& message) {
    Store(message.WorldMission());
}
void OnRecvHandle::GS_CHRONICLE_WORLDMISSION_REWARD_ACK(const proto::GS_CHRONICLE_WORLDMISSION_REWARD_ACK& message) {
    Store(message.WorldMissionHistory(), message.Assets(), message.Item());
}

}  // namespace game
