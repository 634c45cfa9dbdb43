/*
 * Moves a tween's part between 0 and 1 frame by frame, and the subclass's apply() turns the eased
 * value into a colour, size or place. play() only sets the direction and enables the component;
 * update() does the moving and disables it when a Once run ends. While one tween's onFinished
 * runs, `current` names it, and another that ends meanwhile calls nothing.
 */
#include "engine/WidgetTween.h"

#include <cmath>

#include "engine/Frame.h"

namespace engine {

void WidgetTween::play(bool forward) {
    m_forward = forward;
    m_waited = 0;
    setEnabled(true);
}

void WidgetTween::resetToBeginning() {
    m_waited = 0;
    sample(m_forward ? 0.0f : 1.0f);
}

void WidgetTween::sample(float part) {
    m_part = part;
    apply(eased(ease, part));
}

void WidgetTween::update() {
    double seconds = ignoresTimeScale ? frame().realDelta : frame().delta;
    if (m_waited < delay) {
        m_waited += seconds;
        if (m_waited < delay) return;
        // Time beyond the delay counts: with a delay of 0.5, 0.4 already waited and a frame of
        // 0.25, the tween advances by 0.15 seconds.
        seconds = m_waited - delay;
    }
    const float step = duration > 0 ? static_cast<float>(seconds / duration) : 1;
    float next = m_part + (m_forward ? step : -step);
    if (style == TweenStyle::Loop) {
        next = repeat(next, 1);
    } else if (style == TweenStyle::PingPong && (next < 0 || next > 1)) {
        // Reflects the overshoot: 1.2 becomes 0.8, and -0.2 becomes 0.2.
        next = std::abs(repeat(next, 2));
        if (next > 1) next = 2 - next;
        m_forward = !m_forward;
    }
    // Summed float steps can stop just short of the end, which would cost another frame.
    constexpr float kRounding = 1e-5f;
    const bool ended = style == TweenStyle::Once && (m_forward ? next >= 1 - kRounding : next <= kRounding);
    sample(ended ? (m_forward ? 1.0f : 0.0f) : clamp01(next));
    if (!ended) return;
    // Disabled first, so that onFinished may call play() again.
    setEnabled(false);
    if (current) return;
    current = *this;
    onFinished();
    current = nullptr;
}

void TweenAlpha::apply(float eased) {
    if (auto* rect = object().get<UIRect>()) rect->alpha = from + (to - from) * eased;
}
void TweenColor::apply(float eased) {
    if (auto* rect = object().get<UIRect>()) rect->color = lerp(from, to, eased);
}
void TweenScale::apply(float eased) {
    object().localScale = from + (to - from) * eased;
}
void TweenPosition::apply(float eased) {
    object().localPosition = from + (to - from) * eased;
}
void TweenRotation::apply(float eased) {
    object().localRotation = fromEuler(from + (to - from) * eased);
}
void TweenFill::apply(float eased) {
    if (auto* sprite = object().get<Sprite>()) sprite->fillAmount = from + (to - from) * eased;
}

// Reuses the object's tween of this type, so a new call takes over from a running one. At 0
// seconds it shows the end without calling onFinished.
template <class T, class Value>
static T& Begin(SceneObject& object, const Value& from, const Value& to, double seconds, Ease ease) {
    T& tween = object.getOrAdd<T>();
    tween.from = from;
    tween.to = to;
    tween.duration = seconds;
    tween.ease = ease;
    tween.play(true);
    tween.sample(seconds > 0 ? 0.0f : 1.0f);
    if (seconds <= 0) tween.setEnabled(false);
    return tween;
}
TweenColor& tweenColor(SceneObject& object, const Color& to, double seconds, Ease ease) {
    const auto* rect = object.get<UIRect>();
    return Begin<TweenColor>(object, rect ? rect->color : to, to, seconds, ease);
}
TweenScale& tweenScale(SceneObject& object, Vec3 to, double seconds, Ease ease) {
    return Begin<TweenScale>(object, object.localScale, to, seconds, ease);
}

}  // namespace engine
