// The base class of all that stands in the player's home base: buildings, plots, districts, and objects that only carry
// plates. The template "@TerritoryRoot" says what stands where. A new kind is a class with a `Named` line and an object
// in that template.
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
    // Shows what the model says, once the player has entered the base. A view that appears later shows it at once.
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

// Only carries plates, above something that isn't a building: a soldier, a ship, a monster.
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
