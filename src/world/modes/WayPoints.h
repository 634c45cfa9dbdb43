// The ways of the machine gun's targets. A scene lays them out: an object with a WayPointInspector has a child for each
// way, whose children are the points of the way.
//     unit.getOrAdd<WayTraycer>().StartWayTrace(way, speed, {view, &MachineGun_Unit::Attack});
#pragma once
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class WayPointInspector : public Component {};

namespace WayPointManager {
std::vector<Vec3> Points(int way);  // none: no scene has this way
}

class WayTraycer : public Component {
public:
    void StartWayTrace(int way, float speed, Callable<void()> arrived = {});
    void StopWayTrace() { m_walk.stop(); }  // without calling `arrived`

private:
    Routine Walk(std::vector<Vec3> points, float speed, Callable<void()> arrived);
    RoutineHandle m_walk;
};

}  // namespace game
