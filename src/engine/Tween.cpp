/*
 * Keeps a list of running changes and moves them forward when updateTweens is called. tween()
 * makes a shared State, puts it into s_tweens and returns a handle to it; the other starters build
 * on tween(), mostly through Change. Handles only write settings or the `ended` flag into that
 * State, so they may be used while the list is being walked. updateTweens passes the due ones to
 * Advance, which turns time into progress, eases it and applies it, and then drops the ended ones.
 * A State isn't advanced in the frame in which it was made, so settings chained to the call are in
 * place before its first step.
 */
#include "engine/Tween.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Log.h"
#include "engine/Widgets.h"

namespace engine {

// Shared by the list and the handles, so a handle can still be asked after the list has dropped
// its tween. `elapsed` includes the delay. `owned` remembers that there was an owner at all: an
// empty `owner` alone can't tell a destroyed object from a tween made without one.
struct Tween::State {
    int id = 0;
    long madeIn = frame().number;
    double delay = 0, seconds = 0, elapsed = 0;
    Ease ease = Ease::Linear;
    int loops = 1;
    bool backAndForth = false, back = false, ended = false, owned = false;
    TimeKind kind = TimeKind::Scaled;
    Ref<SceneObject> owner;
    std::function<void(float)> apply;
    Callable<void()> complete;
};
// Ended tweens stay here until updateTweens reaches its end. Code that searches or counts must
// expect them.
static std::vector<std::shared_ptr<Tween::State>> s_tweens;
static int s_lastID;

// Four arcs of the same parabola, with the lowest points at `centers` / kWidth and raised by
// `floors`. For t = 0.5 the second arc applies: 0.5 - 1.5 / 2.75 is about -0.045, and 7.5625 times
// its square plus 0.75 gives about 0.766. At t = 1 the last arc gives 1.
static float OutBounce(float t) {
    constexpr float kStrength = 7.5625f, kWidth = 2.75f;
    const float centers[] = {0, 1.5f, 2.25f, 2.625f}, floors[] = {0, 0.75f, 0.9375f, 0.984375f};
    const int bounce = t < 1 / kWidth ? 0 : t < 2 / kWidth ? 1 : t < 2.5f / kWidth ? 2 : 3;
    t -= centers[bounce] / kWidth;
    return kStrength * t * t + floors[bounce];
}

// Each family is defined by its In form. The Out form is its mirror image, and the InOut form joins both.
static float EaseIn(Ease family, float t) {
    switch (family) {
        case Ease::InQuad:
            return t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::InQuart:
            return t * t * t * t;
        case Ease::InSine:
            return 1 - std::cos(t * kPi / 2);
        case Ease::InExpo:
            // The formula gives 2^-10 at 0, about 0.001, so the start needs a case of its own for
            // the change to begin exactly at its start value.
            return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        case Ease::InCirc:
            return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case Ease::InBack:
            // Goes below 0 first: t = 0.5 gives about -0.088. Setters must therefore cope with
            // values slightly outside the range between start and target.
            return t * t * (2.70158f * t - 1.70158f);
        case Ease::InElastic:
            return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
        case Ease::InBounce:
            return 1 - OutBounce(1 - t);
        default:
            return t;
    }
}

float eased(Ease ease, float part) {
    if (ease == Ease::Linear) return part;
    if (ease == Ease::Punch) {
        return part <= 0 || part >= 1 ? 0 : std::exp2(-10 * part) * std::sin(part * 2 * kPi / 0.3f);
    }
    // Relies on the order of the enum: after Linear come groups of three, In, Out and InOut.
    // OutCubic has place 4, so 4 % 3 = 1 selects the mirrored form, and one step back is InCubic.
    // At 0.5 this gives 1 - 0.125 = 0.875. A new family must keep this order and stand before
    // Punch.
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InQuad);
    const Ease in = static_cast<Ease>(static_cast<int>(ease) - place % 3);
    if (place % 3 == 0) return EaseIn(in, part);
    if (place % 3 == 1) return 1 - EaseIn(in, 1 - part);
    return part < 0.5f ? EaseIn(in, part * 2) / 2 : 1 - EaseIn(in, 2 - part * 2) / 2;
}

