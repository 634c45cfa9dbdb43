// A district of the home base, with its lock while it is closed. The job that opens it shows how that goes.
#pragma once
#include "world/effects/KeptEffect.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

class DistrictCVTO final : public WOViewTerritory {
public:
    Setting<int> DistrictNum{"DistrictNum"};
    Bound<SceneObject> fxRoot{"fxRoot"}, fxDistrictRoot{"fxDistrictRoot"};

    ObjID OID() const override;
    void AttachLockEffect();  // as if it had still been closed a moment ago
    void CloseLockEffect();   // now it opens

    void OnClick() override;
    void awake() override;

protected:
    void OnRefresh() override;

private:
    void ShowPlates();
    void ShowEffects();
    void EndEffects();
    void OnClickPlate();
    Routine Unlock();

    KeptEffect m_lock, m_outline, m_battle;
    RoutineHandle m_unlocking;
    std::optional<int> m_shown;  // a DistrictView
};

}  // namespace game
