/*
 * Plays states on whichever animator the model has and tells the caller how each one ended. A
 * waiting callback is held together with a timer for the rest of the state; a new state or a stop
 * ends the timer and reports false, while the timer running out reports true. Changing the speed
 * sets the timer anew.
 */
#include "world/UnitAnimator.h"

#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Named.h"
#include "engine/Renderer.h"

namespace game {

static const Named<BaseAnimation> s_baked;
static const Named<UnitAnimator> s_named;

void BaseAnimation::onEnable() {
    Animator::onEnable();
    const std::string& first = defaultAnimationName;
    // A state that is already set is kept, so enabling again doesn't go back to the default clip.
    if (!state().name.empty() || clips.empty()) return;
    play(clips.contains(first) ? first : clips.begin()->first);
}
void BaseAnimation::SetObjectScale(float scale) {
    for (Renderer* const renderer : object().getAll<Renderer>(true)) renderer->properties["_ScaleFade"] = scale;
}

void UnitAnimator::awake() {
    const auto baked = object().getAll<BaseAnimation>(true);
    const auto all = object().getAll<Animator>(true);
    // Baked animation comes first, then any other animator; a model with neither gets a new one,
    // so the reference is set either way.
    m_animator = !baked.empty() ? *baked.front() : !all.empty() ? *all.front() : object().add<Animator>();
}
// Callbacks from before are dropped: those who waited have long gone on.
void UnitAnimator::onEnable() {
    m_end.end();
    m_done = {};
}

bool UnitAnimator::Play(std::string_view state, float blendSeconds, int layer, Done done) {
    if (!m_animator || !m_animator->active() || layer >= LayerCount()) return false;
    // From here on the earlier callback has been told false, even if the new state turns out not
    // to exist. The checks above leave it waiting.
    Cut();
    if (!HasAnimation(state)) return false;
    if (blendSeconds > 0) {
        m_animator->crossFade(state, blendSeconds, layer);
    } else {
        m_animator->play(state, layer);
    }
    m_lastState = state;
    m_layer = layer;
    m_done = std::move(done);
    AwaitEnd();
    return true;
}
void UnitAnimator::Stop() {
    if (!IsBaked()) Cut();
}
void UnitAnimator::Cut() {
    m_end.end();
    // The member is emptied before the call, so a callback that plays another state isn't cut a
    // second time.
    if (const Done cut = std::exchange(m_done, {})) cut(false);
}

void UnitAnimator::AwaitEnd() {
    m_end.end();
    const AnimatorState& state = Shown(m_layer);
    if (state.loop) m_done = {};
    // At speed 0 the callback is kept without a timer, until SetSpeed starts one.
    if (!m_done || Speed() <= 0) return;
    // A state of 2 seconds at normalized time 0.25 and speed 1.5 has 1 second left.
    const float left = (1 - state.normalizedTime) * state.length / Speed();
    m_end = after(left, {*this, [this] { std::exchange(m_done, {})(true); }},
                  m_animator->ignoresTimeScale ? TimeKind::Real : TimeKind::Scaled);
}
void UnitAnimator::SetSpeed(float speed) {
    if (speed == Speed()) return;
    m_animator->speed = speed;
    AwaitEnd();
}

const AnimatorState& UnitAnimator::Shown(int layer) const {
    // During a blend the old state is still the current one, so its length would give the wrong
    // end.
    return m_animator->inTransition(layer) ? m_animator->nextState(layer) : m_animator->state(layer);
}
float UnitAnimator::Length(int layer) const {
    const float length = Shown(layer).length;
    return Speed() > 0 ? length / Speed() : length;
}
void UnitAnimator::FadeLayerWeight(int layer, float from, float to, float seconds) {
    if (from != to && layer < LayerCount() && !IsBaked()) m_animator->fadeLayerWeight(layer, from, to, seconds);
}

std::string UnitAnimator::ControllerName(UnitType type, std::string_view unit) {
    // The order must match UnitType, whose value is the index: UI with "tank" gives
    // "tank_controller_ui".
    constexpr std::string_view kEnds[] = {"_controller_battle", "_controller_ui", "_controller_story"};
    return std::string(unit).append(kEnds[static_cast<int>(type)]);
}
bool UnitAnimator::AttachController(UnitType type, std::string_view unit) {
    if (IsBaked() || unit.empty()) return false;
    const std::string name = ControllerName(type, unit);
    // UI and Story share the same kind of asset. If the controller doesn't exist, the earlier name
    // stays.
    const auto assets = type == UnitType::Battle ? GamePath::eAssetType::UNIT_BATTLE : GamePath::eAssetType::UNIT_HQ;
    if (!ResourcesEx::IsExisting(GamePath::GetPathOrAssetBundleName(assets, name), name)) return false;
    m_controller = name;
    return true;
}

}  // namespace game
