// Achievements of events, each with a reward, and a premium reward for those who bought the event's package. The server
// only tells which rewards were taken.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ACHIEVEMENT;
}

struct AchievementObj {
    explicit AchievementObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_ACHIEVEMENT& record);

    const ObjID MyObjID;
    bool RewardFlags = false, PremiumRewardFlags = false;  // true: taken
};

struct DATA_BASE_INFO_ACHIEVEMENT_EVENT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ACHIEVEMENT_EVENT;
    std::vector<ObjID> listReward;  // what was just taken
};

class AchievementContainer final
    : public TBaseObjContainer<AchievementContainer, AchievementObj, DATA_BASE_INFO_ACHIEVEMENT_EVENT> {
public:
    static ObjID ExportObjID(const proto::INFO_ACHIEVEMENT& record);

    AchievementRewardState Get_RewardState(std::uint64_t contentID) const;
    AchievementRewardState Get_PremiumRewardState(std::uint64_t contentID) const;
    // The package that brings an event's premium rewards (0: there is none), and whether the player has bought it.
    static std::int64_t Get_PremiumRewardProduct(std::int64_t eventKind);
    static bool IsPremiumBought(std::int64_t eventKind);
    int Get_AvailableRewardCount(const ObjID& eventID) const;

    // The events to show. They are found once, and then kept until the event window clears them.
    const std::vector<ObjID>& Get_CurrentAchievementEvent();
    void ClearLastEvent() { m_lastEvents.clear(); }

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ACHIEVEMENT_EVENT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<AchievementObj>& achievement,
                           DATA_BASE_INFO_ACHIEVEMENT_EVENT* event) override;
    Ptr<const AchievementObj> OfContent(std::uint64_t contentID) const;

    Index<std::uint64_t> m_byContent{this, [](const AchievementObj& one) { return one.MyObjID.ContentID(); }};
    bool m_hadReward = false, m_hadPremium = false;
    std::vector<ObjID> m_lastEvents;
};

}  // namespace game
