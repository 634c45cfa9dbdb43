// The items that players make.
#pragma once
#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_ITEM_PRODUCT_INFO.h"

namespace game {

class COMMON_ITEM_PRODUCT_INFO final
    : public gen::COMMON_ITEM_PRODUCT_INFO<ProductRow<gen::COMMON_ITEM_PRODUCT_INFO_TABLE, EnumCategory::Item>> {};

}  // namespace game
