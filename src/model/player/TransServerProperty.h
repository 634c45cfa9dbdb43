// How many items it takes to move to another server: a base price, and more for battle power and for rank.
#pragma once
#include <cstdint>

#include "core/text/JsonRecord.h"

namespace game {

struct TransServerProperty {
    std::int64_t Base = 0, BattlePower = 0, Ranking = 0;
    JSON_RECORD(Base, BattlePower, Ranking)
    std::int64_t Total() const { return Base + BattlePower + Ranking; }
};

}  // namespace game
