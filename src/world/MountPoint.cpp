/*
 * Moves things along with a baked model by reading recorded places instead of bones. The mount
 * point takes clip and time from the model's state, picks the place recorded for that moment and
 * turns it with the turret about its pivot. The attached animation copies clip and speed from the
 * model above it.
 */
#include "world/MountPoint.h"

#include <algorithm>
#include <utility>

#include "engine/Named.h"

namespace game {

void MountPoint::lateUpdate() {
    constexpr float kPlacesASecond = 30;
    constexpr std::size_t kNumbers = 6;  // of each place: its position and three angles
    const auto* const model = object().getAbove<BaseAnimation>();
    if (!model) return;
    const AnimatorState& state = model->state();
    const auto clip = static_cast<std::size_t>(std::ranges::find(clips.value, state.name) - clips->begin());
    const std::size_t count = clip < places->size() ? places.value[clip].size() / kNumbers : 0;
    if (count == 0) return;
    // At 30 places a second, a clip of 2 seconds at normalized time 1.25 gives 75. With 60 places
    // recorded, a loop wraps to 15, while any other clip stays at 59.
    const auto passed = static_cast<std::size_t>(state.normalizedTime * state.length * kPlacesASecond);
    const std::size_t place = state.loop ? passed % count : std::min(passed, count - 1);
    const Quat turret = angleAxis(model->RotationAngle, {0, 1, 0});
    const auto read = [&](std::size_t number) {
        const float* const first = &places.value[clip][number];
        return Vec3(first[0], first[1], first[2]);
    };
    const Vec3 pivot = model->RotationPivotPos;
    const auto at = [&](std::size_t number) { return pivot + rotate(turret, read(kNumbers * number) - pivot); };
    if (!ApplyRootMotion) {
        object().localPosition = at(place);
        object().localRotation = fromEuler(read(kNumbers * place + 3)) * turret;
        return;
    }
    // After a new clip or a wrapped loop the step is measured from place 0, so the jump back to
    // the start doesn't move the model.
    const bool isNew = std::exchange(m_clip, state.name) != state.name || place < m_place;
    const Vec3 step = at(place) - at(isNew ? 0 : m_place);
    m_place = place;
    object().localPosition += rotate(object().localRotation, {step.x, 0, step.z});
}

void AttachedAnimation::update() {
    auto* const own = object().get<BaseAnimation>();
    const auto* const model = object().parent() ? object().parent()->getAbove<BaseAnimation>() : nullptr;
    if (!own || !model) return;
    own->speed = model->speed;
    // Plays only when the name differs, and joins at the model's own moment.
    if (own->state().name != model->state().name) own->play(model->state().name, 0, model->state().normalizedTime);
}

static const Named<MountPoint> s_point;
static const Named<AttachedAnimation> s_attached;

}  // namespace game
