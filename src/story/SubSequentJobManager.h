// Things that wait to be shown to the player, one after the other.
#pragma once
#include <cstdint>
#include <typeinfo>
#include <vector>

#include "model/base/AttendanceContainer.h"

namespace game {

struct SubSequentJob_ShopFlashSale {
    std::int64_t MainProductKIND = 0;
};

struct SubSequentJob_ShopToastMessage {};

// One that waits already leads on to the new rank.
struct SubSequentJob_RankUp {
    std::int32_t prevRank = 0, nextRank = 0;
};

struct SubSequentJob_RecuitHero {
    std::uint64_t heroKind = 0;
};

struct SubSequentJob_Attendance {
    std::vector<AttendanceToShow> runs;
};

class SubSequentJobManager {
public:
    static bool IsCurrentJob(const std::type_info& job);
    static bool HasJobType(const std::type_info& job);  // is waiting
    static void Push(const SubSequentJob_ShopFlashSale& job);
    static void Push(const SubSequentJob_ShopToastMessage& job);
    static void Push(const SubSequentJob_Attendance& job);
    static void Push(const SubSequentJob_RecuitHero& job);
    static void Push(const SubSequentJob_RankUp& job);
};

}  // namespace game
