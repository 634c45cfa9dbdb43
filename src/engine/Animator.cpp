/*
 * Moves the states, fades and layer weights of enabled animators on, once for each call of
 * updateAnimators. play and crossFade merely set up a layer; advance then does the work, and turns
 * the next state into the current one when a fade ends. Layers come into being when something is
 * first set on them, while questions about an unused layer get kNoState or a default and create
 * nothing.
 */
#include "engine/Animator.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/FrameSteps.h"

namespace engine {

// Doesn't own the animators. Each one's m_index is its place in here, and onDisable relies on that
// to find it without a search.
static std::vector<Animator*> s_active;
static const AnimatorState kNoState;

void Animator::onEnable() {
    m_index = static_cast<int>(s_active.size());
    s_active.push_back(this);
}
void Animator::onDisable() {
    const auto at = static_cast<std::size_t>(m_index);
    // The last animator fills the gap, so its index must change with it. If this one is the last,
    // it is written onto itself and then removed.
    s_active[at] = s_active.back();
    s_active[at]->m_index = m_index;
    s_active.pop_back();
}

Animator::Layer& Animator::At(int layer) {
    const auto at = static_cast<std::size_t>(std::max(layer, 0));
    // Growing the vector may move the layers, so a reference from At holds only until the next
    // call.
    if (at >= m_layers.size()) m_layers.resize(at + 1);
    return m_layers[at];
}

AnimatorState Animator::Begin(std::string_view state, float normalizedTime) const {
    const auto clip = clips.find(state);
    const Clip known = clip == clips.end() ? Clip() : clip->second;
    return {std::string(state), normalizedTime, known.length, known.loop};
}

// Also ends a running fade. An unknown name leaves the layer as it was.
void Animator::play(std::string_view state, int layer, float normalizedTime) {
    if (!hasState(state)) return;
    Layer& at = At(layer);
    at.current = Begin(state, normalizedTime);
    at.next = {};
    at.fading = false;
}
void Animator::playInFixedTime(std::string_view state, int layer, float seconds) {
    const float length = Begin(state, 0).length;
    // Starting 0.1 seconds into a clip of 0.5 gives a normalized time of 0.2. A clip without
    // length starts as finished, which avoids a division by zero.
    play(state, layer, length > 0 ? seconds / length : 1);
}
// During a running fade, the state that was fading in is dropped and the current one stays. With 0
// seconds, the change happens in the next advance.
void Animator::crossFade(std::string_view state, float seconds, int layer) {
    if (!hasState(state)) return;
    Layer& at = At(layer);
    at.next = Begin(state, 0);
    at.fade = seconds;
    at.fading = true;
}

const AnimatorState& Animator::state(int layer) const {
    const auto at = static_cast<std::size_t>(layer);
    return at < m_layers.size() ? m_layers[at].current : kNoState;
}
const AnimatorState& Animator::nextState(int layer) const {
    const auto at = static_cast<std::size_t>(layer);
    return at < m_layers.size() && m_layers[at].fading ? m_layers[at].next : kNoState;
}
bool Animator::inTransition(int layer) const {
    const auto at = static_cast<std::size_t>(layer);
    return at < m_layers.size() && m_layers[at].fading;
}
float Animator::layerWeight(int layer) const {
    const auto at = static_cast<std::size_t>(layer);
    return at < m_layers.size() ? m_layers[at].weight : 1;
}
void Animator::fadeLayerWeight(int layer, float from, float to, float seconds) {
    Layer& at = At(layer);
    at.weight = seconds > 0 ? from : to;
    at.targetWeight = to;
    // From 0 to 1 in 2 seconds gives a speed of 0.5 per second. With 0 seconds, the weight is at
    // its target at once; setLayerWeight uses that.
    at.weightSpeed = seconds > 0 ? std::abs(to - from) / seconds : 0;
}
float Animator::clipLength(std::string_view state) const {
    const auto clip = clips.find(state);
    return clip == clips.end() ? 0 : clip->second.length;
}

void Animator::advance(float seconds) {
    const auto run = [&](AnimatorState& state) {
        // At speed 1, 0.1 seconds of a 0.5 second state add 0.2. The time isn't wrapped, so a loop
        // in its third pass stands between 2 and 3. Speed affects the states, but not fades or
        // weights.
        if (!state.name.empty()) state.normalizedTime += state.length > 0 ? seconds * speed / state.length : 1;
    };
    for (Layer& layer : m_layers) {
        layer.weight = moveTowards(layer.weight, layer.targetWeight, layer.weightSpeed * seconds);
        run(layer.current);
        if (!layer.fading) continue;
        run(layer.next);
        layer.fade -= seconds;
        if (layer.fade > 0) continue;
        // The next state has been running during the fade, and keeps its progress when it becomes
        // current.
        layer.current = std::exchange(layer.next, {});
        layer.fading = false;
    }
}

void updateAnimators() {
    // advance enables and disables no animators, so s_active can't change during this loop.
    for (Animator* animator : s_active) {
        animator->advance(static_cast<float>(animator->ignoresTimeScale ? frame().realDelta : frame().delta));
    }
}

}  // namespace engine
