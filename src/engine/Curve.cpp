/*
 * Evaluates keyed curves and reads them from settings. The reader accepts only strictly rising key
 * times, which the search and the division in at rely on.
 */
#include "engine/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/ClassTable.h"

namespace engine {

float Curve::at(float time) const {
    if (keys.empty()) return 0;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float at, const Key& key) { return at < key.time; });
    if (next == keys.begin()) return next->value;
    const Key& last = *(next - 1);
    if (next == keys.end()) return last.value;
    // An infinite slope would turn the cubic below into infinity or NaN, so the step is handled
    // first.
    if (std::isinf(last.out) || std::isinf(next->in)) return last.value;
    const float span = next->time - last.time, t = (time - last.time) / span, back = t - 1;
    // Cubic Hermite blend, with slopes scaled by the span. Keys (0, 0) and (1, 2) with flat slopes
    // give 0.3125 at time 0.25.
    return last.value * (1 + 2 * t) * back * back + last.out * span * t * back * back +
           next->value * t * t * (3 - 2 * t) + next->in * span * t * t * back;
}

bool readSetting(Curve& curve, std::string_view text) {
    if (const auto constant = readReal(text)) {
        curve = static_cast<float>(*constant);
        return true;
    }
    std::vector<std::vector<float>> read;
    if (!readSetting(read, text)) return false;
    std::vector<Curve::Key> keys;
    for (std::vector<float>& key : read) {
        if (key.size() < 2 || key.size() > 4 || (!keys.empty() && key[0] <= keys.back().time)) return false;
        // Slopes left out become 0, so [0.5, 2] is flat at its key.
        key.resize(4);
        keys.push_back({key[0], key[1], key[2], key[3]});
    }
    curve = std::move(keys);
    return true;
}

}  // namespace engine
