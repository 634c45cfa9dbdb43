// Ways on which the targets of the machine gun come. A scene lays them out: below an object with a WayPointInspector
// stands one for each way, and below that its points.
//     unit.getOrAdd<WayTraycer>().StartWayTrace(way, speed, {view, &MachineGun_Unit::Attack});
#pragma once
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class WayPointInspector : public Component {};

namespace WayPointManager {
std::vector<Vec3> Points(int way);  // none for one that no scene has
}

class WayTraycer : public Component {
public:
    void StartWayTrace(int way, float speed, Callable<void()> arrived = {});
    void StopWayTrace() { m_walk.stop(); }  // nobody is told

private:
    Routine Walk(std::vector<Vec3> points, float speed, Callable<void()> arrived);
    RoutineHandle m_walk;
};

}  // namespace game
