// A target of the sniper, which takes hits until it falls.
#pragma once
#include "model/missions/SniperModeContainer.h"
#include "world/UnitAnimator.h"
#include "world/modes/MeshColliderApplyer.h"

namespace game {

class SniperView_Unit final : public Component {
public:
    void OnSpawn(const SniperModeObj::Target& target);
    void PlayAnimation(std::string_view state, float blendSeconds = 0);  // ignored once the target falls
    const SniperModeObj::Target& Target() const { return m_target; }
    bool IsDead() const { return m_isDead; }
    void onEnable() override;  // resumes the last animation

private:
    void OnShot(MeshColliderApplyer& part);
    SniperModeObj::Target m_target;
    std::string m_state;
    bool m_isDead = false;
};

}  // namespace game
