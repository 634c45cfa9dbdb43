// Knows which steps of rewards for points the player has taken: the daily ones, and those of events and passes.
//     User::PointRewardContainer().GetRewardState(row->KIND, row->Step, EnumResourcePoint::MissionDailyPoint)
#pragma once
#include <optional>

#include "core/objects/TDefaultObjContainer.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_POINT_REWARD;
}

struct TakenStep {
    EnumResourcePoint kind{};
    std::int32_t step = 0;
};
struct PointRewardObj {
    explicit PointRewardObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_POINT_REWARD& record);
    void SetData(const TakenStep& taken) { SerialIDsList.push_back(taken.step); }

    const std::uint64_t MyObjID;  // the EnumResourcePoint
    std::vector<std::int32_t> SerialIDsList;
};

struct DATA_BASE_INFO_POINTREWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_POINTREWARD;
};

class PointRewardContainer final
    : public TContentContainer<PointRewardContainer, PointRewardObj, DATA_BASE_INFO_POINTREWARD> {
public:
    using RewardStep = COMMON_POINT_REWARD_INFO::tagREWARD;

    static std::uint64_t ExportObjID(const proto::INFO_POINT_REWARD& record);
    static std::uint64_t ExportObjID(const TakenStep& taken) { return static_cast<std::uint64_t>(taken.kind); }

    void SuccessReceiveReward(EnumResourcePoint kind, std::int32_t step);
    void ClearRewardInfo(EnumResourcePoint kind);  // call when its event starts a new run

    bool CanReceiveReward(EnumResourcePoint kind, std::int32_t step) const;  // not taken yet
    // Empty for a step that the player doesn't see at his level; None when his level is too low or too high for the
    // step.
    std::optional<AchievementRewardState> GetRewardState(std::int64_t group, std::int64_t step,
                                                         EnumResourcePoint kind) const;
    AchievementRewardState GetRewardState(EnumResourcePoint kind, std::int64_t step, std::int64_t neededPoints) const;

    std::vector<const RewardStep*> Claimable(EnumResourcePoint kind, const Rows<RewardStep>& steps) const;
    int GetAllCompletePointRewardCount(EnumResourcePoint kind, std::int64_t rewardKind) const;

    static void ShowReceiveMessage(std::int64_t group, std::int64_t step);
};

}  // namespace game
