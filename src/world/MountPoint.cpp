#include "world/MountPoint.h"

#include <algorithm>

#include "engine/Named.h"

namespace game {

void MountPoint::lateUpdate() {
    constexpr float kPlacesASecond = 30;
    const auto* const model = object().getAbove<BaseAnimation>();
    if (!model) return;
    const AnimatorState& state = model->state();
    const auto clip = static_cast<std::size_t>(std::ranges::find(clips.value, state.name) - clips->begin());
    const std::size_t count = clip < places->size() ? places.value[clip].size() / 3 : 0;
    if (count == 0) return;
    const auto place = static_cast<std::size_t>(state.normalizedTime * state.length * kPlacesASecond);
    const float* const at = &places.value[clip][3 * (state.loop ? place % count : std::min(place, count - 1))];
    const Quat turret = angleAxis(model->RotationAngle, {0, 1, 0});
    object().localPosition = rotate(turret, {at[0], at[1], at[2]});
    object().localRotation = turret;
}

void AttachedAnimation::update() {
    auto* const own = object().get<BaseAnimation>();
    const auto* const model = object().parent() ? object().parent()->getAbove<BaseAnimation>() : nullptr;
    if (!own || !model) return;
    own->speed = model->speed;
    if (own->state().name != model->state().name) own->play(model->state().name, 0, model->state().normalizedTime);
}

static const Named<MountPoint> s_point;
static const Named<AttachedAnimation> s_attached;

}  // namespace game
