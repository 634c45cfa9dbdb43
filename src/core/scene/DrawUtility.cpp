/*
 * Reduces each shape to a list of points and stores it in a Drawer on a child object. DrawMark
 * goes through DrawArc, and DrawArc and DrawLine through Draw, which reuses or creates the child.
 * The child's name is the only link from an id to its shape.
 */
#include "core/scene/DrawUtility.h"

#include <cmath>

#include "core/content/Defines.h"
#include "core/math/Radians.h"
#include "engine/Frame.h"

namespace game {
using namespace engine;

int DrawUtility::Draw(int id, std::vector<Vec3> points, Color startColor, Color endColor, float duration) {
    // Callers may have picked ids themselves, so the counter skips those in use: with shapes 1 and
    // 2 present and m_indexer at 0, the new one gets 3.
    while (id == 0) {
        if (!Find(++m_indexer)) id = m_indexer;
    }
    Drawer* drawer = Find(id);
    if (!drawer) {
        auto& holder = *new SceneObject(std::to_string(id), &object());
        holder.layer = Defines::LAYER_C1;
        drawer = &holder.add<Drawer>();
        drawer->id = id;
    }
    drawer->points = std::move(points);
    drawer->startColor = startColor;
    drawer->endColor = endColor;
    // Ends the earlier timer first; otherwise a shape redrawn with duration 0 would still vanish
    // at its old time.
    drawer->expiry.end();
    if (duration > 0) drawer->expiry = after(duration, {*drawer, [this, id] { Remove(id); }});
    return id;
}

int DrawUtility::DrawLine(int id, Vec3 start, Vec3 end, Color startColor, Color endColor, float duration) {
    return Draw(id, {start, end}, startColor, endColor, duration);
}

int DrawUtility::DrawArc(int id, Vec3 center, float radius, float startAngleRad, float endAngleRad, bool cw,
                         Color startColor, Color endColor, float duration) {
    return Draw(id, Util::ArcPoints(center, radius, startAngleRad, endAngleRad, cw, 30), startColor, endColor,
                duration);
}

int DrawUtility::DrawMark(int id, Vec3 center, float radius, Color color, float duration) {
    // The angles are radians: 120 is about 19 turns, so neighbouring points lie far apart on the
    // circle and the lines between them cross.
    return DrawArc(id, center, radius, 0, 120, true, color, color, duration);
}

Drawer* DrawUtility::Find(int id) const {
    SceneObject* holder = object().child(std::to_string(id));
    return holder ? holder->get<Drawer>() : nullptr;
}

void DrawUtility::Remove(int id) {
    if (Drawer* drawer = Find(id)) destroyNow(drawer->object());
}

// Relies on destroyNow taking the child off the list at once; with a delayed removal the loop
// wouldn't end.
void DrawUtility::Clear() {
    while (!object().children().empty()) destroyNow(*object().children().back());
}

}  // namespace game
