// The missiles that players make.
#pragma once
#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_MISSILE_PRODUCT_INFO.h"

namespace game {

class COMMON_MISSILE_PRODUCT_INFO final
    : public gen::COMMON_MISSILE_PRODUCT_INFO<
          ProductRow<gen::COMMON_MISSILE_PRODUCT_INFO_TABLE, EnumCategory::Missile>> {};

}  // namespace game
