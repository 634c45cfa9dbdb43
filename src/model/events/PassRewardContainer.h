// Passes: tracks of tiers, each with a reward for all and more for those who bought the pass. Here is which he has
// taken, and what waits. A pass is named by its content id: MakeContentID(EnumPassCategory::Battle, kind).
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
    std::vector<std::int32_t> Rewards, PremiumRewards;  // the tiers whose rewards he has taken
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

    // Season passes are always judged by the current season. Whether he has bought the pass is another question.
    AchievementRewardState Get_RewardState(std::uint64_t contentID, std::int32_t tier) const;
    AchievementRewardState Get_PremiumRewardState(std::uint64_t contentID, std::int32_t tier) const;
    static std::int64_t Get_PackageProduct(EnumPassCategory category, std::int64_t kind);  // 0 for none
    static bool IsBought(EnumPassCategory category, std::int64_t kind);

    int Get_AvailableRewardCount(EnumPassCategory category, const ScheduleObj* schedule) const;
    int Get_AvailableRewardCount_seasonpass() const;  // of its tiers alone
    // He has taken all; with `after` the tiers that come after the pass's last one as well.
    bool Get_PassEventCompleted(EnumPassCategory category, const ScheduleObj* schedule, bool after) const;
    static std::int32_t GetFinalTierPoint(EnumPassCategory category, std::int64_t kind);

private:
    bool AllowDispatchEvent(DATA_BASE_INFO_PASS_EVENT&) override { return false; }  // each pass has told by itself
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_PASS_EVENT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<passEventObj>& pass,
                           DATA_BASE_INFO_PASS_EVENT* event) override;

    std::vector<std::int32_t> m_rewardsBefore, m_premiumBefore;
};

}  // namespace game
