// Rankings: who is ranked by what, and what each rank gives.
#pragma once
#include "data/tables/base/COMMON_RANKING_INFO.h"

namespace game {

class COMMON_RANKING_INFO final : public gen::COMMON_RANKING_INFO {
public:
    // The first ranking of players or of guilds by these points; 0: there is none. GetChronicleGroupRankingKind only
    // looks at rankings of a whole group of servers.
    std::int64_t GetRankingKind(EnumRankingTargetKind target, EnumRankingPointType points) const {
        return KindOf(GetRanking(target, points));
    }
    std::int64_t GetChronicleGroupRankingKind(EnumRankingTargetKind target, EnumRankingPointType points) const {
        constexpr int kServerGroup = 6;
        return KindOf(GetRanking(kServerGroup, target, points));
    }

private:
    static std::int64_t KindOf(const tagTABLE* ranking) { return ranking ? ranking->KIND : 0; }
};

}  // namespace game
