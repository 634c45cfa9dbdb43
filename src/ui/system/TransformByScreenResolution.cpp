/*
 * Blends scale and offset once at the start, by the aspect ratio of the display.
 */
#include "ui/system/TransformByScreenResolution.h"

#include "engine/Named.h"
#include "engine/Screen.h"

namespace game {

void TransformByScreenResolution::start() {
    const float aspect = static_cast<float>(screen().displayWidth) / static_cast<float>(screen().displayHeight);
    // 16:9 gives t = 0.444 and, with the default scales, 0.8 + 0.4 * 0.444 = 0.978. Ratios beyond
    // either end keep that end's values.
    const float t = clamp01((aspect - 1.33333f) / 0.9999999f);
    object().localScale = Vec3(lerp(minScale, maxScale, t));
    object().localPosition = {lerp(minOffset_H, maxOffset_H, t), lerp(minOffset_V, maxOffset_V, t), 0};
}

static const Named<TransformByScreenResolution> s_named;

}  // namespace game
