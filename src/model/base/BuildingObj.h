// A building in the player's base: its step, its rows in the tables, and its finished goods. BuildingKinds.h has the
// kinds with more data.
#pragma once
#include <cstdint>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {
struct BuildingRow;
struct IQDTProductObject;
namespace gen {
struct COMMON_BUILDING_INFO_DEFAULT;
}
namespace proto {
struct INFO_BUILDING;
}

struct BuildingObj {
    explicit BuildingObj(const ObjID& id) : MyObjID(id) {}
    virtual ~BuildingObj() = default;
    virtual void SetData(const proto::INFO_BUILDING& record);

    eBuildingKind BuildingKind() const { return static_cast<eBuildingKind>(MyObjID.KIND()); }
    std::int32_t BuildingPosition() const { return static_cast<std::int32_t>(MyObjID.DatabaseID()); }

    virtual bool PossibleHarvest() const { return false; }
    virtual bool PossibleProduct() const { return false; }
    virtual bool ReadyForAssignGoods() const { return !BuildingGoods.empty(); }
    bool ReadyForRepairUnits() const { return !RepairUnits.empty(); }
    // Whether a touch can harvest the building, and how full it is: 0 to 1.
    virtual bool CanShowHarvestIcon() const { return false; }
    virtual float GetHarvestRate() const { return 0; }

    // Whether the building makes a product, and the row of a product kind; null: the building makes no such thing.
    bool IsPossibleProduct(std::uint64_t productContentID) const;
    const IQDTProductObject* GetProductQDT(std::int64_t productKind) const;
    template <class Row>
    const Row* GetProductQDT(std::int64_t productKind) const {
        return dynamic_cast<const Row*>(GetProductQDT(productKind));
    }

    // The building's rows in COMMON_BUILDING_INFO: for its kind, its current step, the next step and the last one. Null
    // when there is no such row.
    const gen::COMMON_BUILDING_INFO_DEFAULT* GetDefaultQDT() const;
    const BuildingRow* GetQDT() const;
    const BuildingRow* GetNextStepQDT() const;
    const BuildingRow* GetFinalStepQDT() const;
    bool ExistUpgradeStep() const { return GetNextStepQDT() != nullptr; }

    const ObjID MyObjID;  // kind and position; for the only building of its kind, the position equals the kind
    std::int32_t BuildingLevel = 0, BuildingSubLevel = 0;  // a level can take several steps
    eBuildingStatus BuildingStatus{};                      // initially Disable
    bool AllowAutoAssign = false;                          // it hands over its goods as soon as they are finished
    std::vector<ObjID> BuildingGoods, RepairUnits;         // contents, with their count in Value1
};

}  // namespace game
