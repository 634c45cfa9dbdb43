// The base of what the player sees and touches in the world: objects of the field map, buildings of the home base,
// units in battle. Their plates and menus (ui/hud/) know them only as this class.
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
    virtual engine::Vec3 MovingPlace() const;  // its plates follow this place, and so does the camera when a menu opens

    virtual void OnClick() {}                   // also called when a touch hits one of its colliders
    virtual void OnOrder(eWorldObjectOrder) {}  // the player has chosen this order in the menu, or touched a notice
    virtual bool OnVerifyOrder(eWorldObjectOrder) { return true; }  // false: an order from the menu is dropped
    virtual bool IsOrderDimmed(eWorldObjectOrder) const { return false; }
    virtual std::string GetSelectDescription() const { return {}; }  // text beside the object while it is selected

    // The plates and menus that are open over this object. They close with it.
    const std::vector<engine::Ref<engine::Component>>& HUDs() const { return m_huds; }
    void RegisterHUD(engine::Component& hud);
    void UnregisterHUD(engine::Component& hud);
    void CloseHUDs();
    void onDestroy() override { CloseHUDs(); }

private:
    std::vector<engine::Ref<engine::Component>> m_huds;
};

}  // namespace game
