// Moves the view close to a building of the home base while its window is open, and back afterwards. What floats over
// the world is hidden meanwhile.
//     m_view.Enter(*this, castle->MyObjID, "DM_Cam_Upgrade");  // when it opens, and for another building
//     m_view.Leave(*this);                                     // when it closes
#pragma once
#include <optional>
#include <string_view>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {

class GUIDisplay;

class BuildingView {
public:
    enum class Unmarked { Stays, GoesToPlate };  // what the view does if the building has no such mark
    // Moves the view to the object named `mark` in the building.
    void Enter(const GUIDisplay& window, const ObjID& building, std::string_view mark,
               Unmarked unmarked = Unmarked::Stays);
    void Leave(const GUIDisplay& window);
    void StayAtBuilding() { m_before.reset(); }  // Leave won't take the view back

private:
    struct Before {
        float zoom;
        engine::Quat rotation;
    };
    std::optional<Before> m_before;
    ObjID m_building;
    std::string_view m_mark;
};

}  // namespace game
