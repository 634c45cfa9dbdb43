// The harbour: a crane that swings, a cargo ship that comes and goes, and a cruise ship as long as its events are
// open. Over that floats the most important of them.
//     if (auto* const harbor = WTerritoryObjContainer::Find<HarborCVTO>(eBuildingKind::HARBOR))
//     harbor->CheckHarborEvent();
#pragma once
#include "engine/Animator.h"
#include "world/effects/KeptEffect.h"
#include "world/territory/WOViewTerritory.h"

namespace engine {
class Cutscene;
}

namespace game {

class HarborCVTO final : public WOViewTerritory {
public:
    Bound<Animator> CraneAnimator{"Model/crane"};

    static bool Requirements();             // he has come far enough for the events
    static bool HarborEventRemainReward();  // something waits for him there
    void CheckHarborEvent() { Refresh(); }

    ObjID OID() const override;
    void awake() override;

protected:
    void OnRefresh() override;

private:
    void OnStage();
    void MakeShips();
    void Tick();
    void PlaceCargoCrane(float sinceDeparture) const;
    SceneObject* ShipOfEvents() const;

    Ref<Cutscene> m_cargo, m_cruise;
    KeptEffect m_firecracker;
    bool m_hasShips = false;
};

}  // namespace game
