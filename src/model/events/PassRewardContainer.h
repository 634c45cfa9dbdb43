// Knows which rewards of a pass the player has taken, and which he can claim. Each tier of a pass has a reward for all
// players, and more for those who bought the pass. A pass is identified by its content id:
// MakeContentID(EnumPassCategory::Battle, kind).
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct ScheduleObj;
namespace proto {
struct INFO_PASS_REWARD;
}

struct passEventObj {
    explicit passEventObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_PASS_REWARD& record);

    const ObjID MyObjID;
    std::vector<std::int32_t> Rewards, PremiumRewards;  // tiers whose rewards are taken
};

struct DATA_BASE_INFO_PASS_EVENT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PASS_EVENT;
    std::uint64_t PassContentID = 0;
    std::vector<std::int32_t> AfterRewardReceiveds, AfterPremiumRewardReceiveds;  // the tiers just taken
    std::vector<ObjID> listReward;                                                // of battle and newbie passes
};

class PassRewardContainer final
    : public TBaseObjContainer<PassRewardContainer, passEventObj, DATA_BASE_INFO_PASS_EVENT> {
public:
    static ObjID ExportObjID(const proto::INFO_PASS_REWARD& record);

    // For a season pass, always the state in the current season. Whether the pass was bought doesn't matter.
    AchievementRewardState Get_RewardState(std::uint64_t contentID, std::int32_t tier) const;
    AchievementRewardState Get_PremiumRewardState(std::uint64_t contentID, std::int32_t tier) const;
    static std::int64_t Get_PackageProduct(EnumPassCategory category, std::int64_t kind);  // 0 for none
    static bool IsBought(EnumPassCategory category, std::int64_t kind);

    int Get_AvailableRewardCount(EnumPassCategory category, const ScheduleObj* schedule) const;
    int Get_AvailableRewardCount_seasonpass() const;  // only for the tiers
    // Whether all rewards are taken; `after` includes the extra tiers after the last regular one.
    bool Get_PassEventCompleted(EnumPassCategory category, const ScheduleObj* schedule, bool after) const;
    static std::int32_t GetFinalTierPoint(EnumPassCategory category, std::int64_t kind);

private:
    bool AllowDispatchEvent(DATA_BASE_INFO_PASS_EVENT&) override { return false; }  // each pass has raised its own
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_PASS_EVENT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<passEventObj>& pass,
                           DATA_BASE_INFO_PASS_EVENT* event) override;

    std::vector<std::int32_t> m_rewardsBefore, m_premiumBefore;
};

}  // namespace game
