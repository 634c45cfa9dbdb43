/*
 * Finds an insignia's grade together with the last grade of its rank in one pass over the rows,
 * and builds the text key of a rank's name.
 */
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"

#include "core/text/Format.h"

namespace game {

COMMON_COMMANDER_INSIGNIA_INFO::RankGrade COMMON_COMMANDER_INSIGNIA_INFO::GetRankGrade(std::int64_t KIND) const {
    RankGrade found;
    std::uint16_t rank = 0;
    for (const tagTABLE& insignia : GetTABLE()) {  // from the lowest rank up
        if (insignia.KIND == KIND) {
            rank = insignia.RANK;
            found.grade = insignia.Grade;
        }
        // Later rows of the rank overwrite this: with grades 1, 2 and 3 in order, the KIND of
        // grade 2 gives 2 and 3.
        if (insignia.RANK == rank) found.last = insignia.Grade;
        if (insignia.RANK < rank) break;
    }
    return found;
}

std::string COMMON_COMMANDER_INSIGNIA_INFO::GetRANKNameKey(std::int64_t rank) {
    // D3 pads with zeros, so rank 7 gives COMMANDER_INSIGNIA_007.
    return *Format("COMMANDER_INSIGNIA_{0:D3}", rank);
}

}  // namespace game
