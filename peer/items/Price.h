// What something costs.
#pragma once
#include <cstdint>

namespace peer {

struct Price {
    std::int64_t food = 0, oil = 0, iron = 0, gold = 0, dollars = 0;
};

}  // namespace peer