int Tween::id() const {
    return m_state ? m_state->id : 0;
}
// Also false between the owner's destruction and the next update, when `ended` isn't set yet.
Tween::operator bool() const {
    return m_state && !m_state->ended && (!m_state->owned || m_state->owner);
}
Tween& Tween::ease(Ease ease) {
    if (m_state) m_state->ease = ease;
    return *this;
}
Tween& Tween::delay(double seconds) {
    if (m_state) m_state->delay = seconds;
    return *this;
}
Tween& Tween::loops(int count, bool backAndForth) {
    if (m_state) m_state->loops = count, m_state->backAndForth = backAndForth;
    return *this;
}
Tween& Tween::clock(TimeKind kind) {
    if (m_state) m_state->kind = kind;
    return *this;
}
Tween& Tween::onComplete(Callable<void()> call) {
    if (m_state) m_state->complete = std::move(call);
    return *this;
}
// Only marks the tween, so a tween may cancel itself or others from its own callbacks. Advance
// checks the mark after `apply`, and updateTweens removes the entry.
void Tween::cancel() {
    if (m_state) m_state->ended = true;
}

Tween tween(double seconds, std::function<void(float)> apply, SceneObject* owner) {
    auto state = std::make_shared<Tween::State>();
    state->id = ++s_lastID;
    state->seconds = seconds;
    state->apply = std::move(apply);
    state->owner = owner;
    state->owned = owner;
    s_tweens.push_back(state);
    return Tween(state);
}
Tween delayedCall(double seconds, Callable<void()> call, SceneObject* owner) {
    // The waiting time is the duration of a tween that changes nothing. A delay set on the handle
    // is added to it.
    return tween(
               seconds, [](float) {}, owner)
        .onComplete(std::move(call));
}

// `get` reads the start value when the change begins, after its delay.
template <class Value, class Get, class Set>
static Tween Change(SceneObject* object, Value to, double seconds, Get get, Set set) {
    if (!object) return {};
    return tween(
        seconds,
        [object, to, get, set, from = std::optional<Value>()](float part) mutable {
            if (!from) from = get(*object);
            set(*object, *from, to, part);
        },
        object);
}

Tween move(SceneObject* object, Vec3 to, double seconds) {
    return Change(
        object, to, seconds, [](SceneObject& o) { return o.position(); },
        [](SceneObject& o, Vec3 a, Vec3 b, float part) { o.setPosition(a + (b - a) * part); });
}
Tween moveLocal(SceneObject* object, Vec3 to, double seconds) {
    return Change(
        object, to, seconds, [](SceneObject& o) { return o.localPosition; },
        [](SceneObject& o, Vec3 a, Vec3 b, float part) { o.localPosition = a + (b - a) * part; });
}
static Vec3 Turned(Vec3 from, Vec3 to, float part) {  // each angle the short way round
    // From 350 to 10 degrees the difference is 20, so half way gives 360 instead of 180.
    for (int axis = 0; axis < 3; ++axis) from[axis] += deltaAngle(from[axis], to[axis]) * part;
    return from;
}
Tween rotateTo(SceneObject* object, Vec3 angles, double seconds) {
    return Change(
        object, angles, seconds, [](SceneObject& o) { return toEuler(o.rotation()); },
        [](SceneObject& o, Vec3 a, Vec3 b, float part) { o.setRotation(fromEuler(Turned(a, b, part))); });
}
Tween rotateLocal(SceneObject* object, Vec3 angles, double seconds) {
    return Change(
        object, angles, seconds, [](SceneObject& o) { return toEuler(o.localRotation); },
        [](SceneObject& o, Vec3 a, Vec3 b, float part) { o.localRotation = fromEuler(Turned(a, b, part)); });
}
Tween rotateAround(SceneObject* object, Vec3 axis, float angle, double seconds) {
    // The target is unused. The angle itself grows and is applied to the start rotation, so a turn
    // of 360 degrees or more is really carried out, where a target rotation would equal the start.
    return Change(
        object, Quat(), seconds, [](SceneObject& o) { return o.rotation(); },
        [axis, angle](SceneObject& o, const Quat& from, const Quat&, float part) {
            o.setRotation(angleAxis(angle * part, axis) * from);
        });
}
Tween scaleTo(SceneObject* object, Vec3 to, double seconds) {
    return Change(
        object, to, seconds, [](SceneObject& o) { return o.localScale; },
        [](SceneObject& o, Vec3 a, Vec3 b, float part) { o.localScale = a + (b - a) * part; });
}
// Without a UIRect this gives the default color. The setters of fade and tint then change nothing,
// but the tween still runs its time and completes.
static Color ColorOf(SceneObject& object) {
    const UIRect* rect = object.get<UIRect>();
    return rect ? rect->color : Color();
}
Tween fade(SceneObject* object, float alpha, double seconds) {
    return Change(
        object, alpha, seconds, [](SceneObject& o) { return ColorOf(o).a; },
        [](SceneObject& o, float a, float b, float part) {
            // Writes only alpha, so the other channels can change meanwhile. tint writes the whole
            // color, alpha included, so it competes with a fade of the same object.
            if (UIRect* rect = o.get<UIRect>()) rect->color.a = a + (b - a) * part;
        });
}
Tween tint(SceneObject* object, Color to, double seconds) {
    return Change(object, to, seconds, ColorOf, [](SceneObject& o, const Color& a, const Color& b, float part) {
        if (UIRect* rect = o.get<UIRect>()) rect->color = lerp(a, b, part);
    });
}

