// The stages of the explore battles that the player has cleared, and how well. Each stage earns up to three stars, and
// the stars earn rewards.
//     User::SuppressionContainer().GetStageClearGrade(stageKind)
#pragma once
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SUPPRESSION_CLEAR;
}

struct SuppressionObj {
    explicit SuppressionObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_SUPPRESSION_CLEAR& record);
    std::int64_t KIND() const { return static_cast<std::int64_t>(MyObjID.KIND()); }

    const ObjID MyObjID;
    std::int64_t ClearGrade = 0;  // stars; 0: not cleared
    std::int64_t ClearCount = 0, ClearTime = 0;
    std::vector<ObjID> HeroList;  // the heroes who cleared the stage
    ObjID HeroLeader;
};

struct DATA_BASE_INFO_SUPPRESSION_CLEAR {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SUPPRESSION_CLEAR;
    std::int64_t Kind = 0;  // of the stage that was just cleared for the first time; after a start, of any cleared one
};

class SuppressionContainer final
    : public TBaseObjContainer<SuppressionContainer, SuppressionObj, DATA_BASE_INFO_SUPPRESSION_CLEAR> {
public:
    static ObjID ExportObjID(const proto::INFO_SUPPRESSION_CLEAR& record);
    void InsertClearPointStep(std::int32_t step);  // the player has taken the reward of this step

    using Base::GetData;
    Ptr<const SuppressionObj> GetData(std::int64_t stageKind) const;
    std::int64_t GetStageClearGrade(std::int64_t stageKind) const;
    bool IsFirstBattleStage(std::int64_t stageKind) const { return GetStageClearGrade(stageKind) < 1; }
    bool IsExploreTutorialBattle(std::int64_t stageKind) const;  // a tutorial stage that is still to be won

    static std::int64_t GetChapterMaxGrade(EnumExploreBattleType type, std::int64_t chapter);
    std::int64_t GetChapterClearGrade(EnumExploreBattleType type, std::int64_t chapter) const;
    bool IsClearChater(EnumExploreBattleType type, std::int64_t chapter) const;
    static std::int64_t GetAllStageMaxGrade();
    std::int64_t GetAllStageClearGrade() const;
    RewardStateType GetPointRewardState(std::int32_t pointRewardKind) const;
    std::int64_t GetCurrentProgressStage() const;  // the first that isn't cleared; 10000: all are

    ObjID FieldTaskID;  // the explore battle that is still going on; empty: none

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_SUPPRESSION_CLEAR* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<SuppressionObj>& stage,
                           DATA_BASE_INFO_SUPPRESSION_CLEAR* event) override;

    std::vector<std::int32_t> m_clearPointSteps;
    std::int64_t m_gradeBefore = 0;
};

}  // namespace game
