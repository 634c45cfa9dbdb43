/*
 * Creates interface effects from their rows in CLIENT_EFFECT_UI_INFO. UIEffect makes the object
 * with its position and scale, and the other functions build on it: UIEffectTo insists on a
 * parent, while CreateUIEffect does without one if need be and also applies the rotation.
 * PlayUIEffect shows an effect for its own length and then destroys it.
 */
#include "ui/controls/UIEffect.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "engine/Animator.h"
#include "engine/Particles.h"

namespace game {

engine::SceneObject* Util::CreateGUISlot(std::string_view slotName) {
    return ResourcesEx::Create(GamePath::UISlot, slotName, Defines::PoolGroup::IGNORE);
}

// Returns null if the key has no row or the object can't be created, so callers must check.
engine::SceneObject* Util::UIEffect(std::string_view effectKey) {
    const auto* row = CLIENT_EFFECT_UI_INFO::Instance().GetTABLE(effectKey);
    if (!row) return nullptr;
    const auto path = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, row->AssetName);
    engine::SceneObject* effect = ResourcesEx::Create(path, row->AssetName, Defines::PoolGroup::IGNORE);
    if (!effect) return nullptr;
    effect->localPosition = row->Position;
    effect->localScale = row->Scale;
    return effect;
}

engine::SceneObject* Util::UIEffectTo(std::string_view effectKey, engine::SceneObject* parent) {
    // Without a parent nothing is created, so no stray effect is left in the scene.
    engine::SceneObject* effect = parent ? UIEffect(effectKey) : nullptr;
    if (effect) effect->setParent(parent);
    return effect;
}

engine::SceneObject* Util::CreateUIEffect(std::string_view effectKey, engine::SceneObject* parent) {
    engine::SceneObject* effect = UIEffect(effectKey);
    if (!effect) return nullptr;
    if (parent) effect->setParent(parent);
    // The row can be used unchecked, because UIEffect has already returned null for an unknown
    // key. The rotation is set after the parent and is therefore relative to it.
    effect->localRotation = engine::fromEuler(CLIENT_EFFECT_UI_INFO::Instance().GetTABLE(effectKey)->Rotation);
    return effect;
}

engine::Routine PlayUIEffect(engine::Ref<engine::SceneObject> at, std::string key, std::string state) {
    // The destructor cleans up however the routine ends, also when it is destroyed while waiting.
    // The test covers an effect that was never created or is already gone.
    const struct Effect {
        ~Effect() {
            if (object) ResourcesEx::Destroy(object);
        }
        engine::Ref<engine::SceneObject> object;
    } effect{Util::UIEffectTo(key, at)};
    if (!effect.object) co_return;
    // By default the animator state is expected to have the same name as the asset.
    if (state.empty()) state = Util::GetUIEffectName(key);
    float length = 0;
    for (engine::Animator* const animator : effect.object->getAll<engine::Animator>()) {
        // Matches realSeconds below: animation and wait both go on while the game's time is slowed
        // or stopped.
        animator->ignoresTimeScale = true;
        animator->play(state);
        length = std::max(length, animator->state().length);
    }
    for (engine::ParticleSystem* const particles : effect.object->getAll<engine::ParticleSystem>()) {
        particles->ignoresTimeScale = true;
        // The longest animation or particle system decides: 1.5 and 2 seconds give a wait of 2.
        // With neither, the length stays 0.
        length = std::max(length, particles->duration);
    }
    co_await engine::realSeconds(length);
}

std::string_view Util::GetUIEffectName(std::string_view effectKey) {
    const auto* row = CLIENT_EFFECT_UI_INFO::Instance().GetTABLE(effectKey);
    return row ? row->AssetName : std::string_view();
}

}  // namespace game
