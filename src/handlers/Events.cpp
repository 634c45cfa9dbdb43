// Live events: their schedules, rewards for points, and passes.
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/messages/Take.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_SCHEDULE.h"
#include "net/proto/GS_SEASON.h"
#include "net/proto/GS_SPECIAL.h"
#include "platform/shop/PaymentManager.h"
#include "ui/items/GUI_RewardItemDirector.h"

namespace game {

// Schedules

void OnRecvHandle::GS_SCHEDULE_UPDATE_NFY(const proto::GS_SCHEDULE_UPDATE_NFY& message) {
    Store(message.Schedules(), message.Missions());
}
void OnRecvHandle::GS_SPECIAL_EVENT_UPDATE_NFY(const proto::GS_SPECIAL_EVENT_UPDATE_NFY& message) {
    Store(message.Schedules(), message.Missions(), message.Assets());
}
void OnRecvHandle::GS_SPECIAL_EVENT_DELETE_NFY(const proto::GS_SPECIAL_EVENT_DELETE_NFY& message) {
    // The message names the schedules by ID only, so they are removed rather than stored. Missions
    // are still stored, since removing a schedule doesn't touch them here.
    User::SpecialEventScheduleContainer().Remove(Taken<std::vector<ObjID>>(message.Schedules()));
    Store(message.Missions());
}
void OnRecvHandle::GS_MISSION_EVENT_FINAL_REWARD_ACK(const proto::GS_MISSION_EVENT_FINAL_REWARD_ACK& message) {
    Store(message.Schedule(), message.MissionSchedule(), message.Assets());
    // Without items, neither the store nor the display of rewards takes place.
    if (!message.Items().empty()) {
        Store(message.Items());
        // The counts come from the inventory, not from the message. So this must directly follow
        // the store of the items: another change of the inventory in between could alter what is
        // shown.
        GUI_RewardItemDirector::ReserveResourceDirector(User::InventoryContainer().LastHandledItemCounts(),
                                                        {.startInterval = 0.2f});
    }
    Store(message.NewMarks());
    // Either schedule is enough for the event. An answer that brings only assets, items or marks
    // is stored silently.
    if (!message.Schedule().empty() || !message.MissionSchedule().empty()) {
        Raise(GameEvent::ID::UI_EVNET_FINAL_REWARD_RECEIVE);
    }
}

// Rewards for points

template <class Message, class Steps>
static void TakeSteps(const Message& message, const Steps& steps, std::string_view notice) {
    // What was won is stored before the events below, so their listeners can already read it.
    Store(message.Asset(), message.Item(), message.NewMark());
    const auto kind = static_cast<EnumResourcePoint>(message.KIND());
    // Marks all steps before the first event. With steps 3, 4 and 5, there are three marks, then
    // one general event, then three notices. With no steps, only the general event is raised.
    for (const std::int32_t step : steps) User::PointRewardContainer().SuccessReceiveReward(kind, step);
    Raise(GameEvent::ID::UI_POINT_REWARD_RECEIVE);
    for (const std::int32_t step : steps) {
        Raise(notice, UI_POINT_REWARD_RECEIVE_NOTICE{message.RewardGroup(), step});
    }
}
void OnRecvHandle::GS_POINT_REWARD_ACK(const proto::GS_POINT_REWARD_ACK& message) {
    // A single step is wrapped in a vector, so that it takes the same path as a list of steps.
    TakeSteps(message, std::vector{message.SerialID()}, GameEvent::ID::UI_POINT_REWARD_RECEIVE_NOTICE);
}
void OnRecvHandle::GS_POINT_REWARD_ALL_ACK(const proto::GS_POINT_REWARD_ALL_ACK& message) {
    TakeSteps(message, message.SerialIDs(), GameEvent::ID::UI_POINT_REWARD_RECEIVE_NOTICE);
}
void OnRecvHandle::GS_POINT_BONUS_REWARD_ACK(const proto::GS_POINT_BONUS_REWARD_ACK& message) {
    // The general event is the same as for normal steps; only the notice for the step tells
    // listeners that it was a bonus.
    TakeSteps(message, std::vector{message.SerialID()}, GameEvent::ID::UI_POINT_BONUS_REWARD_RECEIVE_NOTICE);
}

// Passes

static void StorePass(const proto::INFO_PASS_REWARD* pass) {
    User::PassRewardContainer().Upsert(pass);
}
void OnRecvHandle::GS_PASS_REWARD_ACK(const proto::GS_PASS_REWARD_ACK& message) {
    StorePass(message.PassReward());
    StoreFor(EnumCategory::Item, message.Items());
    Store(message.Assets(), message.NewMark());
}
void OnRecvHandle::GS_PASS_REWARD_ALL_ACK(const proto::GS_PASS_REWARD_ALL_ACK& message) {
    StorePass(message.PassReward());
    Store(message.Assets());
    StoreFor(EnumCategory::Item, message.Items());
    Store(message.NewMark(), message.Customizing());
}
void OnRecvHandle::GS_BATTLE_PASS_REWARD_ALL_ACK(const proto::GS_BATTLE_PASS_REWARD_ALL_ACK& message) {
    StorePass(message.PassReward());
    Store(message.Assets());
    StoreFor(EnumCategory::Item, message.Items());
    Store(message.NewMark(), message.Customizing());
}
void OnRecvHandle::GS_PASS_EXP_PURCHASE_ACK(const proto::GS_PASS_EXP_PURCHASE_ACK& message) {
    Store(message.Asset());
    // The answer carries the new number of coins, so it is set directly.
    // GS_SEASON_PASS_TIER_PURCHASE_ACK has to ask for it instead.
    PaymentManager::UpdateGemCount(message.CurCoin());
}

// The season's pass

void OnRecvHandle::GS_SEASON_PASS_NFY(const proto::GS_SEASON_PASS_NFY& message) {
    User::PointRewardContainer().Refresh(message.PointReward());
    // Without a record of the pass, an empty one is set, so that the history doesn't keep the pass
    // from before.
    User::SeasonPassHistoryContainer().SetSeasonPass(proto::OrEmpty(message.SeasonPassInfo()));
}
void OnRecvHandle::GS_SEASON_PASS_PURCHASE_NFY(const proto::GS_SEASON_PASS_PURCHASE_NFY& message) {
    // Season and buff are both set before the event, so that its values agree with what a listener
    // reads from the history.
    User::SeasonPassHistoryContainer().SetSeason(message.Season());
    User::SeasonPassHistoryContainer().SetBuffState(message.BuffState());
    Store(message.Asset());
    Raise(UI_SEASON_PASS_PURCHASE{message.Season(), message.BuffState()});
}
void OnRecvHandle::GS_SEASON_PASS_TIER_PURCHASE_ACK(const proto::GS_SEASON_PASS_TIER_PURCHASE_ACK& message) {
    Store(message.Asset());
    // Only the assets are taken from this answer. The number of coins is requested separately.
    PaymentManager::RequestCurCoin();
}
void OnRecvHandle::GS_SEASON_PASS_MISSION_REWARD_ACK(const proto::GS_SEASON_PASS_MISSION_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark(), message.Missions());
    const auto rewarded = RewardedMissions(message.Missions());
    // Several missions may be rewarded at once, but only the last is raised. With none, `back()`
    // would be undefined behaviour, hence the check.
    if (!rewarded.empty()) Raise(rewarded.back());
}
void OnRecvHandle::GS_SEASON_PASS_REWARD_ALL_ACK(const proto::GS_SEASON_PASS_REWARD_ALL_ACK& message) {
    StorePass(message.PassReward());
    Store(message.Assets());
    // The same order as for the final reward of a mission event: first the items, then their
    // counts from the inventory. The start interval is left at its default here.
    if (!message.Items().empty()) {
        Store(message.Items());
        GUI_RewardItemDirector::ReserveResourceDirector(User::InventoryContainer().LastHandledItemCounts());
    }
    Store(message.NewMark(), message.Customizing());
}

}  // namespace game
