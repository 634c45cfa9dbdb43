// What the player sees and touches in the world: an object of the field map, a building of the home base, a unit in
// battle. Its plates and menus (ui/hud/) know nothing else of it.
#pragma once
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "engine/Component.h"
#include "engine/Math.h"

namespace game {

class IWorldObjUI : public engine::Component {
public:
    static void describe(engine::Class<IWorldObjUI>& c);

    virtual ObjID OID() const = 0;
    virtual engine::Vec3 MovingPlace() const;  // which its plates follow, and the camera when a menu opens

    virtual void OnClick() {}                   // also the message of a touch that meets one of its colliders
    virtual void OnOrder(eWorldObjectOrder) {}  // the player chose it from the menu, or touched a notice
    virtual bool OnVerifyOrder(eWorldObjectOrder) { return true; }  // false: an order from a short-cut is dropped
    virtual bool IsOrderDimmed(eWorldObjectOrder) const { return false; }
    virtual std::string GetSelectDescription() const { return {}; }  // beside it while it is selected

    // The displays that are open over it. They close with it.
    const std::vector<engine::Ref<engine::Component>>& HUDs() const { return m_huds; }
    void RegisterHUD(engine::Component& hud);
    void UnregisterHUD(engine::Component& hud);
    void CloseHUDs();
    void onDestroy() override { CloseHUDs(); }

private:
    std::vector<engine::Ref<engine::Component>> m_huds;
};

}  // namespace game