// With a delay of 0.1 and a duration of 0.3, an elapsed time of 0.25 gives ran = 0.15 and part =
// 0.5. Time beyond the end of a round is carried into the next: for endless rounds of 0.1, a first
// frame of 0.25 applies 1, 1 and 0.5.
static void Advance(Tween::State& tween) {
    tween.elapsed += tween.kind == TimeKind::Real ? frame().realDelta : frame().delta;
    // Summed frame times can fall just short: ten times 0.1 makes slightly less than 1. Without
    // this margin the end would come a frame late.
    constexpr double kRounding = 1e-9;
    double ran = tween.elapsed - tween.delay;
    if (ran < -kRounding) return;
    while (!tween.ended) {
        const bool whole = ran + kRounding >= tween.seconds;
        const float part = whole || tween.seconds <= 0 ? 1 : static_cast<float>(ran / tween.seconds);
        // On the way back the progress is reversed before easing, so the values retrace the same
        // curve.
        tween.apply(eased(tween.ease, tween.back ? 1 - part : part));
        if (!whole || tween.ended) return;
        // Counts single passes: two loops back and forth are one way out and one way back. A count
        // of 0 or below is never reduced, so it runs until cancelled.
        if (tween.loops > 0 && --tween.loops == 0) {
            tween.ended = true;
            // Marked as ended and taken out of the State before the call, so the callback sees a
            // tween that no longer runs and can't replace itself while it executes.
            if (const auto complete = std::exchange(tween.complete, {})) complete();
            return;
        }
        tween.elapsed -= tween.seconds;
        ran -= tween.seconds;
        if (tween.backAndForth) tween.back = !tween.back;
        if (tween.seconds <= 0) return;  // a tween without duration loops only once a frame
    }
}

void updateTweens() {
    for (std::size_t i = 0; i < s_tweens.size(); ++i) {  // by index: a tween may begin others
        // A copy of the pointer, not a reference: a tween begun by a callback can make the vector
        // move its elements.
        const auto tween = s_tweens[i];
        if (tween->owned && !tween->owner) tween->ended = true;
        if (tween->ended || tween->madeIn == frame().number) continue;
        // Stays false unless Advance returns normally. A tween that failed is then ended instead
        // of failing again in the next frame.
        bool sound = false;
        guarded([&] { return "a tween" + ofWhom(tween->owner); }, [&] { Advance(*tween), sound = true; });
        if (!sound) tween->ended = true;
    }
    // Removed only after the loop, because erasing earlier would shift the indexes.
    std::erase_if(s_tweens, [](const auto& tween) { return tween->ended; });
}

// May find a tween that has ended but isn't removed yet; its handle then tests as false.
Tween findTween(int id) {
    const auto found = std::find_if(s_tweens.begin(), s_tweens.end(), [&](const auto& t) { return t->id == id; });
    return found == s_tweens.end() ? Tween() : Tween(*found);
}
// Tweens made without an owner aren't affected, even if their function changes this object.
void cancelTweens(const SceneObject& object) {
    for (const auto& tween : s_tweens) {
        if (tween->owner.get() == &object) tween->ended = true;
    }
}
void cancelAllTweens() {
    for (const auto& tween : s_tweens) tween->ended = true;
}
// Uses the handle's test, so ended tweens and those of destroyed owners don't count, while delayed
// ones do.
std::size_t countTweens() {
    return static_cast<std::size_t>(
        std::ranges::count_if(s_tweens, [](const auto& tween) { return static_cast<bool>(Tween(tween)); }));
}

// s_lastID goes on counting, so an id kept from before doesn't match a tween made afterwards.
void resetTweens() {
    s_tweens.clear();
}

}  // namespace engine
