/*
 * Each update compares the name of the animator's state with the remembered one. A change clears
 * the running effects and starts a routine that plays the effects linked to the new state one
 * frame later; those for which Ends is true are kept, to be cleared at the next change or when the
 * component is disabled.
 */
#include "world/effects/ModelAnimEffect.h"

#include "engine/Named.h"

namespace game {

static const Named<ModelAnimEffect> s_model;
static const Named<ModelAnimEffect_BattleObject> s_battleObject;

static Animator* AnimatorOf(const SceneObject& object) {
    const auto all = object.getAll<Animator>();
    return all.empty() ? nullptr : all.front();
}

bool readSetting(LinkEffect& link, std::string_view text) {
    // The namespace is needed: the function's own name hides the engine's overloads for simple
    // values.
    const auto parts = readList(text);
    if (!parts || parts->size() != 2 || !engine::readSetting(link.EffectKey, (*parts)[1])) return false;
    link.AnimName = parts->front();
    return true;
}

void ModelAnimEffect::update() {
    if (!m_animator) m_animator = AnimatorOf(object());
    if (!m_animator || m_animator->state().name == m_state) return;
    Clear();
    m_state = m_animator->state().name;
    m_next = run(PlayEffects());
}
void ModelAnimEffect::Clear() {
    m_state.clear();
    m_next.stop();
    m_effects.Clear();
}
bool ModelAnimEffect::Ends(const EffectEntity& effect) const {
    return AnimatorOf(effect.object()) != nullptr;
}

Routine ModelAnimEffect::PlayEffects() {
    co_await nextFrame();
    // The animator may have disappeared during the frame of waiting.
    if (!m_animator) co_return;
    const AnimatorState now = m_animator->state();
    for (const LinkEffect& link : LinkEffects.value) {
        const auto* const row =
            link.AnimName == now.name ? CLIENT_EFFECT_INFO::Instance().GetTABLE(link.EffectKey) : nullptr;
        const auto effect = row ? EffectManager::PlayEffect(*row, &object(), {.orAtOwner = true}) : Ref<EffectEntity>();
        if (!effect) continue;
        Animator* const animator = AnimatorOf(effect->object());
        if (animator && !row->AnimStateNames.empty()) {
            // An animated effect joins at the model's progress: at 0.4 of the state it starts at
            // 0.4.
            animator->play(row->AnimStateNames.front(), 0, now.normalizedTime);
        }
        if (Ends(*effect)) m_effects.Add(effect);
    }
}

}  // namespace game
