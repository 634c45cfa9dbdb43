// The adverts that the player has watched, and which rewards he got for them. An advert's id names its type and kind:
// of the daily ones their row, of those that speed up a task the general kind of task.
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
    std::int64_t OwnerContentID = 0;          // what it was watched for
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
    std::vector<Ptr<const AdvertiseRewardObj>> GetTotalRewardList(EnumAdvertiseType type) const;  // those watched
    int GetViewCompleteCount(EnumAdvertiseType type) const;
    int GetCompleteRewardCount(EnumAdvertiseType type, std::uint64_t kind = 0) const;  // of all kinds, or of one
    bool IsCompleteReward(EnumAdvertiseType type, std::uint64_t kind) const;
    bool IsCompleteView(EnumAdvertiseType type, std::uint64_t kind) const;  // and he can have its reward now
    bool IsExistRewardHistory(std::uint64_t kind) const;                    // he has watched this daily advert
    std::int64_t GetPrevAdvertiseTime(EnumAdvertiseType type,
                                      std::uint64_t kind) const;  // when the one before was seen
    static ObjID GetCurAdvertiseReward(EnumAdvertiseType type);

    // How often adverts may speed up such tasks a day, and whether that is used up.
    static int GetAccelLimitCount(EnumAcceleration kind);
    int GetCompleteAccelReward(EnumAcceleration kind) const;
    bool IsCompleteAccelReward(EnumAcceleration kind) const;

    bool IsLimitedRewardState() const;   // the tutorial's advert can still be watched
    std::uint64_t NewMarkState() const;  // the daily advert to mark as new; 0: none
    void InsertConfirmedAD(const ObjID& advert) { m_confirmed.insert(advert.KIND()); }  // the player knows of it
    void ClearConfirmedAD();

    DateTime LastRefreshTime() const { return m_lastRefreshTime; }
    void SetLastRefreshTime(DateTime time) { m_lastRefreshTime = std::max(m_lastRefreshTime, time); }

    // For developers
    std::int64_t nSpecialRewardIntervalTime = 0;  // seconds; above 0, for the tutorial's advert
    bool bIsRemoveCooltime = false;
    void SetClear() { m_lastRefreshTime -= std::chrono::days(1); }  // as if it were of yesterday

private:
    std::optional<DATA_BASE_INFO_ADVERTISE_REWARD> CreateDispatchEvent() override { return std::nullopt; }

    HashSet<std::uint64_t> m_confirmed;
    DateTime m_lastRefreshTime;
};

}  // namespace game
