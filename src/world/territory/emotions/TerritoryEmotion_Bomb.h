// Bombs in the home base. When the player touches one, a soldier goes there and the player cuts a wire.
#pragma once
#include "engine/Collider.h"
#include "model/base/EmotionContainer.h"
#include "world/UnitAnimator.h"
#include "world/effects/KeptEffect.h"
#include "world/territory/PuppetLine.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

class EmotionObject_Bomb final : public WOViewTerritory {
public:
    Bound<SceneObject> Unit{"Unit"}, Center{"Center"};
    Bound<SphereCollider> touchCollider{""};

    void OnSpawn(const ObjID& id);
    ObjID OID() const override { return m_id; }
    void OnClick() override;
    void awake() override;
    void update() override;
    void Explode();  // also when it has been removed: nothing of it is left

private:
    ObjID m_id;
    KeptEffect m_idle;
    float m_radius = 0;
};

class TerritoryEmotion_Bomb final : public WOViewTerritory {
public:
    Bound<SceneObject> points{"points"};  // its children are the places where bombs can lie

    void Remove(EmotionObject_Bomb& bomb);
    ObjID OID() const override { return {}; }
    void awake() override;

protected:
    void OnRefresh() override;

private:
    void OnNewOnes();
    void OnResult();
    Routine RemoveBomb(Ref<EmotionObject_Bomb> bomb);
    void ShowOutcome(EmotionObject_Bomb& bomb, const DATA_BASE_INFO_EMOTION_BOMB_RESULT& outcome);

    Ref<UnitAnimator> m_soldier;
    RoutineHandle m_removing;
    PuppetLine m_line;
};

}  // namespace game
