/*
 * Answers what a building can make and how far it can be upgraded, by combining its identity with
 * the data tables. The kind inside MyObjID picks the table or the set of rows, while the level and
 * sub-level that SetData takes from a server record pick the step. Rows are looked up afresh on
 * each call, so the answers change as soon as a new record has been applied.
 */
#include "model/base/BuildingObj.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_BUILDING.h"

namespace game {

void BuildingObj::SetData(const proto::INFO_BUILDING& record) {
    Take(BuildingLevel, record.LV());
    Take(BuildingSubLevel, record.SubLV());
    BuildingStatus = static_cast<eBuildingStatus>(record.Status());
}

bool BuildingObj::IsPossibleProduct(std::uint64_t productContentID) const {
    const BuildingRow* const row = GetQDT();
    return productContentID != 0 && row && ObjIDAnalyzer::ExistsInElements(row->Products, productContentID);
}

// The kind of building decides which table productKind is looked up in, so the same number can
// stand for different goods in different buildings.
const IQDTProductObject* BuildingObj::GetProductQDT(std::int64_t productKind) const {
    switch (BuildingKind()) {
        case eBuildingKind::BAR:
            return COMMON_HERO_INFO::Instance().GetTABLE(productKind, 1);
        case eBuildingKind::BARRACK:
            return COMMON_UNIT_SOLDIER_INFO::Instance().GetTABLE(productKind);
        case eBuildingKind::VEHICLE_FACTORY:
            return COMMON_UNIT_VEHICLE_INFO::Instance().GetTABLE(productKind);
        case eBuildingKind::AIRCRAFT_FACTORY:
            return COMMON_UNIT_AIRCRAFT_INFO::Instance().GetTABLE(productKind);
        case eBuildingKind::GUN_FACTORY:
        case eBuildingKind::MARKET:
            return COMMON_ITEM_INFO::Instance().GetTABLE(productKind);
        case eBuildingKind::MISSILE_CENTER:
            return COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE(productKind);
        default:
            return nullptr;
    }
}

const gen::COMMON_BUILDING_INFO_DEFAULT* BuildingObj::GetDefaultQDT() const {
    return COMMON_BUILDING_INFO::Instance().GetDEFAULT(MyObjID.KIND());
}
const BuildingRow* BuildingObj::GetQDT() const {
    return COMMON_BUILDING_INFO::Instance().GetTABLE(MyObjID.KIND(), BuildingLevel, BuildingSubLevel);
}
const BuildingRow* BuildingObj::GetNextStepQDT() const {
    const auto* const kind = GetDefaultQDT();
    if (!kind || BuildingLevel >= kind->MaxLevel) return nullptr;  // further steps in the table don't count
    const auto& table = COMMON_BUILDING_INFO::Instance();
    // The next sub-level is tried first, and the next level only when the table has no such row.
    // With steps 3/0 and 3/1, a building at 3/0 gets 3/1, and one at 3/1 gets the row of level 4.
    const BuildingRow* const step = table.GetTABLE(MyObjID.KIND(), BuildingLevel, BuildingSubLevel + 1);
    return step ? step : table.GetTABLE(MyObjID.KIND(), BuildingLevel + 1);
}
const BuildingRow* BuildingObj::GetFinalStepQDT() const {
    const auto* const kind = GetDefaultQDT();
    // A kind without a default row falls back to level 1.
    return COMMON_BUILDING_INFO::Instance().GetTABLE(MyObjID.KIND(), kind ? kind->MaxLevel : 1);
}

}  // namespace game
