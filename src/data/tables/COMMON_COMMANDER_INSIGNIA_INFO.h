// The ladder of commander ranks. Each rank has several grades, and each grade is a row.
#pragma once
#include <string>

#include "data/tables/base/COMMON_COMMANDER_INSIGNIA_INFO.h"

namespace game {

class COMMON_COMMANDER_INSIGNIA_INFO final : public gen::COMMON_COMMANDER_INSIGNIA_INFO {
public:
    struct RankGrade {
        std::int32_t grade = 0;
        std::int32_t last = 0;  // the last grade of the same rank
        bool operator==(const RankGrade&) const = default;
    };
    RankGrade GetRankGrade(std::int64_t KIND) const;

    static std::string GetRANKNameKey(std::int64_t rank);
};

}  // namespace game
