// Shows the player's soldiers, vehicles and aircraft in the home base: some for each kind of unit, and more the fuller
// their quarters are. New units march out of their building first.
#pragma once
#include <vector>

#include "world/UnitAnimator.h"
#include "world/modes/MeshColliderApplyer.h"
#include "world/territory/WOViewTerritory.h"

namespace game {
struct DATA_BASE_INFO_USER_TIMEDTASK;
struct UNIT_ASSIGN_DIRECT;

class TerritoryUnitManager final : public WOViewTerritory {
public:
    static constexpr std::string_view kIdle = "peace_idle_stand_0", kMove = "peace_move_stand_0";

    // The children of these objects are the places for units. They are filled in order.
    Bound<SceneObject> Soldiers{"soldiers"}, Vehicles{"vehicles"}, Planes{"aircraft"};
    Bound<SceneObject> m_goFxBarrackNudge{"soldiers_nudge"};
    // Colliders of the base for the sniper's bullets.
    Links<MeshColliderApplyer> m_MeshColliderApplayer{"m_MeshColliderApplayer"};

    struct Model {
        ObjID unit;
        Ref<UnitAnimator> animator;
    };
    const std::vector<Model>& StandingSoldiers() const { return m_soldiers; }  // in the order of their places

    // Draws the player's eye to the barrack's soldiers. False: there are none, or it is another building.
    bool AttachBuildingRewardFx(eBuildingKind building);
    void DetachBuildingRewardFx(eBuildingKind building);

    ObjID OID() const override { return {}; }
    void awake() override;

protected:
    void OnRefresh() override;

private:
    void ShowToSniper();
    void Stand(EnumCategory units, const SceneObject& places, std::vector<Model>& models);
    void OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    void OnAssigned(const UNIT_ASSIGN_DIRECT& assigned);
    Routine MarchOut(ObjID unit, int count);

    std::vector<Model> m_soldiers, m_vehicles, m_aircraft;
    Ref<SceneObject> m_nudge;
};

}  // namespace game
