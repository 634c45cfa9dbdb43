// An icon that flies from one place of the screen to another on a curve, turning as it flies.
//     FlyingIcon& icon = FlyingIcon::Make(root, reward);
//     co_await icon.Fly({.from = …, .to = …});
#pragma once
#include "core/ObjID.h"
#include "engine/Curve.h"
#include "engine/Widgets.h"

namespace game {

class FlyingIcon final : public Component {
public:
    struct Path {
        Vec3 from, to;       // relative to the parent
        Vec2 endSize{};      // size of the icon that it flies to; 0: it shrinks to nothing
        bool grows = false;  // starts at size 0
    };
    // Curves over the way, from 0 to 1: how far the path bends aside, and how far the icon has reached its last size.
    Setting<Curve> OFFSET_CURVE{"OFFSET_CURVE", Curve({{0, 0, 2, 2}, {0.5f, 1}, {1, 0, -2, -2}})};
    Setting<Curve> SIZE_CURVE{"SIZE_CURVE", Curve({{0, 0, 1, 1}, {1, 1, 1, 1}})};
    Setting<float> MOVE_TIME{"MOVE_TIME", 1.5f};  // seconds
    Setting<float> OFFSET_X{"OFFSET_X", 100}, ROTATION{"ROTATION", 720};
    Bound<Sprite> sprite{""};

    static FlyingIcon& Make(SceneObject& parent, const ObjID& content);  // shows the content's picture
    Routine Fly(Path path);                                              // destroys the icon at the end

private:
    void Place(const Path& path, Vec2 startSize, float startAngle, float part);
};

}  // namespace game
