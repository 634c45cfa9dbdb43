#include "ui/controls/KeptUIEffect.h"

#include "platform/assets/ResourcesEx.h"
#include "ui/controls/UIEffect.h"

namespace game {

SceneObject* KeptUIEffect::Show(std::string_view key) {
    if (key == m_key) return nullptr;
    m_key = key;
    if (m_effect) ResourcesEx::Destroy(m_effect);
    m_effect = key.empty() ? nullptr : Util::UIEffectTo(key, at);
    return m_effect;
}

}  // namespace game
