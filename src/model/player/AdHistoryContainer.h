// The adverts that the player has watched, and the rewards that he got for them. An advert's id holds its type and
// kind: for daily adverts the table row, for adverts that speed up a task the general kind of task.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ADVERTISE_REWARD;
}

struct AdvertiseRewardObj {
    explicit AdvertiseRewardObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_ADVERTISE_REWARD& record);
    bool Expired() const { return Type == EnumAdvertiseType::ResourceBuildingReward && RewardCount > 0; }
    bool IsViewed() const { return EndTime > 0; }

    const ObjID MyObjID;
    EnumAdvertiseType Type{};
    std::int64_t AdvertiseKind = 0;
    std::int64_t OwnerContentID = 0;          // what the advert was watched for
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    std::int32_t RewardCount = 0;
};

struct DATA_BASE_INFO_ADVERTISE_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ADVERTISE_REWARD;
};

class AdHistoryContainer final
    : public TBaseObjContainer<AdHistoryContainer, AdvertiseRewardObj, DATA_BASE_INFO_ADVERTISE_REWARD> {
public:
    AdHistoryContainer();
    static ObjID ExportObjID(const proto::INFO_ADVERTISE_REWARD& record);

    using Base::GetData;
    Ptr<const AdvertiseRewardObj> GetData(EnumAdvertiseType type, std::uint64_t kind) const;
    std::vector<Ptr<const AdvertiseRewardObj>> GetTotalRewardList(EnumAdvertiseType type) const;  // only watched ones
    int GetViewCompleteCount(EnumAdvertiseType type) const;
    int GetCompleteRewardCount(EnumAdvertiseType type, std::uint64_t kind = 0) const;  // kind 0: all kinds
    bool IsCompleteReward(EnumAdvertiseType type, std::uint64_t kind) const;
    bool IsCompleteView(EnumAdvertiseType type, std::uint64_t kind) const;  // watched, and the reward can be taken now
    bool IsExistRewardHistory(std::uint64_t kind) const;                    // the player has watched this daily advert
    // When the player watched the advert before this one; 0: never.
    std::int64_t GetPrevAdvertiseTime(EnumAdvertiseType type, std::uint64_t kind) const;
    static ObjID GetCurAdvertiseReward(EnumAdvertiseType type);

    // How often a day adverts may speed up this kind of task, how often they did, and whether that is the limit.
    static int GetAccelLimitCount(EnumAcceleration kind);
    int GetCompleteAccelReward(EnumAcceleration kind) const;
    bool IsCompleteAccelReward(EnumAcceleration kind) const;

    bool IsLimitedRewardState() const;   // the tutorial's advert can still be watched
    std::uint64_t NewMarkState() const;  // the daily advert to mark as new; 0: none
    void InsertConfirmedAD(const ObjID& advert) { m_confirmed.insert(advert.KIND()); }  // it needn't be marked as new
    void ClearConfirmedAD();

    // The server counts the watched adverts each day, until midnight UTC, but begins anew only on request. True: the
    // known count is from an earlier day.
    bool IsOfEarlierDay() const;
    void SetLastRefreshTime(DateTime time) { m_lastRefreshTime = std::max(m_lastRefreshTime, time); }

    // For developers
    std::int64_t nSpecialRewardIntervalTime = 0;  // seconds that the tutorial's advert is offered; 0: as usual
    bool bIsRemoveCooltime = false;
    void SetClear() { m_lastRefreshTime -= std::chrono::days(1); }  // as if last refreshed yesterday

private:
    std::optional<DATA_BASE_INFO_ADVERTISE_REWARD> CreateDispatchEvent() override { return std::nullopt; }

    HashSet<std::uint64_t> m_confirmed;
    DateTime m_lastRefreshTime;
};

}  // namespace game
