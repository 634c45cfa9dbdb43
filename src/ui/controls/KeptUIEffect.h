// Keeps an effect at a node of a window for as long as a condition holds:
//     KeptUIEffect effect{"goEffect"};
//     effect.Show(count > 0 ? "FX_UI_STORE" : "");  // may be called at any time; another key replaces the effect
#pragma once
#include "engine/Bound.h"

namespace game {

struct KeptUIEffect {
    engine::Bound<engine::SceneObject> at;

    explicit KeptUIEffect(const char* node) : at(node) {}
    // `key` names a row of CLIENT_EFFECT_UI_INFO, or several separated by ";"; an empty key removes the effects.
    // Returns the last effect that this call has made, or null.
    engine::SceneObject* Show(std::string_view key);

private:
    std::string m_key;
    std::vector<engine::Ref<engine::SceneObject>> m_effects;
};

}  // namespace game
