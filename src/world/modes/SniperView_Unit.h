// A target of the sniper: takes hits until it falls.
#pragma once
#include "model/missions/SniperModeContainer.h"
#include "world/UnitAnimator.h"
#include "world/modes/MeshColliderApplyer.h"

namespace game {

class SniperView_Unit final : public Component {
public:
    void OnSpawn(const SniperModeObj::Target& target);
    void PlayAnimation(std::string_view state, float blendSeconds = 0);  // not of one that falls
    const SniperModeObj::Target& Target() const { return m_target; }
    bool IsDead() const { return m_isDead; }
    void onEnable() override;  // it goes on as it was

private:
    void OnShot(MeshColliderApplyer& part);
    SniperModeObj::Target m_target;
    std::string m_state;
    bool m_isDead = false;
};

}  // namespace game
