// The base of what stands in the player's home base: buildings, plots, districts, and what only carries plates. The
// template "@TerritoryRoot" says what stands where; one more kind is a class with a `Named` line and an object there.
//     class HarborCVTO final : public WOViewTerritory {
//         ObjID OID() const override { return BuildingContainer::IDOf(eBuildingKind::HARBOR); }
//         void awake() override {
//             WOViewTerritory::awake();
//             Hear(this, &HarborCVTO::OnMissionSchedule);
//         }
//     };
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "engine/Bound.h"
#include "world/IWorldObjUI.h"

namespace game {

class WOViewTerritory : public IWorldObjUI {
public:
    // Looks as the model says. First when the player has entered his base, or as soon as a later view appears.
    void Refresh() {
        if (s_isEntered && active()) OnRefresh();
    }

    void awake() override;
    void start() override { Refresh(); }
    void onDestroy() override;

protected:
    virtual void OnRefresh() {}
    static bool IsEntered() { return s_isEntered; }

private:
    friend class WTerritoryObjContainer;
    static inline bool s_isEntered = false;
};

// Only carries plates, over something that is no building: a soldier, a ship, a monster.
//     WorldPlates::Instance()->Open(&PuppetView::At(*soldier, id), Plate::PuppetTalk{.Message = text});
class PuppetView final : public WOViewTerritory {
public:
    static PuppetView& At(engine::SceneObject& place, const ObjID& id);
    static ObjID IDOf(eBuildingKind kind, std::uint64_t slot = 0);
    ObjID OID() const override { return m_id; }

private:
    ObjID m_id;
};

}  // namespace game
