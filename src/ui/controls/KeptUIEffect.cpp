/*
 * Swaps the effects at a node, but only when the key changes, so repeated calls don't restart
 * them.
 */
#include "ui/controls/KeptUIEffect.h"

#include "core/text/Text.h"
#include "data/assets/ResourcesEx.h"
#include "ui/controls/UIEffect.h"

namespace game {

SceneObject* KeptUIEffect::Show(std::string_view key) {
    if (key == m_key) return nullptr;
    // Kept even if no effect comes of it, so the same key isn't tried again.
    m_key = key;
    for (const auto& effect : std::exchange(m_effects, {})) ResourcesEx::Destroy(effect);
    for (const std::string_view each : Split(key, ';')) {
        if (SceneObject* const effect = Util::UIEffectTo(each, at)) m_effects.emplace_back(effect);
    }
    return m_effects.empty() ? nullptr : m_effects.back().get();
}

}  // namespace game
