// A building of the player's base: its step, what the tables say of it, and what it has finished. Kinds that keep more
// than that are in BuildingKinds.h.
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
    // What a touch collects, and how far the building has come with it: 0 to 1.
    virtual bool CanShowHarvestIcon() const { return false; }
    virtual float GetHarvestRate() const { return 0; }

    // What it makes: whether it can, and the row of one kind, null when it makes no such thing.
    bool IsPossibleProduct(std::uint64_t productContentID) const;
    const IQDTProductObject* GetProductQDT(std::int64_t productKind) const;
    template <class Row>
    const Row* GetProductQDT(std::int64_t productKind) const {
        return dynamic_cast<const Row*>(GetProductQDT(productKind));
    }

    // Its rows in COMMON_BUILDING_INFO, null when there is none: of its kind, of its step, of the next one and the
    // last.
    const gen::COMMON_BUILDING_INFO_DEFAULT* GetDefaultQDT() const;
    const BuildingRow* GetQDT() const;
    const BuildingRow* GetNextStepQDT() const;
    const BuildingRow* GetFinalStepQDT() const;
    bool ExistUpgradeStep() const { return GetNextStepQDT() != nullptr; }

    const ObjID MyObjID;  // its kind and its place; the only one of its kind stands at the place of the same number
    std::int32_t BuildingLevel = 0, BuildingSubLevel = 0;  // a level can take several steps
    eBuildingStatus BuildingStatus{};                      // Disable
    bool AllowAutoAssign = false;                          // it hands over its goods as soon as they are finished
    std::vector<ObjID> BuildingGoods, RepairUnits;         // contents, with their count in Value1
};

}  // namespace game
