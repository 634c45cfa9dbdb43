// When a live event runs, which missions count for it, and what it brings beside them. The server has events for all
// players of a server, and some that begin for each player by himself.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/objects/ArrivalOrder.h"
#include "core/text/JsonRecord.h"
#include "data/loading/Rows.h"

namespace game {
namespace proto {
struct INFO_MISSION_SCHEDULE;
struct INFO_SCHEDULE;
}  // namespace proto

// What only some events have, as JSON writes it.
struct ScheduleItem {
    std::int64_t Category = 0, KIND = 0;
    JSON_RECORD(Category, KIND)
};
struct ScheduleObjProperty {
    std::int64_t InGameBannerID = 0;
    std::int64_t TargetGroup = 0, LvMin = 0, LvMax = 0;  // whom it is about
    std::string ScheduleTitle;
    std::vector<ScheduleItem> Item;
    JSON_RECORD(InGameBannerID, TargetGroup, LvMin, LvMax, ScheduleTitle, Item)
};
struct ExChangePrice {
    std::uint64_t ContentID = 0;
    std::int64_t Count = 0;
    JSON_RECORD(ContentID, Count)
};
struct ExChangeItem {
    std::uint64_t ContentID = 0;
    std::int64_t Count = 0;
    std::int64_t Limit = 0;              // how often he may
    std::int64_t EnumResourcePoint = 0;  // counts how often he did
    std::vector<ExChangePrice> Consumption;
    JSON_RECORD(ContentID, Count, Limit, EnumResourcePoint, Consumption)

    ObjID GetRewardItem() const { return ObjID(ContentID, Count); }
    std::vector<ObjID> GetConsumptions() const;
};
struct ScheduleObjProperty_ExChange {
    std::vector<ExChangeItem> Item;
    JSON_RECORD(Item)
};
struct BonusRewardItem {
    std::int64_t Step = 0, KIND = 0, Count = 0;
    JSON_RECORD(Step, KIND, Count)
};
struct ScheduleObjProperty_BonusReward {
    std::int64_t SupplyPlace = 0;  // an EnumBonusRewardsSupplyPlace
    std::vector<BonusRewardItem> Item;
    JSON_RECORD(SupplyPlace, Item)
};
struct ScheduleObjProperty_GlobapvpChampionBuff {
    std::string Name, GuildNick;
    JSON_RECORD(Name, GuildNick)
};
struct ScheduleObjProperty_HotTime {
    std::string UserName;
    JSON_RECORD(UserName)
};

struct ScheduleObj : ArrivalOrder {
    explicit ScheduleObj(const ObjID& id) : MyObjID(id) {}
    virtual ~ScheduleObj() = default;
    std::int64_t GetKIND() const { return static_cast<std::int64_t>(MyObjID.KIND()); }
    virtual std::int64_t GetClientKIND() const { return GetKIND(); }  // of the row that presents it
    virtual EnumResourcePoint GetResourcePoint() const = 0;           // which points it counts

    const ObjID MyObjID;
    std::int64_t DataBaseID = 0;  // another one for each run of it
    EnumEventCategory EventCategory{};
    std::int64_t Serial = 0;
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    std::vector<ObjID> Missions;
    bool FinalReward = false;  // he has got it

    std::optional<ScheduleObjProperty> Properties;
    std::optional<ScheduleObjProperty_ExChange> Properties_ExChange;
    std::optional<ScheduleObjProperty_GlobapvpChampionBuff> Properties_GlobapvpChampionBuff;
    std::optional<ScheduleObjProperty_HotTime> Properties_HotTime;
    std::optional<ScheduleObjProperty_BonusReward> Properties_BonusReward;
};

struct ServerScheduleObj final : ScheduleObj {
    using ScheduleObj::ScheduleObj;
    void SetData(const proto::INFO_MISSION_SCHEDULE& record);
    bool Expired() const { return DataBaseID < 1; }
    std::int64_t GetClientKIND() const override;
    EnumResourcePoint GetResourcePoint() const override { return resourcePoint; }
    List<ObjID> GetBuffs() const;  // of its current run

    std::int64_t subKIND = 0;
    std::int64_t rewardGroupID = 0, rewardKind = 0, RewardSequenceID = 0;
    EnumResourcePoint resourcePoint{};
};

struct UserScheduleObj final : ScheduleObj {
    using ScheduleObj::ScheduleObj;
    void SetData(const proto::INFO_SCHEDULE& record);
    bool Expired() const {
        return DataBaseID < 1 || State == EnumScheduleState::ScheduleForceDeleted ||
               State == EnumScheduleState::ScheduleCompleted;
    }
    EnumResourcePoint GetResourcePoint() const override;
    bool IsRunning() const;

    EnumScheduleState State{};
    EnumUserScheduleEvent EventType{};
};

std::vector<ObjID> MissionIDs(const std::vector<std::uint64_t>& kinds);

}  // namespace game
