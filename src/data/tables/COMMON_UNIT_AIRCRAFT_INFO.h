// The aircraft that players make.
#pragma once
#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_UNIT_AIRCRAFT_INFO.h"

namespace game {

using AircraftRow = ProductUnitRow<gen::COMMON_UNIT_AIRCRAFT_INFO_TABLE, EnumCategory::Aircraft>;

class COMMON_UNIT_AIRCRAFT_INFO final : public ProductUnitTable<gen::COMMON_UNIT_AIRCRAFT_INFO<AircraftRow>> {};

}  // namespace game
