/*
 * Works out how far points fill a row of equal cells, and fits a bar to the sheet's cells.
 */
#include "ui/controls/RewardProgress.h"

#include <algorithm>

namespace game::Util {

float RewardProgress(const std::vector<std::int64_t>& steps, std::int64_t points, std::int64_t begin) {
    // The steps must ascend. This finds the first step above the points, so a step that is exactly
    // reached counts as cleared.
    const auto next = std::ranges::upper_bound(steps, points);
    if (next == steps.end()) return steps.empty() ? 0 : 1;
    // With steps 100, 300, 900 and 200 points, the part is (200 - 100) / (300 - 100) = 0.5 and one
    // step is cleared: 1.5 / 3 = 0.5. `begin` must lie below the first step, or the divisor isn't
    // positive.
    const std::int64_t before = next == steps.begin() ? begin : *std::prev(next);
    const float part =
        static_cast<float>(std::max<std::int64_t>(points - before, 0)) / static_cast<float>(*next - before);
    const auto cleared = std::count_if(steps.begin(), next, [](std::int64_t step) { return step > 0; });
    return (static_cast<float>(cleared) + part) / static_cast<float>(steps.size());
}
void ShowRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin) {
    bar.object().setActive(steps.size() > 1);
    if (steps.size() > 1) FillRewardProgress(sheet, bar, steps, points, begin);
}
void FillRewardProgress(UISheet& sheet, engine::ProgressBar& bar, const std::vector<std::int64_t>& steps,
                        std::int64_t points, std::int64_t begin) {
    const float cell = sheet.CurrentItemBlockSize().width;
    const int width = static_cast<int>(cell * static_cast<float>(steps.size()));
    for (engine::Widget* const strip : {bar.foreground.get(), bar.background.get()}) {
        if (strip) strip->width = width;
    }
    bar.object().localPosition.x = sheet.BlockGrid().BlocksBounds().min().x - cell / 2;
    bar.value = RewardProgress(steps, points, begin);
}

}  // namespace game::Util
