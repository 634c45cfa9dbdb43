/*
 * Applies the server's answers about the laboratory's battles and rewards. Since its state is part
 * of a building's record, rewards, updates and clears all pass through the building container.
 * Rewards then raise an event that names what was claimed, while first clears are queued in the
 * laboratory's container until they are used.
 */
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_FORGOTTENLAB.h"

namespace game {

void OnRecvHandle::GS_FORGOTTENLAB_BATTLE_START_ACK(const proto::GS_FORGOTTENLAB_BATTLE_START_ACK* message,
                                                    const IPACKET_ERROR* error) {
    // The error is shown first, then the open screens are closed, as there is no battle to go on
    // to.
    if (NetErrorHelper::ShowErrorMsg(error)) return SceneChangeManager::CloseAll_ScreenChange();
    if (message) Store(message->Asset(), message->Item(), message->NewMark());
}

// The building's record holds all data of the laboratory.
template <class Message, class Event>
static void TakeReward(const Message& message, const Event& event) {
    // The building must be stored before the event, so that listeners read the state after the
    // reward.
    User::BuildingContainer().Upsert(message.Building());
    Raise(event);
}
void OnRecvHandle::GS_FORGOTTENLAB_FIRST_REWARD_ACK(const proto::GS_FORGOTTENLAB_FIRST_REWARD_ACK& message) {
    TakeReward(message, UI_FORGOTTENLAB_FIRST_REWARD{message.RewardStageKIND()});
}
void OnRecvHandle::GS_FORGOTTENLAB_DAILY_REWARD_ACK(const proto::GS_FORGOTTENLAB_DAILY_REWARD_ACK& message) {
    TakeReward(message, UI_FORGOTTENLAB_DAILY_REWARD{message.DailyRewardKind()});
}
void OnRecvHandle::GS_FORGOTTENLAB_POINT_REWARD_ACK(const proto::GS_FORGOTTENLAB_POINT_REWARD_ACK& message) {
    TakeReward(message, UI_FORGOTTENLAB_POINT_REWARD{message.RewardKind()});
}
void OnRecvHandle::GS_FORGOTTENLAB_UPDATE_NFY(const proto::GS_FORGOTTENLAB_UPDATE_NFY& message) {
    User::BuildingContainer().Upsert(message.Building());
}
void OnRecvHandle::GS_FORGOTTENLAB_BUILDING_INFO_ACK(const proto::GS_FORGOTTENLAB_BUILDING_INFO_ACK& message) {
    User::BuildingContainer().Upsert(message.Building());
}
void OnRecvHandle::GS_FORGOTTENLAB_CLEAR_NFY(const proto::GS_FORGOTTENLAB_CLEAR_NFY& message) {
    User::BuildingContainer().Upsert(message.Building());
    auto& waiting = User::ForgottenLabContainer().ReserveFirstClears;
    // The kinds are appended, so those still waiting from an earlier notice aren't lost.
    // Duplicates aren't filtered out here, and no event is raised.
    for (const std::int64_t kind : message.FirstClearKinds()) waiting.push_back(kind);
}

}  // namespace game
