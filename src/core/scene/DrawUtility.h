// Lines and arcs in the world, to see while developing what the game computes. Each is an object of its own below this
// one, named by its id. Drawn again under its id, a shape changes; 0 takes a new id.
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
    // In seconds of the game's time; 0: until it is removed.
    int DrawLine(int id, engine::Vec3 start, engine::Vec3 end, engine::Color startColor, engine::Color endColor,
                 float duration = 0);
    // Level with the ground: 0 points ahead along z, and growing angles turn to x.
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
