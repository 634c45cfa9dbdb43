// The schedule of a live event: when it runs, which missions count for it, and what else it offers. Some events run for
// all players of a server, others start for each player separately.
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

// Properties that only some events have. The server sends them as JSON.
struct ScheduleItem {
    std::int64_t Category = 0, KIND = 0;
    JSON_RECORD(Category, KIND)
};
struct ScheduleObjProperty {
    std::int64_t InGameBannerID = 0;
    std::int64_t TargetGroup = 0, LvMin = 0, LvMax = 0;  // the monsters that count, and their levels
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
    std::int64_t Limit = 0;              // how often a player can make the exchange
    std::int64_t EnumResourcePoint = 0;  // counts how often he has made it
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
    virtual std::int64_t GetClientKIND() const { return GetKIND(); }  // of the table row with the event's look
    virtual EnumResourcePoint GetResourcePoint() const = 0;           // which points it counts

    const ObjID MyObjID;
    std::int64_t DataBaseID = 0;  // different for each run of the event
    EnumEventCategory EventCategory{};
    std::int64_t Serial = 0;
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    std::vector<ObjID> Missions;
    bool FinalReward = false;  // the player has taken it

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
