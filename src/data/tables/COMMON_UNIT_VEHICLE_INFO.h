// The vehicles that players make.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_UNIT_VEHICLE_INFO.h"

namespace game {

using VehicleRow = ProductUnitRow<gen::COMMON_UNIT_VEHICLE_INFO_TABLE, EnumCategory::Vehicle>;

class COMMON_UNIT_VEHICLE_INFO final : public ProductUnitTable<gen::COMMON_UNIT_VEHICLE_INFO<VehicleRow>> {};

}  // namespace game
