// Animals that walk through the home base, each along its path.
#pragma once
#include "engine/Collider.h"
#include "engine/Cutscene.h"
#include "world/UnitAnimator.h"
#include "world/modes/MeshColliderApplyer.h"
#include "world/territory/WOViewTerritory.h"

namespace game {
struct DATA_BASE_INFO_EMOTION_ANIMAL_REWARD;

// An animal: a touch catches it, a shot kills it.
class EmotionObject_Animal final : public WOViewTerritory {
public:
    Bound<SphereCollider> touchCollider{"touchCollider"};
    Bound<MeshColliderApplyer> body{"touchCollider"};

    void OnSpawn(const ObjID& id, Cutscene& path);
    ObjID OID() const override { return m_id; }
    void OnClick() override;
    void ShotUnit();
    void awake() override;
    void update() override;

private:
    void OnCaught(const DATA_BASE_INFO_EMOTION_ANIMAL_REWARD& reward);
    Routine Shrink();

    ObjID m_id;
    Ref<Cutscene> m_path;
    Ref<UnitAnimator> m_animator;
    float m_radius = 0;  // of touchCollider, as the template has it
    int m_request = 0;   // the last one to catch it, by its number
    bool m_isDying = false;
    RoutineHandle m_shrinking;
};

class TerritoryEmotion_Animal final : public WOViewTerritory {
public:
    ObjID OID() const override { return {}; }
    void awake() override;

protected:
    void OnRefresh() override;

private:
    void OnNewOnes();
    void Renew();
};

}  // namespace game
