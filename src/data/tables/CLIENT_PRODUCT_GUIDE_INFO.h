// The heroes who recommend packages of the shop, in windows and in the main menu.
#pragma once
#include "data/tables/base/CLIENT_PRODUCT_GUIDE_INFO.h"

namespace game {

template <class Columns>
struct ProductGuideRow final : Columns {
    bool PostExecute() const { return this->KIND != 0; }  // nobody speaks in a row without a kind
};

class CLIENT_PRODUCT_GUIDE_INFO final
    : public gen::CLIENT_PRODUCT_GUIDE_INFO<ProductGuideRow<gen::CLIENT_PRODUCT_GUIDE_INFO_TABLE>,
                                            ProductGuideRow<gen::CLIENT_PRODUCT_GUIDE_INFO_MAIN_MENU>> {};

}  // namespace game
