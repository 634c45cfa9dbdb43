// What it takes to move to another server, in items: for anybody, for his battle power and for his rank.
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
