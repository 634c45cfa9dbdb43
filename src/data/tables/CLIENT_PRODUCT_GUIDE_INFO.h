// The heroes who recommend packages of the shop, in windows and in the main menu.
#pragma once
#include <vector>

#include "data/tables/base/CLIENT_PRODUCT_GUIDE_INFO.h"

namespace game {

class CLIENT_PRODUCT_GUIDE_INFO final : public gen::CLIENT_PRODUCT_GUIDE_INFO {
public:
    // In the order of the table, without rows that have no kind.
    std::vector<const tagTABLE*> GetTABLEsByUI_Kind(std::int32_t UI_Kind) const {
        return Find(GetTABLE(), &tagTABLE::UI_Kind, UI_Kind);
    }
    std::vector<const tagMAIN_MENU*> GetMAIN_MENUsByCategory(std::int32_t Category) const {
        return Find(GetMAIN_MENU(), &tagMAIN_MENU::Category, Category);
    }

private:
    template <class Row>
    static std::vector<const Row*> Find(const Rows<Row>& rows, std::int32_t Row::*column, std::int32_t value) {
        std::vector<const Row*> found;
        for (const Row& row : rows) {
            if (row.KIND != 0 && row.*column == value) found.push_back(&row);
        }
        return found;
    }
};

}  // namespace game
