// The player's buildings.
//     User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HOSPITAL)
#pragma once
#include <utility>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"
#include "model/base/BuildingObj.h"

namespace game {
struct AirStripBuildingObj;
struct BarrackBuildingObj;
struct CastleBuildingObj;
struct GuildMarketBuildingObj;
struct MarketBuildingObj;
struct MissileCenterBuildingObj;
struct OperationBuildingObj;

struct DATA_BASE_INFO_BUILDING {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_BUILDING;
    struct SimpleInfo {
        bool IsValid() const { return !id.IsEmpty(); }  // false: the building isn't in this batch
        ObjID id;
        std::int32_t Level = 0;
        bool isDataExist = false;
    };
    SimpleInfo GetSimpleInfoPrev(const ObjID& id) const;
    SimpleInfo GetSimpleInfoCurr(const ObjID& id) const;

    HashMap<ObjID, bool> updatedBuildingDic;  // true: removed
    HashMap<ObjID, eBuildingStatus> updatedStatusBuildingDic;
    HashMap<ObjID, SimpleInfo> updatedBuildingPrevDic, updatedBuildingCurrDic;  // before and after the first change
    HashSet<ObjID> changedGoodsSet;  // goods are ready there now, or no longer
};
struct DATA_BASE_INFO_BUILDING_ASSIGN {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_BUILDING_ASSIGN;
    eBuildingKind eKind{};
    std::uint64_t productKind = 0;
};
struct DATA_BASE_INFO_BUILDING_HARVEST {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_BUILDING_HARVEST;
    void AddValue(eBuildingKind kind, std::int64_t value);
    std::int64_t nFoodValue = 0, nIronValue = 0, nDollarValue = 0;
};
struct DATA_BASE_INFO_BUILDING_REPAIR {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_BUILDING_REPAIR;
    eBuildingKind eKind{};
};
struct DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT;
    std::int32_t Position = 0;  // the place that is no longer empty
};
struct DATA_BASE_INFO_SUPPLY_REWARD {  // a transport brought something
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SUPPLY_REWARD;
    std::vector<ObjID> rewards;
    std::vector<ObjID> package;  // the packages among them
};

class BuildingContainer final : public TBaseObjContainer<BuildingContainer, BuildingObj, DATA_BASE_INFO_BUILDING> {
public:
    static ObjID IDOf(eBuildingKind kind, std::int32_t position = 0);  // position 0: the only building of its kind
    static ObjID ExportObjID(const proto::INFO_BUILDING& record);
    static Ptr<BuildingObj> CreateBaseObj(const ObjID& id, const proto::INFO_BUILDING& record);

    // Null when the player has no such building.
    Ptr<const BuildingObj> FindBuilding(eBuildingKind kind, std::int32_t position = 0) const;
    Ptr<const BuildingObj> FindBuilding(std::int32_t position) const;
    std::vector<Ptr<const BuildingObj>> FindBuildingObjList(eBuildingKind kind) const;
    Ptr<const BuildingObj> GetBuildingHighest(eBuildingKind kind) const;
    int GetBuildingHighestLevel(eBuildingKind kind) const;  // 0: there is none

    Ptr<const CastleBuildingObj> Castle() const;
    Ptr<const BarrackBuildingObj> Barrack() const;
    Ptr<const MissileCenterBuildingObj> MissileCenter() const;
    Ptr<const AirStripBuildingObj> AirStrip() const;
    Ptr<const OperationBuildingObj> OperationCenter() const;
    Ptr<const MarketBuildingObj> Market() const;
    Ptr<const GuildMarketBuildingObj> GuildMarket() const;

    // The command points that the hero camp gives heroes: for Bionic or for Mechanic units, and a pair of both.
    std::int64_t GetCommanderPoint(EnumCategory units) const;
    std::pair<std::int64_t, std::int64_t> GetCommanderPoints() const;
    // How many units a building can hold, with buffs; and how many soldiers, vehicles or aircraft there can be.
    std::int64_t GetBuildingProductLimitCount(eBuildingKind kind) const;
    std::int64_t GetBuildingUnitProductLimit(EnumCategory units) const;

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_BUILDING* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<BuildingObj>& building,
                           DATA_BASE_INFO_BUILDING* event) override;

    Index<std::int32_t> m_byPosition{this, [](const BuildingObj& building) { return building.BuildingPosition(); }};
    eBuildingStatus m_lastStatus{};
    bool m_wasReady = false;
};

}  // namespace game
