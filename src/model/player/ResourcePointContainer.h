// What the player has of each resource and kind of points, from food to the day's counters.
#pragma once
#include <cstdint>
#include <map>

#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ASSET;
}

struct ResourcePointObj {
    explicit ResourcePointObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_ASSET& record);
    EnumResourcePoint Kind() const { return static_cast<EnumResourcePoint>(ObjID::GetKIND(MyObjID)); }

    const std::uint64_t MyObjID;
    std::int64_t Count = 0;
    // Of an event's points, seconds since 1970. For points that come over time, the end is when the last one came, in
    // game time.
    std::int64_t CurBeginTime = 0, CurEndTime = 0;
    std::int64_t CurGroupID = 0, CurKind = 0;
    bool CurActivated = false;  // the rewards for these points can be taken
    bool CurUnlocked = false;
};

struct DATA_BASE_INFO_RESOURCEPOINT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_RESOURCEPOINT;
    struct SimpleInfo {
        std::uint64_t id = 0;
        bool IsExistData = false;
        bool CurrUnlocked = false;
    };

    std::map<EnumResourcePoint, std::int64_t> m_diffamount;  // for every resource that was or is held; 0: no change
    SimpleInfo m_TargetPrev, m_TargetCurr;                   // of the last change in a batch
};

class ResourcePointContainer final
    : public TContentContainer<ResourcePointContainer, ResourcePointObj, DATA_BASE_INFO_RESOURCEPOINT> {
public:
    ResourcePointContainer();
    static std::uint64_t ExportObjID(EnumResourcePoint type) {
        return ObjID::MakeContentID(EnumCategory::Resource, type);
    }
    static std::uint64_t ExportObjID(const proto::INFO_ASSET& record);

    using Base::GetData;
    Ptr<const ResourcePointObj> GetData(EnumResourcePoint type) const { return GetData(ExportObjID(type)); }
    std::int64_t GetAmount(EnumResourcePoint type) const;
    bool IsEnough(EnumResourcePoint type, std::int64_t needAmount) const;  // false for a negative amount
    std::int64_t GetCurBeginTime(EnumResourcePoint type) const;
    std::int64_t GetCurEndTime(EnumResourcePoint type) const;
    bool GetPointRewardActivate(EnumResourcePoint type) const;

    void ResetEventPoint(EnumResourcePoint type);  // raises no event

    // The server counts the buff items used each day, until midnight UTC, but sends the new count only on request.
    // True: the known count is from an earlier day.
    bool IsOfEarlierDay(EnumResourcePoint buffItems) const;

private:
    std::optional<DATA_BASE_INFO_RESOURCEPOINT> CreateDispatchEvent() override;
    void OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_RESOURCEPOINT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<ResourcePointObj>& resource,
                           DATA_BASE_INFO_RESOURCEPOINT* event) override;
    bool AllowDispatchEvent(DATA_BASE_INFO_RESOURCEPOINT& event) override;

    std::map<EnumResourcePoint, DateTime> m_toldBuffPoint;  // when the server last sent the count
};

}  // namespace game
