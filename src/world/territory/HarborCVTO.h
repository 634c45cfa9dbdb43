// The harbour: a swinging crane, a cargo ship that comes and goes, and a cruise ship while the harbour's events are
// open. The most important event floats above the cruise ship.
//     auto* const harbor = WTerritoryObjContainer::Find<HarborCVTO>(eBuildingKind::HARBOR);
//     if (harbor) harbor->CheckHarborEvent();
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

    static bool Requirements();             // the player has come far enough for the events
    static bool HarborEventRemainReward();  // an event has a reward for the player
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
