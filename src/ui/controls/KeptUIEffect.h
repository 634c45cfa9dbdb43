// An effect that a window shows at one of its nodes while something holds:
//     KeptUIEffect effect{"goEffect"};
//     effect.Show(count > 0 ? "FX_UI_STORE" : "");  // as often as you like; another key replaces it
#pragma once
#include "engine/Bound.h"

namespace game {

struct KeptUIEffect {
    engine::Bound<engine::SceneObject> at;

    explicit KeptUIEffect(const char* node) : at(node) {}
    // Of CLIENT_EFFECT_UI_INFO; "" ends it. Gives what it has just made, null when nothing is new.
    engine::SceneObject* Show(std::string_view key);

private:
    std::string m_key;
    engine::Ref<engine::SceneObject> m_effect;
};

}  // namespace game
