// What the player sees and touches in the world: an object of the field map, a building of the home base, a unit in
// battle. So far only what the plates over it need.
#pragma once
#include <algorithm>
#include <vector>

#include "core/ObjID.h"
#include "engine/Component.h"

namespace game {

class IWorldObjUI : public engine::Component {
public:
    virtual ObjID OID() const = 0;

    const std::vector<int>& HUDInstanceIDs() const {
        return m_hudInstanceIDs;
    }  // of the displays that are open over it
    void RegisterHUD(int instanceID) {
        UnregisterHUD(instanceID);
        m_hudInstanceIDs.push_back(instanceID);
    }
    void UnregisterHUD(int instanceID) { std::erase(m_hudInstanceIDs, instanceID); }

private:
    std::vector<int> m_hudInstanceIDs;
};

}  // namespace game
