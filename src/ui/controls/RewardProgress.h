// The bar below a row of rewards, each of which needs some points.
//     Util::ShowRewardProgress(sheetRewards, prgPoints, {100, 300, 900}, points);
#pragma once
#include <cstdint>
#include <vector>

#include "ui/sheets/UISheet.h"

namespace game::Util {

// From 0 to 1; each step takes the same part of the bar. `begin`: the points at which the first step starts.
float RewardProgress(const std::vector<std::int64_t>& steps, std::int64_t points, std::int64_t begin = 0);
// Lays the bar below all of the sheet's cells, and hides it if there are fewer than two steps.
void ShowRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin = 0);
// The same, but never hides the bar.
void FillRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin = 0);

}  // namespace game::Util
