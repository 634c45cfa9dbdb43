// Buildings of kinds that have data of their own.
//     if (const auto castle = User::BuildingContainer().Castle()) Show(castle->GetNowHP());
#pragma once
#include <utility>

#include "core/Ptr.h"
#include "model/base/BuildingObj.h"

namespace game {

Ptr<BuildingObj> MakeBuilding(const ObjID& id);  // creates an object of the class for its kind

struct CastleBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;
    bool PossibleProduct() const override { return true; }
    std::int64_t GetNowHP() const;  // the castle repairs itself with time

    std::int64_t LastHP = 0, HPMAX = 0;
    std::int64_t LastRepairTime = 0;  // game time, seconds
    std::int64_t FreeRepairTime = 0;  // real time, seconds
};

struct BarrackBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;
    bool PossibleProduct() const override { return true; }

    bool ReceiveFlag = true;  // false: a reward waits for the player
};

struct MissileCenterBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;
    bool PossibleProduct() const override { return true; }
    bool ReadyForAssignGoods() const override { return false; }  // missiles stay here
    std::int64_t HaveMissileCount() const;
    std::int64_t MaxMissileCount() const;

    bool Enabled = false;
};

// Where the supply plane lands.
struct AirStripBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;

    void SetFirstSupplyTime();           // shows each player the landing once, unless he has left the base
    double GetSupplyRemainTime() const;  // milliseconds; negative once the plane is there
    static bool IsUserBoughtSupplyBonus();

    static constexpr double airplaneLandingTimeMS = 27'000;
    double nextSupplyTime = 0;  // game time, milliseconds; 0: no plane is on its way
    bool isFirstSupply = false;
    bool hasLeftBase = false;  // since the player entered the game
};

// Secret operations, and the heroes that are on them.
struct OperationBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;

    std::vector<std::uint64_t> GetUnitMissionList() const;  // kinds of the running and the offered operations
    int GetStandbyUnitmissionCount() const;
    void JoinOperationMission(const std::vector<ObjID>& heroes);
    void EnterOperationMission(const std::vector<ObjID>& heroes);  // takes the heroes out again
    bool CheckInOperationByHero(std::uint64_t heroKind) const;

    std::vector<ObjID> missionList;
    std::vector<std::uint64_t> joinHeroList;  // kinds
    std::int64_t refreshTime = 0, refreshCount = 0;
};

// Farm, oil refinery, ironworks and bank. They fill up until they are harvested, at a rate that depends on the tables
// and on the player's current buffs.
struct ResourceBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;

    bool PossibleHarvest() const override { return true; }
    bool PossibleProduct() const override { return true; }
    bool ReadyForAssignGoods() const override { return true; }
    bool CanShowHarvestIcon() const override;
    float GetHarvestRate() const override;

    std::int64_t GetHourlyHarvestValue() const;
    std::int64_t GetMaxHarvestValue() const;
    std::int64_t GetMaxHarvestTimeSeconds() const;  // from empty to full
    std::int64_t GetRemainHarvestTimeSeconds() const;
    float GetCurrentHarvestValue() const;
    bool IsExistDestroyTimedTask() const;

    std::int64_t BuildingConstructTime = 0;
    std::int64_t BuildingHarvestTime = 0;  // when it was last empty; game time, seconds

private:
    std::int64_t Buffed(EnumBuffCategory what) const;
    std::int64_t Elapsed() const;
};

struct MarketBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;
    bool PossibleProduct() const override { return true; }
    void UpdateItem(const ObjID& slot);  // does nothing for an unknown item

    // The offers, by number. Category: EnumSlotCategory, KIND: number, Value1: row of the goods, Value2: times bought.
    std::vector<ObjID> itemList;
    std::int32_t superSaleKind = 0;
    std::int64_t refreshCount = 0;
    std::int64_t nextTime = 0;  // when the offer changes
};

struct GuildMarketBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;

    std::vector<std::pair<ObjID, bool>> itemList;  // each with whether the player has bought it
    std::int64_t refreshCount = 0;
};

// The camp of captured heroes. PlunderContainer keeps the heroes.
struct PlunderBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override;
    bool CanShowHarvestIcon() const override;  // raises UI_CHANGE_PLUNDER_ICON_STATE when it has become true
    float GetHarvestRate() const override { return 1; }

private:
    mutable bool m_shown = false;
};

}  // namespace game
