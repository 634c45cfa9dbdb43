// The bar below a row of rewards, each of which is to be had for some points.
//     Util::ShowRewardProgress(sheetRewards, prgPoints, {100, 300, 900}, points);
#pragma once
#include <cstdint>
#include <vector>

#include "ui/sheets/UISheet.h"

namespace game::Util {

// 0 to 1: each step is as long. The first one may begin at some points already.
float RewardProgress(const std::vector<std::int64_t>& steps, std::int64_t points, std::int64_t begin = 0);
// Below all of the sheet's cells. Of fewer than two there is no bar.
void ShowRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin = 0);
// The same, for a bar that is also there for a single step.
void FillRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin = 0);

}  // namespace game::Util
