// A district of the home base, with a lock while it is closed. SubSequentJob_District shows how the district opens.
#pragma once
#include "world/effects/KeptEffect.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

class DistrictCVTO final : public WOViewTerritory {
public:
    Setting<int> DistrictNum{"DistrictNum"};
    Bound<SceneObject> fxRoot{"fxRoot"}, fxDistrictRoot{"fxDistrictRoot"};

    ObjID OID() const override;
    void AttachLockEffect();  // shows the lock as if the district were still closed
    void CloseLockEffect();   // plays how the lock opens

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
    std::optional<int> m_shown;  // the DistrictView that the effects show
};

}  // namespace game
