// Draws of heroes: what one costs and can bring, and the tickets on sale.
#pragma once
#include "data/tables/base/COMMON_GACHA_INFO.h"

namespace game {

class COMMON_GACHA_INFO final : public gen::COMMON_GACHA_INFO {
public:
    // The item that pays for a draw; 0 for an unknown one.
    std::int64_t GetTicketKindByGachaKIND(std::int64_t KIND) const {
        const tagTABLE* const draw = GetTABLE(KIND);
        return draw ? static_cast<std::int64_t>(draw->Consumption.KIND()) : 0;
    }
};

}  // namespace game
