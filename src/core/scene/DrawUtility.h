// Draws lines and arcs in the world, which show during development what the game computes. Each shape is a scene object
// below this one, named by its id. Drawing with the id of a shape changes it; the id 0 draws a new one.
#pragma once
#include <vector>

#include "core/TMonoSingleton.h"
#include "engine/Timer.h"

namespace game {

class Drawer : public engine::Component {
public:
    int id = 0;
    std::vector<engine::Vec3> points;
    engine::Color startColor, endColor;
    float width = 0.25f;
    engine::Subscription expiry;
};

class DrawUtility : public TMonoSingleton<DrawUtility> {
public:
    // `duration` is in seconds of `frame().time`; 0: until the shape is removed.
    int DrawLine(int id, engine::Vec3 start, engine::Vec3 end, engine::Color startColor, engine::Color endColor,
                 float duration = 0);
    // The arc is level with the ground. Angle 0 points along +z, and growing angles turn towards +x.
    int DrawArc(int id, engine::Vec3 center, float radius, float startAngleRad, float endAngleRad, bool cw,
                engine::Color startColor, engine::Color endColor, float duration = 0);
    int DrawMark(int id, engine::Vec3 center, float radius, engine::Color color, float duration = 0);  // like a star

    Drawer* Find(int id) const;
    void Remove(int id);
    void Clear();

private:
    int Draw(int id, std::vector<engine::Vec3> points, engine::Color startColor, engine::Color endColor,
             float duration);
    int m_indexer = 0;
};

}  // namespace game
