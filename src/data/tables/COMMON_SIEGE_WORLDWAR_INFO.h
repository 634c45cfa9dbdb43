// The cities of world wars, their grades and their towers.
#pragma once
#include "data/rows/SiegeTable.h"
#include "data/tables/base/COMMON_SIEGE_WORLDWAR_INFO.h"

namespace game {

class COMMON_SIEGE_WORLDWAR_INFO final
    : public SiegeTable<gen::COMMON_SIEGE_WORLDWAR_INFO<CityRow<gen::COMMON_SIEGE_WORLDWAR_INFO_TABLE>,
                                                        CityGradeRow<gen::COMMON_SIEGE_WORLDWAR_INFO_CITYGRADE>,
                                                        TowerRow<gen::COMMON_SIEGE_WORLDWAR_INFO_TOWER>>> {};

}  // namespace game
