// The frame around the part of the field map where the player may go. It closes in from all sides.
#pragma once
#include <vector>

#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldGlobalAreaScale final : public Component {
public:
    // The lines of a side, recognized by their names, and its plates with messages.
    Links<SceneObject> UpSide{"UpSide"}, DownSide{"DownSide"}, LeftSide{"LeftSide"}, RightSide{"RightSide"};
    Link<SceneObject> OutsideCloud{"OutsideCloud"};
    Setting<float> outLineScaleFactor{"_OutLineScaleFactor", 1.025f}, messageScaleFactor{"_MessageScaleFactor", 1};
    Setting<float> outsideCloudScaleFactor{"_OutsideCloudScaleFactor", 1};
    Setting<Vec3> outsideCloudPositionFactor{"_OutsideCloudPositionFactor", {0, 0, 0}};

    void awake() override;
    void SetRescale(float cells);  // how far the frame has closed in

private:
    struct Piece {
        Ref<SceneObject> object;
        Vec3 position, scale;
        Vec3 inwards;
    };
    std::vector<Piece> m_pieces;
    Vec3 m_cloudPosition{0, 0, 0}, m_cloudScale{1, 1, 1};
};

}  // namespace game
