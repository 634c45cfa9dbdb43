/*
 * Turns the bare numbers of rankings into text. A place is compared with a limit, while points are
 * read according to the kind of ranking: as a level with steps, as the key of a commander's rank,
 * or as a plain number for any other kind.
 */
#include "ui/battles/RankTexts.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "model/battles/RankingManager.h"

namespace game {

std::string Util::RankText(std::int64_t place, std::int32_t limit) {
    // The limit itself is already outside: with 200, place 199 is named and place 200 isn't.
    return place < limit ? TextFormat("COMMON_RANKING_MY_RANKING", place) : TextFormat("COMMON_RANKING_OVER", limit);
}

std::string Util::RankPointText(std::int64_t ranking, std::int64_t point) {
    switch (ranking) {
        case RankingManager::KIND_HEADQUARTER_LV:
        case RankingManager::KIND_HEADQUARTER_LV_GROUP: {
            constexpr int kLevel = 100;  // the remainder counts steps beyond the last level
            const std::string level = std::to_string(point / kLevel);
            // 2503 becomes "25-3", and 2500 just "25".
            return point % kLevel == 0 ? level : level + "-" + std::to_string(point % kLevel);
        }
        case RankingManager::KIND_COMMANDER_RANK:
        case RankingManager::KIND_COMMANDER_RANK_GROUP: {
            // Here the points are a key into the table, not an amount; an unknown one gives no
            // text.
            const auto* const rank = COMMON_COMMANDER_INSIGNIA_INFO::Instance().GetTABLE(point);
            return rank ? Text(rank->Name) : "";
        }
        default:
            return *Format("{0:n0}", point);
    }
}

}  // namespace game
