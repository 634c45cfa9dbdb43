// Things that wait to be shown to the player, one after the other.
#pragma once
#include <cstdint>
#include <typeinfo>

namespace game {

struct SubSequentJob_ShopFlashSale {
    std::int64_t MainProductKIND = 0;
};

struct SubSequentJob_ShopToastMessage {};

class SubSequentJobManager {
public:
    static bool IsCurrentJob(const std::type_info& job);
    static bool HasJobType(const std::type_info& job);  // is waiting
    static void Push(const SubSequentJob_ShopFlashSale& job);
    static void Push(const SubSequentJob_ShopToastMessage& job);
};

}  // namespace game
