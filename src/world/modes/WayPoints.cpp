/*
 * Moves objects along paths laid out in the scene. Points reads the positions of one way, and
 * StartWayTrace puts the object on the first point and runs Walk, which advances it each frame and
 * calls `arrived` after the last point.
 */
#include "world/modes/WayPoints.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

std::vector<Vec3> WayPointManager::Points(int way) {
    const WayPointInspector* const ways = findFirst<WayPointInspector>();
    const auto children = ways ? ways->object().children() : std::vector<SceneObject*>();
    std::vector<Vec3> points;
    if (way < 0 || way >= static_cast<int>(children.size())) return points;
    for (const SceneObject* const point : children[static_cast<std::size_t>(way)]->children()) {
        points.push_back(point->position());
    }
    return points;
}

void WayTraycer::StartWayTrace(int way, float speed, Callable<void()> arrived) {
    const auto points = WayPointManager::Points(way);
    // Ends an earlier walk even when the new way has no points.
    m_walk.stop();
    if (points.empty()) return;
    object().setPosition(points.front());
    if (points.size() > 2) object().setRotation(lookRotation(points[1] - points[0]));
    m_walk = run(Walk(points, speed, std::move(arrived)));
}
Routine WayTraycer::Walk(std::vector<Vec3> points, float speed, Callable<void()> arrived) {
    constexpr float kReached = 0.3f;
    for (const Vec3& target : points) {
        while (length(target - object().position()) > kReached) {
            const float step = speed * static_cast<float>(frame().delta);
            const Vec3 way = target - object().position();
            // The cap prevents overshooting: at distance 2, a step of 0.5 covers a quarter of the
            // way, while a step of 3 lands on the point.
            object().setPosition(object().position() + way * std::min(step / length(way), 1.0f));
            // Height is dropped to keep the object upright; a purely vertical way gives no
            // heading.
            if (const Vec3 ahead{way.x, 0, way.z}; length(ahead) > 0) {
                object().setRotation(slerp(object().rotation(), lookRotation(ahead), std::min(step, 1.0f)));
            }
            co_await nextFrame();
        }
    }
    arrived();
}

static const Named<WayPointInspector> s_ways;

}  // namespace game
