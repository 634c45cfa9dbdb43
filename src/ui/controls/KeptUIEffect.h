// An effect that a window shows at one of its nodes while something holds:
//     KeptUIEffect effect{"goEffect"};
//     effect.Show(count > 0 ? "FX_UI_STORE" : "");  // as often as you like; another key replaces it
#pragma once
#include "engine/Bound.h"

namespace game {

struct KeptUIEffect {
    engine::Bound<engine::SceneObject> at;

    explicit KeptUIEffect(const char* node) : at(node) {}
    // Of CLIENT_EFFECT_UI_INFO, several between ";"; "" ends them. Gives the last that it has just made, else null.
    engine::SceneObject* Show(std::string_view key);

private:
    std::string m_key;
    std::vector<engine::Ref<engine::SceneObject>> m_effects;
};

}  // namespace game
