// Formats places and points of rankings. What the points mean depends on the ranking.
//     lblRank->text = Util::RankText(place);                 "Rank 12", from 200 on "Below rank 200"
//     lblPoints->text = Util::RankPointText(ranking, point);  "25-3" for the level of a headquarters
#pragma once
#include <cstdint>
#include <string>

namespace game::Util {

constexpr std::int32_t kRankingLimit = 200;
std::string RankText(std::int64_t place, std::int32_t limit = kRankingLimit);
std::string RankPointText(std::int64_t ranking, std::int64_t point);

}  // namespace game::Util
