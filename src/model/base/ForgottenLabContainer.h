// The forgotten laboratory: stages that the player clears for a score, anew each season.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_BUILDING_DESC_FORGOTTENLAB;
struct INFO_FORGOTTENLAB;
}  // namespace proto

struct ForgottenLabObj {
    explicit ForgottenLabObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_FORGOTTENLAB& record);
    std::uint64_t KIND() const { return MyObjID.KIND(); }

    const ObjID MyObjID;
    std::int64_t ClearGrade = 0;  // 0: not cleared
    std::int64_t ClearTime = 0;
    std::int32_t ClearScore = 0;
    EnumForgottenRewardState RewardState = EnumForgottenRewardState::NoneReward;
};

struct DATA_BASE_INFO_FORGOTTENLAB {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FORGOTTENLAB;
    std::int64_t Kind = 0;  // of the stage that was cleared for the first time
};

// What a ranking tells of a player besides the score.
struct ForgttenProperty {
    std::int64_t CompleteTime = 0;  // when the player had cleared all stages
};

class ForgottenLabContainer final
    : public TBaseObjContainer<ForgottenLabContainer, ForgottenLabObj, DATA_BASE_INFO_FORGOTTENLAB> {
public:
    static ObjID ExportObjID(const proto::INFO_FORGOTTENLAB& record);
    void SetBuildingInfo(const proto::INFO_BUILDING_DESC_FORGOTTENLAB& info);

    using Base::GetData;
    Ptr<const ForgottenLabObj> GetData(std::uint64_t kind) const;
    int GetTotalScore() const;
    Ptr<const ForgottenLabObj> GetLowPointClearStage() const;  // lowest score below the maximum; null: none
    bool AlreadyReceiveDailyReward() const;
    bool CanReceiveDailyReward() const { return !AlreadyReceiveDailyReward() && DailyRewardScore > 0; }
    bool AlreadyReceivePointReward(std::int64_t kind) const;

    // The season and its current day. Times are on the server's clock.
    std::int64_t SEASON_ENDTIME = 0;
    std::int64_t LastDailyResetTime = 0, NextDailyResetTime = 0;
    std::int32_t DailyRewardScore = 0;
    std::int64_t DailyReceiveTime = 0;
    std::vector<std::int64_t> PointRewardReceiveKinds;
    ObjID FieldTaskID;                             // of the battle in progress there
    std::vector<std::int64_t> ReserveFirstClears;  // stages whose effect the window still has to play

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_FORGOTTENLAB* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<ForgottenLabObj>& stage,
                           DATA_BASE_INFO_FORGOTTENLAB* event) override;
    std::int64_t m_lastGrade = 0;
};

}  // namespace game
