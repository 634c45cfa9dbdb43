/*
 * Keeps a list of taken steps for each kind of points and compares the player's points with the
 * reward table to tell which steps can be claimed. A list is filled from a record or, one step at
 * a time, by SuccessReceiveReward, and ClearRewardInfo drops it. Both versions of GetRewardState
 * and Claimable end up in CanReceiveReward, so they agree on what is taken.
 */
#include "model/events/PointRewardContainer.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_POINT.h"

namespace game {
template class TDefaultObjContainer<PointRewardContainer, std::uint64_t, PointRewardObj, DATA_BASE_INFO_POINTREWARD>;

using enum AchievementRewardState;

void PointRewardObj::SetData(const proto::INFO_POINT_REWARD& record) {
    Take(SerialIDsList, record.SerialIDs());
}
std::uint64_t PointRewardContainer::ExportObjID(const proto::INFO_POINT_REWARD& record) {
    return static_cast<std::uint64_t>(record.KIND());
}

void PointRewardContainer::SuccessReceiveReward(EnumResourcePoint kind, std::int32_t step) {
    // Uses the TakenStep versions of ExportObjID and SetData, which append the step to the list of
    // this kind. A step given twice is stored twice, which makes no difference to the search in
    // CanReceiveReward.
    Upsert(TakenStep{kind, step});
}
void PointRewardContainer::ClearRewardInfo(EnumResourcePoint kind) {
    // Without an entry every step counts as not taken, so steps can be claimed again as soon as
    // the points suffice.
    Remove(static_cast<std::uint64_t>(kind));
}

bool PointRewardContainer::CanReceiveReward(EnumResourcePoint kind, std::int32_t step) const {
    const auto taken = GetData(static_cast<std::uint64_t>(kind));
    return !taken || std::ranges::find(taken->SerialIDsList, step) == taken->SerialIDsList.end();
}
AchievementRewardState PointRewardContainer::GetRewardState(EnumResourcePoint kind, std::int64_t step,
                                                            std::int64_t neededPoints) const {
    // Taken steps are checked first, so they stay Finished when the points are reset. The step is
    // narrowed to 32 bits, the type in the list.
    if (!CanReceiveReward(kind, static_cast<std::int32_t>(step))) return Finished;
    return User::ResourcePointContainer().GetAmount(kind) >= neededPoints ? Completed : Processing;
}
std::optional<AchievementRewardState> PointRewardContainer::GetRewardState(std::int64_t group, std::int64_t step,
                                                                           EnumResourcePoint kind) const {
    const RewardStep* const row = COMMON_POINT_REWARD_INFO::Instance().GetREWARD(group, step);
    if (!row) return {};
    // The requirement is checked before points and taken steps, so even a taken step isn't
    // Finished while the player's level doesn't fit. ShowEndCommandLevel then decides: 1 gives an
    // empty result, 2 or more gives None.
    if (!MissionScheduleContainer::Check_PointRewardPreRequirement(*row, User::UserLevel())) {
        if (row->ShowEndCommandLevel < 2) return {};
        return None;
    }
    return GetRewardState(kind, row->Step, std::int64_t{row->Point});
}

std::vector<const PointRewardContainer::RewardStep*> PointRewardContainer::Claimable(
    EnumResourcePoint kind, const Rows<RewardStep>& steps) const {
    std::vector<const RewardStep*> claimable;
    for (const RewardStep& step : steps) {
        if (MissionScheduleContainer::Check_PointRewardPreRequirement(step, User::UserLevel()) &&
            GetRewardState(kind, step.Step, std::int64_t{step.Point}) == Completed) {
            // The result points at the rows that were passed in, so it must not be used longer
            // than they exist.
            claimable.push_back(&step);
        }
    }
    return claimable;
}
int PointRewardContainer::GetAllCompletePointRewardCount(EnumResourcePoint kind, std::int64_t rewardKind) const {
    return static_cast<int>(Claimable(kind, COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(rewardKind)).size());
}

void PointRewardContainer::ShowReceiveMessage(std::int64_t group, std::int64_t step) {
    const RewardStep* const row = COMMON_POINT_REWARD_INFO::Instance().GetREWARD(group, step);
    if (!row || row->Rewards.empty()) return;
    // Only the first reward is announced, even if the step has more.
    const ObjID& reward = row->Rewards[0];
    const auto kind = static_cast<std::int64_t>(reward.KIND());
    // Generic because items and resources have different row types that share only the use of
    // Name. A missing row shows nothing.
    const auto show = [&](const auto* named) {
        if (!named) return;
        PlayerMessage::Toast(
            Util::TextFormat("MISSION_DAILY_REWARD_MESSAGE", Util::Text(named->Name), reward.Value1()));
    };
    // Rewards of other categories than these two get no message.
    if (reward.Category() == EnumCategory::Item) show(COMMON_ITEM_INFO::Instance().GetTABLE(kind));
    if (reward.Category() == EnumCategory::Resource) show(CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind));
}

}  // namespace game
