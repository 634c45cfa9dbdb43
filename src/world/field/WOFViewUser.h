// A player's base on the field map: its shield, smoke and fire, the missiles that it launches, and special effects at
// the player's own base.
#pragma once
#include "engine/Animator.h"
#include "model/field/FODIsle.h"
#include "world/field/WOViewField.h"

namespace game {

class WOFViewUser final : public WOViewField {
public:
    Link<Animator> anim_CoustomEffect{"anim_CoustomEffect"};

    std::int64_t ShieldEffect() const { return m_shield.Kind(); }
    void start() override;
    void Refresh() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;
    static void HideFlag(const SceneObject& base);  // the model has a flag, which the field map doesn't show
    void PlayPayback() const;                       // only if LocalData::PaybackEffectPlay is set, which it clears

protected:
    int MenuType() const override;
    std::span<const eWorldObjectOrder> Orders() const override;
    void PlayClickSound() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;

private:
    const FODIsleUser& Isle() const { return static_cast<const FODIsleUser&>(Record()); }
    bool IsMine() const;
    void ShowNanoMonster();
    void LaunchMissile(const ObjID& march) const;

    KeptEffect m_shield;
    Ref<EffectEntity> m_nanoMonster;
};

}  // namespace game
