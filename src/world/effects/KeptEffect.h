// An effect that plays as long as a condition holds, and ends with the KeptEffect at the latest:
//     KeptEffect m_shield;
//     void Refresh() override { m_shield.Show(ShieldEffect(Isle().State), object()); }
#pragma once
#include <cstdint>

#include "world/effects/EffectManager.h"

namespace game {

class KeptEffect {
public:
    KeptEffect() = default;
    KeptEffect(KeptEffect&& other) noexcept
        : m_kind(std::exchange(other.m_kind, 0)), m_effect(std::exchange(other.m_effect, {})) {}
    KeptEffect& operator=(KeptEffect&& other) noexcept {
        std::swap(m_kind, other.m_kind);
        std::swap(m_effect, other.m_effect);
        return *this;
    }
    ~KeptEffect() { Hide(); }

    // Another kind replaces the effect, 0 ends it. The same kind isn't played again, even if it has ended by itself.
    void Show(std::int64_t kind, SceneObject& at, const EffectPlay& play = {}) {
        if (kind == m_kind) return;
        Hide();
        m_kind = kind;
        m_effect = EffectManager::PlayEffect(kind, &at, play);
    }
    void Hide() {
        m_kind = 0;
        if (const auto effect = std::exchange(m_effect, {})) effect->Stop();
    }
    std::int64_t Kind() const { return m_kind; }
    EffectEntity* Entity() const { return m_effect; }

private:
    std::int64_t m_kind = 0;
    Ref<EffectEntity> m_effect;
};

}  // namespace game
