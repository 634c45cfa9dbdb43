#include "events/PlayEvents.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingObj.h"
#include "model/troops/UnitContainer.h"

namespace game {

void UNIT_ASSIGN_DIRECT::AddData(eObjContainerProcess step, const ObjID& unit, std::int32_t count) {
    if (unit.IsEmpty()) return;
    AssignPack& pack = AssignPacks[{unit.Category(), unit.KIND()}];
    if (step == eObjContainerProcess::PreProcess) pack.prevCount = std::max(count, 0);
    if (step == eObjContainerProcess::PostUpserted) pack.curCount = std::max(count, 0);
}
void UNIT_ASSIGN_DIRECT::AddData(std::span<const ObjID> products) {
    for (const ObjID& unit : products) {
        AddData(eObjContainerProcess::PreProcess, unit, User::UnitContainer().GetCount(unit.Category(), unit.KIND()));
    }
}
void UNIT_ASSIGN_DIRECT::RefreshData() {
    std::vector<const BuildingRow*> factories;
    for (const auto kind : {eBuildingKind::AIRCRAFT_FACTORY, eBuildingKind::VEHICLE_FACTORY, eBuildingKind::BARRACK}) {
        const auto factory = User::BuildingContainer().FindBuilding(kind);
        factories.push_back(factory ? factory->GetFinalStepQDT() : nullptr);
        if (!factories.back()) return;  // only once he has all of them
    }
    for (const BuildingRow* const factory : factories) AddData(factory->Products);
}

}  // namespace game
